#pragma once

// The rules for when each free gift is due. Days are in local time.

#include "shop/rewards/rewards.h"

#include <string>
#include <vector>

namespace plum {

struct PlayerData;

/// One gift a day, in a cycle of seven. Missed days do not reset the cycle.
namespace DailyBonusUtility {

bool Available();
/// The gift to be claimed next, from 0.
int GetCurrentDay();
void SaveLastReceiveTimeAsPresent();
void IncreaseCurrentDay();

} // namespace DailyBonusUtility

/// The ladder of free gifts, which starts over every 24 hours.
namespace FreeGemAdsUtility {

/// True while the period runs, whether or not a gift is waiting.
bool Available();
/// The step to be taken next.
int GetRewardCounter();
void IncreaseFreeGemAdCounter();
double GetRemainingFreeGemAdsDuration();
/// Starts a period at the first step, unless one is running.
void EnsurePeriod();

} // namespace FreeGemAdsUtility

namespace SpinUtility {

/// True if the player has a ticket. The call also grants the day's free ticket.
bool Available();
/// Seconds until an ad can earn the next ticket.
double GetRemainingFreeSpinAdsDuration();
void StartFreeSpinAdsPause();

} // namespace SpinUtility

namespace WelcomeBackUtility {

bool Available();
/// Moves the gift's date to three days from now.
void Postpone(PlayerData& player);

} // namespace WelcomeBackUtility

double SecondsUntilLocalMidnight();

/// Resets gift counters that are out of range in a damaged save file.
void RepairGiftCounters(PlayerData& player);

} // namespace plum
