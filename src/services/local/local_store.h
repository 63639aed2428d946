#pragma once

#include "services/app_store.h"
#include "services/local/stand_in.h"

#include <deque>
#include <map>
#include <string>
#include <vector>

namespace plum {

/// The stand-in "store". A purchase is a card that the player confirms or refuses, and no money is taken.
/// Pending orders and owned products are kept in `store.json`.
///
/// Options: "answer" ("confirm" or "refuse") answers without showing the card; "canRestore" allows restoring.
class LocalStore : public AppStore, public StandIn {
public:
    LocalStore();

    void Connect(Callback<bool> onConnected) override;
    void FetchProducts(std::vector<ProductListing> listings, Callback<> onFetched) override;
    void FetchPurchases(Callback<bool> onFetched) override;
    const StoreProduct* FindProduct(const std::string& id) const override;
    void Purchase(const std::string& productId) override;
    void ConfirmPurchase(const StoreOrder& order) override;
    bool CanRestore() const override;
    void RestoreTransactions(Callback<bool, std::string> onAnswer) override;

private:
    struct Shelf {
        StoreProduct product;
        ProductKind kind = ProductKind::Consumable;
        std::string nameKey;
    };

    struct Ledger {
        int lastOrder = 0;
        /// Product ids by order id.
        std::map<std::string, std::string> pending;
        std::vector<std::string> owned;

        FIELDS(Ledger, lastOrder, pending, owned);
    };

    void AskAboutFirst();
    void Settle(const std::string& productId, bool confirmed);
    /// Refuses the purchase, and returns false, when the order cannot be written to the disk.
    bool PlaceOrder(const std::string& productId);
    void Refuse(FailedOrder failure);
    bool Owns(const std::string& productId) const;
    bool WriteLedger() const;

    std::map<std::string, Shelf> shelves;
    /// Product ids; the card of the first is on the screen.
    std::deque<std::string> waiting;
    Ledger ledger;
};

} // namespace plum
