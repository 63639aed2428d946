#include "screens/level/level_start_popup.h"

#include "ads/advertisement_manager.h"
#include "ads/tracking/tracker.h"
#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/hooks.h"
#include "core/ledger.h"
#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "core/scenes/level_engine.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "core/sound/sound_sfx.h"
#include "core/tables/booster_table.h"
#include "core/tables/prices.h"
#include "core/tables/progression.h"
#include "core/text/localization.h"
#include "core/util/execute_utility.h"
#include "core/util/service_utility.h"
#include "decor/game_decor_controller.h"
#include "decor/tutorial/tutorial_controller.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/ui/button.h"
#include "events/garden/race_panel.h"
#include "match3/stage/stage_data.h"
#include "screens/level/level_passage.h"
#include "ui/popup/popup_system.h"
#include "ui/popup/popup_utility.h"
#include "ui/widgets/goal_views.h"

namespace plum {

REGISTER_COMPONENT(HeadStartBoosterView);
REGISTER_COMPONENT(PopupGameStart);

namespace {

constexpr int kAdMoves = 3;
/// From the lower edge of the ad rectangle to the middle of the racers.
constexpr float kRacersBelowAd = 51;
/// How fast the panel moves to and from its place above the ad, in canvas units per second.
constexpr float kPanelSpeed = 2400;

PlayerMatch3Data& Progress() {
    return PlayerData::Current().match3Data;
}

bool IsUnlimited(HeadStartBoosterType type) {
    return Progress().GetInfinityRemainingTime(type) > 0;
}

void Note(std::string_view what) {
    CrashReport::Log(fmt::format("Popup Game Start: {}", what));
}

void NoteWithLevel(std::string_view what) {
    Note(fmt::format("{} level {}", what, Progress().level));
}

/// True if the player is offline and has reached the level from which a connection is required.
bool LacksInternet() {
    const GameRemoteConfigHandler& rules = GameRemoteConfigHandler::Instance();
    return !ServiceUtility::InternetAvailable() && rules.onOffCheckInternet &&
           Progress().level >= rules.levelStartCheckInternet;
}

bool IsInternetCheckLevel() {
    const int period = GameRemoteConfigHandler::Instance().m3LevelCheckInternet;
    return period != 0 && Progress().level % period == 0;
}

void ProcessBoosterCount(const std::vector<HeadStartBoosterType>& boosters,
                         const std::vector<HeadStartBoosterType>& free) {
    for (const HeadStartBoosterType type : boosters) {
        if (!Contains(free, type)) {
            UseUpBooster(type);
        }
        GlobalEventObserver::InvokeUseHeadStartBoosterEvent(type);
        Note("use booster " + EnumName(type));
    }
}

/// The boosters are spent only after the level has received them.
void ProcessLoadingCompleted(const HeadStart& headStart, const std::vector<HeadStartBoosterType>& free) {
    Service<LevelEngine>().HandOver(
        headStart, [boosters = headStart.boosters, free] { ProcessBoosterCount(boosters, free); });
}

} // namespace

bool HeadStartBoosterView::IsUnlimited() const {
    return infinityObject->IsActiveSelf();
}

void HeadStartBoosterView::Infinity() {
    ShowOnly(infinityObject);
}

void HeadStartBoosterView::Disable() {
    available = false;
    iconImage->grey = true;
    Owner()->GetComponent<Image>()->grey = true;
    ShowOnly(lockObject);
}

void HeadStartBoosterView::SetCount(int count) {
    countText->SetNumber(count);
    costObject->GetComponentInChildren<Label>()->SetNumber(Prices::Instance().gemPrices.headStartBooster);
    ShowOnly(count > 0 ? countBgImage : costObject);
}

void HeadStartBoosterView::SetSelected(bool selected) {
    ShowOnly(selected ? tickButton : countBgImage);
}

void HeadStartBoosterView::ShowOnly(const SceneObject* mark) {
    for (SceneObject* each : {countBgImage, tickButton, costObject, infinityObject, lockObject}) {
        each->SetActive(each == mark);
    }
    highlight->SetActive(tickButton->IsActiveSelf() || infinityObject->IsActiveSelf());
}

void PopupGameStart::Show() {
    Tracker::LogEvent("garden_race_button");
    PlayStandardOpening();
    ShowRace();

    // The player may have come back from the shop with more boosters.
    if (!boosterSelected.empty()) {
        afterglow->SetActive(false);
        ShowBoosters();
    }
}

// A late payment may have brought boosters behind the reward screen.
void PopupGameStart::Reactive() {
    if (!boosterSelected.empty()) {
        ShowBoosters();
    }
}

void PopupGameStart::SetPlayNextLevel() {
    isPlayNextLevel = true;
    layoutPlay->SetActive(false);
    layoutNextLevel->SetActive(true);
    afterglow->SetActive(true);
}

void PopupGameStart::OnStart() {
    TextLevel->SetText(LevelTitle());
    isRetryState = IsInLevelScene();
    if (isRetryState) {
        PlayButtonText->SetKey("retry");
        Play3MovesButtonText->SetKey("retry");
    }
    btnPlayAds->Owner()->SetActive(Progress().level >= Progression::Instance().features.startMovesAd);

    ShowGoals();
    boosterSelected.assign(headStartBoosterViews.size(), false);
    ShowBoosters();

    // The gardener gives her lesson where the ad would stand.
    hasLesson = Decor::TutorialController::ScheduleHeadStartBooster(this);
    if (!hasLesson && HasRoomForAd()) {
        Ads().ShowMrecAdOverBanner("PopupGameStart");
    }
    panel->position.y = PanelHeight();
    gardenRacePlayers->Owner()->position.y =
        AdvertisementManager::EdgesOfMrecOverBanner().x * Owner()->RectSize().y - kRacersBelowAd;
}

// The ad may load late, and it is hidden after another popup has covered this one. It also leaves before the
// loading screen closes over the panel, which then stays where it is.
void PopupGameStart::OnUpdate() {
    if (LoadSceneUtility::IsChanging()) {
        return;
    }

    const float step = kPanelSpeed * GameClock().DeltaTime();
    panel->position.y += std::clamp(PanelHeight() - panel->position.y, -step, step);
}

float PopupGameStart::PanelHeight() const {
    if (hasLesson) {
        return raisedY;
    }
    return Ads().IsMrecAdShowing() ? HeightOverAd() : 0;
}

float PopupGameStart::HeightOverAd() const {
    const float screenHeight = Owner()->RectSize().y;
    return AdvertisementManager::EdgesOfMrecOverBanner().y * screenHeight + panelDepth - screenHeight / 2;
}

// On a small phone the rectangle takes more than half of the screen.
bool PopupGameStart::HasRoomForAd() const {
    constexpr float kShortestScreen = 1920;
    return HeightOverAd() <= raisedY + (Owner()->RectSize().y - kShortestScreen) / 2;
}

void PopupGameStart::ShowGoals() {
    const std::vector<GoalPicture> goals = Service<LevelEngine>().GoalsOf(Progress().level);

    for (size_t index = 0; index < goals.size(); ++index) {
        const GoalPicture& goal = goals[index];
        CollectBlockView* view = index == 0 ? GoalSample.Get() : Clone(GoalSample, GoalGroupTransform);

        view->targetCountText->Owner()->SetActive(goal.count != 0);
        if (goal.icon) {
            view->SetData(goal.count, goal.icon);
        }
    }
}

void PopupGameStart::ShowBoosters() {
    for (int index = 0; index < std::ssize(headStartBoosterViews); ++index) {
        const auto type = static_cast<HeadStartBoosterType>(index);
        const int count = Progress().GetHeadStartBoosterCount(type);
        HeadStartBoosterView* view = headStartBoosterViews[index];

        if (Progress().level < BoosterUtility::GetHeadStartUnlockLevel(index)) {
            view->Disable();
        } else if (IsFree(index)) {
            view->Infinity();
            boosterSelected[index] = true;
        } else {
            view->SetCount(count);
            boosterSelected[index] = boosterSelected[index] && count > 0;
            if (boosterSelected[index]) {
                view->SetSelected(true);
            }
        }

        const bool wouldHelp = view->IsAvailable() && count > 0 && !boosterSelected[index];
        arrows[index]->SetActive(wouldHelp && isRetryState && !isPlayNextLevel);
    }
}

void PopupGameStart::ShowRace() {
    if (ServiceUtility::InternetAvailable()) {
        gardenRacePlayers->Init();
    } else {
        gardenRacePlayers->Owner()->SetActive(false);
    }
}

void PopupGameStart::OnBoosterPressed(int index) {
    const auto type = static_cast<HeadStartBoosterType>(index);
    if (boosterSelected.empty() || IsFree(index)) {
        return;
    }

    if (!headStartBoosterViews.at(index)->IsAvailable()) {
        const std::string level = std::to_string(BoosterUtility::GetHeadStartUnlockLevel(index));
        AudioManager::Play_SFX(AudioClipId::ClickFailed);
        PopupUtility::OpenPopupLiteMessage(ReplaceAll(Localize("booster_lock"), "xxx", level));
        return;
    }

    const bool inStock = Progress().GetHeadStartBoosterCount(type) > 0;
    if (!inStock && !BuyBooster(type)) {
        return;
    }

    boosterSelected[index] = !inStock || !boosterSelected[index];
    ShowBoosters();
    if (boosterSelected[index]) {
        SoundSFX::Play(SFXIndex::GameItemButtonClickHammer);
    } else {
        AudioManager::Play_SFX(AudioClipId::ClickFailed);
    }
}

bool PopupGameStart::IsFree(int index) const {
    return IsUnlimited(static_cast<HeadStartBoosterType>(index)) ||
           headStartBoosterViews.at(index)->IsUnlimited();
}

bool PopupGameStart::BuyBooster(HeadStartBoosterType type) {
    if (!Trade(
            {.price = Gems(Prices::Instance().gemPrices.headStartBooster), .goods = {{RewardOf(type), 1}}})) {
        OpenPopup(PopupType::PopupGemStore, CurrentPopupBehaviour::HideTemporary);
        return false;
    }

    AudioManager::Play_SFX(AudioClipId::Purchased);
    return true;
}

bool PopupGameStart::HasLife() const {
    const bool hasLife = RequireLife();
    if (!hasLife) {
        NoteWithLevel("out of stamina");
    }
    return hasLife;
}

void PopupGameStart::OnEventButtonGamePlay() {
    if (LacksInternet() && IsInternetCheckLevel()) {
        AskForInternet();
        return;
    }
    if (!HasLife()) {
        return;
    }

    NoteWithLevel("play");
    AppEventTracker::LogEventLevelStatus(Progress().level, Analytics::LevelType::_start,
                                         Analytics::LevelStatus::NONE, Analytics::LevelButton::NONE, -1,
                                         Progress().turnPlay, 0, DateTimeUtility::GetUtcNow());
    AfterInterstitial("retry", isRetryState && !isPlayNextLevel && IsInterstitialDue(), Commit());
}

void PopupGameStart::OnEventButtonGamePlay3Moves() {
    if (LacksInternet()) {
        AskForInternet();
        return;
    }
    if (!HasLife()) {
        return;
    }

    const auto play = [this] {
        Note("ads +3 moves => reward");
        if (CountThreeMovesAd()) {
            Tracker::LogEvent("5_ads_3_moves");
        }
        const auto load = Commit();
        load();
    };

    NoteWithLevel("ads +3 moves");
    const auto noteFailure = [] { Note("ads +3 moves => fail"); };
    const auto grant = [card = Ref<PopupGameStart>(this)] {
        if (card && !card->reloadMatch3Scene) {
            card->adMoves += kAdMoves;
            return;
        }

        // A slow network has shown its ad after all, when the player had started without it. The level may
        // still be loading.
        ExecuteUtility::ExecuteWithCondition(
            &PopupSystem::Instance(), [card] { return !card && !LoadSceneUtility::IsChanging(); },
            [] { Service<LevelEngine>().HandOver({.extraMoves = kAdMoves}, [] {}); });
    };
    WatchAd(this, {.placement = "match3_start_+3", .grant = grant, .onFailed = noteFailure}, play);
}

std::function<void()> PopupGameStart::Commit() {
    reloadMatch3Scene = true;
    Hold(this);
    if (isRetryState || isPlayNextLevel) {
        Hooks().levelLeft.Raise();
    } else {
        GameDecorController::PrepareBgTexture();
    }

    HeadStart headStart{.extraMoves = adMoves};
    std::vector<HeadStartBoosterType> free;
    for (int index = 0; index < std::ssize(boosterSelected); ++index) {
        const auto type = static_cast<HeadStartBoosterType>(index);
        if (boosterSelected[index]) {
            headStart.boosters.push_back(type);
        }
        if (IsFree(index)) {
            free.push_back(type);
        }
    }

    // Must not capture `this`: the popup is destroyed before the level is loaded.
    return [headStart, free] {
        PlayerData::Current().giam_limitmove = MoveReductionOf(Progress().level);
        LoadLevel([headStart, free] { ProcessLoadingCompleted(headStart, free); });
    };
}

void PopupGameStart::Close(bool forceDestroying) {
    Ads().HideMrecAd();
    PopupUtility::ForceClosePopupLiteMessage();

    if (forceDestroying && (isRetryState || isPlayNextLevel) && !reloadMatch3Scene) {
        // The loading screen closes over the card, which ends with its scene.
        LeaveLevelFor(LoadSceneUtility::HomeDesignSceneName);
    } else {
        TerminateInternal(forceDestroying);
    }
}

} // namespace plum
