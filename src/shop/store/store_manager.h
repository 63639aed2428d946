#pragma once

#include "core/singleton.h"
#include "services/app_store.h"
#include "shop/store/product_table.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace plum {

/// The only access to the app store. It grants nothing itself; screens sell through `Sell` (selling.h).
///
/// Each request has its own callbacks, which run once. A paid order is confirmed only after its goods are
/// credited and saved. An order without a request stays pending until the home screen, or the next request
/// for its product, takes it. The player data lists the delivered orders, so a lost confirmation does not
/// cause a second delivery.
class IAPManager : public ComponentSingleton<IAPManager> {
public:
    using SuccessCallback = std::function<void(const StoreOrder&)>;
    /// The product may be null.
    using FailCallback = std::function<void(const StoreProduct*, PurchaseFailureReason)>;

    /// Null while the store does not know it.
    const StoreProduct* GetProduct(const std::string& productId) const;
    /// The store's price text, else "$ " and the table's price.
    std::string GetPrice(const std::string& iapId) const;
    /// The price text as it would read without the discount.
    static std::string GetFakePrice(const std::string& localizedPriceString, float discountPercent);

    /// Ignored while a request for the same product is open.
    void PurchaseProduct(const std::string& productId, SuccessCallback successEvent, FailCallback failEvent);

    bool IsPurchasing(const std::string& productId) const { return requests.contains(productId); }

    /// Paid orders that no request has taken. `PurchaseProduct` uses such an order instead of charging again.
    std::vector<StoreOrder> UnclaimedOrders() const { return unclaimedOrders; }

    void RestorePurchases();

    /// The store's products and prices are known from now on.
    Event<> productsArrived;

private:
    struct Request {
        SuccessCallback successEvent;
        FailCallback failEvent;
    };

    void OnCreate() override;

    void InitializeIAP();
    void Connect();
    void FetchProducts();
    void OnProductsFetched();
    Routine FetchPurchases();
    void OnPurchasePending(const StoreOrder& order);
    void OnPurchaseFailed(const FailedOrder& order);
    /// A second order for a product that is bought once: it pays nothing again.
    bool IsRestored(const StoreOrder& order) const;
    void Deliver(StoreOrder order);
    void SaveAndConfirm(const StoreOrder& order, const std::function<void()>& change);
    void ReportRevenue(const StoreOrder& order) const;
    void Fail(std::string productId, PurchaseFailureReason reason);

    HANDLERS(RestorePurchases);

    AppStore* m_StoreController = nullptr;
    /// By product id.
    std::map<std::string, Request> requests;
    std::vector<StoreOrder> unclaimedOrders;
    /// False until the store has reported the orders of earlier runs. Nothing new is sold before.
    bool knowsOpenOrders = false;
};

} // namespace plum
