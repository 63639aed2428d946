#pragma once

#include "engine/data/json.h"

#include <string>
#include <string_view>

namespace plum {

/// Small values by key that outlast the run. They reach the disk on `Save`, on pause and on quit.
/// A key that holds another kind of value reads as the fallback.
class Preferences {
public:
    /// Reads the file. A damaged one is kept beside it, and the preferences start empty.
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
