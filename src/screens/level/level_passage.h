#pragma once

// The steps that the popups share on the way into a level and out of it.

#include "core/text/date_time.h"

#include <functional>
#include <string>

namespace plum {

class PopupBase;

/// The player is in the level scene, or on the way there.
bool IsInLevelScene();
/// When the running level began; now, when there is none.
DateTime LevelStartTime();

/// False when no life is left; the lives shop has then opened over the popup on top.
bool RequireLife();
/// Opens the request for a connection over the popup on top.
void AskForInternet();

/// Notes the decoration progress, closes all popups, fades the music and loads the level scene.
void LoadLevel(std::function<void()> onLoaded = {});
/// Drops the board's animations, closes all popups, stops the music and loads that scene.
void LeaveLevelFor(const std::string& sceneName);

/// Takes a life and reports the level as lost.
void ChargeLostLevel();

/// Whether the interstitial between two levels is to be asked for.
bool IsInterstitialDue();
/// Calls `next` after the interstitial, or at once when it is not `due` or cannot be shown.
void AfterInterstitial(const std::string& placement, bool due, std::function<void()> next);

/// A held popup takes no presses and cannot be closed by a tap outside.
void Hold(PopupBase* popup);
bool IsHeld(const PopupBase* popup);
/// Holds the popup until a rewarded ad has ended, so that its reward finds everything as it was offered.
void WatchAd(PopupBase* popup, const std::string& placement, std::function<void()> onReward,
             std::function<void()> onFailed = {});
/// Counts an ad watched for three moves; true for the one that reaches the milestone.
bool CountThreeMovesAd();

/// An analytics event whose one parameter is "status" = "true".
void LogMilestone(const std::string& name);

/// "Level 12", for the level to play next.
std::string LevelTitle();

} // namespace plum
