/*
 * Plays the part of an app store, with a confirmation card in place of a payment. FetchProducts
 * fills the shelves, and Purchase refuses an id that is not on them. A confirmed purchase becomes
 * an order that is written to the ledger before it is announced through purchasePending. It stays
 * pending until ConfirmPurchase removes it, and FetchPurchases announces again whatever is still
 * pending. Results reach the game through the answer queue, never from within Purchase itself.
 */
#include "services/local/local_store.h"

#include "engine/base/files.h"
#include "engine/base/lists.h"
#include "engine/graphics/label.h"
#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"

namespace plum {

namespace {

constexpr auto kLedgerFile = "store.json";

/// The purchase confirmation. It covers the whole game, and takes one answer.
class PurchaseCard : public Component {
public:
    void Ask(const StoreProduct& product, const std::string& nameKey, std::function<void(bool)> onAnswer) {
        if (nameKey.empty()) {
            productName->SetText(product.id);
        } else {
            productName->SetKey(nameKey);
        }
        price->SetText(product.localizedPriceString);
        answered = std::move(onAnswer);
        // The card outlives a change of scene, since the purchase behind it still waits for its
        // answer.
        Owner()->KeepAcrossScenes();
    }

private:
    void OnAnswer(bool confirmed) {
        Owner()->Destroy();
        // The callback is taken out before it runs, so a second tap finds none left to call.
        Invoke(std::exchange(answered, nullptr), confirmed);
    }

    Ref<Label> productName;
    Ref<Label> price;

    FIELDS(PurchaseCard, productName, price);
    HANDLERS(OnAnswer);

    std::function<void(bool)> answered;
};

} // namespace

REGISTER_COMPONENT(PurchaseCard);

LocalStore::LocalStore() : StandIn("store") {
    // A missing file is the normal first start and gives an empty ledger without a warning; only
    // an unreadable one is logged.
    if (const auto text = files::Read(FilePath(kLedgerFile))) {
        const std::optional<Ledger> stored = ParseRecord<Ledger>(*text);
        if (!stored) {
            LogWarning("{} is damaged; the store starts without orders", kLedgerFile);
        }
        ledger = stored.value_or(Ledger());
    }
}

void LocalStore::Connect(Callback<bool> onConnected) {
    // A store that "fails" still lists its products: it is the payments that go wrong.
    AnswerLater([this, onConnected] { onConnected(Mode() != ServiceMode::offline); });
}

void LocalStore::FetchProducts(std::vector<ProductListing> listings, Callback<> onFetched) {
    AnswerLater([this, listings, onFetched] {
        for (const ProductListing& listing : listings) {
            // Two decimals at all times: 4.9 becomes "$4.90".
            const std::string price = fmt::format("${:.2f}", listing.priceInUSD);
            // A product listed again is overwritten in place, and shelves are never removed.
            // Pointers from FindProduct therefore stay valid while the store lives.
            shelves[listing.id] = {
                {listing.id, price, "USD", listing.priceInUSD}, listing.kind, listing.nameKey};
        }
        onFetched();
    });
}

void LocalStore::FetchPurchases(Callback<bool> onFetched) {
    AnswerLater([this, onFetched] {
        const bool fetched = Mode() != ServiceMode::offline;
        if (fetched) {
            // Goes through a copy, because a listener may call ConfirmPurchase at once, which
            // erases from ledger.pending.
            for (const auto& [orderId, productId] : std::map(ledger.pending)) {
                purchasePending.Raise({orderId, productId});
            }
        }
        onFetched(fetched);
    });
}

const StoreProduct* LocalStore::FindProduct(const std::string& id) const {
    const auto shelf = shelves.find(id);
    return shelf == shelves.end() ? nullptr : &shelf->second.product;
}

// The order of the checks matters: an owned product is delivered before the "answer" option or the
// card is considered, even in the mode `fails`. Any "answer" other than "confirm" counts as a
// refusal.
void LocalStore::Purchase(const std::string& productId) {
    const Json& answer = Option("answer");
    if (!FindProduct(productId)) {
        Refuse({productId, PurchaseFailureReason::ProductUnavailable, "No such product"});
    } else if (Mode() == ServiceMode::offline) {
        Refuse({productId, PurchaseFailureReason::PurchasingUnavailable, "No connection"});
    } else if (Owns(productId)) {
        // Like a real store, it delivers an owned product again without charging.
        PlaceOrder(productId);
    } else if (!answer.IsNull()) {
        Settle(productId, answer == Json("confirm"));
    } else {
        waiting.push_back(productId);
        // Only the first in the queue opens a card. Later purchases wait until onAnswer in
        // AskAboutFirst moves on to them.
        if (waiting.size() == 1) {
            AskAboutFirst();
        }
    }
}

void LocalStore::AskAboutFirst() {
    const auto onAnswer = WhileAlive(this, [this](bool confirmed) {
        CoverGame();
        // Settle receives a reference into the queue, so the entry may be removed only afterwards.
        // While it is still there, a new purchase also cannot open a second card.
        Settle(waiting.front(), confirmed);
        waiting.pop_front();
        if (!waiting.empty()) {
            AskAboutFirst();
        }
    });

    if (auto* card = Instantiate<PurchaseCard>("services/purchase_card")) {
        const Shelf& shelf = shelves.at(waiting.front());
        card->Ask(shelf.product, shelf.nameKey, onAnswer);
    } else {
        // Without a card the purchase counts as cancelled, so the queue moves on instead of
        // waiting for an answer that cannot come.
        onAnswer(false);
    }
}

// Reads the mode again, because it may have changed while the card was open. "charged" is noted
// only once the order is in the ledger; owned products skip this method and so are not noted as
// charged.
void LocalStore::Settle(const std::string& productId, bool confirmed) {
    if (!confirmed) {
        Refuse({productId, PurchaseFailureReason::UserCancelled, ""});
    } else if (Mode() == ServiceMode::fails || Mode() == ServiceMode::offline) {
        Refuse({productId, PurchaseFailureReason::PaymentDeclined, "The payment was declined"});
    } else if (PlaceOrder(productId)) {
        Note("charged", Json(productId));
    }
}

bool LocalStore::PlaceOrder(const std::string& productId) {
    // Restores the order count, the pending orders and the owned products together if the write
    // fails, so memory does not run ahead of the file.
    const Ledger before = ledger;

    // The time keeps the ids unique even if `store.json` is lost and the count restarts.
    const StoreOrder order{fmt::format("order-{}-{}", GameClock().UniversalNow(), ++ledger.lastOrder),
                           productId};
    ledger.pending[order.orderId] = productId;
    if (shelves.at(productId).kind == ProductKind::NonConsumable && !Owns(productId)) {
        ledger.owned.push_back(productId);
    }

    if (!WriteLedger()) {
        ledger = before;
        Refuse({productId, PurchaseFailureReason::PurchasingUnavailable, "The order could not be noted"});
        return false;
    }

    // Announced only after the write succeeded. If the game stops before confirming, the order is
    // still in the file and FetchPurchases raises it again.
    AnswerLater([this, order] { purchasePending.Raise(order); });
    return true;
}

void LocalStore::Refuse(FailedOrder failure) {
    AnswerLater([this, failure] { purchaseFailed.Raise(failure); });
}

void LocalStore::ConfirmPurchase(const StoreOrder& order) {
    // An unknown order id removes nothing, so confirming twice does no harm to the ledger.
    ledger.pending.erase(order.orderId);
    // A real store takes its time too. If this write is lost, the order is delivered again.
    files::ReplaceLater(FilePath(kLedgerFile), ToJson(ledger).Dump());
    Note("confirmed", Json(order.productId));
}

bool LocalStore::CanRestore() const {
    return Option("canRestore") == Json(true);
}

void LocalStore::RestoreTransactions(Callback<bool, std::string> onAnswer) {
    AnswerLater([this, onAnswer] {
        if (Succeeds()) {
            // Goes through a copy, because PlaceOrder assigns the whole ledger back when a write
            // fails. Each product gets a new order, which is announced at least one frame after
            // onAnswer.
            for (const std::string& productId : std::vector(ledger.owned)) {
                PlaceOrder(productId);
            }
        }
        onAnswer(Succeeds(), Succeeds() ? fmt::format("{} owned", ledger.owned.size()) : "No answer");
    });
}

bool LocalStore::Owns(const std::string& productId) const {
    return Contains(ledger.owned, productId);
}

bool LocalStore::WriteLedger() const {
    return files::Replace(FilePath(kLedgerFile), ToJson(ledger).Dump());
}

} // namespace plum
