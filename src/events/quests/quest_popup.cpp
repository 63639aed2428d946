#include "ads/advertisement_manager.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "engine/data/resources.h"
#include "engine/effects/idle_motion.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "events/quests/daily_quests.h"
#include "events/quests/quest_pool.h"
#include "events/quests/quest_row.h"
#include "shop/gifts/gift_rules.h"
#include "shop/rewards/reward_popup.h"
#include "shop/store/selling.h"
#include "ui/effects/collect_particles.h"
#include "ui/popup/popup_animation.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/edge_snap.h"

namespace plum {

namespace {

constexpr float kOpeningSeconds = 0.25f;
constexpr float kScrollDelay = 0.6f;
constexpr float kScrollSeconds = 0.6f;
constexpr float kParticlesPerGem = 3;
constexpr float kChimeSeconds = 0.15f;

QuestData& TodaysQuests() {
    return PlayerData::Current().questData;
}

const std::vector<std::shared_ptr<Quest>>& Quests() {
    return TodaysQuests().allQuest;
}

} // namespace

/// A chest on the bar of claimed quests: closed, wiggling once it has been earned, and empty afterwards.
class QuestChestView : public Component {
public:
    void Show(int chest) {
        const bool opened = QuestUtility::IsChestOpened(TodaysQuests(), chest);
        const bool ready = QuestUtility::CanOpenChest(TodaysQuests(), chest);
        button->SetActive(!opened);
        emptyLook->SetActive(opened);
        glow->SetActive(ready);
        wiggle->SetEnabled(ready);
        thresholdText->SetNumber(QuestPool::Instance().chests.at(chest).claimedQuests);
    }

private:
    Ref<SceneObject> button;
    Ref<SceneObject> emptyLook;
    Ref<SceneObject> glow;
    Ref<Breathe> wiggle;
    Ref<Label> thresholdText;

    FIELDS(QuestChestView, button, emptyLook, glow, wiggle, thresholdText);
};

/// The day's quests. The player claims a completed one for gems, swaps another for an ad, and opens the
/// chests that claims have earned. It closes at local midnight.
class PopupQuest : public PopupBase {
public:
    bool CanClose() const override { return canClaim && PopupBase::CanClose(); }

    void Show() override {
        canClose = false;
        PopupAnimationUtility::AnimateScale(panel, Ease::OutBack, 0.25f, 1, kOpeningSeconds);

        // Scrolling to the top shows the player that the list scrolls. A touch can stop it early.
        const float glideStart = kOpeningSeconds + kScrollDelay;
        scrollRect->SetVerticalPosition(0.5f);
        scrollRect->TweenVerticalPosition(1, kScrollSeconds)
            .SetDelay(glideStart)
            .SetEase(Asset<TweenPopupCurve>().closeCurve);
        After(glideStart + kScrollSeconds, [this] { canClose = true; });

        currentGemEdgeSnap.SetPositionVisibility(false);
        currentGemEdgeSnap.Show(kOpeningSeconds);
        Ads().HideBannerAd(Owner());
    }

    void Close(bool forceDestroying) override {
        Invoke(PreAnimateHideEvent);
        TerminateInternal(forceDestroying);
        Ads().ShowBannerAd("PopupQuest");
    }

    /// A late reward that was collected above it may have brought gems.
    void Reactive() override { gemCountText->SetNumber(PlayerData::Current().gemCount); }

private:
    void OnCreate() override {
        currentGemEdgeSnap = UIEdgeSnapPosition(currentGem, 0, 1.2f);
        gemCountText->SetNumber(PlayerData::Current().gemCount);
        collectParticles->Owner()->SetActive(false);

        for (size_t row = 0; row < Quests().size(); ++row) {
            QuestUIView* view = Clone(rowSample);
            view->Owner()->name = fmt::format("Quest{}", row);
            view->Owner()->SetActive(true);
            rows.emplace_back(view);
        }
        UpdateAllQuestViews();
        progress->SetValue(ClaimedShare());
        countdown->Start(SecondsUntilLocalMidnight, [this] { StartRoutine(CloseWhenAllowed()); });
    }

    static float ClaimedShare() {
        const int all = QuestPool::Instance().chests.back().claimedQuests;
        return static_cast<float>(QuestUtility::ClaimedCount(TodaysQuests())) / static_cast<float>(all);
    }

    void UpdateAllQuestViews() {
        QuestUtility::SortQuests(TodaysQuests());
        for (int row = 0; row < std::ssize(rows); ++row) {
            SetupRow(row);
        }
        for (int chest = 0; chest < std::ssize(chests); ++chest) {
            chests[chest]->Show(chest);
        }
    }

    void SetupRow(int row) {
        rows.at(row)->SetupWithQuest(
            *Quests().at(row), row, [this](int index) { OnClaim(index); },
            [this](int index) { OnRefresh(index); });
    }

    void OnClaim(int row) {
        PlayerData& player = PlayerData::Current();
        const int gemsBefore = player.gemCount;
        if (!canClaim || !QuestUtility::Claim(*Quests().at(row))) {
            return;
        }

        AudioManager::Play_SFX(AudioClipId::Purchased);
        rows[row]->OnQuestClaimed();
        StartRoutine(FlyGems(rows[row]->gemIcon->WorldPosition(), gemsBefore, player.gemCount));
    }

    Routine FlyGems(Vec3 start, int gemsBefore, int gemsAfter) {
        canClaim = false;
        collectParticles->Owner()->SetActive(true);
        collectParticles->Owner()->SetWorldPosition(start);
        collectParticles->FaceTarget();
        collectParticles->SetSpawnRate(static_cast<float>(gemsAfter - gemsBefore) * kParticlesPerGem);
        collectParticles->Play();
        progress->TweenTo(ClaimedShare(), collectParticles->GetParticleMoveDuration());
        co_await Seconds(collectParticles->GetParticleMoveDuration());

        const float seconds = collectParticles->GetDuration();
        TweenInt(this, gemsBefore, gemsAfter, seconds, [this](int gems) { gemCountText->SetNumber(gems); });
        TweenPunchScale(currentGem, Vec2(0.12f), seconds);
        RoutineHandle ticks = StartRoutine(PlayTicks(gemsAfter - gemsBefore));
        co_await Seconds(seconds);

        ticks.Stop();
        canClaim = true;
        UpdateAllQuestViews();
    }

    Routine PlayTicks(int count) {
        for (int tick = 0; tick < count; ++tick) {
            AudioManager::Play_SFX(AudioClipId::AddCoin);
            co_await Seconds(kChimeSeconds);
        }
    }

    // Remembers the quest, not the row: a claim may reorder the rows while the ad runs.
    void OnRefresh(int row) {
        const auto swap = [self = Ref<PopupQuest>(this), quest = Ref<Quest>(Quests().at(row).get())] {
            const std::optional<int> swapped = QuestUtility::SwapQuest(TodaysQuests(), quest);
            if (self && swapped) {
                self->SetupRow(*swapped);
                TweenPunchScale(self->rows[*swapped]->Owner(), Vec2(0.03f), 0.4f);
            }
        };
        OfferForAd({.placement = "refresh_quest", .grant = swap});
    }

    void OnChest(int chest) {
        const Rewards rewards = QuestUtility::OpenChest(TodaysQuests(), chest);
        if (rewards.empty()) {
            return;
        }

        AudioManager::Play_SFX(AudioClipId::Purchased);
        GiveRewards(rewards, {.replacing = this});
    }

    Routine CloseWhenAllowed() {
        while (true) {
            if (CanClose()) {
                Dismiss();
            }
            co_await Seconds(1);
        }
    }

    Ref<CollectParticles> collectParticles;
    Ref<SceneObject> currentGem;
    Ref<Label> gemCountText;
    Ref<Countdown> countdown;
    Ref<Slider> progress;
    Ref<ScrollView> scrollRect;
    Ref<QuestUIView> rowSample;
    std::vector<Ref<QuestChestView>> chests;

    FIELDS_EXTENDING(PopupQuest, PopupBase, collectParticles, currentGem, gemCountText, countdown, progress,
                     scrollRect, rowSample, chests);
    HANDLERS_EXTENDING(PopupBase, OnChest);

    std::vector<Ref<QuestUIView>> rows;
    UIEdgeSnapPosition currentGemEdgeSnap;
    /// Off while a claim's gems fly.
    bool canClaim = true;
};

REGISTER_COMPONENT(QuestChestView);
REGISTER_COMPONENT(PopupQuest);

} // namespace plum
