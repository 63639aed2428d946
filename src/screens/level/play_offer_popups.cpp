#include "screens/level/play_offer_popups.h"

#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/tables/prices.h"
#include "core/util/service_utility.h"
#include "engine/graphics/label.h"
#include "screens/level/level_passage.h"

namespace plum {

REGISTER_COMPONENT(PopupFullStamina);
REGISTER_COMPONENT(PopupRequireChallenge);

void PopupFullStamina::OnUpdate() {
    Stamina& lives = PlayerData::Current().stamina;
    const bool unlimited = lives.GetInfinityRemainingTime() > 0;
    unlimitedMark->SetActive(unlimited);
    staminaCountText->Owner()->SetActive(!unlimited);
    staminaCountText->SetNumber(lives.Left());
}

void PopupFullStamina::GetMoreChallenges() {
    if (RequireLife()) {
        LoadLevel();
    }
}

void PopupRequireChallenge::Show() {
    lvText->SetText(LevelTitle());
    adCoinsText->SetText(fmt::format("+{}", Prices::Instance().adCoins));
    adGemsText->SetText(fmt::format("+{}", Prices::Instance().adGems));
    PlayStandardOpening();
}

void PopupRequireChallenge::GetMoreChallenges() {
    if (!ServiceUtility::InternetAvailable()) {
        AskForInternet();
    } else if (RequireLife()) {
        LoadLevel();
    }
}

void PopupRequireChallenge::GetAds100Coin() {
    PlayAfterAd("get_ads_200_coin", [] {
        AudioManager::Play_SFX(AudioClipId::AddCoin);
        Trade(
            {.goods = {{RewardType::CurrencyCoin, Prices::Instance().adCoins}}, .tell = Tell::PriceAndGoods});
    });
}

void PopupRequireChallenge::GetAds2Gem() {
    PlayAfterAd("get_ads_2_gem", [] {
        AudioManager::Play_SFX(AudioClipId::AddGem);
        Trade({.goods = {{RewardType::CurrencyGem, Prices::Instance().adGems}}, .tell = Tell::PriceAndGoods});
    });
}

void PopupRequireChallenge::PlayAfterAd(const std::string& placement, std::function<void()> pay) {
    if (ServiceUtility::RequiredInternet()) {
        AskForInternet();
        return;
    }

    WatchAd(this, {.placement = placement, .grant = std::move(pay)}, [this] { GetMoreChallenges(); });
}

} // namespace plum
