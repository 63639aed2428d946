#pragma once

#include "engine/time/routine.h"
#include "map3/play/matching/map_move.h"

#include <optional>

namespace plum {

class GameMain;

/// Points out a move after some seconds of rest, once for each state of the board.
class MapHints {
public:
    explicit MapHints(GameMain& owner) : game(owner) {}

    /// Runs for the whole level.
    Routine ShowingHintRoutine();
    void ShowHint();

    /// The board has changed: the next hint is chosen again.
    void SetBestMovesNull() { bestMove.reset(); }

    /// The move that was shown last, and will be shown again until it is dropped.
    std::optional<MapMove> bestMove;

private:
    GameMain& game;
};

} // namespace plum
