#pragma once

#include "engine/base/per_game.h"
#include "engine/data/fields.h"

#include <string>
#include <string_view>
#include <vector>

namespace plum {

/// The files that ship with the game: the baked folder is searched first, then `assets/`.
///
/// Paths are relative to those folders ("data/products", "art/ui_0.png"); ".json", ".txt" and ".xml" may be
/// left out. A path that tries to leave the folders finds nothing.
namespace resources {

/// Where the resource lies on disk; empty when there is none.
std::string Locate(std::string_view path);
bool Exists(std::string_view path);
/// The whole file; a missing one is an empty text.
std::string Text(std::string_view path);
/// Parsed once for each process. A missing or broken file is logged and reads as null.
const Json& LoadJson(std::string_view path);
/// The names of the files in a folder, without their extensions, sorted.
std::vector<std::string> List(std::string_view folder);
/// The JSON files in a folder and all folders below it: their paths from there, without extension, sorted.
std::vector<std::string> ListJsonBelow(std::string_view folder);
/// For tests and tools: in the running game, `path` gives `text` in place of any file.
void Override(std::string path, std::string text);
/// Whether the running game overrides anything in that folder.
bool HasOverrides(std::string_view folder);

/// Reads a `T` strictly; faults are logged and leave the defaults in place.
template <class T>
T Load(std::string_view path) {
    T value{};
    if (const Json& json = LoadJson(path); !json.IsNull()) {
        FromJson(value, json, path, ReadContext::Mode::Strict);
    }
    return value;
}

} // namespace resources

/// The running game's copy of a designer's table, read on first use from `T::kResource`.
template <class T>
const T& Asset() {
    struct Loaded {
        T value = resources::Load<T>(T::kResource);
    };

    return PerGame<Loaded>().value;
}

} // namespace plum
