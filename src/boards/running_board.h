#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/math.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

class Random;

/// `Busy` is a board that is still moving.
NAMED_ENUM(LevelOutcome, Busy, Waiting, Won, Lost);

/// A move as a finger makes it, between two points of the screen.
struct FingerMove {
    Vec2 from{0};
    Vec2 to{0};
    /// A tap on each point, in place of a drag.
    bool isTwoTaps = false;
};

/// What bots, scripts and tests ask of the level that is being played. Each match-3 engine has one.
class RunningBoard {
public:
    virtual ~RunningBoard() = default;

    /// The level is built. Nothing else may be asked before that.
    virtual bool IsRunning() const = 0;
    virtual LevelOutcome Outcome() const = 0;

    /// The board in the engine's level text, then its goals and moves.
    virtual std::string DescribeLevel() const = 0;
    /// The state of the level loop, and what keeps the board busy.
    virtual std::string DescribeMachine() const = 0;
    /// What is wrong with a board that has settled; nothing when all its state agrees.
    virtual std::vector<std::string> FindFaults() const = 0;

    /// The bot's move on a board that waits; nothing when no move is allowed.
    virtual std::optional<FingerMove> ChooseMove(Random& random) const = 0;
    /// No popup or lesson takes a touch at this point of the screen.
    virtual bool TakesTouchAt(Vec2 screen) const = 0;
};

} // namespace plum
