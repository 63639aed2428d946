#pragma once

#include "core/records/match3_data.h"
#include "engine/tween/tween.h"
#include "ui/popup/popup_base.h"

#include <vector>

namespace plum {

class Button;
class Image;
class Label;
class TextEffectVictory;
enum class AudioClipId;

/// The last screen of a won level. It pays the player's `WinBonus`, which one ad can raise first. Then it
/// offers the next level, or goes home if the home screen has something to show.
class PopupGameWin : public PopupBase {
public:
    void Show() override;

    /// Pays the bonus once. A tap outside the buttons calls it too.
    void OnPressContinue();
    void GetMore200PercentCoin();
    void GetMoreGems();
    void PressRemoveAdsButton();

    /// Runs when the payout has ended.
    std::function<void()> CloseEvent;

private:
    enum class Phase {
        /// Continue is not accepted yet.
        Entering,
        /// A multiplied bonus is being counted up.
        Counting,
        Waiting,
        Paid
    };

    /// The flight path from a bonus to its counter.
    struct Route {
        Ref<SceneObject> source;
        Ref<SceneObject> control;
        Ref<SceneObject> target;
    };

    void PlayEntrance();
    void ShowBonus();
    void OfferContinue();
    void EndAdOffers();
    void RaiseByAd(const std::string& placement, WinBonus gain);
    void ShowGain(WinBonus gain);
    Routine FlyCoins(int bonus, int total);
    Routine FlyGems(int bonus, int total);
    void Fly(SceneObject* sprite, const Route& route, AudioClipId landingSound) const;

    Curve bigCoinAnimCurve;
    Ref<TextEffectVictory> victoryEffect;
    Ref<SceneObject> bigCoinTransform;
    Ref<CanvasGroup> continueCanvasGroup;
    Ref<Button> moreCoinButton;
    Ref<Button> moreGemButton;
    Ref<Label> btnx2CoinText;
    Ref<Label> btnx2GemText;
    float coinFlyingTime = 1;
    float coinFlyingInterval = 0.2f;

    Ref<CanvasGroup> bonusCoinCanvasGroup;
    Ref<Label> bonusCoinText;
    /// Lies under both bonuses, and leaves with the coins.
    Ref<CanvasGroup> bonusPlate;
    Ref<SceneObject> currentCoin;
    Ref<Label> currentCoinText;
    Ref<SceneObject> sourceCoinTransform;
    Ref<SceneObject> coinOrbitControlTransform;
    Ref<SceneObject> targetCoinTransform;
    Ref<SceneObject> coinSample;

    Ref<CanvasGroup> bonusGemCanvasGroup;
    Ref<Label> bonusGemText;
    Ref<SceneObject> currentGem;
    Ref<Label> currentGemText;
    Ref<SceneObject> sourceGemTransform;
    Ref<SceneObject> gemOrbitControlTransform;
    Ref<SceneObject> targetGemTransform;
    Ref<SceneObject> gemSample;

    Ref<SceneObject> RemoveAds;
    Ref<Label> priceText;

    FIELDS_EXTENDING(PopupGameWin, PopupBase, bigCoinAnimCurve, victoryEffect, bigCoinTransform,
                     continueCanvasGroup, moreCoinButton, moreGemButton, btnx2CoinText, btnx2GemText,
                     coinFlyingTime, coinFlyingInterval, bonusCoinCanvasGroup, bonusCoinText, bonusPlate,
                     currentCoin, currentCoinText, sourceCoinTransform, coinOrbitControlTransform,
                     targetCoinTransform, coinSample, bonusGemCanvasGroup, bonusGemText, currentGem,
                     currentGemText, sourceGemTransform, gemOrbitControlTransform, targetGemTransform,
                     gemSample, RemoveAds, priceText);
    HANDLERS_EXTENDING(PopupBase, OnPressContinue, GetMore200PercentCoin, GetMoreGems, PressRemoveAdsButton);

    Phase phase = Phase::Entering;
    bool canWatchAd = true;
    /// What the ad makes of the coins and gems: 2 doubles them.
    int adMultiplier = 1;
};

} // namespace plum
