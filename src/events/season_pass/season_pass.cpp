#include "events/season_pass/season_pass.h"

#include "ads/tracking/tracker.h"
#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"
#include "events/event_time.h"
#include "events/track/track.h"

namespace plum {

Reward SeasonPackDataPack::RewardOf(TypePack side) const {
    return side == TypePack::free ? Reward{rewardTypeFree, RewardFreeCountFree}
                                  : Reward{rewardTypeAtivate, rewardCountActivate};
}

namespace SeasonPassUtility {

namespace {

struct SeasonTable {
    static constexpr auto kResource = "data/events/season_pass";

    std::vector<SeasonPackDataPack> rewardsData;

    FIELDS(SeasonTable, rewardsData);
};

PlayerSeasonPassData& Data() {
    return PlayerData::Current().seasonPassData;
}

int UnlockLevel() {
    return GameRemoteConfigHandler::Instance().levelUnlockSeasonPass;
}

int HighestPackIndex() {
    return static_cast<int>(Tiers().size()) - 2;
}

} // namespace

const std::vector<SeasonPackDataPack>& Tiers() {
    return Asset<SeasonTable>().rewardsData;
}

bool Unlocked() {
    return PlayerData::Current().match3Data.level >= UnlockLevel();
}

bool Available() {
    const int packIndex = GetPackIndex(Data().itemCount);
    for (int tier = 1; tier <= packIndex + 1; ++tier) {
        if (!IsClaimed(Data(), tier, TypePack::free)) {
            return true;
        }
    }
    return Data().claimedPackIndex < packIndex;
}

float GetRemainingTimeInSeconds() {
    return EventTime::SecondsUntil(PlayerData::Current().nextSeasonPassTime);
}

void SetTimeResetPack() {
    const float left = GetRemainingTimeInSeconds();
    if (left <= 0) {
        GenerateSeasonPassData();
    }
    // A season that began while the clock was ahead goes on, but for no longer than any other.
    if (left <= 0 || left > timeReset * kSecondsPerDay) {
        PlayerData::Current().nextSeasonPassTime = DateTimeUtility::GetNow().AddDays(timeReset).ToString();
    }
}

void StartDueSeason() {
    if (Unlocked()) {
        SetTimeResetPack();
    }
}

void GenerateSeasonPassData() {
    PlayerSeasonPassData fresh;
    fresh.isIntroduce = Data().isIntroduce;
    Data() = std::move(fresh);
}

void ResetItemCountTemp() {
    Data().itemCountTemp = 0;
}

void ApplyItem() {
    PlayerSeasonPassData& data = Data();
    if (PlayerData::Current().match3Data.level <= UnlockLevel() || data.itemCount >= Tiers().back().point) {
        return;
    }

    ++data.itemCountTemp;
    ++data.itemCount;
    data.sliderCanMove = true;

    // The "1" is appended as text on purpose: analytics knows the events by these names.
    const std::string event = fmt::format("unlock_pack_{}1", GetPackIndex(data.itemCount));
    Tracker::LogEvent(event);
    LogInfo("{}", event);
}

int GetPackIndex(int count) {
    return std::min(LastPointReached(Tiers(), count), HighestPackIndex());
}

void ApplyClaimItemCount() {
    Data().claimedItemCount = Data().itemCount;
    Data().claimedItemCountTemp = Data().itemCount;
}

void MarkProgressShown(PlayerSeasonPassData& data) {
    data.claimedPackIndex = GetPackIndex(data.itemCount);
    data.sliderCanMove = false;
}

bool IsClaimed(const PlayerSeasonPassData& data, int tier, TypePack side) {
    return IsListed(side == TypePack::free ? data.claimedFreePack : data.claimedActivePack, tier);
}

bool Claim(PlayerSeasonPassData& data, int tier, TypePack side) {
    const bool reached = tier >= 1 && tier <= LastPointReached(Tiers(), data.itemCount) + 1;
    const bool open = side == TypePack::free || data.seasonPassActive;
    if (!reached || !open || IsClaimed(data, tier, side)) {
        return false;
    }
    std::vector<int>& claims = side == TypePack::free ? data.claimedFreePack : data.claimedActivePack;
    claims.push_back(tier);
    return true;
}

bool IsOnSale() {
    return !Data().seasonPassActive && GetRemainingTimeInSeconds() > 0;
}

void Activate() {
    SetTimeResetPack();
    Data().seasonPassActive = true;
}

void Repair(PlayerSeasonPassData& data) {
    data.itemCount = std::clamp(data.itemCount, 0, Tiers().back().point);
    data.claimedItemCount = std::clamp(data.claimedItemCount, 0, data.itemCount);
    data.claimedItemCountTemp = std::clamp(data.claimedItemCountTemp, 0, data.itemCount);
    if (data.claimedPackIndex < -1 || data.claimedPackIndex > HighestPackIndex()) {
        data.claimedPackIndex = GetPackIndex(data.claimedItemCount);
    }
}

} // namespace SeasonPassUtility

} // namespace plum
