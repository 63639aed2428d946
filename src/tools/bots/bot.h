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
/// the cascade, and prefers moves that serve the goals or make special pieces. It has a stream of chance of
/// its own, so watching it think changes no outcome.
class Bot {
public:
    enum class Style {
        Fair,
        /// Takes any move that stands.
        Careless
    };

    explicit Bot(uint64_t seed, Style playStyle = Style::Fair) : random(seed), style(playStyle) {}

    /// For a board that waits; nothing when no move is allowed.
    std::optional<BotMove> Choose() { return Choose(random, style); }

    static std::optional<BotMove> Choose(Random& random, Style style);

    /// Hands the move straight to the board.
    static void Make(const BotMove& move);
    /// Makes it with a finger, which whatever covers the board may take.
    static void MakeByHand(const BotMove& move, Driver& driver);

    /// Moves until the level is over or stuck, and says how it stands then. It also stops at a board that has
    /// settled with a fault.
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
