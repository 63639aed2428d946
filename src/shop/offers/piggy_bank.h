#pragma once

#include "core/tables/integer_range.h"

#include <optional>
#include <string>

namespace plum {

/// The bank that fills with gems as levels are won, and can be bought for a day once it holds enough.
/// Remaining times are seconds, and just below zero once they have passed.
namespace PiggyBankUtility {

/// It may be shown and filled.
bool Available();
bool CanSmash();

float Get_RemainingTime_To_NextLevelCountDown();
float Get_RemainingTime_To_PeriodExpired();
float Get_RemainingTime_To_PeriodAvailable();

/// Books a period that has run out, and opens one that is due.
void Initialize();
void OnStash(int bonusGemCount);
void StartPeriod();
void OnSmashSucessful();
/// The same for a bank that was sold at this level. Its period may have ended before the payment came.
void SmashSoldAt(int level);
void OnSmashMissed();

/// From the count at which it can be bought to the most that it holds.
IntegerRange GetSmashRange(int level);
/// The gems of one won level.
IntegerRange GetBonusRange(int level);
std::string GetIapProductId();
/// Nothing for a product that is no piggy bank.
std::optional<int> LevelOfProduct(const std::string& productId);
float GetIapDefaultPriceUsd();

} // namespace PiggyBankUtility

} // namespace plum
