#pragma once

// Short cuts into the middle of the game, for scripts, benchmarks and tests.

namespace plum {

struct PlayerData;

/// Puts the player into a room that he has seen before. Its first `bought` items, or all that it has, show
/// their first look and have the second unlocked.
void Furnish(PlayerData& player, int roomId, int bought);

/// No live event needs introducing any more.
void IntroduceAllEvents(PlayerData& player);

} // namespace plum
