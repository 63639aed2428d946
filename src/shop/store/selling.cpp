#include "shop/store/selling.h"

#include "ads/advertisement_manager.h"
#include "core/analytics/analytics.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/text/localization.h"
#include "engine/graphics/label.h"
#include "shop/offers/offer_products.h"
#include "shop/shops/level_boosters.h"
#include "shop/store/store_manager.h"
#include "ui/popup/popup_utility.h"

namespace plum {

namespace {

using Analytics::IapResult;

constexpr float kSpendingMilestoneUsd = 5;
/// Far more purchases than can be unpaid at one time. Those that the game's end cut short leave a note
/// behind.
constexpr size_t kMostNotes = 20;

/// The ad of one offer.
struct OfferedAd {
    bool isRewarded = false;
};

struct AdOffers {
    /// Null when no offer waits for its ad.
    std::shared_ptr<OfferedAd> running;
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

/// False if the note could not be saved.
bool AddNote(const Sale& sale) {
    return ChangeAndSave([&] {
        std::vector<PurchaseNote>& notes = PlayerData::Current().purchaseNotes;
        notes.push_back({sale.productId, sale.goods});
        if (notes.size() > kMostNotes) {
            notes.erase(notes.begin());
        }
    });
}

/// The product's latest note: an older one may be of a purchase that was never paid.
std::vector<PurchaseNote>::iterator FindNote(const std::string& productId) {
    std::vector<PurchaseNote>& notes = PlayerData::Current().purchaseNotes;
    const auto latest = std::ranges::find(notes.rbegin(), notes.rend(), productId, &PurchaseNote::productId);
    return latest == notes.rend() ? notes.end() : std::prev(latest.base());
}

void RemoveNote(const std::string& productId) {
    std::vector<PurchaseNote>& notes = PlayerData::Current().purchaseNotes;
    if (const auto note = FindNote(productId); note != notes.end()) {
        notes.erase(note);
    }
}

void CountSpending(const std::string& productId, bool reportsMilestone) {
    TempData& counters = PlayerData::Current().tempData;
    counters.spentIAP += GetPriceInUSD(productId);
    const bool isMilestone =
        counters.spentIAP >= kSpendingMilestoneUsd && !std::exchange(counters.push_spentIAP_event, true);
    if (isMilestone && reportsMilestone) {
        AppEventTracker::PushEventSpentIAP_Gequal_5Dollar();
    }
}

void OnPaid(const Sale& sale, bool reportsMilestone) {
    if (sale.playsSound) {
        AudioManager::Play_SFX(AudioClipId::Purchased);
    }
    Trade({.goods = sale.goods, .grant = [&] {
               RemoveNote(sale.productId);
               ProductDelivered().Raise(sale.productId);
               Invoke(sale.grant);
               HandToLevel(sale.goods);
           }});
    CountSpending(sale.productId, reportsMilestone);
    Report(sale, IapResult::_success);
    Invoke(sale.celebrate);
}

/// For a product whose goods only the note knows. The purchase may still be paid, when its payment waits for
/// approval or the report was about an earlier one. So the note stays, as the last to be used. Only the
/// latest of each product does, or they would fill the list.
void KeepFailedNote(const std::string& productId) {
    std::vector<PurchaseNote>& notes = PlayerData::Current().purchaseNotes;
    const auto note = FindNote(productId);
    if (note == notes.end()) {
        return;
    }

    note->hasFailed = true;
    const PurchaseNote latest = *note;
    std::erase_if(notes,
                  [&](const PurchaseNote& other) { return other.hasFailed && other.productId == productId; });
    notes.insert(notes.begin(), latest);
}

void OnFailed(const Sale& sale, PurchaseFailureReason reason) {
    // After an unknown failure the order may well come, and the note stays as it is.
    if (reason != PurchaseFailureReason::Unknown) {
        if (GoodsOfProduct(sale.productId)) {
            RemoveNote(sale.productId);
        } else {
            KeepFailedNote(sale.productId);
        }
    }
    Invoke(sale.onFailed);
    Report(sale, IapResult::_fail);
}

/// The goods that were noted when the purchase started, or else the product's usual goods.
std::optional<Rewards> GoodsOwedFor(const std::string& productId) {
    const auto note = FindNote(productId);
    return note != PlayerData::Current().purchaseNotes.end() ? note->goods : GoodsOfProduct(productId);
}

void OnAdEnded(const AdOffer& offer, const std::shared_ptr<OfferedAd>& ad) {
    // A reward may still follow a failure, when another offer is running.
    if (auto& running = PerGame<AdOffers>().running; running == ad) {
        running = nullptr;
    }
    if (ad->isRewarded) {
        Trade({.goods = offer.goods, .grant = [&] {
                   Invoke(offer.grant);
                   HandToLevel(offer.goods);
               }});
    } else {
        Invoke(offer.onFailed);
    }

    if (offer.reportsResult) {
        AppEventTracker::LogEventRewardAd(offer.placement, ad->isRewarded);
    }
}

} // namespace

bool Sell(Sale sale) {
    IAPManager& store = IAPManager::Instance();
    if (store.IsPurchasing(sale.productId)) {
        return false;
    }

    Report(sale, IapResult::_start);
    if (!AddNote(sale)) {
        OnFailed(sale, PurchaseFailureReason::PurchasingUnavailable);
        PopupUtility::OpenPopupLiteMessage(Localize("purchase_fail"));
        return true;
    }

    store.PurchaseProduct(
        sale.productId, [sale](const StoreOrder&) { OnPaid(sale, !sale.position.empty()); },
        [sale](const StoreProduct*, PurchaseFailureReason reason) { OnFailed(sale, reason); });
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
            store.PurchaseProduct(sale.productId, [sale](const StoreOrder&) { OnPaid(sale, true); }, nullptr);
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

    // An offer may greet the player before the store has answered.
    IAPManager& store = IAPManager::Instance();
    store.productsArrived.RemoveAllOf(price);
    if (!store.GetProduct(productId)) {
        store.productsArrived.Add(price, [=] { ShowPrice(productId, price, before, discountPercent); });
    }
}

bool OfferForAd(AdOffer offer) {
    std::shared_ptr<OfferedAd>& running = PerGame<AdOffers>().running;
    if (running) {
        return false;
    }

    const auto ad = running = std::make_shared<OfferedAd>();
    Ads().ShowRewardedAd(
        offer.placement,
        [offer, ad] {
            ad->isRewarded = true;
            OnAdEnded(offer, ad);
        },
        [offer, ad] { OnAdEnded(offer, ad); });

    // The request failed at once, so no ad was shown. Tell the player why.
    if (!running && !ad->isRewarded) {
        PopupUtility::OpenPopupLiteMessage(Localize("load_ads_fail"));
    }
    return true;
}

} // namespace plum
