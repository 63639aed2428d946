#pragma once

#include "core/tables/integer_range.h"

#include <optional>
#include <string>

namespace plum {

/// The piggy bank fills with gems as levels are won. Once it holds enough, it is for sale for one day.
/// Remaining times are in seconds, and slightly negative once they have passed.
namespace PiggyBankUtility {

/// True if the bank can be shown and filled.
bool Available();
bool CanSmash();

float Get_RemainingTime_To_NextLevelCountDown();
float Get_RemainingTime_To_PeriodExpired();
float Get_RemainingTime_To_PeriodAvailable();

/// Counts a period that has ended as missed, and starts the next one if it is due.
void Initialize();
/// Call when a level is won: draws the gems that it adds.
void OnGameWin();
/// Puts the gems of won levels into the bank, and returns their number. Called when they are shown, or else
/// at the next start.
int StashWonGems();
void OnStash(int bonusGemCount);
void StartPeriod();
void OnSmashSucessful();
/// Smashes the bank at the level at which it was sold, even if the period ended before the payment came.
void SmashSoldAt(int level);
void OnSmashMissed();

/// `min` is the gem count from which the bank is for sale, and `max` its capacity.
IntegerRange GetSmashRange(int level);
/// The gems that one won level adds.
IntegerRange GetBonusRange(int level);
std::string GetIapProductId();
/// No value if the product is not a piggy bank.
std::optional<int> LevelOfProduct(const std::string& productId);
float GetIapDefaultPriceUsd();

} // namespace PiggyBankUtility

} // namespace plum
