#pragma once

#include "engine/data/fields.h"

#include <cstdint>

namespace plum {

/// Counters for the analytics milestones, and the flags that make sure each is sent once.
struct TempData {
    /// Local time, in wall ticks, of the last interstitial shown through an ad button.
    int64_t lastTimeKQButonShowAd = 0;
    int rewardedVideoCount = 0;
    int extra3MovesRewardCount = 0;
    int winLevelCount = 0;
    int loseLevelCount = 0;
    bool push_level_gequal44_event = false;
    bool push_40_times_gameover = false;
    int earnedGemCount = 0;
    bool push_earnedGemCount_event = false;
    bool push_freeGems7th_event = false;
    /// US dollars.
    float spentIAP = 0;
    bool push_spentIAP_event = false;
    bool push_retention_day7 = false;
    bool push_retention_day5 = false;
    bool push_retention_day3 = false;
    bool push_firstIAP_event = false;

    FIELDS(TempData, lastTimeKQButonShowAd, rewardedVideoCount, extra3MovesRewardCount, winLevelCount,
           loseLevelCount, push_level_gequal44_event, push_40_times_gameover, earnedGemCount,
           push_earnedGemCount_event, push_freeGems7th_event, spentIAP, push_spentIAP_event,
           push_retention_day7, push_retention_day5, push_retention_day3, push_firstIAP_event);
};

} // namespace plum
