#pragma once

#include "core/records/reward.h"
#include "harness/whole_game_test.h"
#include "ui/popup/popup_type.h"

namespace plum {

/// A test of the real game that wins or loses levels on its way. It writes small levels of its own, which a
/// single drag decides, so that it depends neither on luck nor on the shipped layouts.
class PlayTest : public WholeGameTest {
protected:
    /// Past all tutorials and unlocks.
    static constexpr int kLevel = 71;

    /// A level whose opening move collects three pieces of that colour (`r y g b o`), and which has no
    /// others.
    static std::string OneMoveLevel(const std::string& rules, char color = 'o');
    /// Replaces the level text of `count` levels, from `kLevel` on.
    void WriteLevels(const std::string& text, int count = 2);
    /// Puts the player at `kLevel`, with all events introduced and no piggy bank.
    static void MakeVeteran(PlayerData& player);

    void WaitForPopup(PopupType type);
    /// Steps until the board waits for a move, with nothing covering it.
    void WaitForBoard();
    /// Closes the popups that the home screen opens by itself, using their close buttons.
    void CloseGreetings();
    void MakeOpeningMove();
    /// Confirms or refuses the purchase on the store's card.
    void AnswerStore(bool confirm);
    /// At the offer of more moves. The store pays only after that time.
    void BuyRescuePackThatComesAfter(int seconds);
    /// How many of those the pack holds.
    static int InRescuePack(RewardType goods);
    /// Waits for its reward screen.
    void CollectRescuePack();
    /// Taps outside any popup.
    void TapOutside();

    static PopupType Top() { return TopPopupType(); }
};

} // namespace plum
