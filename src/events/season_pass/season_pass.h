#pragma once

#include "shop/rewards/rewards.h"

#include <vector>

namespace plum {

struct PlayerSeasonPassData;

/// The two sides of a tier.
NAMED_ENUM(TypePack, free = 0, activate = 1);

/// One tier. Amounts of the unlimited kinds are seconds.
struct SeasonPackDataPack {
    Reward RewardOf(TypePack side) const;

    /// Items needed.
    int point = 0;
    RewardType rewardTypeFree = RewardType::CurrencyCoin;
    int RewardFreeCountFree = 0;
    RewardType rewardTypeAtivate = RewardType::CurrencyCoin;
    int rewardCountActivate = 0;
    TypePack type = TypePack::free;

    FIELDS(SeasonPackDataPack, point, rewardTypeFree, RewardFreeCountFree, rewardTypeAtivate,
           rewardCountActivate, type);
};

/// The season pass: for a week every won level is one item on a track of tiers, each with a free prize and
/// one for those who buy the pass. All of it works on the live record's `seasonPassData`, and in local time.
namespace SeasonPassUtility {

/// Days that a season lasts, counted from its start.
inline constexpr int timeReset = 7;

const std::vector<SeasonPackDataPack>& Tiers();

bool Unlocked();
/// Something waits in the popup. This does not say that a season is running.
bool Available();
float GetRemainingTimeInSeconds();
/// Starts a new season if none is running.
void SetTimeResetPack();
void GenerateSeasonPassData();

/// A level starts.
void ResetItemCountTemp();
/// A level is won, and the player's level has already risen.
void ApplyItem();

/// The index of the last tier reached: -1 before the first, and never that of the very last.
int GetPackIndex(int count);
/// The new items have flown into the popup's bar.
void ApplyClaimItemCount();
/// The popup has unlocked all tiers that were reached.
void MarkProgressShown(PlayerSeasonPassData& data);

// Tiers are numbered from 1.

bool IsClaimed(const PlayerSeasonPassData& data, int tier, TypePack side);
/// Records the claim; false when that prize is not reached, not bought, or claimed already.
bool Claim(PlayerSeasonPassData& data, int tier, TypePack side);

/// The pass is not bought, and the season has time left.
bool IsOnSale();
/// The pass has been paid for. If the season has ended meanwhile, it counts for the next.
void Activate();

/// Brings a record that was just loaded into range.
void Repair(PlayerSeasonPassData& data);

} // namespace SeasonPassUtility

} // namespace plum
