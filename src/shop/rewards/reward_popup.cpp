#include "shop/rewards/reward_popup.h"

#include "ads/advertisement_manager.h"
#include "core/util/execute_utility.h"
#include "engine/graphics/canvas_group.h"
#include "shop/rewards/reward_destination.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(PopupReward);

namespace {

constexpr float kFadeInSeconds = 0.5f;
constexpr float kFadeOutSeconds = 0.2f;
constexpr float kSecondsBetweenPlayRewards = 0.15f;
/// The scale of an item that is alone in its row.
constexpr float kLoneItemScale = 1.4f;
/// The gift box between two rows: it keeps clear of both, also of the large amount below a lone item.
constexpr float kBoxScaleBetweenRows = 0.85f;
constexpr float kBoxHeightBetweenRows = -36;

/// Lets the looks of a screen outlive it for a moment. A popup below may be closing too, and would show
/// again if they vanished at once.
void FadeLooksOf(SceneObject& screen) {
    SceneObject* looks = SceneObject::Create("FadingReward", screen.Parent());
    looks->anchorMax = Vec2(1);
    looks->anchorMin = Vec2(0);
    looks->SetSiblingIndex(screen.SiblingIndex());
    for (SceneObject* part : std::vector(screen.Children())) {
        part->SetParent(looks);
    }

    auto* group = looks->AddComponent<CanvasGroup>();
    group->interactable = group->blocksTouches = false;
    TweenAlpha(group, 0, kFadeOutSeconds).OnComplete([looks] { looks->Destroy(); });
}

} // namespace

void PopupReward::Show() {
    canClose = false;
    for (RewardItemController* item : AllItems()) {
        item->Owner()->SetActive(true);
    }

    CompleteTweens(darkBgImage);
    // The sheet may outlive this screen: see `FadeLooksOf`.
    TweenColor(darkBgImage, darkBgImage->color, kFadeInSeconds)
        .From(kClear)
        .SetOwner(this)
        .OnComplete([this] { canClose = true; });
}

void PopupReward::OnStart() {
    // Callers do not call `Align` for a single item, but it must still pop in.
    if (!hasPoppedIn && !AllItems().empty()) {
        PopInItems(false);
    }
}

void PopupReward::Close(bool forceDestroying) {
    if (!forceDestroying) {
        for (RewardItemController* item : AllItems()) {
            item->Owner()->SetActive(false);
        }
        TerminateInternal(false);
        return;
    }

    ReleaseItems(false);
    FadeLooksOf(*Owner());
    TerminateInternal(true);
    Invoke(std::exchange(PostAnimateHideEvent, nullptr));
}

RewardItemController* PopupReward::Add(RewardType rewardType, int count) {
    RewardItemController* item = RewardItemTable::Instance().Get(rewardType);
    item->SetCount(RewardAmountText({rewardType, count}));
    item->Owner()->SetActive(Owner()->IsActive());
    (singleRow || IsCurrencyReward(rewardType) ? currencyRewards : playRewards).emplace_back(item);
    return item;
}

RewardItemController* PopupReward::AddReward(Reward reward, CounterUpdate update) {
    RewardItemController* item = Add(reward.type, reward.amount);
    item->CompleteAction = CounterAction(reward, update);
    return item;
}

void AlignInRow(const std::vector<Ref<RewardItemController>>& items, float spacing, float y) {
    float x = -0.5f * spacing * (static_cast<float>(items.size()) - 1);
    for (RewardItemController* item : items) {
        item->Owner()->SetWorldPosition(Vec2(x, y));
        x += spacing;
    }
}

void PopupReward::Align(float titleX, float titleY) {
    AlignInRow(currencyRewards, titleX, titleY / 2);
    AlignInRow(playRewards, titleX, -titleY / 2);
    PopInItems(titleY != 0 && !playRewards.empty());
}

void PopupReward::PopInItems(bool lowerLineIsTaken) {
    hasPoppedIn = true;

    // The box stands below the items, unless the lower row needs that place.
    if (giftBox && lowerLineIsTaken) {
        giftBox->SetScale(kBoxScaleBetweenRows);
        giftBox->position.y = kBoxHeightBetweenRows;
    }
    const Vec2 source = giftBox ? Vec2(giftBox->WorldPosition()) : Vec2(0);

    for (const Items* row : {&currencyRewards, &playRewards}) {
        for (RewardItemController* item : *row) {
            CompleteTweens(item->Owner());
            item->PopIn(source, row->size() == 1 ? kLoneItemScale : 1);
        }
    }
}

void PopupReward::PlayCollectItems() {
    if (!CanClose() || !std::exchange(canCollect, false)) {
        return;
    }

    OnCollect();
    ReleaseItems(playCollectAnimation);
    Dismiss();
}

void PopupReward::ReleaseItems(bool flying) {
    Items leaving = std::exchange(currencyRewards, {});
    leaving.insert(leaving.end(), playRewards.rbegin(), playRewards.rend());
    playRewards.clear();
    std::erase_if(leaving, [](const auto& item) { return !item; });

    float delay = 0;
    for (RewardItemController* item : leaving) {
        item->Owner()->SetActive(true);
        if (!flying) {
            item->ShrinkAway();
            continue;
        }

        const bool leavesAtOnce = IsCurrencyReward(item->type);
        item->SetAsCollectedMode();
        item->CollectWithTarget(RewardDestination::Of(item->type), leavesAtOnce ? 0 : delay);
        delay += leavesAtOnce ? 0 : kSecondsBetweenPlayRewards;
    }
}

PopupReward::Items PopupReward::AllItems() const {
    Items all = currencyRewards;
    all.insert(all.end(), playRewards.begin(), playRewards.end());
    std::erase_if(all, [](const auto& item) { return !item; });
    return all;
}

PopupReward* OpenRewardScreen(PopupBase* replacing) {
    // The popup to replace may have been closed or covered during its purchase or ad.
    if (replacing && replacing != PopupSystem::Instance().TopPopup()) {
        replacing->Dismiss();
    }

    PopupBase* top = PopupSystem::Instance().TopPopup();
    auto behaviour = CurrentPopupBehaviour::KeepShowing;
    if (top && replacing == top) {
        behaviour = CurrentPopupBehaviour::Close;
    } else if (dynamic_cast<PopupReward*>(top)) {
        // A late payment can arrive while another reward waits to be collected. It comes back afterwards.
        behaviour = CurrentPopupBehaviour::HideTemporary;
    }

    // A late payment can open it over the card of a level, whose ad would hide the goods.
    Ads().HideMrecAd();
    return dynamic_cast<PopupReward*>(OpenPopup(PopupType::PopupReward, behaviour));
}

PopupReward* ShowRewards(const Rewards& rewards, const RewardPresentation& presentation) {
    PopupReward* popup = OpenRewardScreen(presentation.replacing);
    if (!popup) {
        return nullptr;
    }

    for (const Reward& reward : rewards) {
        popup->AddReward(reward, presentation.counters);
    }
    popup->Align(presentation.spacing.x, rewards.size() > 1 ? presentation.spacing.y : 0);
    return popup;
}

PopupReward* ShowRewardsOfOffer(PopupType offer, const Rewards& rewards, CounterUpdate counters) {
    return ShowRewards(rewards,
                       {.replacing = PopupSystem::Instance().FindPopup(offer), .counters = counters});
}

PopupReward* GiveRewards(const Rewards& rewards, const RewardPresentation& presentation) {
    Trade({.goods = rewards});
    return ShowRewards(rewards, presentation);
}

bool AreRewardsCollected() {
    return !dynamic_cast<PopupReward*>(PopupSystem::Instance().TopPopup());
}

void AfterRewards(std::function<void()> next) {
    ExecuteUtility::ExecuteWithCondition(&PopupSystem::Instance(), AreRewardsCollected, std::move(next));
}

} // namespace plum
