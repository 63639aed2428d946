#pragma once

#include "engine/graphics/image.h"
#include "shop/rewards/reward_item.h"
#include "ui/popup/popup_base.h"

#include <vector>

namespace plum {

/// Shows what the player has received. On a tap each item flies to its counter or button. It never changes
/// the player data. However it is closed, every item completes once and `PostAnimateHideEvent` is raised.
///
/// Other prize screens derive from it, and base their prefab on "shop/reward_screen".
class PopupReward : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

    /// Never null. The item has no `CompleteAction` yet.
    RewardItemController* Add(RewardType rewardType, int count);
    /// Adds an item that updates its counter when it lands.
    RewardItemController* AddReward(Reward reward, CounterUpdate update = CounterUpdate::Count);
    /// Places the currencies in a row at y = `titleY` / 2 and the other items at -`titleY` / 2, `titleX`
    /// apart. One unit is 192 pixels. Then all items pop in.
    void Align(float titleX, float titleY);
    /// The collect button. Ignored during the opening animation, and after the first press.
    void PlayCollectItems();

    /// Off: the items shrink away where they stand.
    bool playCollectAnimation = true;

protected:
    using Items = std::vector<Ref<RewardItemController>>;

    /// Called on collect, before the items leave. A screen that pays only then overrides it.
    virtual void OnCollect() {}

    void OnStart() override;

    Items currencyRewards;
    Items playRewards;
    bool canCollect = true;
    /// All items stand in the upper row, in the order they were added.
    bool singleRow = false;

    Ref<Image> darkBgImage;
    /// The box that the items jump out of. Optional.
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
    /// The popup that closes for the reward screen. Any other popup stays open beneath it.
    Ref<PopupBase> replacing{};
    /// For `Align`; with a y of 0 all stand on one line. A lone reward always stands in the middle.
    Vec2 spacing{1.5f, 3.5f};
    CounterUpdate counters = CounterUpdate::Count;
};

/// Opens an empty reward screen in place of that popup, or over all that is open. Null when it cannot open.
PopupReward* OpenRewardScreen(PopupBase* replacing = nullptr);
/// Opens the reward screen for rewards that have been credited.
PopupReward* ShowRewards(const Rewards& rewards, const RewardPresentation& presentation = {});
/// Like `ShowRewards`, but replaces the open popup of that type, if there is one. The player may have
/// reopened it since the purchase began.
PopupReward* ShowRewardsOfOffer(PopupType offer, const Rewards& rewards,
                                CounterUpdate counters = CounterUpdate::Count);
/// Credits them, saves, and shows them.
PopupReward* GiveRewards(const Rewards& rewards, const RewardPresentation& presentation = {});

/// False while a reward screen is on top. An ad or the store may pay late, at any moment, and what opens next
/// would take that screen away.
bool AreRewardsCollected();
/// Calls `next` at once, or when the player has collected the rewards.
void AfterRewards(std::function<void()> next);

} // namespace plum
