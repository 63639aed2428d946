#pragma once

#include "tools/bots/bot.h"
#include "whole/hand.h"

#include <functional>

namespace plum {

/// A scripted player who gets anywhere by touch alone: it watches ads, follows tutorials, takes gifts and
/// declines offers.
///
/// It defines "stuck": if it has not reached its goal within a few minutes, it throws a `DriverError`. It
/// never restarts the game.
class SensiblePlayer {
public:
    explicit SensiblePlayer(uint64_t seed) : bot(seed) {}

    /// Goes to the home screen and stays until nothing more pops up. A running level is given up.
    void GoHome();
    /// Starts a level from the home screen and makes the first move. Waits for a life if there is none.
    void StartLevel();
    /// Plays the started level to its end and closes what follows, up to the next level's start popup or the
    /// home screen. True when it was won.
    bool FinishLevel();

    /// Closes or answers whatever is in the way, and waits a moment. False if there was nothing.
    bool ClearTheWay();
    /// Watches an ad, answers the store, follows a tutorial or collects a reward, if one is showing.
    bool AttendToInterruption();
    /// Calls `step`, which must let time pass, until `isDone`.
    void Pursue(std::string_view goal, const std::function<bool()>& isDone,
                const std::function<void()>& step);
    /// Makes the bot's move with a real drag, if the board waits for one.
    void MakeMove();
    /// Waits for the short time between two looks at the screen.
    void Glance();

    /// Whether it confirms purchases in the store.
    bool buys = false;
    /// How often in one level it pays for more moves, with an ad or with gems.
    int continuesPerLevel = 0;

private:
    /// An ad's end may never be reported. The game then stands still until the player touches it.
    void TouchIfStill();
    bool AnswerPopup();
    bool LeaveHomePanel();
    void PutBoosterAway();

    Hand hand;
    Bot bot;
    int stillSteps = 0;
};

} // namespace plum
