#include "screens/level/level_banners.h"

#include "core/sound/audio.h"
#include "engine/scene/prefab.h"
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
    }
}

Routine PopupGameComplete::Celebrate() {
    levelCompleteEffect->Owner()->SetActive(false);
    co_await Seconds(kLettersDelay);

    levelCompleteEffect->Owner()->SetActive(true);
    levelCompleteEffect->Play();
    co_await Seconds(kLettersSeconds);

    Dismiss();
}

void PopupGameComplete::Close(bool forceDestroying) {
    TerminateInternal(forceDestroying);
    Accept(true);
}

} // namespace plum
