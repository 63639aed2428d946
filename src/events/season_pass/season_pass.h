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

/// The season pass: for a week, every won level adds one item to a track of tiers. Each tier has a free
/// prize, and one for players who buy the pass. Its state is `PlayerData::seasonPassData`. Times are local.
namespace SeasonPassUtility {

/// Days that a season lasts, counted from its start.
inline constexpr int timeReset = 7;

const std::vector<SeasonPackDataPack>& Tiers();

bool Unlocked();
/// True if the popup has a prize or new progress to show, whether or not a season is running.
bool Available();
float GetRemainingTimeInSeconds();
/// Starts a new season if none is running.
void SetTimeResetPack();
/// The same, but only for a player who has reached the season pass: the first season starts whole.
void StartDueSeason();
void GenerateSeasonPassData();

/// Call when a level starts.
void ResetItemCountTemp();
/// Call when a level is won, after the player's level has risen.
void ApplyItem();

/// The index of the last tier reached, or -1 before the first. It stops one below the final tier.
int GetPackIndex(int count);
/// Call when the new items have flown into the popup's bar.
void ApplyClaimItemCount();
/// Call when the popup has shown all reached tiers as unlocked.
void MarkProgressShown(PlayerSeasonPassData& data);

// Tiers are numbered from 1.

bool IsClaimed(const PlayerSeasonPassData& data, int tier, TypePack side);
/// Records the claim; false when that prize is not reached, not bought, or claimed already.
bool Claim(PlayerSeasonPassData& data, int tier, TypePack side);

/// The pass is not bought, and the season has time left.
bool IsOnSale();
/// Call when the pass is paid. If the season has ended meanwhile, the pass counts for the next one.
void Activate();

/// Clamps values from the save file to their valid ranges.
void Repair(PlayerSeasonPassData& data);

} // namespace SeasonPassUtility

} // namespace plum
