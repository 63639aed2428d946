#pragma once

// The steps that run once after every move, in the order of this file.

#include "match3/engine/steps/steps.h"

namespace plum {

class Panel;

/// A step that switches to the next one when all the animations that it started have ended.
class ChainStep : public BaseStep {
public:
    void Step_Init() override { running = 0; }

    void Step_Process() override;

protected:
    /// Goes on to the step that follows this one.
    void HandOver();
    /// Runs `animation`, and then has the matching step look at `cell`.
    void Animate(Board* cell, Routine animation);

    int running = 0;

private:
    Routine Await(Board* cell, Routine animation);
};

/// Notes the first time bomb that has run out.
class TimeBombStep : public ChainStep {
public:
    void Step_Play() override;
};

/// Lets one ice cream grow over a plain piece, unless the move has hit one.
class IceCreamStep : public ChainStep {
public:
    void Step_Init() override;
    void Step_Play() override;

private:
    bool IsSpreadDue();
    void Spread();

    int IceCream_Interval = 0;
    int IceCreamCreator_Interval = 0;
};

class ConveyerBeltStep : public ChainStep {
public:
    void Step_Play() override;
    void Step_Process() override;
};

class ChameleonStep : public ChainStep {
public:
    void Step_Play() override;
};

class MagicColorStep : public ChainStep {
public:
    void Step_Play() override;
};

/// Every jelly bear climbs one cell against the flow; one that reaches the top gets away.
class BearJumpStep : public ChainStep {
public:
    void Step_Play() override;

private:
    void Jump(Board* from, Board* to);
};

class BearSpawnStep : public ChainStep {
public:
    void Step_Init() override;
    void Step_Play() override;

private:
    bool IsSpawnDue();

    int Bear_Interval = 0;
};

} // namespace plum
