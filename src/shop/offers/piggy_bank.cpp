#include "shop/offers/piggy_bank.h"

#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/data/resources.h"
#include "shop/store/product_table.h"

namespace plum {

namespace {

constexpr int kTopLevel = 5;
constexpr int kLastLevelWithoutRest = 2;
constexpr int kLevelAfterCollapse = 2;
constexpr int kMissesUntilRemoved = 6;
constexpr int kMissesUntilCollapse = 3;
constexpr float kPassed = -0.0001f;

struct PiggyBankLevel {
    IntegerRange bonus;
    IntegerRange smash;
    /// Seconds that the bank stays hidden after a smash at this level.
    int restingTime = 0;

    FIELDS(PiggyBankLevel, bonus, smash, restingTime);
};

struct PiggyBankTable {
    static constexpr auto kResource = "data/shop/piggy_bank";

    int periodDuration = 0;
    int periodCooldown = 0;
    std::array<PiggyBankLevel, kTopLevel> levels;

    FIELDS(PiggyBankTable, periodDuration, periodCooldown, levels);
};

PiggyBankData& Bank() {
    return PlayerData::Current().piggyBankData;
}

int ValidLevel(int level) {
    return std::clamp(level, 1, kTopLevel);
}

const PiggyBankLevel& RowOf(int level) {
    return Asset<PiggyBankTable>().levels[ValidLevel(level) - 1];
}

float SecondsOfRest() {
    const auto& levels = Asset<PiggyBankTable>().levels;
    const int longest = std::ranges::max(levels, {}, &PiggyBankLevel::restingTime).restingTime;
    const double left =
        DateTimeUtility::SecondsOfWait(DateTimeUtility::GetUtcNow(), Bank().nextLevelAvailaibleTime, longest);
    return left > 0 ? static_cast<float>(left) : kPassed;
}

float SecondsUntil(const std::string& time) {
    const double seconds = (DateTimeUtility::Get(time) - DateTimeUtility::GetUtcNow()).TotalSeconds();
    return seconds > 0 ? static_cast<float>(seconds) : kPassed;
}

std::string FromNow(double seconds) {
    return DateTimeUtility::GetUtcNow().AddSeconds(seconds).ToString();
}

std::string ProductOfLevel(int level) {
    return fmt::format("piggy_bank_{}", level);
}

void Collapse(PiggyBankData& bank) {
    bank.level = kLevelAfterCollapse;
    bank.gemCount = 0;
}

} // namespace

namespace PiggyBankUtility {

bool Available() {
    const bool unlocked =
        PlayerData::Current().match3Data.level >= GameRemoteConfigHandler::Instance().levelUnlockPiggyBank;
    const bool resting = Get_RemainingTime_To_NextLevelCountDown() > 0;
    const bool coolingDown = !Bank().periodExpireTime.empty() && Get_RemainingTime_To_PeriodExpired() <= 0 &&
                             Get_RemainingTime_To_PeriodAvailable() > 0;
    return unlocked && !Bank().removed && !resting && !coolingDown;
}

bool CanSmash() {
    return Bank().gemCount >= GetSmashRange(Bank().level).min;
}

float Get_RemainingTime_To_NextLevelCountDown() {
    return Bank().level <= kLastLevelWithoutRest ? kPassed : SecondsOfRest();
}

float Get_RemainingTime_To_PeriodExpired() {
    return SecondsUntil(Bank().periodExpireTime);
}

float Get_RemainingTime_To_PeriodAvailable() {
    return SecondsUntil(Bank().periodAvailableTime);
}

void Initialize() {
    if (Bank().nextLevelAvailaibleTime.empty()) {
        Bank().nextLevelAvailaibleTime = FromNow(-0.01);
    }
    if (Get_RemainingTime_To_NextLevelCountDown() > 0 || !CanSmash() ||
        Get_RemainingTime_To_PeriodExpired() > 0) {
        return;
    }

    if (Bank().enterPeriod) {
        OnSmashMissed();
    }
    if (Get_RemainingTime_To_PeriodAvailable() <= 0) {
        StartPeriod();
    }
}

void OnGameWin() {
    if (Available()) {
        Bank().wonGems += GetBonusRange(Bank().level).GetRandom();
    }
}

int StashWonGems() {
    const int gems = std::exchange(Bank().wonGems, 0);
    OnStash(gems);
    return gems;
}

void OnStash(int bonusGemCount) {
    const IntegerRange range = GetSmashRange(Bank().level);
    const int filled = Bank().gemCount + bonusGemCount;
    if (Bank().gemCount < range.min && filled >= range.min) {
        StartPeriod();
    }
    Bank().gemCount = std::min(filled, range.max);
}

void StartPeriod() {
    const PiggyBankTable& table = Asset<PiggyBankTable>();
    Bank().enterPeriod = true;
    Bank().periodExpireTime = FromNow(table.periodDuration);
    Bank().periodAvailableTime = FromNow(table.periodDuration + table.periodCooldown);
}

void OnSmashSucessful() {
    PiggyBankData& bank = Bank();
    bank.gemCount = 0;
    bank.missingCount = 0;
    bank.nextLevelAvailaibleTime = FromNow(RowOf(bank.level).restingTime);
    bank.smashLvl5Flag |= bank.level >= kTopLevel;
    bank.level = ValidLevel(ValidLevel(bank.level) + 1);
}

void SmashSoldAt(int level) {
    Bank().level = level;
    Bank().removed = false;
    OnSmashSucessful();
}

void OnSmashMissed() {
    PiggyBankData& bank = Bank();
    bank.enterPeriod = false;
    ++bank.missingCount;

    const int level = ValidLevel(bank.level);
    if (level == 1) {
        bank.removed |= bank.missingCount == kMissesUntilRemoved;
    } else if (level == kTopLevel && bank.smashLvl5Flag && bank.missingCount >= kMissesUntilCollapse) {
        bank.smashLvl5Flag = false;
        Collapse(bank);
    } else if (level == kTopLevel) {
        bank.level = kTopLevel - 1;
        bank.gemCount = GetSmashRange(bank.level).max;
    } else if (level > kLevelAfterCollapse) {
        Collapse(bank);
    }
}

IntegerRange GetSmashRange(int level) {
    return RowOf(level).smash;
}

IntegerRange GetBonusRange(int level) {
    return RowOf(level).bonus;
}

std::string GetIapProductId() {
    return ProductOfLevel(ValidLevel(Bank().level));
}

std::optional<int> LevelOfProduct(const std::string& productId) {
    for (int level = 1; level <= kTopLevel; ++level) {
        if (ProductOfLevel(level) == productId) {
            return level;
        }
    }
    return std::nullopt;
}

float GetIapDefaultPriceUsd() {
    return GetPriceInUSD(GetIapProductId());
}

} // namespace PiggyBankUtility

} // namespace plum
