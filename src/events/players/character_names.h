#pragma once

#include "engine/data/fields.h"

#include <string>

namespace plum {

/// One of the names given to new players and made-up contestants.
struct CharacterNameJson {
    static constexpr auto PATH_RANDOM_NAME = "data/random_name";
    static constexpr int kAvatarCount = 20;

    static std::string GetRandomName();
    /// From 1 to `kAvatarCount`.
    static int GetRandomAvt();

    int ID = 0;
    std::string randomName;

    FIELDS(CharacterNameJson, ID, randomName);
};

} // namespace plum
