#include "ads/tracking/tracker.h"
#include "core/text/localization.h"
#include "engine/graphics/label.h"
#include "events/season_pass/season_pass_popup.h"
#include "shop/offers/offer_products.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/popup/popup_utility.h"

namespace plum {

namespace {

/// The payment may arrive after either popup has closed.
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
        ShowPrice(kSeasonPassProduct, priceText, fakePriceText, discountPercent);
    }

private:
    void BuyButtonPress() {
        Tracker::LogEvent("activate_click_buy_button_iap");
        if (SeasonPassUtility::IsOnSale()) {
            Sell({.productId = kSeasonPassProduct, .position = "season_pass", .celebrate = Celebrate});
        } else if (SeasonPassUtility::GetRemainingTimeInSeconds() <= 0) {
            PopupUtility::OpenPopupLiteMessage(Localize("season_over"));
        }
    }

    Ref<Label> priceText;
    /// What it would cost without the discount.
    Ref<Label> fakePriceText;
    float discountPercent = 0;

    FIELDS_EXTENDING(PopupActivateSeasonPass, StandardPopup, priceText, fakePriceText, discountPercent);
    HANDLERS_EXTENDING(StandardPopup, BuyButtonPress);
};

REGISTER_COMPONENT(PopupActivateSeasonPass);

} // namespace plum
