/*
 * Keeps the preferences as one Json map in memory. The constructor loads it, the typed setters all
 * pass through Set, and `changed` records whether Save has anything to write.
 */
#include "engine/data/preferences.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/fields.h"

#include <utility>

namespace plum {

Preferences::Preferences(std::string filePath) : path(std::move(filePath)) {
    const std::optional<std::string> text = files::Read(path);
    // A file that cannot be read, as on a first run, leaves the map empty without a log line.
    if (!text) {
        return;
    }

    std::optional<Json> stored = Json::Parse(*text);
    // Valid JSON that is not a map, such as [1], counts as damaged too.
    if (stored && stored->IsMap()) {
        values = std::move(*stored);
        return;
    }

    LogError("{} is damaged; it is kept as {}.damaged", path, path);
    files::Replace(path + ".damaged", *text);
}

bool Preferences::HasKey(std::string_view key) const {
    return values.Find(key) != nullptr;
}

int Preferences::GetInt(std::string_view key, int fallback) const {
    const Json& value = values[key];
    // Kinds are not converted: a stored 2.0 gives the fallback here, and a stored 2 gives it in
    // GetFloat.
    return value.GetKind() == Json::Kind::Integer ? static_cast<int>(value.AsInteger()) : fallback;
}

float Preferences::GetFloat(std::string_view key, float fallback) const {
    const Json& value = values[key];
    return value.GetKind() == Json::Kind::Real ? static_cast<float>(value.AsReal()) : fallback;
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback) const {
    const Json& value = values[key];
    return value.IsText() ? value.AsText() : std::string(fallback);
}

void Preferences::SetInt(std::string_view key, int value) {
    Set(key, value);
}

void Preferences::SetFloat(std::string_view key, float value) {
    Set(key, ToJson(value));
}

void Preferences::SetString(std::string_view key, std::string_view value) {
    Set(key, std::string(value));
}

void Preferences::DeleteKey(std::string_view key) {
    // Must come before Erase, after which the key could no longer be found.
    changed |= HasKey(key);
    values.Erase(key);
}

void Preferences::DeleteAll() {
    values = Json::Map();
    changed = true;
}

void Preferences::Save() {
    // The flag is cleared even without a path, in which case the values live in memory only.
    if (std::exchange(changed, false) && !path.empty()) {
        files::ReplaceLater(path, values.Dump());
    }
}

void Preferences::Set(std::string_view key, Json value) {
    // Compares before `value` is moved away. Setting an equal value causes no write, and |= keeps
    // an earlier change that is still unsaved.
    changed |= values[key] != value;
    values.Set(key, std::move(value));
}

} // namespace plum
