#include "core/platform/remote_config.h"
#include "engine/graphics/canvas_group.h"
#include "shop/rewards/reward_popup.h"
#include "shop/shops/bundle_pack.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_animation.h"

namespace plum {

/// A shop of `BundlePack` cards that pop in one after the other.
class BundleStorePopup : public StandardPopup {
public:
    void Show() override {
        PlayStandardOpening();
        canClose = true;

        int index = 0;
        for (BundlePack* pack : Packs()) {
            // The third card comes together with the second.
            const float delay = openDelayInterval * static_cast<float>(index == 2 ? 1 : index);
            TweenScale(pack->Owner(), 1, scaleUpDuration).From(0).SetEase(scaleUpCurve).SetDelay(delay);
            PopupAnimationUtility::AnimateAlpha(pack->Owner()->GetComponent<CanvasGroup>(), Ease::Linear, 0,
                                                1, fadeInDuration, delay);
            ++index;
        }
    }

protected:
    void OnStart() override {
        for (BundlePack* pack : Packs()) {
            pack->Fill();
            pack->DisableUnlessSold();
            pack->BuyEvent = [this](const BundlePack& pressed) { PurchaseProduct(pressed); };
        }
    }

    std::vector<BundlePack*> Packs() const { return Owner()->GetComponentsInChildren<BundlePack>(); }

    /// Returns a callback that shows the card's contents. It is safe after this popup has closed.
    std::function<void()> Showing(const BundlePack& pack) {
        const RewardPresentation presentation{.replacing = this, .counters = counters};
        return [goods = pack.contents, presentation] { ShowRewards(goods, presentation); };
    }

    /// The shop's name in analytics. If empty, its sales are not reported.
    std::string position;
    CounterUpdate counters = CounterUpdate::Count;
    Curve scaleUpCurve;
    float scaleUpDuration = 0.5f;
    float fadeInDuration = 0.5f;
    float openDelayInterval = 0.1f;

    FIELDS_EXTENDING(BundleStorePopup, StandardPopup, position, counters, scaleUpCurve, scaleUpDuration,
                     fadeInDuration, openDelayInterval);

private:
    void PurchaseProduct(const BundlePack& pack) {
        Sell({.productId = pack.productId,
              .position = position,
              .goods = pack.contents,
              .celebrate = Showing(pack)});
    }
};

/// The main shop: coins for an ad, and bundles of gems or coins with boosters.
class PopupGemStore : public BundleStorePopup {
    void OnStart() override {
        BundlePack& adRow = *Packs().at(0);
        adRow.contents = {{RewardType::CurrencyCoin, GameRemoteConfigHandler::Instance().coinReward}};
        BundleStorePopup::OnStart();

        adRow.BuyEvent = [this](const BundlePack& pack) {
            OfferForAd({.placement = "PopupGemStore",
                        .goods = pack.contents,
                        .grant = Showing(pack),
                        .reportsResult = false});
        };
    }
};

/// The small shop. Despite its name it sells gems.
class PopupCoinStore : public BundleStorePopup {};

REGISTER_COMPONENT(PopupGemStore);
REGISTER_COMPONENT(PopupCoinStore);

} // namespace plum
