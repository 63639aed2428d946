#pragma once

#include "engine/base/random.h"
#include "tools/bots/level_watch.h"

#include <optional>

namespace plum {

class Board;
class Driver;

/// A drag from one cell to its neighbour or, for a full jelly monster, a tap on it and one on its target.
struct BotMove {
    Board* from = nullptr;
    Board* to = nullptr;
    bool isJump = false;
};

/// Plays the running level like a fair player: it sees only what is on the board, does not look ahead into
/// the cascade, and prefers moves that serve the goals or make special pieces. It has its own random numbers,
/// so choosing a move does not affect the game.
class Bot {
public:
    enum class Style {
        Fair,
        /// Makes any legal move.
        Careless
    };

    explicit Bot(uint64_t seed, Style playStyle = Style::Fair) : random(seed), style(playStyle) {}

    /// Call it while the board waits for input. Empty if there is no legal move.
    std::optional<BotMove> Choose() { return Choose(random, style); }

    static std::optional<BotMove> Choose(Random& random, Style style);

    /// Makes the move directly on the board.
    static void Make(const BotMove& move);
    /// Makes the move with real touches, which a popup over the board may block.
    static void MakeByHand(const BotMove& move, Driver& driver);

    /// Plays until the level is over or stuck, and returns the outcome. It also stops when a settled board
    /// has a fault.
    LevelOutcome PlayOut();

    /// What `FindBoardFaults` said of the last board that `PlayOut` saw.
    const std::vector<std::string>& Faults() const { return faults; }

    int MovesMade() const { return movesMade; }

private:
    Random random;
    Style style;
    int movesMade = 0;
    std::vector<std::string> faults;
};

/// Where the middle of a cell is on the screen.
Vec2 ScreenPointOf(const Board* cell);
FingerMove FingerMoveOf(const BotMove& move);

} // namespace plum
