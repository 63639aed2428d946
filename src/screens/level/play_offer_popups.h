#pragma once

// Two popups of the home screen that start the next level directly: without boosters, and with the move
// reduction that the player had last.

#include "ui/popup/popup_base.h"

namespace plum {

class Label;

/// Opened by the lives counter when lives are full.
class PopupFullStamina : public StandardPopup {
public:
    void GetMoreChallenges();

private:
    void OnStart() override { OnUpdate(); }

    void OnUpdate() override;

    Ref<Label> staminaCountText;
    /// Stands in place of the count.
    Ref<SceneObject> unlimitedMark;

    FIELDS_EXTENDING(PopupFullStamina, StandardPopup, staminaCountText, unlimitedMark);
    HANDLERS_EXTENDING(StandardPopup, GetMoreChallenges);
};

/// For a player who cannot afford an item: play a level, or first watch an ad for coins or gems.
class PopupRequireChallenge : public StandardPopup {
public:
    void Show() override;
    void GetMoreChallenges();
    void GetAds100Coin();
    void GetAds2Gem();

private:
    void PlayAfterAd(const std::string& placement, std::function<void()> pay);

    Ref<Label> lvText;
    Ref<Label> adCoinsText;
    Ref<Label> adGemsText;

    FIELDS_EXTENDING(PopupRequireChallenge, StandardPopup, lvText, adCoinsText, adGemsText);
    HANDLERS_EXTENDING(StandardPopup, GetMoreChallenges, GetAds100Coin, GetAds2Gem);
};

} // namespace plum
