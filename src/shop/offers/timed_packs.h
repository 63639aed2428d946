#pragma once

#include "shop/rewards/rewards.h"
#include "ui/popup/popup_type.h"

#include <string>

namespace plum {

struct PlayerData;

NAMED_ENUM(PackId, Starter, Weekly, Monthly, Christmas, NewYear, Valentine);

/// A paid bundle that is on offer for a time: `TimedPack::Of(PackId::Weekly).Available()`.
struct TimedPack {
    struct MonthAndDay {
        int month = 1;
        int day = 1;

        FIELDS(MonthAndDay, month, day);
    };

    static const TimedPack& Of(PackId id);
    /// Null for a product that is no timed pack.
    static const TimedPack* SoldAs(const std::string& productId);

    bool Available() const;
    /// The current or latest offer was bought. The starter pack is sold only once.
    bool IsPurchased(const PlayerData& player) const;
    /// Until the offer ends. The starter pack's never does: asking starts a new day when one is over.
    double GetRemainingTimeInSeconds() const;

    /// The same for a countdown: 0 once the offer is over, where that would count to the end of the next.
    double SecondsOnOffer() const { return Available() ? GetRemainingTimeInSeconds() : 0; }

    /// Takes it off offer: for the season, the month, the week, or for good.
    void MarkPurchased(PlayerData& player) const;

    PackId id = PackId::Starter;
    PopupType popup = PopupType::None;
    int match3LevelToShow = 0;
    /// Of a seasonal pack: the local midnights between which it is offered, both included.
    MonthAndDay from;
    MonthAndDay until;
    std::string productId;
    /// For analytics.
    std::string position;
    float discountPercent = 0;
    bool removesAds = false;
    Rewards contents;

    FIELDS(TimedPack, id, popup, match3LevelToShow, from, until, productId, position, discountPercent,
           removesAds, contents);
};

bool IsOnSale(PackId pack);
/// The seasonal packs go before the monthly and the weekly one.
bool IsSeasonalPackOnSale();

} // namespace plum
