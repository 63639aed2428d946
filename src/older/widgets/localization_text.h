#pragma once

#include "core/enums.h"
#include "engine/scene/binding.h"

#include <string>

namespace plum {

class Label;

/// Shows the text of a key in its object's `Label`, and updates it when the language changes. A label that
/// always shows the same key does not need this: set its own `key`.
class LocalizationText : public Component {
public:
    void ApplyTextWithKey(std::string newKey);
    /// Colours the words in round brackets. A key without a text leaves the label unchanged.
    void ApplyTextColorWithKey(std::string newKey, std::string_view colorHex);
    const std::string& GetText() const;
    virtual void SetFont(const std::string& font);

    std::string key;
    bool autoDisplayOnAwake = true;

    FIELDS(LocalizationText, key, autoDisplayOnAwake);

private:
    void OnCreate() override;
    void Display();
    Label& TextLabel() const;
};

/// The same for a label that keeps its own font.
class LocalizationRichText : public LocalizationText {
public:
    void SetFont(const std::string&) override {}
};

/// A label whose text comes from the server's language table.
class LocalizingText : public Component {
    void OnStart() override;

    std::string StringKey;

    FIELDS(LocalizingText, StringKey);
};

class LanguageUpdater : public Component {
public:
    LanguageType currentLanguage = LanguageType::ENGLISH;
    LanguageType previousLanguage = LanguageType::ENGLISH;

    FIELDS(LanguageUpdater, currentLanguage, previousLanguage);
};

} // namespace plum
