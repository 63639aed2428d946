#pragma once

#include <cstdint>
#include <string>

namespace plum {

/// The text of a random level, with any pieces, tiles, gates, belts, warps and fall directions. It need not
/// be winnable, but it must settle after every move.
std::string RandomLevel(uint64_t seed);

} // namespace plum
