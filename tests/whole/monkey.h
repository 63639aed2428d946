#pragma once

#include "whole/sensible_player.h"

namespace plum {

/// Does at random whatever fingers and a phone can do to the running game. Now and then it plays sensibly for
/// a while, or it would never see the end of a level.
class Monkey {
public:
    explicit Monkey(uint64_t seed) : random(seed), sense(seed) {}

    /// One deed, and a pause that may be none at all.
    void Act();

private:
    void TapControl();
    void HammerControl();
    void HoldControl();
    void TapAnywhere();
    void Drag();
    void PressBack();
    void Type();
    void LeaveAndReturn();
    void JumpClock();
    void Resize();
    void BehaveForAWhile();
    void PlayForAWhile();
    void Rest();

    /// The middle of one of the things that take a touch, or any point if there is none.
    Vec2 PickControl();
    Vec2 PickPoint();
    double PickSpan();

    Random random;
    Hand hand;
    SensiblePlayer sense;
};

} // namespace plum
