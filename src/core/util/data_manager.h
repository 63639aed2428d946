#pragma once

// Reads and writes types that have `FIELDS` as JSON, in secure preferences and resources.

#include "core/save/secure_prefs.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

namespace DataManager {

template <class T>
std::string Serialize(const T& record) {
    return ToJson(record).Dump();
}

/// Throws if the text is not a valid `T`.
template <class T>
T Deserialize(std::string_view text) {
    std::string error;
    std::optional<T> record = ParseRecord<T>(text, &error);
    if (!record) {
        throw std::runtime_error(error);
    }
    return std::move(*record);
}

/// Empty when none is stored, or what is stored cannot be read.
template <class T>
std::optional<T> LoadFromPlayerPrefs(std::string_view key) {
    constexpr std::string_view kNone = "-1";
    const std::string text = SecurityPlayerPrefs::GetString(key, kNone);
    if (text == kNone) {
        return std::nullopt;
    }

    std::string error;
    std::optional<T> record = ParseRecord<T>(text, &error);
    if (!record) {
        LogError("error Load Data!!!!!!!!!!!!!!{} {}", key, error);
    }
    return record;
}

template <class T>
void SaveToPlayerPrefs(std::string_view key, const T& record) {
    SecurityPlayerPrefs::SetString(key, Serialize(record));
}

} // namespace DataManager

/// Lists that are stored bare, or wrapped as `{"Items": [...]}`.
namespace ResourceHelper {

template <class T>
struct Wrapper {
    std::vector<T> Items;

    FIELDS(Wrapper, Items);
};

template <class T>
std::vector<T> FromJson(std::string_view json) {
    return DataManager::Deserialize<Wrapper<T>>(json).Items;
}

template <class T>
std::vector<T> FromJsonArray(std::string_view json) {
    return json.starts_with(R"({"Items":)") ? FromJson<T>(json)
                                            : DataManager::Deserialize<std::vector<T>>(json);
}

/// Invalid JSON is logged as "File not found" and gives an empty list.
template <class T>
std::vector<T> ReadList(std::string_view json, std::string_view origin) {
    try {
        return FromJsonArray<T>(json);
    } catch (const std::runtime_error&) {
        LogError("File not found: {}", origin);
        return {};
    }
}

template <class T>
std::vector<T> Load(std::string_view name) {
    return ReadList<T>(resources::Text(name), name);
}

} // namespace ResourceHelper

} // namespace plum
