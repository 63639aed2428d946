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
    /// Null if the product is not a timed pack.
    static const TimedPack* SoldAs(const std::string& productId);

    bool Available() const;
    /// The current or latest offer was bought. The starter pack is sold only once.
    bool IsPurchased(const PlayerData& player) const;
    /// Seconds until the offer ends. The starter pack never ends: the call restarts its 24 hours when they
    /// are over.
    double GetRemainingTimeInSeconds() const;

    /// For countdowns: 0 once the offer is over. `GetRemainingTimeInSeconds` would count to the end of the
    /// next offer.
    double SecondsOnOffer() const { return Available() ? GetRemainingTimeInSeconds() : 0; }

    /// Ends the offer for this season, month or week. The starter pack's offer ends permanently.
    void MarkPurchased(PlayerData& player) const;

    PackId id = PackId::Starter;
    PopupType popup = PopupType::None;
    int match3LevelToShow = 0;
    /// Seasonal packs only: the first and last moment of the offer, both at local midnight.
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
/// A seasonal pack has priority over the monthly and the weekly pack.
bool IsSeasonalPackOnSale();

} // namespace plum
