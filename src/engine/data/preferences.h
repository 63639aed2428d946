#pragma once

#include "engine/data/json.h"

#include <string>
#include <string_view>

namespace plum {

/// A small key-value store that is kept between runs. It is written on `Save`, on pause and on quit. A getter
/// returns the fallback if the key holds another type.
class Preferences {
public:
    /// Reads the file. A damaged file is kept under another name, and the preferences start empty.
    explicit Preferences(std::string filePath);

    bool HasKey(std::string_view key) const;
    int GetInt(std::string_view key, int fallback = 0) const;
    float GetFloat(std::string_view key, float fallback = 0) const;
    std::string GetString(std::string_view key, std::string_view fallback = "") const;

    void SetInt(std::string_view key, int value);
    void SetFloat(std::string_view key, float value);
    void SetString(std::string_view key, std::string_view value);
    void DeleteKey(std::string_view key);
    void DeleteAll();

    /// Begins to write the file if anything has changed. A pause and the game's end wait for it.
    void Save();

private:
    void Set(std::string_view key, Json value);

    std::string path;
    Json values = Json::Map();
    bool changed = false;
};

/// The running game's preferences.
Preferences& PlayerPreferences();

} // namespace plum
