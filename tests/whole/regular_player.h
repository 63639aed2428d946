#pragma once

#include "whole/sensible_player.h"

namespace plum {

/// The habits of somebody who plays every day. Each begins and ends at home, and does nothing while its
/// button is not there.
class RegularPlayer {
public:
    explicit RegularPlayer(uint64_t seed);

    void GoHome() { player.GoHome(); }

    /// The daily bonus, the ladder of free gifts and the wheel.
    void TakeGifts();
    void JoinGardenEvents();
    /// One after the other, until he has won that many or has tried that often.
    void PlayLevels(int wins, int tries);
    /// Those of the daily quests, the collector and the season pass.
    void ClaimPrizes();
    /// As much as he can afford, going on to the next room when one is finished.
    void Furnish();
    /// Opens a popup by its button on the home screen, and pays the store for what `offer` stands for.
    void Buy(std::string_view homeButton, std::initializer_list<std::string_view> offer);
    /// Opens a popup by its button on the home screen, and only looks.
    void Look(std::string_view homeButton);

private:
    /// Presses it and sees the consequences through, an ad or a reward screen. False when it cannot be
    /// pressed.
    bool Use(std::string_view name);
    void SitThrough();
    void ClaimAll(std::string_view homeButton, std::initializer_list<std::string_view> prizes);
    bool BuyFurniture();
    bool EnterNextRoom();

    Hand hand;
    SensiblePlayer player;
};

} // namespace plum
