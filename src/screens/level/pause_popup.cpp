#include "screens/level/pause_popup.h"

#include "core/hooks.h"
#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "match3/engine/level_view.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/level_sound.h"
#include "screens/level/level_passage.h"
#include "screens/settings/sound_switch.h"
#include "ui/popup/popup_animation.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(PopupPause);

namespace {

constexpr auto kSwitchSound = LevelClip::Button;

void QuitLevel() {
    KillAllTweens();
    PopupSystem::Instance().Save();
    ChargeLostLevel();
    LeaveLevelFor(LoadSceneUtility::HomeDesignSceneName);
}

} // namespace

void PopupPause::OnCreate() {
    level = GameManager::Instance();
}

void PopupPause::BlockBoard(bool blocked) {
    if (level) {
        level->SetBlockAll(blocked);
    }
}

void PopupPause::Show() {
    BlockBoard(true);
    Initialize();

    PlayStandardOpening();
    PopupAnimationUtility::SpringIn(musicButton->Owner(), 0.1f);
    PopupAnimationUtility::SpringIn(sfxButton->Owner(), 0.15f);
    PopupAnimationUtility::SpringIn(closeButton, 0.15f);
}

void PopupPause::Close(bool forceDestroying) {
    BlockBoard(false);
    TerminateInternal(forceDestroying);
}

void PopupPause::Initialize() {
    const bool effects = AudioSettingInterface::IsSFXEnabled();
    const bool music = AudioSettingInterface::IsMusicEnabled();

    sfxButton->Show(effects);
    musicButton->Show(music);

    if (level) {
        level->m_GameData.Effect_Snd = effects;
        level->m_GameData.Bg_Snd = music;
    }
}

void PopupPause::SoundChange() {
    AudioSettingInterface::StoreSFXEnabled(!AudioSettingInterface::IsSFXEnabled());
    PlayLevelSound(kSwitchSound);
    Initialize();
}

void PopupPause::MusicChange() {
    if (pandrel::SoundManager::Instance().isFading) {
        return;
    }

    const bool on = !AudioSettingInterface::IsMusicEnabled();
    AudioSettingInterface::StoreMusicEnabled(on);
    PlayLevelSound(kSwitchSound);
    if (on) {
        PlayRandomLevelMusic();
    } else {
        StopLevelMusic();
    }
    Initialize();
}

void PopupPause::Resume() {
    Dismiss();
}

void PopupPause::Restart() {
    if (RequireLife()) {
        LoseLife();
        Hooks().levelLeft.Raise();
        OpenPopup(PopupType::PopupGameStart);
    }
}

void PopupPause::Quit() {
    if (!PlayerData::Current().IsGardenQuestOpen()) {
        QuitLevel();
    } else if (PopupBase* warning = OpenPopup(PopupType::PopupGiveup)) {
        warning->PostAnimateShowEvent = QuitLevel;
        warning->PostAnimateHideEvent = [] { OpenPopup(PopupType::PopupPause); };
    }
}

} // namespace plum
