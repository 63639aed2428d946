#pragma once

// Selling for money or for an ad. For prices in coins or gems use `Trade` (core/ledger.h).

#include "core/ledger.h"
#include "engine/base/event.h"

#include <functional>
#include <optional>
#include <string>

namespace plum {

class Label;

/// One purchase, from the tap to the goods. The answer may come after the popup has gone, so the actions own
/// what they use and touch a popup only through a `Ref`:
///
///     Sell({.productId = "weekly_pack",
///           .position = "weekly_pack",
///           .goods = goods,
///           .celebrate = [goods, self = Ref<PopupBase>(this)] { ShowRewards(goods, {.replacing = self});
///           }});
struct Sale {
    std::string productId;
    /// The place of the sale in analytics. If empty, nothing is reported, not even the spending milestone.
    std::string position{};
    /// Saved before the player pays, so they can be delivered even after the game is killed.
    Rewards goods{};
    /// Further changes, made after the goods are credited. Not called for an order delivered after a restart.
    std::function<void()> grant{};
    /// Shows what was bought. Called after `grant` and the analytics reports.
    std::function<void()> celebrate{};
    /// Called on failure. The store manager shows the error message.
    std::function<void()> onFailed{};
    /// Off for a sale with a sound of its own.
    bool playsSound = true;
};

/// Starts the purchase and reports it. On payment, in this order: sound, goods, `ProductDelivered`, `grant`,
/// spending counter, report, `celebrate`, save. A running level gets the boosters at once. If the goods
/// cannot be noted, the purchase fails before any payment. Returns false and does nothing while a purchase of
/// that product is running.
bool Sell(Sale sale);

/// Raised when a paid product's goods have been credited, also after a restart. Its listeners end the offer:
/// first those of `app`, which update the player data, then those on the screen.
Event<const std::string&>& ProductDelivered();

/// Delivers one order that was paid but not delivered because the game ended first. Returns its goods (the
/// list may be empty) for the caller to show, or no value if no order is waiting.
std::optional<Rewards> DeliverWaitingOrder();

/// The store's price, else the table's: "$4.99".
std::string PriceText(const std::string& productId);
/// Writes the product's price into `price`, and the price without the discount into `before`.
void ShowPrice(const std::string& productId, Label* price, Label* before = nullptr,
               float discountPercent = 0);

struct AdOffer {
    std::string placement;
    Rewards goods{};
    /// Like the callbacks of a `Sale`, these may run after their popup has closed.
    std::function<void()> grant{};
    std::function<void()> onFailed{};
    bool reportsResult = true;
};

/// Shows a rewarded ad, then grants, saves and reports the result. Shows a message if there is no ad. Returns
/// false and does nothing while another offer's ad is running.
bool OfferForAd(AdOffer offer);

} // namespace plum
