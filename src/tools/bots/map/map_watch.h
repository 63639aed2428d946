#pragma once

#include "boards/running_board.h"

namespace plum {

/// Looks at the running level of the map engine from outside.
class MapWatch : public RunningBoard {
public:
    bool IsRunning() const override;
    /// A level is won or lost as soon as that is decided, before the end bonus and the popups.
    LevelOutcome Outcome() const override;

    std::string DescribeLevel() const override;
    std::string DescribeMachine() const override;
    std::vector<std::string> FindFaults() const override;

    std::optional<FingerMove> ChooseMove(Random& random) const override;
    bool TakesTouchAt(Vec2 screen) const override;
};

} // namespace plum
