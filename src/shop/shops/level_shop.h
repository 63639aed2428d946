#pragma once

#include "shop/rewards/rewards.h"
#include "ui/popup/popup_base.h"

#include <functional>
#include <string>

namespace plum {

/// A shop that opens over a running level. Its goods can be used in that level at once.
class LevelShopPopup : public StandardPopup {
public:
    void Show() override;

protected:
    /// With too few gems it opens the gem shop.
    void BuyWithGems(int price, const Rewards& goods);
    void BuyWithAd(std::string placement, const Rewards& goods);
    void BuyWithMoney(std::string productId, std::string position, const Rewards& goods);

private:
    /// Returns a callback that shows credited goods. It is safe after this popup has closed.
    std::function<void()> Showing(const Rewards& goods);
};

} // namespace plum
