#pragma once

#include "tools/bots/bot.h"
#include "whole/hand.h"

#include <functional>

namespace plum {

/// Somebody who knows the game, and finds his way from anywhere by touch alone: he sits through ads, follows
/// tutorials, takes what he is given and declines what he is offered.
///
/// He defines "stuck". When he has not got where he wants within a few minutes, he throws a `DriverError`. He
/// never restarts the game to get on.
class SensiblePlayer {
public:
    explicit SensiblePlayer(uint64_t seed) : bot(seed) {}

    /// Until the home screen has been quiet for a while. A running level is given up.
    void GoHome();
    /// From home, until the board has taken a first move. Without a life he waits for one.
    void StartLevel();
    /// Plays the started level to its end and closes what follows, up to the next level's start popup or the
    /// home screen. True when it was won.
    bool FinishLevel();

    /// Deals with whatever is in the way, and lets a moment pass. False when there was nothing to deal with.
    bool ClearTheWay();
    /// Sits through an ad, answers the store, follows a tutorial or collects a reward, if one is up.
    bool AttendToInterruption();
    /// Calls `step`, which must let time pass, until `isDone`.
    void Pursue(std::string_view goal, const std::function<bool()>& isDone,
                const std::function<void()>& step);
    /// One move of the bot's by a real drag, if the board waits.
    void MakeMove();
    /// Lets the moment pass that lies between two of his looks at the screen.
    void Glance();

    /// What he answers when the store asks.
    bool buys = false;
    /// How often in one level he pays for more moves, with an ad or with gems.
    int continuesPerLevel = 0;

private:
    bool AnswerPopup();
    bool LeaveHomePanel();
    void PutBoosterAway();

    Hand hand;
    Bot bot;
};

} // namespace plum
