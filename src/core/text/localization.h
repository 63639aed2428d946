#pragma once

#include "core/enums.h"
#include "engine/base/event.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

/// The game's texts by key, in the player's language. They are written in `assets/data/texts`.
namespace CustomLocalization {

/// Loads the shipped table. Load the player data first: it holds the chosen language.
void Load();
bool LoadXML(std::string_view xmlText);

/// Stores the choice in the player data. Visible labels are updated, if the table has that language.
void SetLanguage(LanguageType language);
LanguageType GetLanguageType();
/// Raised after a language has been set.
Event<LanguageType>& UpdateLanguageEvent();
/// The languages that the table has, in the order of its columns.
std::vector<LanguageType> Languages();
/// In the current language.
std::vector<std::string> AllTexts();

/// In the current language, with real line breaks; empty when it is missing.
std::optional<std::string> Get(std::string_view key);
std::string Get(std::string_view key, std::string_view defaultValue);
/// The raw text from the table.
std::optional<std::string> Get(std::string_view key, LanguageType language);
/// Finds the key of a text, and sets `language` to the language it was found in.
std::optional<std::string> GetKey(std::string_view text, LanguageType& language);

/// The name of the current language's font, and of any language's.
std::string GetFont();
std::string GetFont(LanguageType language);

} // namespace CustomLocalization

/// The text of a key, or the key itself when there is none.
std::string Localize(std::string_view key);
/// The same, with "{0}", "{1}", ... replaced by the values.
std::string LocalizeWith(std::string_view key, const std::vector<std::string>& values);

template <class First, class... Rest>
std::string Localize(std::string_view key, const First& first, const Rest&... rest) {
    return LocalizeWith(key, {fmt::to_string(first), fmt::to_string(rest)...});
}

/// Turns round brackets into colour tags: "Win (3) levels". The colour is given without its '#'.
std::string ColorBrackets(std::string_view text, std::string_view colorHex);

} // namespace plum
