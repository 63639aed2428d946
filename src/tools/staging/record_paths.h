#pragma once

#include "engine/data/json.h"

#include <string_view>

namespace plum {

struct PlayerData;

// For developers: one value of the player data by its path in the save file ("stamina.count", "MyItemCnt.0"),
// or by one of the short names level, coins, gems, lives and room. Both throw when there is no such value.

Json GetRecordValue(const PlayerData& player, std::string_view path);
/// `value` is JSON, or a bare word.
void SetRecordValue(PlayerData& player, std::string_view path, std::string_view value);

/// Gives the player's level the moves that a player gets, also when a scene opens it without the level-start
/// card. A new level number does this by itself.
void TakeMovesOffLevel(PlayerData& player);

} // namespace plum
