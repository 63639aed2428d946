#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/math.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

class Random;

/// `Busy` means that the board is still moving.
NAMED_ENUM(LevelOutcome, Busy, Waiting, Won, Lost);

/// A move as a drag between two points of the screen.
struct FingerMove {
    Vec2 from{0};
    Vec2 to{0};
    /// A tap on each point, in place of a drag.
    bool isTwoTaps = false;
};

/// The level being played, as bots, scripts and tests see it. Each match-3 engine implements it.
class RunningBoard {
public:
    virtual ~RunningBoard() = default;

    /// Whether the level has been built. Call the other methods only when it is true.
    virtual bool IsRunning() const = 0;
    virtual LevelOutcome Outcome() const = 0;

    /// The board in the engine's level text, then its goals and moves.
    virtual std::string DescribeLevel() const = 0;
    /// The state of the level loop, and what keeps the board busy.
    virtual std::string DescribeMachine() const = 0;
    /// Checks a board that has settled, and lists its inconsistencies.
    virtual std::vector<std::string> FindFaults() const = 0;

    /// The bot's move on a board that waits for input; empty if there is no legal move.
    virtual std::optional<FingerMove> ChooseMove(Random& random) const = 0;
    /// Whether a touch at this screen point reaches the board, and not a popup or a lesson.
    virtual bool TakesTouchAt(Vec2 screen) const = 0;
};

} // namespace plum
