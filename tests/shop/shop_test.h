#pragma once

#include "core/text/date_time.h"
#include "harness/play_test.h"
#include "shop/rewards/rewards.h"
#include "ui/popup/popup_system.h"

#include <string>
#include <vector>

namespace plum {

void PrintTo(const Reward& reward, std::ostream* out);

/// Starts the services without a scene, in UTC, with a player at level 20 who owns nothing.
class ShopTest : public PlayTest {
protected:
    void SetUp() override;

    /// Opens it, and waits until it has settled.
    PopupBase* Open(PopupType type);

    /// Presses a buy button, then answers the store's card.
    void Buy(std::string_view button);
    /// Collects on the reward screen, and waits until all has landed.
    void Collect();

    static void SetLocalTime(const std::string& time);
    /// The player's amounts of the rewards that shops give, in the order of `RewardType`. Unlimited lives are
    /// rounded up to a minute.
    static Rewards Holdings(PlayerData player = Player());
    /// The `Holdings` of a player who had nothing and got all of these.
    static Rewards Sum(const std::vector<Rewards>& gifts);
    /// The amount texts on the reward screen.
    static std::vector<std::string> ShownAmounts();
    static std::vector<std::string> AmountTexts(const Rewards& rewards);
    /// "position product result" of every purchase report.
    static std::vector<std::string> PurchaseReports();
};

} // namespace plum
