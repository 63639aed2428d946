#pragma once

#include "engine/base/enum_names.h"
#include "services/callback.h"

#include <string>
#include <vector>

namespace plum {

NAMED_ENUM(ProductKind, Consumable = 0, NonConsumable = 1);

NAMED_ENUM(PurchaseFailureReason, PurchasingUnavailable, ProductUnavailable, UserCancelled, PaymentDeclined,
           DuplicateTransaction, Unknown);

/// A product as the game registers it with the store.
struct ProductListing {
    std::string id;
    ProductKind kind = ProductKind::Consumable;
    /// Hints for a store that has no catalogue of its own.
    float priceInUSD = 0;
    std::string nameKey;
};

/// A product as the store sells it to this player.
struct StoreProduct {
    std::string id;
    std::string localizedPriceString;
    std::string isoCurrencyCode;
    double localizedPrice = 0;
    bool availableToPurchase = true;
};

/// A paid order. It is pending until the game confirms that the goods have been delivered.
struct StoreOrder {
    /// Never used twice.
    std::string orderId;
    std::string productId;
    /// Only for analytics: the game delivers one. Selling several at once must stay off in the store.
    int quantity = 1;
};

struct FailedOrder {
    /// Empty when the store cannot tell which purchase has failed.
    std::string productId;
    PurchaseFailureReason reason = PurchaseFailureReason::Unknown;
    std::string details;
};

/// The app store's purchase SDK. Threads are as callback.h says.
class AppStore {
public:
    virtual ~AppStore() = default;

    virtual void Connect(Callback<bool> onConnected) = 0;
    /// Answers also when no product could be fetched, as without a network. The game then asks again.
    virtual void FetchProducts(std::vector<ProductListing> listings, Callback<> onFetched) = 0;
    /// Raises `purchasePending` for every order that an earlier run has left unconfirmed, and then answers.
    /// Nothing is sold before that answer, since an open order may be for the same product. False if the
    /// orders could not be fetched; the game then asks again.
    virtual void FetchPurchases(Callback<bool> onFetched) = 0;
    /// Null for an unknown id, and for all until the products have been fetched. The game uses the product at
    /// once, on its own thread: change the list only there, through `ServiceInbox::Post`.
    virtual const StoreProduct* FindProduct(const std::string& id) const = 0;

    /// Ends in `purchasePending` or `purchaseFailed`. For a product that the player owns already, that is
    /// `purchasePending`. A payment that waits for approval fails with `Unknown`, and its order is reported
    /// when it has been paid.
    virtual void Purchase(const std::string& productId) = 0;
    virtual void ConfirmPurchase(const StoreOrder& order) = 0;

    virtual bool CanRestore() const = 0;
    /// Raises `purchasePending` for every `NonConsumable` product that the player owns, and then answers.
    /// Such an order may have a new id, also when the game has delivered the product before: the game pays it
    /// once for each player, and then only confirms it.
    virtual void RestoreTransactions(Callback<bool, std::string> onAnswer) = 0;

    ServiceEvent<StoreOrder> purchasePending;
    ServiceEvent<FailedOrder> purchaseFailed;
};

} // namespace plum
