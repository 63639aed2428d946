#pragma once

#include "harness/play_test.h"

namespace plum {

/// The real game around one small level, which a single drag wins or loses.
class FlowTest : public PlayTest {
protected:
    static constexpr int kCoins = 1000;
    static constexpr int kGems = 100;

    /// Rules for `SetLevel`: the opening move collects three orange pieces, and there are no others.
    static constexpr auto kWinnable = "moves 3\ngoal orange 3";
    static constexpr auto kLosing = "moves 1\ngoal orange 99";

    struct Finish {
        bool won = false;
        int movesLeft = 0;

        bool operator==(const Finish&) const = default;
    };

    /// Adds these lines of level text to the standard board, for `kLevel` and the level after it.
    void SetLevel(const std::string& rules);
    /// Starts without a scene, with a player at `kLevel` who has seen all events and has no piggy bank.
    void StartWithoutScene(const Prepare& prepare = {});
    /// The same player, from the level-start popup until the board waits for a move.
    void EnterLevel(const std::string& rules, const Prepare& prepare = {});
    /// Enters a level, and plays it up to the offer of more moves.
    void RunOutOfMoves(const Prepare& prepare = {});
    /// Enters a level, and plays it up to the win popup.
    void WinLevel(const std::string& rules = kWinnable, const Prepare& prepare = {});

    void Open(PopupType type);
    void WaitForText(std::string_view text);
    /// Any move, by a real drag.
    void MakeMove();
    /// Waits for a button, and taps its place many times in a row.
    void Hammer(std::string_view name);

    static int Lives();

    /// Every level end that was reported to the quests.
    std::vector<Finish> finishes;
};

} // namespace plum
