#pragma once

// Looks at the running level of either engine from outside, for bots, scripts and tests.

#include "boards/running_board.h"

namespace plum {

class Driver;

/// Null while no level is running.
const RunningBoard* CurrentBoard();

/// `Busy` while no level is running.
LevelOutcome CurrentOutcome();

inline constexpr int kFreezeFrames = 3600;

/// Steps the game until the board waits for the player or the level is over. `Busy` means that it froze.
LevelOutcome SettleLevel(int maxFrames = kFreezeFrames);

/// These forward to `CurrentBoard()`. Without a level, the result says so.
std::string DescribeLevel();
std::string DescribeMachine();
std::vector<std::string> FindBoardFaults();

/// Uses real touches, which a popup over the board may block.
void MakeFingerMove(const FingerMove& move, Driver& driver);

} // namespace plum
