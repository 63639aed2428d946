#include "core/records/player_data.h"
#include "engine/graphics/label.h"
#include "shop/offers/timed_packs.h"
#include "shop/rewards/reward_popup.h"
#include "shop/rewards/reward_view.h"
#include "shop/store/selling.h"
#include "ui/widgets/countdown.h"

namespace plum {

/// The popup of all six timed packs; its prefab names the pack. A purchase raises `AcceptEvent`.
class TimedPackPopup : public StandardPopup {
    void OnStart() override {
        const TimedPack& offer = TimedPack::Of(pack);
        ShowPrice(offer.productId, priceText, fakePriceText, offer.discountPercent);
        discountText->SetText(fmt::format("-{}%", offer.discountPercent));
        noAdsLine->SetActive(offer.removesAds);
        ListRewards(rewardSample, offer.contents);

        if (countdown) {
            countdown->Start([&offer] { return offer.SecondsOnOffer(); },
                             [this] { countdown->label->SetText("00:00:00"); });
            // Only the first value is shown as a clock. After it, even the last day is shown in days and
            // hours.
            countdown->format = CountdownFormat::DayHour;
        }
    }

    void BuyButtonPress() {
        const TimedPack& offer = TimedPack::Of(pack);
        if (offer.IsPurchased(PlayerData::Current())) {
            Dismiss();
            return;
        }

        // The opener is notified even if this popup was closed before the store answered.
        const auto celebrate = [&offer, accept = AcceptEvent] {
            ShowRewardsOfOffer(offer.popup, offer.contents, CounterUpdate::Jump);
            Invoke(accept, PopupValue());
        };
        Sell({.productId = offer.productId,
              .position = offer.position,
              .goods = offer.contents,
              .celebrate = celebrate});
    }

    PackId pack = PackId::Starter;
    Ref<Label> priceText;
    Ref<Label> fakePriceText;
    Ref<Label> discountText;
    Ref<SceneObject> noAdsLine;
    Ref<RewardView> rewardSample;
    /// Optional.
    Ref<Countdown> countdown;

    FIELDS_EXTENDING(TimedPackPopup, StandardPopup, pack, priceText, fakePriceText, discountText, noAdsLine,
                     rewardSample, countdown);
    HANDLERS_EXTENDING(StandardPopup, BuyButtonPress);
};

REGISTER_COMPONENT(TimedPackPopup);

} // namespace plum
