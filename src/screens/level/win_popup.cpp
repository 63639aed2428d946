#include "screens/level/win_popup.h"

#include "ads/ad_remote_config.h"
#include "ads/advertisement_manager.h"
#include "ads/tracking/tracker.h"
#include "core/analytics/analytics.h"
#include "core/hooks.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/tables/prices.h"
#include "core/tables/progression.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/ui/button.h"
#include "match3/scene/hud.h"
#include "screens/level/after_win.h"
#include "screens/level/level_passage.h"
#include "shop/offers/offer_products.h"
#include "shop/store/selling.h"
#include "ui/effects/collect_flight.h"
#include "ui/effects/word_effects.h"
#include "ui/popup/popup_animation.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/edge_snap.h"

namespace plum {

REGISTER_COMPONENT(PopupGameWin);

namespace {

constexpr int kFlyingCoins = 5;

// The opening animation, in seconds from its start.
constexpr float kBonusAppears = 0.75f;
constexpr float kMultiplyAdAppears = 0.95f;
constexpr float kGemAdAppears = 1.25f;
constexpr float kAdGainCounts = 1.5f;
constexpr float kContinueAppears = 4;

constexpr float kArrivalSeconds = 0.5f;
constexpr float kMultiplySeconds = 1;
constexpr float kFadeSeconds = 0.3f;
constexpr float kRestAfterPayout = 0.25f;

Tween Count(Label* label, int from, int to, float seconds, std::string prefix = "") {
    return TweenInt(label, from, to, seconds,
                    [label, prefix](int value) { label->SetText(prefix + std::to_string(value)); });
}

void SlideIn(SceneObject* counter) {
    UIEdgeSnapPosition snap(counter, 0, 1.2f);
    snap.SetPositionVisibility(false);
    snap.Show(kArrivalSeconds);
}

/// It cannot be pressed before it can be seen.
void SpringIn(CanvasGroup* group, float delay) {
    group->blocksTouches = false;
    PopupAnimationUtility::AnimateScale(group->Owner(), Ease::OutBack, 0.35f, 1, kArrivalSeconds, delay);
    PopupAnimationUtility::AnimateAlpha(group, Ease::OutQuad, 0, 1, kArrivalSeconds, delay).OnStart([group] {
        group->blocksTouches = true;
    });
}

void Bump(SceneObject* object) {
    CompleteTweens(object);
    TweenPunchScale(object, Vec2(0.25f), 0.3f, 1);
}

} // namespace

void PopupGameWin::Show() {
    const int level = PlayerData::Current().match3Data.level;

    if (UIGamePlay* hud = UIGamePlay::Instance()) {
        hud->HideSkipBonusTimeButton();
    }
    moreCoinButton->Owner()->SetActive(level >= Progression::Instance().features.winBonusAd);
    RemoveAds->SetActive(false);
    ShowPrice(kNoAdsProduct, priceText);
    ShowBonus();
    PlayEntrance();

    Ads().ShowBannerAd("PopupGameWin");
    CrashReport::Log(fmt::format("Game Win: level {}", level));
}

void PopupGameWin::PlayEntrance() {
    TweenScale(bigCoinTransform, bigCoinTransform->scale.x, kBonusAppears)
        .From(Vec2(0))
        .SetEase(bigCoinAnimCurve);
    TweenRotate(bigCoinTransform, 0, kBonusAppears).From(15.0f).SetEase(bigCoinAnimCurve);
    SlideIn(currentCoin);
    SlideIn(currentGem);

    victoryEffect->Owner()->SetActive(false);
    After(kBonusAppears, [this] {
        victoryEffect->Owner()->SetActive(true);
        victoryEffect->Play();
    });

    SpringIn(bonusCoinCanvasGroup, kBonusAppears);
    SpringIn(bonusGemCanvasGroup, kBonusAppears);
    SpringIn(moreCoinButton->Owner()->GetComponent<CanvasGroup>(), kMultiplyAdAppears);
    SpringIn(moreGemButton->Owner()->GetComponent<CanvasGroup>(), kGemAdAppears);

    continueCanvasGroup->Owner()->SetActive(false);
    After(kContinueAppears, [this] {
        if (phase == Phase::Entering) {
            OfferContinue();
        }
    });
}

void PopupGameWin::OfferContinue() {
    phase = Phase::Waiting;
    if (!continueCanvasGroup->Owner()->IsActiveSelf()) {
        continueCanvasGroup->Owner()->SetActive(true);
        SpringIn(continueCanvasGroup, 0);
    }
}

void PopupGameWin::ShowBonus() {
    const PlayerData& player = PlayerData::Current();
    const WinBonus& bonus = player.match3Data.winBonus;

    currentCoinText->SetNumber(player.cointCount);
    currentGemText->SetNumber(player.gemCount);
    bonusCoinText->SetNumber(bonus.coins);
    bonusGemText->SetNumber(bonus.gems);

    adMultiplier = Prices::Instance().win.adMultiplier.GetRandom();
    const int gain = adMultiplier - 1;
    Count(btnx2CoinText, 0, bonus.coins * gain, kArrivalSeconds, "+").SetDelay(kAdGainCounts);
    Count(btnx2GemText, 0, bonus.gems * gain, kArrivalSeconds, "+").SetDelay(kAdGainCounts);
}

// The ads

void PopupGameWin::GetMore200PercentCoin() {
    const WinBonus& bonus = PlayerData::Current().match3Data.winBonus;
    const int gain = adMultiplier - 1;
    RaiseByAd("match3win_bonus_coin_gem", {.coins = bonus.coins * gain, .gems = bonus.gems * gain});
}

void PopupGameWin::GetMoreGems() {
    RaiseByAd("match3win_bonus_gem", {.gems = Prices::Instance().win.adGems.GetRandom()});
}

void PopupGameWin::RaiseByAd(const std::string& placement, WinBonus gain) {
    if (!canWatchAd) {
        return;
    }

    const auto grant = [self = Ref<PopupGameWin>(this), gain] {
        if (self && self->phase != Phase::Paid) {
            WinBonus& bonus = PlayerData::Current().match3Data.winBonus;
            bonus.coins += gain.coins;
            bonus.gems += gain.gems;
        } else {
            // The reward was reported after the ad had failed. By now `winBonus` may be that of the next win.
            Trade({.goods = {{RewardType::CurrencyCoin, gain.coins}, {RewardType::CurrencyGem, gain.gems}},
                   .tell = Tell::PriceAndGoods});
        }
    };
    WatchAd(this, {.placement = placement, .grant = grant}, [this, gain] { ShowGain(gain); });
}

void PopupGameWin::ShowGain(WinBonus gain) {
    EndAdOffers();
    AudioManager::Play_SFX(AudioClipId::DailyBonus);
    phase = Phase::Counting;

    const WinBonus& bonus = PlayerData::Current().match3Data.winBonus;
    const float seconds = gain.coins > 0 ? kMultiplySeconds : 0;
    Count(bonusCoinText, bonus.coins - gain.coins, bonus.coins, seconds);
    Count(bonusGemText, bonus.gems - gain.gems, bonus.gems, seconds).OnComplete([this, gain] {
        if (gain.coins > 0) {
            Bump(bonusCoinCanvasGroup->Owner());
        }
        Bump(bonusGemCanvasGroup->Owner());
        OfferContinue();
    });
}

void PopupGameWin::EndAdOffers() {
    canWatchAd = false;
    moreCoinButton->Owner()->SetActive(false);
    moreGemButton->Owner()->SetActive(false);
}

void PopupGameWin::PressRemoveAdsButton() {
    const auto celebrate = [offer = RemoveAds] {
        if (offer) {
            offer->SetActive(false);
        }
        for (const char* name : {"remove_ads", "remove_ads_win_game"}) {
            Tracker::LogEvent(name,
                              {{"level_start", std::to_string(PlayerData::Current().match3Data.level)}});
        }
    };

    Sell({.productId = kNoAdsProduct, .position = "game_win_remove_ads", .celebrate = celebrate});
}

// The payout

void PopupGameWin::OnPressContinue() {
    if (phase != Phase::Waiting || IsHeld(this)) {
        return;
    }

    PlayerData& player = PlayerData::Current();
    const WinBonus bonus = player.match3Data.winBonus;
    PayWinBonus();
    phase = Phase::Paid;

    LogLevelMilestones(player);
    Hold(this);
    EndAdOffers();
    RemoveAds->SetActive(false);
    KillTweens(continueCanvasGroup);
    TweenAlpha(continueCanvasGroup, 0, 0.2f);

    StartRoutine(FlyCoins(bonus.coins, player.cointCount));
    StartRoutine(FlyGems(bonus.gems, player.gemCount));
}

Routine PopupGameWin::FlyCoins(int bonus, int total) {
    const float streamSeconds = coinFlyingInterval * (kFlyingCoins - 1);
    Count(bonusCoinText, bonus, 0, streamSeconds);
    for (CanvasGroup* leaving : {bonusCoinCanvasGroup.Get(), bonusPlate.Get()}) {
        TweenAlpha(leaving, 0, kFadeSeconds).SetDelay(streamSeconds);
    }
    Count(currentCoinText, total - bonus, total, streamSeconds).SetDelay(coinFlyingTime);

    const Route route{sourceCoinTransform, coinOrbitControlTransform, targetCoinTransform};
    for (int coin = 0; coin < kFlyingCoins; ++coin) {
        Fly(Clone(coinSample), route, AudioClipId::AddCoin);
        co_await Seconds(coinFlyingInterval);
    }
    co_await Seconds(coinFlyingTime + coinFlyingInterval * kFlyingCoins + kRestAfterPayout);

    Invoke(CloseEvent);
    Hooks().levelLeft.Raise();
    AfterInterstitial("win", !AdSettings().showAdsBeforeShowWin && IsInterstitialDue(), LoadHomeDesignScene);
}

Routine PopupGameWin::FlyGems(int bonus, int total) {
    KillTweens(bonusGemCanvasGroup);
    bonusGemCanvasGroup->alpha = 0;
    Count(currentGemText, total - bonus, total, coinFlyingInterval * (bonus - 1))
        .SetDelay(coinFlyingTime)
        .SetEase(Ease::Linear);

    const Route route{sourceGemTransform, gemOrbitControlTransform, targetGemTransform};
    for (int gem = 0; gem < bonus; ++gem) {
        Fly(Clone(gemSample), route, AudioClipId::AddGem);
        co_await Seconds(coinFlyingInterval);
    }
}

void PopupGameWin::Fly(SceneObject* sprite, const Route& route, AudioClipId landingSound) const {
    sprite->SetWorldPosition(route.source->WorldPosition());
    TweenArc(sprite, route.control->WorldPosition(), route.target->WorldPosition(), coinFlyingTime)
        .SetEase(Ease::InOutSine)
        .OnComplete([sprite, counterIcon = route.target, landingSound] {
            sprite->GetComponentInChildren<Image>()->SetEnabled(false);
            StopParticles(sprite);
            Bump(counterIcon);
            AudioManager::Play_SFX(landingSound);
        });
}

} // namespace plum
