#include "shop/offers/timed_packs.h"

#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/data/resources.h"
#include "shop/offers/rolling_day.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

namespace plum {

namespace {

using DateTimeUtility::GetNow;
using DateTimeUtility::GetUtcNow;

constexpr int kDaysPerWeek = 7;
/// Counted from Monday.
constexpr int kFirstDayOfWeeklyPack = 4;
constexpr int kFirstDayOfMonthlyPack = 20;

struct PackTable {
    static constexpr auto kResource = "data/shop/packs";

    std::vector<TimedPack> packs;

    FIELDS(PackTable, packs);
};

int DaysSinceMonday(DateTime date) {
    return (date.DayOfWeek() + kDaysPerWeek - 1) % kDaysPerWeek;
}

/// Week 1 is the week that contains 1 January.
int GetWeekOfYear(DateTime date) {
    return 1 + (date.DayOfYear() - 1 + DaysSinceMonday(DateTime::Of(date.Year(), 1, 1))) / kDaysPerWeek;
}

/// Today while the weekly pack is on offer, else last Sunday.
DateTime LatestWeeklyOfferDay() {
    const DateTime now = GetUtcNow();
    const int weekday = DaysSinceMonday(now);
    return weekday >= kFirstDayOfWeeklyPack ? now : now.AddDays(-weekday - 1);
}

/// Today while the monthly pack is on offer, else the last day of last month.
DateTime LatestMonthlyOfferDay() {
    const DateTime now = GetUtcNow();
    return now.Day() >= kFirstDayOfMonthlyPack ? now : now.AddDays(-now.Day());
}

DateTime ThisYear(TimedPack::MonthAndDay date) {
    return DateTime::Of(GetNow().Year(), date.month, date.day);
}

std::string PlayerData::* SeasonalPurchaseTime(PackId id) {
    if (id == PackId::Christmas) {
        return &PlayerData::christmasPackPurchaseTime;
    }
    return id == PackId::NewYear ? &PlayerData::newYearPackPurchaseTime
                                 : &PlayerData::valentinePackPurchaseTime;
}

} // namespace

const TimedPack& TimedPack::Of(PackId id) {
    const std::vector<TimedPack>& packs = Asset<PackTable>().packs;
    const auto pack = std::ranges::find(packs, id, &TimedPack::id);
    if (pack == packs.end()) {
        throw std::runtime_error(fmt::format("{} has no pack {}", PackTable::kResource, EnumName(id)));
    }
    return *pack;
}

const TimedPack* TimedPack::SoldAs(const std::string& productId) {
    const std::vector<TimedPack>& packs = Asset<PackTable>().packs;
    const auto pack = std::ranges::find(packs, productId, &TimedPack::productId);
    return pack == packs.end() ? nullptr : &*pack;
}

bool TimedPack::Available() const {
    const PlayerData& player = PlayerData::Current();
    if (player.match3Data.level < match3LevelToShow || IsPurchased(player)) {
        return false;
    }

    switch (id) {
    case PackId::Starter: return true;
    case PackId::Weekly: return DaysSinceMonday(GetUtcNow()) >= kFirstDayOfWeeklyPack;
    case PackId::Monthly: return GetUtcNow().Day() >= kFirstDayOfMonthlyPack;
    default: return ThisYear(from) <= GetNow() && GetNow() <= ThisYear(until);
    }
}

bool TimedPack::IsPurchased(const PlayerData& player) const {
    switch (id) {
    case PackId::Starter: return player.purchasedStartPack;
    case PackId::Weekly: return player.weeklyPackPurchaseNo == GetWeekOfYear(LatestWeeklyOfferDay());
    case PackId::Monthly: return player.monthlyPackPurchaseNo == LatestMonthlyOfferDay().Month();
    default: return DateTimeUtility::Get(player.*SeasonalPurchaseTime(id)) >= ThisYear(from);
    }
}

double TimedPack::GetRemainingTimeInSeconds() const {
    const DateTime now = GetUtcNow();
    switch (id) {
    case PackId::Starter: return SecondsOfRollingDay(PlayerData::Current().starterPackExpiredTime);
    case PackId::Weekly:
        return (now.Date().AddDays(kDaysPerWeek - DaysSinceMonday(now)) - now).TotalSeconds();
    case PackId::Monthly: return (DateTime::Of(now.Year(), now.Month(), 1).AddMonths(1) - now).TotalSeconds();
    default: return (ThisYear(until) - GetNow()).TotalSeconds();
    }
}

// A payment that arrives after the end of its offer must not use up the next offer.
void TimedPack::MarkPurchased(PlayerData& player) const {
    switch (id) {
    case PackId::Starter: player.purchasedStartPack = true; break;
    case PackId::Weekly: player.weeklyPackPurchaseNo = GetWeekOfYear(LatestWeeklyOfferDay()); break;
    case PackId::Monthly: player.monthlyPackPurchaseNo = LatestMonthlyOfferDay().Month(); break;
    default: player.*SeasonalPurchaseTime(id) = GetNow().ToString();
    }
}

bool IsOnSale(PackId pack) {
    return TimedPack::Of(pack).Available();
}

bool IsSeasonalPackOnSale() {
    return IsOnSale(PackId::Christmas) || IsOnSale(PackId::NewYear) || IsOnSale(PackId::Valentine);
}

} // namespace plum
