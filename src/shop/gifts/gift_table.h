#pragma once

#include "shop/rewards/rewards.h"

#include <array>
#include <string>

namespace plum {

struct DailyGift {
    Rewards contents;
    /// The analytics event for a claim of this day's gift.
    std::string trackerEvent;

    FIELDS(DailyGift, contents, trackerEvent);
};

NAMED_ENUM(FreeGemType, Free = 0, Ad = 1, IAP = 2);

/// One step of the free-gift ladder.
struct FreeGemAdsDataPack {
    FreeGemType type = FreeGemType::Free;
    Reward reward;
    /// The store product of a step that is bought.
    std::string bundleId;
    float discountPercent = 0;

    FIELDS(FreeGemAdsDataPack, type, reward, bundleId, discountPercent);
};

/// The contents of the free gifts.
struct GiftTable {
    static constexpr auto kResource = "data/shop/gifts";
    static constexpr int kDays = 7;
    static constexpr int kLadderSteps = 9;
    static constexpr int kSectors = 8;

    static const GiftTable& Instance();

    /// The ladder repeats.
    const FreeGemAdsDataPack& LadderStep(int step) const { return ladder[step % kLadderSteps]; }

    std::array<DailyGift, kDays> dailyBonus;
    std::array<FreeGemAdsDataPack, kLadderSteps> ladder;
    /// Clockwise from the pointer.
    std::array<Reward, kSectors> wheel;
    Rewards welcomeBack;

    FIELDS(GiftTable, dailyBonus, ladder, wheel, welcomeBack);
};

} // namespace plum
