#include "ads/tracking/tracker.h"
#include "core/analytics/analytics.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/util/service_utility.h"
#include "engine/graphics/label.h"
#include "engine/ui/button.h"
#include "shop/gifts/gift_rules.h"
#include "shop/gifts/gift_table.h"
#include "shop/rewards/reward_popup.h"
#include "shop/rewards/reward_view.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

namespace {

constexpr int kMilestoneStep = 6;
constexpr float kRowDrop = 120;

const FreeGemAdsDataPack& GiftAt(int step) {
    return GiftTable::Instance().LadderStep(step);
}

} // namespace

/// One visible step of the ladder: the gift, its price, and a lock on every step but the current one.
class UIFreeGemAdReward : public Component {
public:
    void Init(const FreeGemAdsDataPack& gift, bool isCurrent) {
        reward->Show(gift.reward);
        freeButton->SetActive(gift.type == FreeGemType::Free);
        adButton->SetActive(gift.type == FreeGemType::Ad);
        iapButton->SetActive(gift.type == FreeGemType::IAP);
        if (gift.type == FreeGemType::IAP) {
            ShowPrice(gift.bundleId, priceText, beforePriceText, gift.discountPercent);
        }

        lockCover->SetActive(!isCurrent);
        buttonPack->SetInteractable(isCurrent);

        SceneObject* card = buttonPack->Owner();
        KillTweens(card);
        card->position.y = -kRowDrop;
        TweenLocalMoveY(card, 0, 0.7f).SetDelay(0.2f).SetEase(Ease::OutBack);
    }

private:
    Ref<Button> buttonPack;
    Ref<RewardView> reward;
    Ref<SceneObject> freeButton;
    Ref<SceneObject> adButton;
    Ref<SceneObject> iapButton;
    Ref<Label> priceText;
    Ref<Label> beforePriceText;
    Ref<SceneObject> lockCover;

    FIELDS(UIFreeGemAdReward, buttonPack, reward, freeButton, adButton, iapButton, priceText, beforePriceText,
           lockCover);
};

/// The ladder of nine gifts, taken in order. It shows the current one and the next two, and stays open
/// beneath the reward screen.
class PopupFreeGemAds : public StandardPopup {
    void OnStart() override { StartPeriod(); }

    void StartPeriod() {
        FreeGemAdsUtility::EnsurePeriod();
        countdown->Start(FreeGemAdsUtility::GetRemainingFreeGemAdsDuration, [this] { StartPeriod(); });
        UpdateRewardPack();
    }

    void UpdateRewardPack() {
        const int current = FreeGemAdsUtility::GetRewardCounter();
        int step = current;
        for (UIFreeGemAdReward* row : gemPacks->GetComponentsInChildren<UIFreeGemAdReward>()) {
            row->Init(GiftAt(step), step == current);
            ++step;
        }
    }

    void WatchAds() {
        if (!FreeGemAdsUtility::Available() || PopupSystem::Instance().TopPopup() != this) {
            return;
        }

        const int step = FreeGemAdsUtility::GetRewardCounter();
        const FreeGemAdsDataPack& gift = GiftAt(step);
        const auto give = [step] {
            Trade({.goods = {GiftAt(step).reward}, .grant = [step] { LeaveStep(step); }});
            OnRewardSuccessful(step);
        };

        if (gift.type == FreeGemType::Free) {
            give();
        } else if (!ServiceUtility::InternetAvailable()) {
            OpenPopup(PopupType::PopupNoConnection, CurrentPopupBehaviour::KeepShowing);
        } else if (gift.type == FreeGemType::Ad) {
            OfferForAd({.placement = fmt::format("free_gift_ad_{}", step), .grant = give});
        } else {
            Sell({.productId = gift.bundleId,
                  .position = "popup_free_gift",
                  .goods = {gift.reward},
                  .celebrate = [step] { OnRewardSuccessful(step); },
                  .playsSound = false});
        }
    }

    static void LeaveStep(int step) {
        // A new period may have begun during the ad or the purchase; its first gift is not skipped.
        if (step == FreeGemAdsUtility::GetRewardCounter()) {
            FreeGemAdsUtility::IncreaseFreeGemAdCounter();
        }
    }

    static void OnRewardSuccessful(int step) {
        TempData& flags = PlayerData::Current().tempData;
        if (step == kMilestoneStep && !std::exchange(flags.push_freeGems7th_event, true)) {
            AppEventTracker::PushEvent7FreeGemByAdsRewardVideo();
            Tracker::LogEvent("7free_ads_gem");
        }

        PopupReward* screen = ShowRewards({GiftAt(step).reward});
        if (screen) {
            screen->PostAnimateHideEvent = RedrawLadder;
        }
        AudioManager::Play_SFX(AudioClipId::DailyBonus);
        Tracker::LogEvent(fmt::format("free_gem_ad_{}", step + 1));
    }

    /// Looks the popup up again: the player may have closed and reopened it during the ad or the purchase.
    static void RedrawLadder() {
        PopupBase* open = PopupSystem::Instance().FindPopup(PopupType::PopupFreeGemAds);
        if (auto* ladder = dynamic_cast<PopupFreeGemAds*>(open)) {
            ladder->UpdateRewardPack();
        }
    }

    Ref<SceneObject> gemPacks;
    Ref<Countdown> countdown;

    FIELDS_EXTENDING(PopupFreeGemAds, StandardPopup, gemPacks, countdown);
    HANDLERS_EXTENDING(StandardPopup, WatchAds);
};

REGISTER_COMPONENT(UIFreeGemAdReward);
REGISTER_COMPONENT(PopupFreeGemAds);

} // namespace plum
