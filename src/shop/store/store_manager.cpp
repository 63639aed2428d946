#include "shop/store/store_manager.h"

#include "ads/tracking/tracker.h"
#include "core/hooks.h"
#include "core/ledger.h"
#include "core/save/model.h"
#include "core/save/save_file.h"
#include "core/text/localization.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "shop/offers/offer_products.h"
#include "ui/popup/popup_utility.h"

#include <algorithm>
#include <ranges>

namespace plum {

REGISTER_COMPONENT(IAPManager);

namespace {

constexpr float kSecondsBetweenAttempts = 5;
/// Far more orders than can be unconfirmed at one time.
constexpr size_t kRememberedOrders = 20;
constexpr std::string_view kDigits = "0123456789";

/// The mark that a number with a full first group needs before it can grow: the point of "600.000".
std::string_view MarkOfThousands(std::string_view number) {
    const size_t mark = number.find_first_not_of(kDigits);
    const size_t next = number.find_first_of(kDigits, mark);
    const size_t end = std::min(number.find_first_not_of(kDigits, next), number.size());
    return mark == 3 && end == next + 3 ? number.substr(mark, next - mark) : "";
}

bool WasDelivered(const StoreOrder& order) {
    return Contains(PlayerData::Current().deliveredOrders, order.orderId);
}

void MarkDelivered(const StoreOrder& order) {
    std::vector<std::string>& delivered = PlayerData::Current().deliveredOrders;
    delivered.push_back(order.orderId);
    if (delivered.size() > kRememberedOrders) {
        delivered.erase(delivered.begin());
    }
}

void TellPlayer(std::string_view key) {
    PopupUtility::OpenPopupLiteMessage(Localize(key));
}

} // namespace

void IAPManager::OnCreate() {
    ComponentSingleton::OnCreate();
    if (IsInstance()) {
        InitializeIAP();
    }
}

void IAPManager::InitializeIAP() {
    m_StoreController = FindService<AppStore>();
    if (m_StoreController) {
        m_StoreController->purchasePending.Add(this, &IAPManager::OnPurchasePending);
        m_StoreController->purchaseFailed.Add(this, &IAPManager::OnPurchaseFailed);
        Connect();
    }
}

void IAPManager::Connect() {
    m_StoreController->Connect(WhileAlive(this, [this](bool connected) {
        if (connected) {
            FetchProducts();
        } else {
            // A game that was started offline must be able to sell later on.
            After(kSecondsBetweenAttempts, [this] { Connect(); });
        }
    }));
}

void IAPManager::FetchProducts() {
    std::vector<ProductListing> listings;
    for (const ProductDefinition& row : Asset<ProductTable>().products) {
        listings.push_back({row.id, row.type, row.priceInUSD, row.nameKey});
    }
    m_StoreController->FetchProducts(std::move(listings), WhileAlive(this, [this] { OnProductsFetched(); }));
}

void IAPManager::OnProductsFetched() {
    const auto isKnown = [this](const ProductDefinition& row) {
        return m_StoreController->FindProduct(row.id) != nullptr;
    };
    if (std::ranges::any_of(Asset<ProductTable>().products, isKnown)) {
        StartRoutine(FetchPurchases());
        productsArrived.Raise();
    } else {
        // Without a network the list comes empty.
        After(kSecondsBetweenAttempts, [this] { FetchProducts(); });
    }
}

Routine IAPManager::FetchPurchases() {
    // The player data lists the delivered orders, so wait until it is loaded.
    while (!Model::Instance().isLoaded) {
        co_await NextFrame();
    }
    m_StoreController->FetchPurchases(WhileAlive(this, [this](bool fetched) {
        knowsOpenOrders = fetched;
        if (!fetched) {
            After(kSecondsBetweenAttempts, [this] { StartRoutine(FetchPurchases()); });
        }
    }));
}

// Prices

const StoreProduct* IAPManager::GetProduct(const std::string& productId) const {
    if (!m_StoreController) {
        LogWarning("Purchasing is not initialized");
        return nullptr;
    }

    const StoreProduct* product = m_StoreController->FindProduct(productId);
    if (!product) {
        LogWarning("No product has id {}", productId);
    }
    return product;
}

std::string IAPManager::GetPrice(const std::string& iapId) const {
    if (const StoreProduct* product = GetProduct(iapId); product && !product->localizedPriceString.empty()) {
        return product->localizedPriceString;
    }

    const ProductDefinition* row = GetProductDefinition(iapId);
    return "$ " + (row ? PriceNumberText(row->priceInUSD) : "");
}

std::string IAPManager::GetFakePrice(const std::string& localizedPriceString, float discountPercent) {
    const auto isDigit = [](char letter) { return kDigits.find(letter) != kDigits.npos; };
    std::string before = localizedPriceString;
    std::string digits = before;
    std::erase_if(digits, std::not_fn(isDigit));
    const std::optional<double> value = ParseDouble(digits);
    if (!value) {
        return before;
    }

    // Each new digit takes the place of an old one, so the marks between them stay right in every language:
    // "$4.99", "4,99 €", "45.000 ₫".
    digits = fmt::format("{:0{}.0f}", *value * 100 / (100 - discountPercent), digits.size());
    for (char& letter : before | std::views::reverse) {
        if (isDigit(letter)) {
            letter = digits.back();
            digits.pop_back();
        }
    }

    // The number may have grown.
    if (!digits.empty()) {
        const size_t start = before.find_first_of(kDigits);
        digits += MarkOfThousands(std::string_view(before).substr(start));
        before.insert(start, digits);
    }
    return before;
}

// Purchases

void IAPManager::PurchaseProduct(const std::string& productId, SuccessCallback successEvent,
                                 FailCallback failEvent) {
    if (IsPurchasing(productId)) {
        return;
    }
    requests[productId] = {std::move(successEvent), std::move(failEvent)};

    const auto paid = std::ranges::find(unclaimedOrders, productId, &StoreOrder::productId);
    if (paid != unclaimedOrders.end()) {
        const StoreOrder order = *paid;
        unclaimedOrders.erase(paid);
        Deliver(order);
    } else if (const StoreProduct* product = GetProduct(productId);
               knowsOpenOrders && product && product->availableToPurchase) {
        Hooks().storeCardComing.Raise();
        m_StoreController->Purchase(productId);
    } else {
        LogWarning("Not purchasing product, id {} either is not found or is not available for purchase",
                   productId);
        Fail(productId, PurchaseFailureReason::ProductUnavailable);
    }
}

void IAPManager::OnPurchasePending(const StoreOrder& order) {
    if (Contains(unclaimedOrders, order.orderId, &StoreOrder::orderId)) {
        return;
    }

    if (WasDelivered(order)) {
        SaveAndConfirm(order, [] {});
    } else if (IsPurchasing(order.productId)) {
        Deliver(order);
    } else if (IsRestored(order)) {
        SaveAndConfirm(order, [] {});
    } else {
        unclaimedOrders.push_back(order);
    }
}

bool IAPManager::IsRestored(const StoreOrder& order) const {
    const ProductDefinition* product = GetProductDefinition(order.productId);
    return product && product->type == ProductKind::NonConsumable &&
           (IsOwned(order.productId) || Contains(unclaimedOrders, order.productId, &StoreOrder::productId));
}

void IAPManager::Deliver(StoreOrder order) {
    const Request request = std::move(requests.extract(order.productId).mapped());
    SaveAndConfirm(order, [&] {
        // Mark first, so that no save can contain the goods without the mark.
        MarkDelivered(order);
        Guarded("delivering a purchase", [&] { Invoke(request.successEvent, order); });
        ReportRevenue(order);
    });
}

void IAPManager::ReportRevenue(const StoreOrder& order) const {
    const StoreProduct* product = GetProduct(order.productId);
    Tracker::TrackIAP({{.productId = order.productId,
                        .currencyCode = product ? product->isoCurrencyCode : "",
                        .localizedPrice = product ? product->localizedPrice : 0,
                        .priceInUSD = GetPriceInUSD(order.productId),
                        .quantity = order.quantity}});
}

void IAPManager::SaveAndConfirm(const StoreOrder& order, const std::function<void()>& change) {
    // Confirm only after the save: until then the open order is the only proof of the payment.
    if (ChangeAndSave(change) && save_file::Flush()) {
        m_StoreController->ConfirmPurchase(order);
    }
}

void IAPManager::OnPurchaseFailed(const FailedOrder& order) {
    if (order.productId.empty()) {
        // The store did not name the product, so all requests fail. An order that is paid anyway is delivered
        // later.
        for (const auto& [productId, request] : std::map(requests)) {
            Fail(productId, PurchaseFailureReason::Unknown);
        }
        return;
    }
    if (!IsPurchasing(order.productId)) {
        LogInfo("Nobody waits for the failed purchase of {} any more", order.productId);
        return;
    }

    LogWarning("Failed to purchase product: {}, Reason: {} {}", order.productId, EnumName(order.reason),
               order.details);
    Fail(order.productId, order.reason);
    Tracker::LogEvent("Purchase_Failed", {{"level", std::to_string(PlayerData::Current().match3Data.level)},
                                          {"iap_id", order.productId},
                                          {"price_in_usd", PriceNumberText(GetPriceInUSD(order.productId))},
                                          {"price", GetPrice(order.productId)},
                                          {"failure_reason", EnumName(order.reason)},
                                          {"failure_details", order.details}});
}

void IAPManager::Fail(std::string productId, PurchaseFailureReason reason) {
    if (const auto request = requests.extract(productId)) {
        const StoreProduct* product = m_StoreController ? m_StoreController->FindProduct(productId) : nullptr;
        Invoke(request.mapped().failEvent, product, reason);
    }
    TellPlayer("purchase_fail");
}

void IAPManager::RestorePurchases() {
    if (!m_StoreController || !m_StoreController->CanRestore()) {
        LogWarning("RestorePurchases FAIL. Not supported on this platform.");
        return;
    }

    LogInfo("RestorePurchases started ...");
    try {
        m_StoreController->RestoreTransactions([](bool restored, const std::string& message) {
            TellPlayer(restored ? "re_purchases_success" : "re_purchases_fail");
            LogInfo("RestorePurchases continuing: {}. Message: {}", restored, message);
        });
    } catch (const std::exception&) {
        TellPlayer("re_purchases_fail");
    }
}

} // namespace plum
