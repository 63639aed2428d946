#include "screens/level/level_banners.h"

#include "core/events.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "events/garden/race_rules.h"
#include "events/players/cloud_services.h"
#include "events/players/player_services.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/level_screen.h"
#include "ui/effects/word_effects.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/goal_views.h"

namespace plum {

REGISTER_COMPONENT(PopupGameMessageStart);
REGISTER_COMPONENT(PopupGameComplete);

namespace {

constexpr float kLettersDelay = 0.25f;
constexpr float kLettersSeconds = 3.2f;
/// The last pieces are still flying to their goal, and should be seen to land.
constexpr float kDarkeningDelay = 0.45f;

void DarkenBehind(const PopupBase* banner) {
    if (PopupSystem::Instance().TopPopup() == banner) {
        PopupSystem::Instance().ForceBackgroundEffectActive(true);
    }
}

/// Raises the level once. Both the leaderboard's answer and the end of the banner call it.
void AdvanceFrom(int wonLevel) {
    int& level = PlayerData::Current().match3Data.level;
    if (level == wonLevel) {
        ++level;
    }
}

int MovesLeft() {
    const MatchManager* match = MatchManager::Instance();
    return match && match->m_CSD ? match->m_CSD->LimitMove() : 0;
}

} // namespace

void PopupGameMessageStart::MissioninfoSetting(const std::vector<GoalPicture>& goals) {
    for (const GoalPicture& goal : goals) {
        Clone(GoalSample, GoalGroupTransform)->SetData(goal.count, goal.icon);
    }
    GoalSample->Owner()->SetActive(false);
}

void PopupGameMessageStart::Show() {
    sourcePos = bgTransform->position;
    TweenLocalMove(bgTransform, Vec2(targetTransform->position), dropTime)
        .SetDelay(delayTime)
        .SetEase(dropCurve);
    After(delayTime, [this] {
        DarkenBehind(this);
        PlayLevelSound(LevelClip::Popup);
    });
    After(delayTime + dropTime + idleTime, [this] { Dismiss(); });
}

void PopupGameMessageStart::Close(bool forceDestroying) {
    TweenLocalMove(bgTransform, sourcePos, liftTime).SetEase(liftCurve).OnComplete([this, forceDestroying] {
        // Terminate first: it shows the ad banner again, and a tutorial page that follows must be able to
        // hide it.
        TerminateInternal(forceDestroying);
        Invoke(PostAnimateHideEvent);
    });
}

void PopupGameComplete::Show() {
    StartRoutine(Celebrate());
    After(kDarkeningDelay, [this] { DarkenBehind(this); });

    if (GameManager* level = GameManager::Instance()) {
        level->SetBlockAll(true);
        UI_ThreeMatch::Instance()->HideComboText();
        AudioManager::Play_SFX(AudioClipId::LevelPass);
        RecordWin();
    }
}

void PopupGameComplete::RecordWin() {
    PlayerData& player = PlayerData::Current();
    wonLevel = player.match3Data.level;
    if (PlayerServicesManager* services = PlayerServicesManager::Existing()) {
        services->UpdateDataLevel();
    }
    GardenRaceUtility::ApplyRaceChange();
    player.match3Data.turnPlay = 0;
    CloudServices::UpdatePlayerScore([level = *wonLevel] { AdvanceFrom(level); });
}

Routine PopupGameComplete::Celebrate() {
    levelCompleteEffect->Owner()->SetActive(false);
    co_await Seconds(kLettersDelay);

    levelCompleteEffect->Owner()->SetActive(true);
    levelCompleteEffect->Play();
    co_await Seconds(kLettersSeconds);

    Dismiss();
    if (wonLevel) {
        GlobalEventObserver::InvokeFinishLevelEvent(true, MovesLeft());
    }
}

void PopupGameComplete::Close(bool forceDestroying) {
    if (wonLevel) {
        AdvanceFrom(*wonLevel);
    }
    TerminateInternal(forceDestroying);
    Accept(true);
}

} // namespace plum
