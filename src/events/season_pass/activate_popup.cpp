#include "ads/tracking/tracker.h"
#include "core/text/localization.h"
#include "engine/graphics/label.h"
#include "events/season_pass/season_pass_popup.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/popup/popup_utility.h"

namespace plum {

namespace {

/// The payment may come when either popup has gone.
void Celebrate() {
    PopupSystem& popups = PopupSystem::Instance();
    if (PopupBase* offer = popups.FindPopup(PopupType::PopupActivateSeasonPass)) {
        offer->Dismiss();
    }
    if (auto* track = dynamic_cast<UIPopupSeasonPass*>(popups.FindPopup(PopupType::PopupSeasonPass))) {
        track->ShowItemActivate();
    }
}

} // namespace

/// Sells the pass for the running season.
class PopupActivateSeasonPass : public StandardPopup {
public:
    void Show() override {
        StandardPopup::Show();
        ShowPrice(productId, priceText, fakePriceText, discountPercent);
    }

private:
    void BuyButtonPress() {
        Tracker::LogEvent("activate_click_buy_button_iap");
        if (SeasonPassUtility::IsOnSale()) {
            Sell({.productId = productId,
                  .position = "season_pass",
                  .grant = SeasonPassUtility::Activate,
                  .celebrate = Celebrate});
        } else if (SeasonPassUtility::GetRemainingTimeInSeconds() <= 0) {
            PopupUtility::OpenPopupLiteMessage(Localize("season_over"));
        }
    }

    Ref<Label> priceText;
    /// What it would cost without the discount.
    Ref<Label> fakePriceText;
    float discountPercent = 0;
    std::string productId = "season_pass_bundle_1";

    FIELDS_EXTENDING(PopupActivateSeasonPass, PopupBase, priceText, fakePriceText, discountPercent,
                     productId);
    HANDLERS_EXTENDING(PopupBase, BuyButtonPress);
};

REGISTER_COMPONENT(PopupActivateSeasonPass);

} // namespace plum
