#include "screens/level/level_passage.h"

#include "ads/ad_remote_config.h"
#include "ads/advertisement_manager.h"
#include "ads/tracking/tracker.h"
#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/hooks.h"
#include "core/ledger.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "core/text/localization.h"
#include "engine/graphics/canvas_group.h"
#include "match3/engine/level_view.h"
#include "match3/engine/root/game_manager.h"
#include "shop/rewards/reward_popup.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

constexpr float kMusicFadeSeconds = 1;
constexpr int kThreeMovesAdMilestone = 5;

void SetHeld(PopupBase* popup, bool held) {
    popup->Owner()->GetComponent<CanvasGroup>()->interactable = !held;
    popup->cancelable = !held;
}

} // namespace

bool IsInLevelScene() {
    return LoadSceneUtility::CurrentSceneName() == LoadSceneUtility::LevelSceneName();
}

DateTime LevelStartTime() {
    const GameManager* level = GameManager::Instance();
    return level ? level->startTime : DateTimeUtility::GetUtcNow();
}

bool RequireLife() {
    const bool available = PlayerData::Current().stamina.Available();
    if (!available) {
        OpenPopup(PopupType::PopupStaminaStore, CurrentPopupBehaviour::HideTemporary);
    }
    return available;
}

void AskForInternet() {
    OpenPopup(PopupType::PopupRequiredInternet, CurrentPopupBehaviour::HideTemporary);
}

void LoadLevel(std::function<void()> onLoaded) {
    const auto clearTheWay = [] {
        PopupSystem::Instance().CloseAllPopupsWithScene();
        AudioManager::Instance().CrossOut(kMusicFadeSeconds, false);
    };

    AfterRewards([clearTheWay, onLoaded = std::move(onLoaded)] {
        Model::Instance().UpdatePlayerHomeDesignData();
        LoadSceneUtility::LoadScene(LoadSceneUtility::LevelSceneName(), clearTheWay, onLoaded);
    });
}

void LeaveLevelFor(const std::string& sceneName) {
    LoadSceneUtility::LoadScene(sceneName, [] {
        Hooks().levelLeft.Raise();
        PopupSystem::Instance().CloseAllPopupsWithScene();
        StopLevelMusic();
    });
}

void ChargeLostLevel() {
    LoseLife();
    GlobalEventObserver::InvokeFinishLevelEvent(false, 0);
}

bool IsInterstitialDue() {
    return AdSettings().showadsall == 0 || Ads().ShouldShowInterAdOnWin();
}

void AfterInterstitial(const std::string& placement, bool due, std::function<void()> next) {
    if (!due) {
        AfterRewards(std::move(next));
        return;
    }

    AfterRewards([placement, next = std::move(next)] {
        Ads().ShowInterstitialAd(
            placement, [next] { AfterRewards(next); },
            [placement] { AppEventTracker::LogEventInterstitialAd(placement, true); },
            [placement] { AppEventTracker::LogEventInterstitialAd(placement, false); });
    });
}

void Hold(PopupBase* popup) {
    SetHeld(popup, true);
}

bool IsHeld(const PopupBase* popup) {
    return !popup->Owner()->GetComponent<CanvasGroup>()->interactable;
}

void WatchAd(PopupBase* popup, AdOffer offer, std::function<void()> show) {
    const auto waits = std::make_shared<bool>(true);
    const auto release = WhileAlive(popup, [popup, waits] {
        if (std::exchange(*waits, false)) {
            SetHeld(popup, false);
        }
    });
    const auto unlessHeld = [popup](std::function<void()> action) {
        return WhileAlive(popup, [popup, action] {
            if (!IsHeld(popup)) {
                Invoke(action);
            }
        });
    };
    // Released first, because the payment may close the popup, which then takes no more presses.
    offer.grant = [release, pay = offer.grant, showReward = unlessHeld(show)] {
        release();
        Invoke(pay);
        showReward();
    };
    offer.onFailed = [release, tellFailure = unlessHeld(offer.onFailed)] {
        release();
        tellFailure();
    };

    Hold(popup);
    if (!OfferForAd(std::move(offer))) {
        SetHeld(popup, false);
    }
}

bool CountThreeMovesAd() {
    const bool reached = ++PlayerData::Current().tempData.extra3MovesRewardCount == kThreeMovesAdMilestone;
    if (reached) {
        AppEventTracker::PushEvent5RewardVideos3Move();
    }
    return reached;
}

void LogMilestone(const std::string& name) {
    Tracker::LogEvent(name, {{"status", "true"}});
}

std::string LevelTitle() {
    return Localize("home_level", PlayerData::Current().match3Data.level);
}

} // namespace plum
