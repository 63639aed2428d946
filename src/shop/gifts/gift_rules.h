#pragma once

// When each of the free gifts is due. Days are local ones.

#include "shop/rewards/rewards.h"

#include <string>
#include <vector>

namespace plum {

struct PlayerData;

/// One gift a day, along a cycle of seven that missed days do not break.
namespace DailyBonusUtility {

bool Available();
/// The gift to be claimed next, from 0.
int GetCurrentDay();
void SaveLastReceiveTimeAsPresent();
void IncreaseCurrentDay();

} // namespace DailyBonusUtility

/// The ladder of free gifts, which starts over every 24 hours.
namespace FreeGemAdsUtility {

/// The period is not over; it does not say that a gift is waiting.
bool Available();
/// The step to be taken next.
int GetRewardCounter();
void IncreaseFreeGemAdCounter();
double GetRemainingFreeGemAdsDuration();
/// Starts a period at the first step, unless one is running.
void EnsurePeriod(PlayerData& player);

} // namespace FreeGemAdsUtility

namespace SpinUtility {

/// A ticket is held. Asking grants the day's free one.
bool Available();
/// Until an ad may earn a ticket again.
double GetRemainingFreeSpinAdsDuration();

} // namespace SpinUtility

namespace WelcomeBackUtility {

bool Available();
/// The player is here: the gift is due three days from now.
void Postpone(PlayerData& player);

} // namespace WelcomeBackUtility

double SecondsUntilLocalMidnight();

/// Brings the steps of a damaged save back into their lists.
void RepairGiftCounters(PlayerData& player);

} // namespace plum
