#include "ads/advertisement_manager.h"
#include "ads/tracking/tracker.h"
#include "core/records/player_data.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "shop/offers/offer_products.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

namespace {

constexpr int kAdsForAnHour = 3;

void CountAdTowardsFreeHour() {
    PlayerData& player = PlayerData::Current();
    if (++player.removeAds1dCount >= kAdsForAnHour) {
        player.removeAds1dCount = 0;
        player.removeAds1dExpiredTime = DateTimeUtility::GetUtcNow().AddHours(1).ToString();
        Ads().HideBannerAd();
        Ads().HideMrecAd();
    }
}

} // namespace

/// One of the three marks that count the watched ads.
class Flower : public Component {
public:
    void Active(bool active) {
        Image& image = *Owner()->GetComponent<Image>();
        if (active && image.sprite != activeImg) {
            TweenScale(Owner(), 1, 0.4f).From(0.3f).SetEase(Ease::OutBack);
        }
        image.sprite = active ? activeImg : deactiveImg;
    }

private:
    Sprite activeImg;
    Sprite deactiveImg;

    FIELDS(Flower, activeImg, deactiveImg);
};

/// Removes the ads: permanently by a purchase, which raises `AcceptEvent`, or for an hour after three
/// rewarded ads.
class PopupRemoveAds : public StandardPopup {
public:
    void Show() override {
        ShowPrice(kNoAdsProduct, priceText);
        buyButton->SetInteractable(!AdvertisementManager::IsNoAds());
        ShowFreeHour();
        StandardPopup::Show();
    }

private:
    void ShowFreeHour() {
        const bool running = AdvertisementManager::IsFreeAdsTime();
        btn3Ads->SetActive(!running);
        countdown->Owner()->SetActive(running);
        removeAds1dContent->SetKey(running ? "hate_ad_1h_active" : "remove_ads_hour");
        if (running) {
            countdown->Start(AdvertisementManager::GetRemainingFreeAdsTime, [this] { ShowFreeHour(); });
        }

        int index = 0;
        for (Flower* flower : Owner()->GetComponentsInChildren<Flower>()) {
            flower->Active(index++ < PlayerData::Current().removeAds1dCount || running);
        }
    }

    void PressAdsButton() {
        OfferForAd({.placement = "remove_ads_1h", .grant = [self = Ref(this)] {
                        CountAdTowardsFreeHour();
                        if (self) {
                            self->ShowFreeHour();
                        }
                    }});
    }

    void PressBuyButton() {
        // A late payment for a pack may have removed the ads while this popup was open.
        if (AdvertisementManager::IsNoAds()) {
            Dismiss();
            return;
        }

        Sell({.productId = kNoAdsProduct, .position = "popup_remove_ads", .celebrate = OnAdsRemoved});
    }

    static void OnAdsRemoved() {
        if (auto* popup =
                dynamic_cast<PopupRemoveAds*>(PopupSystem::Instance().FindPopup(PopupType::PopupRemoveAds))) {
            popup->Accept();
            popup->Dismiss();
        }

        for (const char* event : {"remove_ads", "remove_ads_popup"}) {
            Tracker::LogEvent(event,
                              {{"level_start", std::to_string(PlayerData::Current().match3Data.level)}});
        }
    }

    Ref<Countdown> countdown;
    Ref<Label> priceText;
    Ref<Button> buyButton;
    Ref<Label> removeAds1dContent;
    Ref<SceneObject> btn3Ads;

    FIELDS_EXTENDING(PopupRemoveAds, StandardPopup, countdown, priceText, buyButton, removeAds1dContent,
                     btn3Ads);
    HANDLERS_EXTENDING(StandardPopup, PressAdsButton, PressBuyButton);
};

REGISTER_COMPONENT(Flower);
REGISTER_COMPONENT(PopupRemoveAds);

} // namespace plum
