#pragma once

namespace plum {

struct PlayerData;

/// Puts the player into a room that he has seen before, with its first `bought` items bought.
void Furnish(PlayerData& player, int roomId, int bought);

} // namespace plum
