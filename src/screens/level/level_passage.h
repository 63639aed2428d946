#pragma once

// Steps that several popups share for entering and leaving a level.

#include "core/text/date_time.h"
#include "shop/store/selling.h"

#include <functional>
#include <string>

namespace plum {

class PopupBase;

/// True if the level scene is active or loading.
bool IsInLevelScene();
/// When the running level began, or the current time if no level runs.
DateTime LevelStartTime();

/// If no life is left, opens the lives shop and returns false.
bool RequireLife();
/// Opens the popup that asks for an internet connection.
void AskForInternet();

/// Stores the room in the player data, fades the music and loads the level scene, once open rewards are
/// collected. The popups end with the old scene.
void LoadLevel(std::function<void()> onLoaded = {});
/// Stops the board's animations and the music, and loads that scene. The popups end with the old scene.
void LeaveLevelFor(const std::string& sceneName);

/// Takes a life and reports the level as lost.
void ChargeLostLevel();

/// True if an interstitial ad should be requested between two levels.
bool IsInterstitialDue();
/// Calls `next` after the interstitial, or at once when it is not `due` or cannot be shown. Open rewards are
/// collected before either.
void AfterInterstitial(const std::string& placement, bool due, std::function<void()> next);

/// A held popup takes no presses and cannot be closed by a tap outside.
void Hold(PopupBase* popup);
bool IsHeld(const PopupBase* popup);
/// Offers a rewarded ad, and holds the popup until the ad ends, so that nothing changes before the reward.
///
/// A reward may come long after its ad has failed. The offer's `grant` is called even then, wherever the
/// player is. `onFailed` and `show` are for the popup, and are not called once it has gone or leads on to
/// something else.
void WatchAd(PopupBase* popup, AdOffer offer, std::function<void()> show = {});
/// Counts an ad watched for three moves; true for the one that reaches the milestone.
bool CountThreeMovesAd();

/// An analytics event whose one parameter is "status" = "true".
void LogMilestone(const std::string& name);

/// "Level 12", for the level to play next.
std::string LevelTitle();

} // namespace plum
