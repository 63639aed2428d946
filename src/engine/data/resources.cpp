/*
 * Finds game data by a path that may omit the extension. Texts set through Override belong to the
 * current game and come before the shipped files, which are searched for in "baked" and then in
 * "assets". Text and LoadJson both follow that order; LoadJson also keeps what it has parsed,
 * separately for overrides and shipped files. The two listing functions merge both roots into
 * sorted names without duplicates.
 */
#include "engine/data/resources.h"

#include "engine/base/files.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/game.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <map>
#include <set>

namespace plum::resources {
namespace {

struct Overrides {
    struct Entry {
        std::string text;
        // Empty until LoadJson first asks for this entry.
        std::optional<Json> parsed;
    };

    // std::less<> allows a lookup by string_view without building a string.
    std::map<std::string, Entry, std::less<>> entries;
};

Overrides::Entry* FindOverride(std::string_view path) {
    // Overrides live in the game, so without one there are none to find.
    if (!Game::Exists()) {
        return nullptr;
    }

    auto& entries = PerGame<Overrides>().entries;
    const auto entry = entries.find(path);
    return entry != entries.end() ? &entry->second : nullptr;
}

std::vector<std::string> OverridesIn(std::string_view folder) {
    std::vector<std::string> names;
    if (Game::Exists()) {
        // The slash keeps "ui" from matching "uikit/a". Names are returned relative to the folder,
        // so "ui/shop/a" gives "shop/a".
        const std::string prefix = std::string(folder) + "/";
        for (const auto& [path, entry] : PerGame<Overrides>().entries) {
            if (path.starts_with(prefix)) {
                names.push_back(path.substr(prefix.size()));
            }
        }
    }
    return names;
}

/// In a build folder the game's data lies beside the program; once installed, in `share`.
std::string ShippedFolder() {
    const std::string program = files::ProgramFolder();
    return files::Exists(program + "/baked") ? program : program + "/../share/plumtarrow";
}

const std::array<std::string, 2>& Roots() {
    // The order matters: Locate takes the first hit, so a baked file hides an asset of the same
    // name.
    static const std::array roots{ShippedFolder() + "/baked/", ShippedFolder() + "/assets/"};
    return roots;
}

bool StaysInside(std::string_view path) {
    // Compares whole parts of the path, so "a/../b" is refused while "a..b" is allowed.
    return !Contains(Split(path, '/'), "..");
}

std::optional<Json> ParseLogged(std::string_view path, std::string_view text) {
    std::string error;
    std::optional<Json> json = Json::Parse(text, &error);
    if (!json) {
        LogError("{}: {}", path, error);
    }
    return json;
}

} // namespace

std::string Locate(std::string_view path) {
    if (!StaysInside(path)) {
        return {};
    }

    for (const std::string& root : Roots()) {
        // The empty extension comes first, so a path that already has one works too. All
        // extensions are tried in one root before the next: "baked/x.txt" wins over
        // "assets/x.json".
        for (const std::string_view extension : {"", ".json", ".txt", ".xml"}) {
            const std::string candidate = fmt::format("{}{}{}", root, path, extension);
            // With an error_code the check does not throw; a file that cannot be examined counts
            // as absent.
            if (std::error_code ignored; std::filesystem::is_regular_file(candidate, ignored)) {
                return candidate;
            }
        }
    }
    return {};
}

bool Exists(std::string_view path) {
    return FindOverride(path) || !Locate(path).empty();
}

std::string Text(std::string_view path) {
    if (const Overrides::Entry* entry = FindOverride(path)) {
        return entry->text;
    }
    // A missing resource gives the same empty text as an empty one; Exists tells them apart.
    return files::Read(Locate(path)).value_or("");
}

const Json& LoadJson(std::string_view path) {
    if (Overrides::Entry* entry = FindOverride(path)) {
        if (!entry->parsed) {
            // A text that fails to parse is stored as null, so its error is logged once and not on
            // each call.
            entry->parsed = ParseLogged(path, entry->text).value_or(Json());
        }
        return *entry->parsed;
    }

    // Shipped files never change, so all games of a process share them.
    static std::map<std::string, Json, std::less<>> shipped;
    static const Json null;
    if (const auto known = shipped.find(path); known != shipped.end()) {
        return known->second;
    }

    if (!Exists(path)) {
        LogError("{}: there is no such resource", path);
        return null;
    }

    std::optional<Json> json = ParseLogged(path, Text(path));
    // A broken file is not stored, so each further call parses it and logs the error again.
    return json ? shipped.emplace(path, std::move(*json)).first->second : null;
}

std::vector<std::string> List(std::string_view folder) {
    if (!StaysInside(folder)) {
        return {};
    }

    std::set<std::string> names;
    for (const std::string& root : Roots()) {
        for (const std::string& file : files::List(root + std::string(folder))) {
            // Cuts only the last extension: "map.v2.json" gives "map.v2". Without a dot, the whole
            // name is kept.
            names.insert(file.substr(0, file.rfind('.')));
        }
    }
    for (const std::string& name : OverridesIn(folder)) {
        // A slash means that the override lies in a subfolder, which is not listed here.
        if (name.find('/') == std::string::npos) {
            names.insert(name);
        }
    }
    return {names.begin(), names.end()};
}

// Looks at shipped files only; overrides do not appear in the result.
std::vector<std::string> ListJsonBelow(std::string_view folder) {
    namespace fs = std::filesystem;
    if (!StaysInside(folder)) {
        return {};
    }

    std::set<std::string> names;
    for (const std::string& root : Roots()) {
        const fs::path top = root + std::string(folder);
        std::error_code ignored;
        // With the error_code, a folder missing from one root gives an empty walk instead of an
        // exception.
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(top, ignored)) {
            if (file.path().extension() == ".json") {
                // Below "ui", the file "ui/shop/main.json" is listed as "shop/main".
                names.insert(file.path().lexically_relative(top).replace_extension());
            }
        }
    }
    return {names.begin(), names.end()};
}

void Override(std::string path, std::string text) {
    // Replaces the whole entry, which also drops the old parsed value, so LoadJson parses the new
    // text. A reference LoadJson returned for this path must not be used afterwards. Unlike the
    // lookups, this does not ask Game::Exists first, so call it while a game exists.
    PerGame<Overrides>().entries[std::move(path)] = {std::move(text)};
}

bool HasOverrides(std::string_view folder) {
    // Counts overrides in subfolders too, unlike List.
    return !OverridesIn(folder).empty();
}

} // namespace plum::resources
