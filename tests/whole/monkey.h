#pragma once

#include "whole/sensible_player.h"

namespace plum {

/// A monkey tester: random touches and phone events for the running game. Now and then it plays sensibly for
/// a while; otherwise it would never finish a level.
class Monkey {
public:
    explicit Monkey(uint64_t seed) : random(seed), sense(seed) {}

    /// One random action, then a pause that may be zero.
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

    /// The middle of a random control, or any point if there is none.
    Vec2 PickControl();
    Vec2 PickPoint();
    double PickSpan();

    Random random;
    Hand hand;
    SensiblePlayer sense;
};

} // namespace plum
