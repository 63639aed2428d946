#include "shop/gifts/gift_rules.h"

#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "shop/gifts/gift_table.h"

namespace plum {

namespace {

using DateTimeUtility::Get;
using DateTimeUtility::GetNow;

constexpr int kDaysAwayForWelcomeBack = 3;

PlayerData& Player() {
    return PlayerData::Current();
}

double SecondsBetween(DateTime now, const std::string& later) {
    return std::max((Get(later) - now).TotalSeconds(), 0.0);
}

int IndexOrFirst(int index, int count) {
    return index >= 0 && index < count ? index : 0;
}

} // namespace

bool DailyBonusUtility::Available() {
    return Get(Player().lastReceiveDailyBonusTime).Date() < GetNow().Date();
}

int DailyBonusUtility::GetCurrentDay() {
    return IndexOrFirst(Player().currentDailyBonusDay, GiftTable::kDays);
}

void DailyBonusUtility::SaveLastReceiveTimeAsPresent() {
    Player().lastReceiveDailyBonusTime = GetNow().ToString();
}

void DailyBonusUtility::IncreaseCurrentDay() {
    Player().currentDailyBonusDay = (GetCurrentDay() + 1) % GiftTable::kDays;
}

bool FreeGemAdsUtility::Available() {
    return Player().nextFreeGemAdTime.empty() || Get(Player().nextFreeGemAdTime) >= GetNow();
}

int FreeGemAdsUtility::GetRewardCounter() {
    return IndexOrFirst(Player().freeGemAdCounter, GiftTable::kLadderSteps);
}

void FreeGemAdsUtility::IncreaseFreeGemAdCounter() {
    Player().freeGemAdCounter = (GetRewardCounter() + 1) % GiftTable::kLadderSteps;
}

double FreeGemAdsUtility::GetRemainingFreeGemAdsDuration() {
    return SecondsBetween(GetNow(), Player().nextFreeGemAdTime);
}

void FreeGemAdsUtility::EnsurePeriod(PlayerData& player) {
    if (SecondsBetween(GetNow(), player.nextFreeGemAdTime) <= 0) {
        player.nextFreeGemAdTime = GetNow().AddDays(1).ToString();
        player.freeGemAdCounter = 0;
    }
}

bool SpinUtility::Available() {
    PlayerData& player = Player();
    if (player.match3Data.level < GameRemoteConfigHandler::Instance().levelUnlockSpin) {
        return false;
    }

    if (player.spinCount <= 0 && Get(player.lastSpinTime).Date() != GetNow().Date()) {
        player.spinCount = 1;
    }
    return player.spinCount > 0;
}

double SpinUtility::GetRemainingFreeSpinAdsDuration() {
    return SecondsBetween(DateTimeUtility::GetUtcNow(), Player().nextFreeSpinAdsTime);
}

bool WelcomeBackUtility::Available() {
    return !Player().next3DaysGiftTime.empty() && GetNow() >= Get(Player().next3DaysGiftTime);
}

void WelcomeBackUtility::Postpone(PlayerData& player) {
    player.next3DaysGiftTime = GetNow().AddDays(kDaysAwayForWelcomeBack).ToString();
}

double SecondsUntilLocalMidnight() {
    const DateTime now = GetNow();
    return (now.Date().AddDays(1) - now).TotalSeconds();
}

void RepairGiftCounters(PlayerData& player) {
    player.currentDailyBonusDay = IndexOrFirst(player.currentDailyBonusDay, GiftTable::kDays);
    player.freeGemAdCounter = IndexOrFirst(player.freeGemAdCounter, GiftTable::kLadderSteps);
}

} // namespace plum
