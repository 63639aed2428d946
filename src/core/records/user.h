#pragma once

#include "engine/data/fields.h"

#include <string>
#include <vector>

namespace plum {

struct DataLevel {
    int level = 0;
    /// Seconds spent on it.
    float time = 0;

    FIELDS(DataLevel, level, time);
};

/// A public profile: the player's own, or a rival's.
struct User {
    std::string name;
    int avId = 0;
    std::vector<DataLevel> dataLevel;

    FIELDS(User, name, avId, dataLevel);
};

/// The keys under which a profile is kept in the cloud.
namespace DataPath {
inline constexpr auto name = "name";
inline constexpr auto avId = "avId";
inline constexpr auto level = "level";
} // namespace DataPath

} // namespace plum
