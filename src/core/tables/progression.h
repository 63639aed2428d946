#pragma once

#include "core/enums.h"
#include "engine/data/fields.h"

#include <array>
#include <optional>

namespace plum {

/// Every n-th level: `{"every": 10, "remainder": 3}` means the levels 3, 13, 23 and so on.
struct LevelCycle {
    bool Includes(int level) const { return every > 0 && level % every == remainder; }

    int every = 0;
    int remainder = 0;

    FIELDS(LevelCycle, every, remainder);
};

/// From which player level things appear, and how often. The data file explains the numbers.
struct Progression {
    static constexpr auto kResource = "data/progression";

    /// The first level of each.
    struct Features {
        int homePopups = 0;
        int bonusLadder = 0;
        int freeGifts = 0;
        int dailyBonus = 0;
        int quests = 0;
        int winBonusAd = 0;
        int startMovesAd = 0;
        int balloon = 0;

        FIELDS(Features, homePopups, bonusLadder, freeGifts, dailyBonus, quests, winBonusAd, startMovesAd,
               balloon);
    };

    struct HomeOffers {
        LevelCycle seasonalPack;
        LevelCycle regularPack;
        LevelCycle rating;
        LevelCycle likeButton;
        int likeButtonCoins = 0;

        FIELDS(HomeOffers, seasonalPack, regularPack, rating, likeButton, likeButtonCoins);
    };

    struct RandomPopup {
        int freeGiftsPercent = 0;
        int otherOfferPercent = 0;
        int freeGiftsFromLevel = 0;
        int likeFromLevel = 0;
        int wheelFromLevel = 0;
        int removeAdsLevelsAfterFirstAd = 0;

        FIELDS(RandomPopup, freeGiftsPercent, otherOfferPercent, freeGiftsFromLevel, likeFromLevel,
               wheelFromLevel, removeAdsLevelsAfterFirstAd);
    };

    struct Balloon {
        int giftAfterMoves = 0;
        int extraMovesWhenLeft = 0;

        FIELDS(Balloon, giftAfterMoves, extraMovesWhenLeft);
    };

    static const Progression& Instance();

    /// The in-level booster that unlocks at exactly this level.
    std::optional<CashItem> BoosterUnlockedAt(int level) const;

    /// Unlock levels, indexed by `CashItem`, `HeadStartBoosterType` and `BoosterType`.
    std::array<int, 3> boosters{};
    std::array<int, 3> headStartBoosters{};
    std::array<int, 3> mapBoosters{};
    Features features;
    HomeOffers homeOffers;
    RandomPopup randomPopup;
    Balloon balloon;

    FIELDS(Progression, boosters, headStartBoosters, mapBoosters, features, homeOffers, randomPopup, balloon);
};

} // namespace plum
