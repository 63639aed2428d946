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
/// into the cascade, and prefers moves that serve the goals or make special chips. It has a stream of chance
/// of its own, so watching it think changes no outcome.
class MapBot {
public:
    enum class Style {
        Fair,
        /// Takes any move that stands.
        Careless
    };

    explicit MapBot(uint64_t seed, Style playStyle = Style::Fair) : random(seed), style(playStyle) {}

    /// For a board that waits; nothing when there is no move.
    static std::optional<MapDrag> Choose(Random& random, Style style);
    /// Hands the drag straight to the board's input.
    static void Make(const MapDrag& drag);

    /// Makes one move on a board that waits, and steps until it has settled again. False when there was no
    /// move, or the board did not keep it.
    bool PlayMove();
    /// Moves until the level is over or stuck, and says how it stands then.
    LevelOutcome PlayOut();

    int MovesMade() const { return movesMade; }

private:
    Random random;
    Style style;
    int movesMade = 0;
};

/// Steps until the show after a win is over; at once after a loss. False when it does not end.
bool FinishEndBonus();

/// Where the middle of a grid point of the map board is on the screen.
Vec2 ScreenPointOf(BoardPosition position);

} // namespace plum
