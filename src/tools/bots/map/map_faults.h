#pragma once

#include <string>
#include <vector>

namespace plum {

class BoardManager;
class GameMain;

/// The invariants of a map board that waits for the player: one line for each that does not hold.
///
/// A counter, lock or pause that is left over, and a chip that could fall, keep the board from waiting at
/// all. `MapWatch` reports those as a freeze.
std::vector<std::string> FindMapFaults(const GameMain& game, const BoardManager& board);

} // namespace plum
