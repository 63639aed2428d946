#pragma once

#include "whole/sensible_player.h"

namespace plum {

/// The habits of a daily player. Each method begins and ends on the home screen, and does nothing if its
/// button is missing.
class RegularPlayer {
public:
    explicit RegularPlayer(uint64_t seed);

    void GoHome() { player.GoHome(); }

    /// The daily bonus, the ladder of free gifts and the wheel.
    void TakeGifts();
    void JoinGardenEvents();
    /// Plays levels until `wins` are won or `tries` are used up.
    void PlayLevels(int wins, int tries);
    /// Claims the prizes of the daily quests, the collector and the season pass.
    void ClaimPrizes();
    /// Buys all affordable furniture, moving on to the next room when one is finished.
    void Furnish();
    /// Opens a popup by its button on the home screen, and buys `offer` from the store.
    void Buy(std::string_view homeButton, std::initializer_list<std::string_view> offer);
    /// Opens a popup by its button on the home screen, and only looks.
    void Look(std::string_view homeButton);

private:
    /// Presses it and goes through what follows, such as an ad or a reward screen. False if it cannot be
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
