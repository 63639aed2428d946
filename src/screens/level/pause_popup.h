#pragma once

#include "ui/popup/popup_base.h"

namespace plum {

class GameManager;
class SoundSwitch;

/// The level's pause: the two sound switches, and resume, restart and quit. The last two cost a life.
/// A tap outside does nothing.
class PopupPause : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

    /// Shows the switches as they are stored.
    void Initialize();
    void SoundChange();
    void MusicChange();
    void Resume();
    void Restart();
    void Quit();

    bool CanClose() const override { return false; }

private:
    void OnCreate() override;
    void BlockBoard(bool blocked);

    Ref<SoundSwitch> musicButton;
    Ref<SoundSwitch> sfxButton;
    Ref<SceneObject> closeButton;

    FIELDS_EXTENDING(PopupPause, PopupBase, musicButton, sfxButton, closeButton);
    HANDLERS_EXTENDING(PopupBase, SoundChange, MusicChange, Resume, Restart, Quit);

    /// Empty in a map level.
    Ref<GameManager> level;
};

} // namespace plum
