#include "ads/tracking/tracker.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/text/localization.h"
#include "engine/graphics/label.h"
#include "shop/gifts/gift_rules.h"
#include "shop/gifts/gift_table.h"
#include "shop/rewards/reward_popup.h"
#include "shop/rewards/reward_view.h"
#include "shop/store/selling.h"
#include "ui/widgets/countdown.h"

namespace plum {

namespace {

/// `day` counts from 1.
void ReportRetention(int day) {
    TempData& flags = PlayerData::Current().tempData;
    const std::map<int, bool*> sent = {
        {3, &flags.push_retention_day3}, {5, &flags.push_retention_day5}, {7, &flags.push_retention_day7}};

    const auto flag = sent.find(day);
    if (flag == sent.end() || std::exchange(*flag->second, true)) {
        return;
    }

    if (AnalyticsService* analytics = FindService<AnalyticsService>()) {
        analytics->LogEvent(fmt::format("Feature_selected_retention_day{}", day),
                            day == GiftTable::kDays ? EventParameters{{"status", "true"}}
                                                    : EventParameters());
    }
}

/// Pays today's gift. Returns false if it was already paid.
bool ReceiveDailyBonus(int multiplier, PopupBase* popup) {
    if (!DailyBonusUtility::Available()) {
        return false;
    }

    const int day = DailyBonusUtility::GetCurrentDay();
    DailyGift gift = GiftTable::Instance().dailyBonus[day];
    for (Reward& reward : gift.contents) {
        reward.amount *= multiplier;
    }

    DailyBonusUtility::SaveLastReceiveTimeAsPresent();
    DailyBonusUtility::IncreaseCurrentDay();
    ReportRetention(day + 1);
    if (!gift.trackerEvent.empty()) {
        Tracker::LogEvent(gift.trackerEvent);
    }

    AudioManager::Play_SFX(AudioClipId::DailyBonus);
    GiveRewards(gift.contents, {.replacing = popup});
    return true;
}

} // namespace

/// The tile of one day: a closed gift until it is claimed, then what was in it.
class UIDailyBonusPack : public Component {
public:
    /// Both count from 0.
    void SetDay(int day, int currentDay) {
        const bool claimed = day < currentDay;
        dayText->SetText(Localize("day", day + 1));
        ListRewards(rewardSample, GiftTable::Instance().dailyBonus.at(day).contents);

        selectImage->SetActive(day == currentDay);
        claimedObject->SetActive(claimed);
        giftObject->SetActive(!claimed);
        dayText->Owner()->SetActive(!claimed);

        if (day == currentDay && DailyBonusUtility::Available()) {
            TweenPunchScale(giftObject, Vec2(0.2f), 1).SetDelay(2).SetLoops(kForever, Loop::Yoyo);
        }
    }

private:
    /// The highlight, which is also the button.
    Ref<SceneObject> selectImage;
    /// Parent of the check mark and the contents.
    Ref<SceneObject> claimedObject;
    Ref<Label> dayText;
    Ref<SceneObject> giftObject;
    Ref<RewardView> rewardSample;

    FIELDS(UIDailyBonusPack, selectImage, claimedObject, dayText, giftObject, rewardSample);
};

/// The seven daily gifts. The player claims today's gift, or doubles it with an ad. After that the popup
/// counts down to midnight and then closes.
class PopupDailyBonus : public StandardPopup {
    void OnStart() override {
        int day = 0;
        for (UIDailyBonusPack* tile : packTransform->GetComponentsInChildren<UIDailyBonusPack>()) {
            tile->SetDay(day++, DailyBonusUtility::GetCurrentDay());
        }

        const bool available = DailyBonusUtility::Available();
        claimButtons->SetActive(available);
        waiting->SetActive(!available);
        if (!available) {
            nextRewardTime->Start(
                [] { return DailyBonusUtility::Available() ? 0 : SecondsUntilLocalMidnight(); },
                [this] { Dismiss(); });
        }
    }

    void ClaimButtonPressed() {
        if (ReceiveDailyBonus(1, this)) {
            Tracker::LogEvent("daily_bonus", {{"claim_reward", "true"}});
        } else if (claimButtons->IsActiveSelf()) {
            // The clock was set back after the popup had opened, so the gift is not due any more.
            Dismiss();
        }
    }

    void X2BonusPressed() {
        if (!DailyBonusUtility::Available()) {
            Dismiss();
            return;
        }

        const auto grant = [self = Ref(this), day = DailyBonusUtility::GetCurrentDay()] {
            // The ad's reward may come after the player has collected the single gift.
            if (!ReceiveDailyBonus(2, self)) {
                GiveRewards(GiftTable::Instance().dailyBonus[day].contents);
            }
        };
        OfferForAd({.placement = "daily_bonus", .grant = grant});
    }

    /// Holds the tiles, in the order of their days.
    Ref<SceneObject> packTransform;
    Ref<SceneObject> claimButtons;
    Ref<SceneObject> waiting;
    Ref<Countdown> nextRewardTime;

    FIELDS_EXTENDING(PopupDailyBonus, StandardPopup, packTransform, claimButtons, waiting, nextRewardTime);
    HANDLERS_EXTENDING(StandardPopup, ClaimButtonPressed, X2BonusPressed);
};

REGISTER_COMPONENT(UIDailyBonusPack);
REGISTER_COMPONENT(PopupDailyBonus);

} // namespace plum
