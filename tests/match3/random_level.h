#pragma once

#include <cstdint>
#include <string>

namespace plum {

/// The text of a level that nobody designed: any pieces, tiles, gates, belts, warps and ways to fall, thrown
/// together. It need not be winnable, but it must settle after every move.
std::string RandomLevel(uint64_t seed);

} // namespace plum
