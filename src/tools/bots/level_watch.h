#pragma once

// Looks at the running level from outside, for bots, scripts and tests.

#include "engine/base/enum_names.h"

#include <string>
#include <vector>

namespace plum {

/// `Busy` is a board that is still moving.
NAMED_ENUM(LevelOutcome, Busy, Waiting, Won, Lost);

LevelOutcome CurrentOutcome();

inline constexpr int kFreezeFrames = 3600;

/// Steps the game until the board waits for the player or the level is over. `Busy` means that it froze.
LevelOutcome SettleLevel(int maxFrames = kFreezeFrames);

/// The board as level text, then its goals and moves.
std::string DescribeLevel();
/// The step, the state, and all that holds the board up.
std::string DescribeMachine();

/// What is wrong with a board that has settled; nothing when all its state agrees.
std::vector<std::string> FindBoardFaults();

} // namespace plum
