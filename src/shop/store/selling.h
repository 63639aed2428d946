#pragma once

// Selling for money and for an ad. What is paid in coins or gems is a plain `Trade` (core/ledger.h).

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
    /// Where analytics are told it was sold. Without one they hear nothing, not even the spending milestone.
    std::string position{};
    /// Noted in the save file when the purchase starts, so they arrive even if the game is killed.
    Rewards goods{};
    /// Paid while the game still runs: what else changes, after the goods.
    std::function<void()> grant{};
    /// After that, and after the reports: shows what was bought.
    std::function<void()> celebrate{};
    /// The player has been told already.
    std::function<void()> onFailed{};
    /// Off for a sale with a sound of its own.
    bool playsSound = true;
};

/// Starts the purchase and reports it. On payment: sound, goods, `ProductDelivered`, `grant`, spending
/// counter, report, `celebrate`, save. Ignored, giving false, while a purchase of that product is under way.
bool Sell(Sale sale);

/// A product has been paid for and its goods credited, in whatever popup or after a restart. Its offer ends
/// here: first in the record, by the listeners that `app` adds, then on the screen.
Event<const std::string&>& ProductDelivered();

/// Delivers one order that was paid but never delivered, because the game ended first. Gives its goods, which
/// may be none, for the caller to show; nothing when no such order waits.
std::optional<Rewards> DeliverWaitingOrder();

/// The store's price, else the table's: "$4.99".
std::string PriceText(const std::string& productId);
/// Writes a product's price, and into `before` what it would be without the discount.
void ShowPrice(const std::string& productId, Label* price, Label* before = nullptr,
               float discountPercent = 0);

struct AdOffer {
    std::string placement;
    Rewards goods{};
    /// As the actions of a `Sale`, these may outlive their popup.
    std::function<void()> grant{};
    std::function<void()> onFailed{};
    bool reportsResult = true;
};

/// Shows a rewarded ad; then grants and saves, and reports the result. When there is no ad the player is
/// told. Ignored while the ad of another offer is under way.
bool OfferForAd(AdOffer offer);

} // namespace plum
