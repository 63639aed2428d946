#pragma once

// The three ways to pay for something: money, an ad, gems.

#include <functional>
#include <string>

namespace plum {

class Label;

/// One purchase, from the tap to the goods. The answer may come after the popup has gone, so the actions own
/// what they use and touch a popup only through a `Ref`:
///
///     Sell({.productId = "weekly_pack",
///           .position = "weekly_pack",
///           .grant = [goods] { Credit(goods); },
///           .celebrate = [goods, self = Ref<PopupBase>(this)] { ShowRewards(goods, {.replacing = self});
///           }});
struct Sale {
    std::string productId;
    /// Where analytics are told it was sold. Without one they hear nothing, not even the spending milestone.
    std::string position{};
    /// Paid: changes the player record.
    std::function<void()> grant{};
    /// After that, and after the reports: shows what was bought.
    std::function<void()> celebrate{};
    /// The player has been told already.
    std::function<void()> onFailed{};
    /// Off for a sale with a sound of its own.
    bool playsSound = true;
};

/// Starts the purchase and reports it. On payment: sound, `grant`, spending counter, report, `celebrate`,
/// save. Ignored, giving false, while a purchase of that product is under way.
bool Sell(Sale sale);

/// The store's price, else the table's: "$4.99".
std::string PriceText(const std::string& productId);
/// Writes a product's price, and into `before` what it would be without the discount.
void ShowPrice(const std::string& productId, Label* price, Label* before = nullptr,
               float discountPercent = 0);

struct AdOffer {
    std::string placement;
    /// As the actions of a `Sale`, these may outlive their popup.
    std::function<void()> grant;
    std::function<void()> onFailed{};
    bool reportsResult = true;
};

/// Shows a rewarded ad; then grants and saves, and reports the result. When there is no ad the player is
/// told. Ignored while the ad of another offer is under way.
bool OfferForAd(AdOffer offer);

/// Takes the gems and tells the currency bar; false, taking nothing, when the player has too few.
bool SpendGems(int price);

} // namespace plum
