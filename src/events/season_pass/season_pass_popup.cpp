#include "events/season_pass/season_pass_popup.h"

#include "ads/tracking/tracker.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "engine/graphics/label.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "events/track/prize_button.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

REGISTER_COMPONENT(UISeasonPassPack);
REGISTER_COMPONENT(UIPopupSeasonPass);

namespace {

using SeasonPassUtility::Tiers;

constexpr TypePack kSides[] = {TypePack::free, TypePack::activate};

constexpr float kArrivalSeconds = 0.25f;
constexpr float kIntroductionDelay = 1;
constexpr float kSecondsPerTier = 1;
constexpr float kTicketDelay = 0.5f;
constexpr float kTicketSeconds = 1.5f;
constexpr float kTicketLandingScale = 0.4f;

PlayerSeasonPassData& Data() {
    return PlayerData::Current().seasonPassData;
}

/// The rail's fill (0 to 1) for this many items. All tiers are drawn equally long.
float RailShare(int count) {
    const TrackSegment segment = SegmentAt(Tiers(), count);
    return (static_cast<float>(segment.index) + segment.Share()) / static_cast<float>(Tiers().size());
}

} // namespace

PrizeButton& UISeasonPassPack::Side(TypePack side) const {
    return side == TypePack::free ? *freeButton : *activeButton;
}

void UIPopupSeasonPass::OnCreate() {
    AddRows();
}

void UIPopupSeasonPass::AddRows() {
    // Enough to fill the tallest screen.
    constexpr size_t kRowsInAFrame = 9;

    const int last = static_cast<int>(std::min(seasonPacks.size() + kRowsInAFrame, Tiers().size()));
    for (int tier = static_cast<int>(seasonPacks.size()) + 1; tier <= last; ++tier) {
        UISeasonPassPack* pack = Clone(packObj);
        pack->Owner()->name = fmt::format("Tier{}", tier);
        pack->textLevelPack->SetNumber(tier);
        for (const TypePack side : kSides) {
            const Reward reward = Tiers()[tier - 1].RewardOf(side);
            pack->Side(side).Init(reward, RewardAmountText(reward),
                                  [this, tier, side] { OnCollectorPackClaim(tier, side); });
        }
        seasonPacks.emplace_back(pack);
    }
    FitList();
}

void UIPopupSeasonPass::Show() {
    SeasonPassUtility::SetTimeResetPack();
    TrackPopup::Show();
}

Routine UIPopupSeasonPass::PlayOpening() {
    const int count = Data().itemCount;
    const int seen = Data().sliderCanMove ? Data().claimedItemCount : count;
    const TrackSegment seenSegment = SegmentAt(Tiers(), seen);

    filling.Stop();
    KillTweens(levelProgress);
    KillTweens(progress);
    shownSeasonEnd = PlayerData::Current().nextSeasonPassTime;
    shownCount = seen;
    shownActive = Data().seasonPassActive;
    ShowTiers();
    ShowBar(seenSegment.index, seenSegment.filled, seenSegment.width);
    progress->SetValue(RailShare(seen));
    countdown->Start(SeasonPassUtility::GetRemainingTimeInSeconds);

    // Two frames, since a wait of one that begins with a touch ends in the same frame.
    while (seasonPacks.size() < Tiers().size()) {
        co_await Frames(2);
        AddRows();
        ShowTiers();
    }

    if (!Data().isIntroduce) {
        co_await ShowPopupIntroduce(PopupType::PopupIntroduceSeasonPass, kIntroductionDelay,
                                    &Data().isIntroduce);
    }
    co_await Seconds(kArrivalSeconds);
    co_await ScrollFromTop(SeasonPassUtility::GetPackIndex(seen));
    if (!Data().sliderCanMove) {
        co_return;
    }

    co_await FlyIntoBar(count - seen);
    SeasonPassUtility::ApplyClaimItemCount();
    filling = StartRoutine(FillBar(seen, count));

    for (int index = LastPointReached(Tiers(), seen) + 1; index <= LastPointReached(Tiers(), count);
         ++index) {
        shownCount = Tiers()[index].point;
        ShowTiers(true);
        ScrollTo(index - 1);
        co_await Seconds(kSecondsPerTier);
    }
    SeasonPassUtility::MarkProgressShown(Data());
}

Routine UIPopupSeasonPass::FillBar(int from, int to) {
    while (from < to) {
        const TrackSegment segment = SegmentAt(Tiers(), from);
        const int filled = std::min(segment.filled + to - from, segment.width);
        from += filled - segment.filled;

        levelProgressText->SetText(fmt::format("{}/{}", filled, segment.width));
        progress->TweenTo(RailShare(from), kSecondsPerTier);
        co_await levelProgress->TweenTo(static_cast<float>(filled), kSecondsPerTier).Finished();

        if (filled == segment.width) {
            const TrackSegment next = SegmentAt(Tiers(), from);
            ShowBar(next.index, 0, next.width);
            TweenScale(currentPackText->Owner(), 1.6f, 0.1f).From(1.0f).SetLoops(2, Loop::Yoyo);
        }
    }
}

void UIPopupSeasonPass::ShowBar(int tierIndex, int filled, int width) {
    currentPackText->SetNumber(tierIndex + 1);
    levelProgress->SetMaxValue(static_cast<float>(width));
    levelProgress->SetValue(static_cast<float>(filled));
    levelProgressText->SetText(fmt::format("{}/{}", filled, width));
}

void UIPopupSeasonPass::ShowTiers(bool celebrate) {
    activateButton->SetActive(!shownActive);
    activeMark->SetActive(shownActive);

    for (int tier = 1; tier <= std::ssize(seasonPacks); ++tier) {
        const UISeasonPassPack& pack = *seasonPacks[tier - 1];
        const bool reached = shownCount >= Tiers()[tier - 1].point;
        pack.textLevelPack->SetReached(reached, celebrate);
        for (const TypePack side : kSides) {
            const bool open = side == TypePack::free || shownActive;
            pack.Side(side).SetState(
                StateOf(SeasonPassUtility::IsClaimed(Data(), tier, side), reached && open), celebrate);
        }
    }
}

void UIPopupSeasonPass::OnCollectorPackClaim(int tier, TypePack side) {
    if (SeasonPassUtility::Claim(Data(), tier, side)) {
        ShowTiers();
        Pay(Tiers()[tier - 1].RewardOf(side));
        AudioManager::Play_SFX(AudioClipId::DailyBonus);
    }
}

void UIPopupSeasonPass::PressButtonActivate() {
    // The button is still there while the ticket flies to it.
    if (!Data().seasonPassActive) {
        Tracker::LogEvent("activate_button_click_show_popup");
        OpenPopup(PopupType::PopupActivateSeasonPass, CurrentPopupBehaviour::KeepShowing);
    }
}

void UIPopupSeasonPass::ShowItemActivate() {
    // A hidden screen reads the player data again when it is shown.
    if (!Owner()->IsActive()) {
        return;
    }

    if (shownSeasonEnd == PlayerData::Current().nextSeasonPassTime) {
        StartRoutine(FlyTicketToPass());
    } else {
        BeginOpening();
    }
}

Routine UIPopupSeasonPass::FlyTicketToPass() {
    // The opening animation may still be using `bundle`.
    co_await Until([this] { return canClose; });

    SceneObject* ticket = PopUpBundle("");
    co_await Seconds(kTicketDelay);
    TweenScale(ticket, kTicketLandingScale, kTicketSeconds).SetEase(Ease::InQuad);
    co_await TweenMove(ticket, activateButton->WorldPosition(), kTicketSeconds)
        .SetEase(Ease::InBack)
        .Finished();

    ticket->SetActive(false);
    AudioManager::Play_SFX(AudioClipId::AddReward);
    shownActive = true;
    ShowTiers(true);
    TweenPunchScale(activeMark, Vec2(0.2f), 0.5f);
}

} // namespace plum
