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
constexpr int kSecondsBetweenAdTickets = 4 * kSecondsPerHour;

PlayerData& Player() {
    return PlayerData::Current();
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
    return DateTimeUtility::SecondsOfWait(GetNow(), Player().nextFreeGemAdTime, kSecondsPerDay);
}

void FreeGemAdsUtility::EnsurePeriod() {
    if (Get(Player().nextFreeGemAdTime) <= GetNow()) {
        Player().freeGemAdCounter = 0;
    }
    // After a flight west the end is more than a day away. It moves, and the gifts taken stay taken.
    if (GetRemainingFreeGemAdsDuration() <= 0) {
        Player().nextFreeGemAdTime = GetNow().AddDays(1).ToString();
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
    return DateTimeUtility::SecondsOfWait(DateTimeUtility::GetUtcNow(), Player().nextFreeSpinAdsTime,
                                          kSecondsBetweenAdTickets);
}

void SpinUtility::StartFreeSpinAdsPause() {
    Player().nextFreeSpinAdsTime =
        DateTimeUtility::GetUtcNow().AddSeconds(kSecondsBetweenAdTickets).ToString();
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
