#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/text/date_time.h"
#include "core/text/localization.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "events/collector/collector.h"
#include "events/collector/collector_button.h"
#include "events/track/prize_button.h"
#include "events/track/track_popup.h"
#include "shop/rewards/reward_popup.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/goal_views.h"

namespace plum {

namespace {

using CollectorUtility::Checkpoints;

constexpr float kScalingSeconds = 0.25f;
constexpr float kIntroductionDelay = 2;
constexpr float kSecondsPerSegment = 1;
constexpr float kReopeningDelay = 0.75f;

PlayerCollectorData& Data() {
    return PlayerData::Current().collectorData;
}

Reward RewardOf(const CollectorCheckpoint& checkpoint) {
    return {checkpoint.type, checkpoint.count};
}

std::string Describe(const CollectorCheckpoint& checkpoint) {
    return Localize(checkpoint.des,
                    checkpoint.count / (IsTimedReward(checkpoint.type) ? kSecondsPerMinute : 1));
}

} // namespace

/// Sets the image on the same object to the piece that the running event collects.
class CollectorPieceIcon : public Component {
    void OnCreate() override {
        const std::string name = fmt::format("item_0{}", static_cast<int>(Data().colorType));
        if (const Sprite piece = CollectIconTable::Instance().GetSprite(name)) {
            Owner()->GetComponent<Image>()->sprite = piece;
        }
    }
};

/// One checkpoint's row.
class UICollectorPack : public Component {
public:
    Ref<PrizeButton> rewardItem;
    Ref<LevelIndicator> levelIndicator;

    FIELDS(UICollectorPack, rewardItem, levelIndicator);
};

/// The collector's track. It animates the items collected since the last visit, pays the prizes that are
/// reached, and offers a new event for an ad.
class PopupCollector : public TrackPopup {
public:
    void Close(bool forceDestroying) override;

private:
    void OnCreate() override;
    Routine PlayOpening() override;
    Routine MoveRailTo(float share);
    void ShowBar(int count);
    void ShowCheckpoints(int count, bool celebrate = false);
    void ShowRestart();

    void OnCollectorPackClaim(int index);
    void ResetCollectorWithAds();
    void Reopen();

    double ReadTime();
    Routine EndEvent();

    Ref<UICollectorPack> rewardTemplate;
    Ref<SceneObject> restartButton;
    /// While the button is hidden, the list is higher by `restartHeight`.
    Ref<SceneObject> listFrame;
    float restartHeight = 0;

    FIELDS_EXTENDING(PopupCollector, TrackPopup, rewardTemplate, restartButton, listFrame, restartHeight);
    HANDLERS_EXTENDING(TrackPopup, ResetCollectorWithAds);

    std::vector<Ref<UICollectorPack>> collectorPacks;
    float listHeight = 0;
    bool canClick = false;
    /// The end time of the event on the screen, to notice when a new event has started.
    std::string shownEventEnd;
    bool eventIsOver = false;
    RoutineHandle ending;
};

REGISTER_COMPONENT(CollectorPieceIcon);
REGISTER_COMPONENT(UICollectorPack);
REGISTER_COMPONENT(PopupCollector);

void PopupCollector::OnCreate() {
    CollectorUtility::GetRemainingTimeInSeconds();
    shownEventEnd = Data().collectorExpiredTime;
    listHeight = listFrame->size.y;

    for (int index = 0; index < std::ssize(Checkpoints()); ++index) {
        const CollectorCheckpoint& checkpoint = Checkpoints()[index];
        UICollectorPack* pack = Clone(rewardTemplate);
        pack->Owner()->name = fmt::format("Checkpoint{}", index + 1);
        pack->levelIndicator->SetNumber(index + 1);
        pack->rewardItem->Init(RewardOf(checkpoint), Describe(checkpoint),
                               [this, index] { OnCollectorPackClaim(index); });
        collectorPacks.emplace_back(pack);
    }
    FitList();
}

void PopupCollector::Close(bool forceDestroying) {
    canClick = false;
    ending.Stop();
    countdown->Stop();
    if (CollectorButton* button = FindComponent<CollectorButton>()) {
        button->RefreshProgress();
    }
    TrackPopup::Close(forceDestroying);
}

Routine PopupCollector::PlayOpening() {
    const int seen = Data().sliderCanMove ? Data().claimedItemCount : Data().itemCount;
    const int seenCheckpoint = LastPointReached(Checkpoints(), seen);

    canClick = false;
    KillTweens(progress);
    progress->SetValue(CollectorUtility::ProgressValue(seen));
    ShowBar(seen);
    ShowCheckpoints(seen);
    ShowRestart();
    countdown->Start([this] { return ReadTime(); }, [this] { ending = StartRoutine(EndEvent()); });

    co_await Seconds(kScalingSeconds);
    if (!Data().isIntroduce) {
        co_await ShowPopupIntroduce(PopupType::PopupIntroduceCollector, kIntroductionDelay,
                                    &Data().isIntroduce);
    }
    co_await ScrollFromTop(seenCheckpoint);

    if (Data().sliderCanMove) {
        const int count = Data().itemCount;
        co_await FlyIntoBar(count - seen);
        ShowBar(count);

        for (int index = seenCheckpoint + 1; index <= LastPointReached(Checkpoints(), count); ++index) {
            ScrollTo(index - 1);
            co_await MoveRailTo(CollectorUtility::GetProgress(index));
            ShowCheckpoints(Checkpoints()[index].point, true);
            AudioManager::Play_SFX(AudioClipId::Purchased);
        }
        co_await MoveRailTo(Clamp01(CollectorUtility::ProgressValue(count)));
        CollectorUtility::MarkProgressShown(Data());
    }
    canClick = true;
}

Routine PopupCollector::MoveRailTo(float share) {
    const float segments = (share - progress->Value()) * static_cast<float>(Checkpoints().size());
    if (segments > 0) {
        co_await progress->TweenTo(share, segments * kSecondsPerSegment).SetEase(Ease::InOutSine).Finished();
    }
}

void PopupCollector::ShowBar(int count) {
    levelProgress->SetValue(SegmentAt(Checkpoints(), count).Share());
    levelProgressText->SetText(CollectorUtility::CountText(count));
}

void PopupCollector::ShowCheckpoints(int count, bool celebrate) {
    for (int index = 0; index < std::ssize(collectorPacks); ++index) {
        const PrizeState state =
            StateOf(IsListed(Data().claimedPacks, index), count >= Checkpoints()[index].point);
        collectorPacks[index]->rewardItem->SetState(state, celebrate);
        collectorPacks[index]->levelIndicator->SetReached(state != PrizeState::Locked, celebrate);
    }
}

/// Starting over would take a prize that waits to be claimed.
void PopupCollector::ShowRestart() {
    const bool isOffered = !CollectorUtility::IsClaimable();
    restartButton->SetActive(isOffered);
    listFrame->size.y = listHeight + (isOffered ? 0 : restartHeight);
}

void PopupCollector::OnCollectorPackClaim(int index) {
    if (canClick && !eventIsOver && CollectorUtility::Claim(Data(), index)) {
        collectorPacks[index]->rewardItem->SetState(PrizeState::Claimed);
        ShowRestart();
        Pay(RewardOf(Checkpoints()[index]));
        AudioManager::Play_SFX(AudioClipId::Purchased);
    }
}

void PopupCollector::ResetCollectorWithAds() {
    // A reward that comes later would take what has been collected since.
    const auto restart = WhileAlive(this, [this] {
        CollectorUtility::ResetCollectorData();
        Reopen();
    });
    OfferForAd({.placement = "collector_reset_button", .grant = restart});
}

void PopupCollector::Reopen() {
    eventIsOver = true;
    AfterRewards([] {
        PopupSystem::GetOpenBuilder().SetType(PopupType::PopupCollector).SetDelayTime(kReopeningDelay).Open();
    });
}

double PopupCollector::ReadTime() {
    const int seconds = CollectorUtility::GetRemainingTimeInSeconds();
    if (Data().collectorExpiredTime != shownEventEnd) {
        // The game was paused until the next event began, so the prizes on the screen are out of date.
        eventIsOver = true;
        Dismiss();
    }
    return seconds;
}

Routine PopupCollector::EndEvent() {
    eventIsOver = true;
    for (;;) {
        co_await Seconds(1);
        CollectorUtility::GenerateCollectorData();
        if (CanClose()) {
            Dismiss();
        }
    }
}

} // namespace plum
