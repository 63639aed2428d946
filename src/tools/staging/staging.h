#pragma once

// Short cuts into the middle of the game, for scripts, benchmarks and tests.

namespace plum {

struct PlayerData;

/// Makes a room the current one and marks it as visited. Its first `bought` items (at most all) are bought,
/// show their first look and have the second unlocked.
void Furnish(PlayerData& player, int roomId, int bought);

/// Marks the introductions of all live events as seen.
void IntroduceAllEvents(PlayerData& player);

} // namespace plum
