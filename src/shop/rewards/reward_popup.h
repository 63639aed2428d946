#pragma once

#include "engine/graphics/image.h"
#include "shop/rewards/reward_item.h"
#include "ui/popup/popup_base.h"

#include <vector>

namespace plum {

/// Shows what the player has been given, and on a tap lets each item fly to where its kind lives. It never
/// changes the player record. However it is closed, every item completes once and `PostAnimateHideEvent` is
/// raised.
///
/// Other prize screens derive from it, and lay their prefab over "shop/reward_screen".
class PopupReward : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

    /// Never null. The item has no `CompleteAction` yet.
    RewardItemController* Add(RewardType rewardType, int count);
    /// Adds an item that tells its counter when it lands.
    RewardItemController* AddReward(Reward reward, CounterUpdate update = CounterUpdate::Count);
    /// Currencies stand in a row at `titleY` / 2 and the rest in one as far below the middle, `titleX` apart;
    /// a unit is 192 pixels. Then all pop in.
    void Align(float titleX, float titleY);
    /// The collect control. Does nothing during the opening, or a second time.
    void PlayCollectItems();

    /// Off: the items shrink away where they stand.
    bool playCollectAnimation = true;

protected:
    using Items = std::vector<Ref<RewardItemController>>;

    /// The collect has been accepted, and the items are about to leave: for a screen that pays only now.
    virtual void OnCollect() {}

    void OnStart() override;

    Items currencyRewards;
    Items playRewards;
    bool canCollect = true;
    /// All items stand in the upper row, in the order they were added.
    bool singleRow = false;

    Ref<Image> darkBgImage;
    /// What the items leap out of; optional.
    Ref<SceneObject> giftBox;

    FIELDS_EXTENDING(PopupReward, PopupBase, darkBgImage, giftBox, singleRow, playCollectAnimation);
    HANDLERS_EXTENDING(PopupBase, PlayCollectItems);

private:
    Items AllItems() const;
    void PopInItems(bool lowerLineIsTaken);
    void ReleaseItems(bool flying);

    bool hasPoppedIn = false;
};

/// Item i of n stands at x = (i - (n - 1) / 2) * spacing.
void AlignInRow(const std::vector<Ref<RewardItemController>>& items, float spacing, float y);

struct RewardPresentation {
    /// The paying popup, which closes for the reward screen. Any other popup stays beneath it.
    Ref<PopupBase> replacing{};
    /// For `Align`; with a y of 0 all stand on one line. A lone reward always stands in the middle.
    Vec2 spacing{1.5f, 3.5f};
    CounterUpdate counters = CounterUpdate::Count;
};

/// Opens the reward screen for rewards that have been credited.
PopupReward* ShowRewards(const Rewards& rewards, const RewardPresentation& presentation = {});
/// The same in place of the offer's popup, if one is open. It need not be the one in which the purchase
/// began.
PopupReward* ShowRewardsOfOffer(PopupType offer, const Rewards& rewards,
                                CounterUpdate counters = CounterUpdate::Count);
/// Credits them, saves, and shows them.
PopupReward* GiveRewards(const Rewards& rewards, const RewardPresentation& presentation = {});

} // namespace plum
