#include "ads/ad_button.h"

#include "ads/ad_remote_config.h"
#include "ads/advertisement_manager.h"
#include "core/records/player_data.h"
#include "engine/scene/binding.h"

#include <cstdlib>

namespace plum {

REGISTER_COMPONENT(AdButton);

void AdButton::Click() {
    // The click may destroy the button or its whole scene, so its settings are copied first.
    const bool showAd = m_ShowAd;
    const bool force = m_ForceShowAd;

    Button::Click();
    if (showAd) {
        AdButtonUtility::ShowAds(force);
    }
}

namespace AdButtonUtility {

namespace {

struct PlayTime {
    DateTime startPlayTime = DateTimeUtility::GetNow();
};

bool IsPlayerDue(const PlayerData& player, const AdButtonRemoteConfigHandler& rules) {
    return player.match3Data.level >= rules.kqbutton_level &&
           player.tempData.rewardedVideoCount <= rules.kqbutton_rewarded &&
           player.tempData.spentIAP <= static_cast<float>(rules.kqbutton_iap);
}

bool IsTimeDue(const PlayerData& player, const AdButtonRemoteConfigHandler& rules) {
    const DateTime now = DateTimeUtility::GetNow();
    if (std::abs((now - PerGame<PlayTime>().startPlayTime).WholeSeconds()) < rules.kqbutton_playtime) {
        return false;
    }
    if (now.Hour() < rules.kqbutton_hour_start || now.Hour() > rules.kqbutton_hour_end) {
        return false;
    }

    const DateTime lastAd{player.tempData.lastTimeKQButonShowAd};
    return lastAd.ticks <= 0 || (now - lastAd).WholeSeconds() > rules.kqbutton_ad_period;
}

} // namespace

void StartPlayTime() {
    PerGame<PlayTime>() = {};
}

bool ReadyToShowAd(bool forceShowAd) {
    const AdButtonRemoteConfigHandler& rules = AdButtonRemoteConfigHandler::Instance();
    const AdvertisementManager* ads = AdvertisementManager::Existing();

    if (!ads || AdvertisementManager::IsAdFree()) {
        return false;
    }
    if (AdSettings().skipfullads || !AdSettings().fullAd || !rules.kqbutton_show_ad) {
        return false;
    }

    const PlayerData& player = PlayerData::Current();
    return ads->IsInterstitialAvailable() &&
           (forceShowAd || (IsPlayerDue(player, rules) && IsTimeDue(player, rules)));
}

void ShowAds(bool forceShowAd) {
    if (ReadyToShowAd(forceShowAd)) {
        Ads().ShowInterstitialAd("AdButton");
    }
}

void SaveShowAdTime() {
    PlayerData::Current().OnAdButtonAdShown();
}

} // namespace AdButtonUtility

} // namespace plum
