/*
 * Shows the standings as lanes with climbing bees, and ends the race once its result is known.
 * Arrange puts the lanes at rest if there is nothing new to show; otherwise they stay hidden until
 * PlayStandings slides them in and lets the bees climb. Play then either awards medals and opens
 * the ending for the player's rank, or leaves the popup closable and waits for the time to run
 * out. Lane numbers are racer indices throughout, with the player at 0.
 */
#include "events/garden/race_map.h"

#include "ads/tracking/tracker.h"
#include "core/save/model.h"
#include "core/sound/audio.h"
#include "core/text/localization.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "events/garden/race_rules.h"
#include "events/garden/win_popups.h"
#include "ui/widgets/avatars.h"
#include "ui/widgets/countdown.h"

namespace plum {

REGISTER_COMPONENT(UIPackRace);
REGISTER_COMPONENT(PopupGardenRaceMap);

namespace {

using GardenRaceUtility::HasFinished;
using GardenRaceUtility::RaceLength;

constexpr float kSlideSeconds = 0.5f;
constexpr float kSecondsBetweenNewLanes = 0.03f;
constexpr float kSecondsBetweenChangedLanes = 0.3f;
// Must outlast the slides: the fifth changed lane starts after 1.2 seconds and arrives at 1.7, so
// all lanes are at rest when the bees start.
constexpr float kSecondsBeforeClimb = 3;
constexpr float kClimbSeconds = 1;
constexpr float kSecondsBeforeMedals = 0.5f;
constexpr float kSecondsBeforeResult = 3;
/// How long a race whose time is up is shown before the result.
constexpr float kSecondsBeforeTimeOut = 1;

GardenRaceData& Race() {
    return PlayerData::Current().gardenRaceData;
}

} // namespace

void UIPackRace::Init(const User& user, int racerRank, Sprite flowerPicture) {
    // SetPosBee and SetRankFinished work from this rank, so Init has to come before them.
    shownRank = racerRank;
    racer->Init(user);
    flower->sprite = flowerPicture;
    levelPass->SetNumber(racerRank);
    levelPass->Owner()->Parent()->SetActive(racerRank > 0);
    for (SceneObject* medal : rank) {
        medal->SetActive(false);
    }

    // A tween left from an earlier showing would go on moving the lane after the reset below.
    KillTweens(body);
    KillTweens(beeTransform);
    body->SetActive(false);
    body->position.y = -slideDistance;
    beeTransform->position.y = 0;
}

void UIPackRace::PackMove(float delay, float seconds) {
    // Zero seconds puts the lane in place without a tween, for standings already seen.
    if (seconds <= 0) {
        body->SetActive(true);
        body->position.y = 0;
        return;
    }
    // The lane is turned on by the start of its tween, not here, so it stays hidden while it waits
    // for its turn.
    TweenLocalMoveY(body, 0, seconds).SetDelay(delay).OnStart([this] { body->SetActive(true); });
}

void UIPackRace::SetPosBee(bool raceIsOver, float seconds) {
    if (shownRank == 0) {
        return;
    }

    // With five racers, rank 5 stays at the bottom and rank 1 climbs 4 steps. A finished race adds
    // the fifth step, for each racer who shares rank 1.
    const int steps = GardenRaceUtility::kRacers - shownRank + (raceIsOver && shownRank == 1 ? 1 : 0);
    const float height = step * static_cast<float>(steps);
    if (seconds <= 0) {
        beeTransform->position.y = height;
    } else {
        TweenLocalMoveY(beeTransform, height, seconds);
    }
}

void UIPackRace::SetRankFinished() {
    // A rank of 0 or one beyond the list of medals shows nothing.
    if (shownRank >= 1 && shownRank <= std::ssize(rank)) {
        SceneObject* medal = rank[shownRank - 1];
        medal->SetActive(true);
        TweenScale(medal, 1, 0.4f).From(0.0f).SetEase(Ease::OutBack);
    }
}

void PopupGardenRaceMap::OnCreate() {
    // There is one lane for each racer in the record, so the race must have been generated before
    // the popup is created.
    for (size_t racer = 0; racer < Race().infUser.size(); ++racer) {
        listPack.emplace_back(racer == 0 ? playerPack.Get() : Clone(packTemplate));
    }
}

void PopupGardenRaceMap::Arrange() {
    const int wins = PlayerData::Current().raceCount;
    levelRace->SetText(Localize("garden_race_progress", std::min(wins, RaceLength())));
    des->SetText(Localize("garden_race_goal", RaceLength()));
    StartCountdown(GardenRaceUtility::GetRemainingTimeInSeconds);

    for (size_t racer = 0; racer < listPack.size(); ++racer) {
        UIPackRace* lane = listPack[racer];
        // The checked lookups throw if there are fewer ranks or flowers than lanes.
        lane->Init(racer == 0 ? PlayerAsContestant() : Race().infUser.at(racer), Race().userRank.at(racer),
                   flowers.at(racer));
        // The exact opposite of the early return in PlayStandings. If only one of them changes,
        // lanes stay hidden or are shown twice.
        if (wins > 0 && !Race().raceCanChange) {
            lane->PackMove(0, 0);
            lane->SetPosBee(HasFinished(PlayerData::Current()), 0);
        }
    }
}

Routine PopupGardenRaceMap::Play() {
    // Tested before the clock, so a player who has finished gets the ranked result even if the
    // time is up.
    if (HasFinished(PlayerData::Current())) {
        co_await PlayStandings();
        co_await Seconds(kSecondsBeforeMedals);
        AudioManager::Play_SFX(AudioClipId::BrightStart);
        for (UIPackRace* lane : listPack) {
            lane->SetRankFinished();
        }
        co_await Seconds(kSecondsBeforeResult);
        EndRace(Race().userRank.at(0));
        co_return;
    }

    canClose = !timeIsUp || !Race().isStartedRace;
    // Runs beside the wait below, so the animation does not hold up the end of the race.
    StartRoutine(PlayStandings());
    co_await Until([this] { return timeIsUp && Race().isStartedRace; });
    canClose = false;
    co_await Seconds(kSecondsBeforeTimeOut);
    LoseRaceMessage();
}

Routine PopupGardenRaceMap::PlayStandings() {
    const bool isNew = PlayerData::Current().raceCount == 0;
    const bool hasChanged = Race().raceCanChange;
    if (!isNew && !hasChanged) {
        co_return;
    }

    float delay = 0;
    for (UIPackRace* lane : listPack) {
        lane->PackMove(delay, kSlideSeconds);
        delay += isNew ? kSecondsBetweenNewLanes : kSecondsBetweenChangedLanes;
    }
    if (!hasChanged) {
        co_return;
    }

    const bool raceIsOver = HasFinished(PlayerData::Current());
    co_await Seconds(kSecondsBeforeClimb);
    AudioManager::Play_SFX(AudioClipId::PanelIn);
    for (UIPackRace* lane : listPack) {
        lane->SetPosBee(raceIsOver, kClimbSeconds);
    }
    co_await Seconds(kClimbSeconds);
    // Cleared only after the climb. If the routine stops earlier, the change is still waiting to
    // be shown.
    Race().raceCanChange = false;
}

void PopupGardenRaceMap::EndRace(int rank) {
    // With three prize ranks, a player who finishes fourth or fifth gets the same ending as one
    // who ran out of time.
    if (rank > GardenRaceUtility::kPrizeRanks) {
        Tracker::LogEvent(fmt::format("garden_race_lose_rank_{}", rank));
        LoseRaceMessage();
    } else {
        WinRaceReward(rank);
        Tracker::LogEvent(fmt::format("garden_race_win_rank_{}", rank));
    }
}

void PopupGardenRaceMap::WinRaceReward(int rank) {
    // The prize and the end of the race are saved together.
    if (auto* popup = dynamic_cast<PopupGardenRaceWin*>(OpenEnding(PopupType::PopupGardenRaceWin))) {
        // If the popup did not open, the race is left untouched and the prize is not used up.
        ChangeAndSave([&] {
            popup->InitInf(PlayerAsContestant(), rank);
            GardenRaceUtility::UseUpRace();
        });
    }
}

void PopupGardenRaceMap::LoseRaceMessage() {
    OpenEnding(PopupType::PopupLoseRaceMassage);
    // Unlike a win, a loss ends the race whether or not its popup opened.
    GardenRaceUtility::UseUpRace();
    Model::Instance().WriteRecord();
}

} // namespace plum
