#include "shop/store/selling.h"

#include "ads/advertisement_manager.h"
#include "core/analytics/analytics.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/text/localization.h"
#include "engine/graphics/label.h"
#include "shop/offers/offer_products.h"
#include "shop/store/store_manager.h"
#include "ui/popup/popup_utility.h"

namespace plum {

namespace {

using Analytics::IapResult;

constexpr float kSpendingMilestoneUsd = 5;

struct AdOffers {
    bool oneIsOpen = false;
};

struct StoreNews {
    Event<const std::string&> productDelivered;
};

void Report(const Sale& sale, IapResult result) {
    if (!sale.position.empty()) {
        AppEventTracker::LogEventIap(sale.position, sale.productId,
                                     PriceNumberText(GetPriceInUSD(sale.productId)), result);
    }
}

void CountSpending(const Sale& sale) {
    TempData& counters = PlayerData::Current().tempData;
    counters.spentIAP += GetPriceInUSD(sale.productId);
    if (counters.spentIAP < kSpendingMilestoneUsd || std::exchange(counters.push_spentIAP_event, true)) {
        return;
    }

    if (!sale.position.empty()) {
        AppEventTracker::PushEventSpentIAP_Gequal_5Dollar();
    }
}

void OnPaid(const Sale& sale) {
    if (sale.playsSound) {
        AudioManager::Play_SFX(AudioClipId::Purchased);
    }
    Trade({.goods = sale.goods, .grant = [&] {
               PlayerData::Current().startedPurchases.erase(sale.productId);
               ProductDelivered().Raise(sale.productId);
               Invoke(sale.grant);
           }});
    CountSpending(sale);
    Report(sale, IapResult::_success);
    Invoke(sale.celebrate);
}

/// The goods that were saved when the purchase started, or else the product's usual goods.
std::optional<Rewards> GoodsOwedFor(const std::string& productId) {
    const auto& started = PlayerData::Current().startedPurchases;
    const auto note = started.find(productId);
    return note != started.end() ? note->second : GoodsOfProduct(productId);
}

void OnAdEnded(const AdOffer& offer, bool rewarded) {
    PerGame<AdOffers>().oneIsOpen = false;
    if (rewarded) {
        Trade({.goods = offer.goods, .grant = offer.grant});
    } else {
        Invoke(offer.onFailed);
    }

    if (offer.reportsResult) {
        AppEventTracker::LogEventRewardAd(offer.placement, rewarded);
    }
}

} // namespace

bool Sell(Sale sale) {
    IAPManager& store = IAPManager::Instance();
    if (store.IsPurchasing(sale.productId)) {
        return false;
    }

    ChangeAndSave([&] { PlayerData::Current().startedPurchases[sale.productId] = sale.goods; });
    Report(sale, IapResult::_start);
    store.PurchaseProduct(
        sale.productId, [sale](const StoreOrder&) { OnPaid(sale); },
        [sale](const StoreProduct*, PurchaseFailureReason) {
            Invoke(sale.onFailed);
            Report(sale, IapResult::_fail);
        });
    return true;
}

Event<const std::string&>& ProductDelivered() {
    return PerGame<StoreNews>().productDelivered;
}

std::optional<Rewards> DeliverWaitingOrder() {
    IAPManager& store = IAPManager::Instance();
    for (const StoreOrder& order : store.UnclaimedOrders()) {
        if (const std::optional<Rewards> goods = GoodsOwedFor(order.productId)) {
            const Sale sale{.productId = order.productId, .goods = *goods};
            store.PurchaseProduct(
                sale.productId, [sale](const StoreOrder&) { OnPaid(sale); }, nullptr);
            return goods;
        }
    }
    return std::nullopt;
}

std::string PriceText(const std::string& productId) {
    const StoreProduct* product = IAPManager::Instance().GetProduct(productId);
    if (product && !product->localizedPriceString.empty()) {
        return product->localizedPriceString;
    }
    return "$" + PriceNumberText(GetPriceInUSD(productId));
}

void ShowPrice(const std::string& productId, Label* price, Label* before, float discountPercent) {
    const std::string text = PriceText(productId);
    price->SetText(text);

    const std::string textBefore = IAPManager::GetFakePrice(text, discountPercent);
    if (before && textBefore != text) {
        before->SetText(textBefore);
    }
}

bool OfferForAd(AdOffer offer) {
    bool& oneIsOpen = PerGame<AdOffers>().oneIsOpen;
    if (std::exchange(oneIsOpen, true)) {
        return false;
    }

    const auto rewarded = std::make_shared<bool>(false);
    Ads().ShowRewardedAd(
        offer.placement,
        [offer, rewarded] {
            *rewarded = true;
            OnAdEnded(offer, true);
        },
        [offer] { OnAdEnded(offer, false); });

    // The request failed at once, so no ad was shown. Tell the player why.
    if (!oneIsOpen && !*rewarded) {
        PopupUtility::OpenPopupLiteMessage(Localize("load_ads_fail"));
    }
    return true;
}

} // namespace plum
