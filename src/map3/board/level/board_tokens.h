#pragma once

// The tokens for chips and blocks in level texts.

#include "map3/board/level/map_enums.h"

#include <optional>
#include <string>
#include <string_view>

namespace plum {

/// `None` for a token that names no block; nothing for one whose numbers are missing or out of range.
std::optional<IBlockType> GetBlockTypeFromString(std::string_view token);
/// Empty for a kind without a token.
std::string GetBlockJsonFormat(IBlockType kind);

ChipType GetChipTypeFromString(std::string_view token);
/// The colour digit; 0 when the token has none.
int GetChipColorFromString(std::string_view token);
std::string GetChipJsonFormat(ChipType chipType, int colorDigit);

/// The power-up that the letter at the end of a chip token stands for.
Powerup GetPowerupFromLetter(char letter);
ChipType GetChipTypeFromPower(Powerup powerUp);
Powerup ChipTypeToPowerup(ChipType chipType);

} // namespace plum
