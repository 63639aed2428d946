#pragma once

#include "ads/ad_remote_config.h"
#include "ads/advertisement_manager.h"
#include "harness/whole_game_test.h"

namespace plum {

/// Starts the services with all ads on, and records which of a caller's callbacks have run.
class AdsTest : public WholeGameTest {
protected:
    /// Early and frequent ads, whatever the shipped game sets.
    AdsTest() {
        ChangeServices(R"({"remoteValues": {"levelStartAds": 3, "winGameAdType": 0, "winGameAdPeriod": 40,
                                            "kqbutton_level": 5, "kqbutton_ad_period": 90}})");
    }

    void StartAtLevel(int level = 10) {
        TurnAdsOn();
        StartServices([level](PlayerData& player) { player.match3Data.level = level; });
    }

    AdvertisementManager::Callback Hear(std::string action) {
        return [this, action] { heard += heard.empty() ? action : " " + action; };
    }

    void AskForInterstitial() {
        Ads().ShowInterstitialAd("test", Hear("close"), Hear("success"), Hear("fail"));
    }

    void AskForRewarded() { Ads().ShowRewardedAd("test", Hear("success"), Hear("fail")); }

    /// The callbacks that have run since the last call.
    std::string Heard() { return std::exchange(heard, ""); }

    void SetOnBothNetworks(std::string_view option) {
        ChangeServices(fmt::format(R"({{"options": {{"admob": {{{0}}}, "max": {{{0}}}}}}})", option));
    }

private:
    std::string heard;
};

} // namespace plum
