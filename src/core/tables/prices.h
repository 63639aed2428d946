/*
 * Holds prices and payouts as plain nested records that are filled from one data resource. The
 * members named in a record's `FIELDS` are the ones tied to the data, so a new number has to be
 * declared and listed there too. Numbers start at 0 and ranges at 0 to 0 until the data sets them.
 */
#pragma once

#include "core/tables/integer_range.h"
#include "engine/data/fields.h"

namespace plum {

/// What things cost in gems, and what the game pays out. The data file explains the numbers.
struct Prices {
    static constexpr auto kResource = "data/prices";

    struct GemPrices {
        int livesRefill = 0;
        int headStartBooster = 0;
        int fiveMoves = 0;
        int threeMoves = 0;
        int spinGemCost = 0;
        int miniShopCoins = 0;

        FIELDS(GemPrices, livesRefill, headStartBooster, fiveMoves, threeMoves, spinGemCost, miniShopCoins);
    };

    struct Win {
        int coins = 0;
        int coinsPerMoveLeft = 0;
        int gems = 0;
        // Two bounds instead of one number, so that `GetRandom` can draw a value; equal bounds
        // make it fixed.
        IntegerRange adMultiplier;
        IntegerRange adGems;

        FIELDS(Win, coins, coinsPerMoveLeft, gems, adMultiplier, adGems);
    };

    static const Prices& Instance();

    int startingCoins = 0;
    GemPrices gemPrices;
    int boostersForGems = 0;
    int boostersForAd = 0;
    Win win;
    int adCoins = 0;
    int adGems = 0;
    int balloonCoinStep = 0;
    IntegerRange balloonCoinSteps;

    FIELDS(Prices, startingCoins, gemPrices, boostersForGems, boostersForAd, win, adCoins, adGems,
           balloonCoinStep, balloonCoinSteps);
};

} // namespace plum
