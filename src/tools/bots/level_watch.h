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

/// The answers of `CurrentBoard()`. Without a level they say that there is none.
std::string DescribeLevel();
std::string DescribeMachine();
std::vector<std::string> FindBoardFaults();

/// Whatever covers the board may take the touches.
void MakeFingerMove(const FingerMove& move, Driver& driver);

} // namespace plum
