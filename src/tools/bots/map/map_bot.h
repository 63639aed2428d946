#pragma once

#include "boards/running_board.h"
#include "engine/base/random.h"
#include "map3/board/level/cell_grid.h"

#include <optional>

namespace plum {

/// A drag from a cell of the map board towards its neighbour.
struct MapDrag {
    BoardPosition from;
    Side side = Side::Null;
};

/// Plays the running map level like a fair player: it sees only what is on the board, does not look ahead
/// into the cascade, and prefers moves that serve the goals or make special chips. It has its own random
/// numbers, so choosing a move does not affect the game.
class MapBot {
public:
    enum class Style {
        Fair,
        /// Makes any legal move.
        Careless
    };

    explicit MapBot(uint64_t seed, Style playStyle = Style::Fair) : random(seed), style(playStyle) {}

    /// Call it while the board waits for input. Empty if there is no move.
    static std::optional<MapDrag> Choose(Random& random, Style style);
    /// Sends the drag directly to the board's input.
    static void Make(const MapDrag& drag);

    /// Makes one move and steps until the board has settled. False if there was no move, or it was undone.
    bool PlayMove();
    /// Plays until the level is over or stuck, and returns the outcome.
    LevelOutcome PlayOut();

    int MovesMade() const { return movesMade; }

private:
    Random random;
    Style style;
    int movesMade = 0;
};

/// Steps until the end bonus of a win is over; returns at once after a loss. False if it never ends.
bool FinishEndBonus();

/// Where the middle of a grid point of the map board is on the screen.
Vec2 ScreenPointOf(BoardPosition position);

} // namespace plum
