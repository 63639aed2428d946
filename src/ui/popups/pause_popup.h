#pragma once

#include "engine/graphics/sprite.h"
#include "ui/popup_base.h"

namespace plum {

class Image;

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
    Ref<Image> soundImg;
    Ref<Image> musicImg;
    Sprite musicOn;
    Sprite musicOff;
    Sprite soundOn;
    Sprite soundOff;
    Ref<GameObject> musicButton;
    Ref<GameObject> sfxButton;
    Ref<GameObject> closeButton;

    FIELDS_EXTENDING(PopupPause, PopupBase, soundImg, musicImg, musicOn, musicOff, soundOn, soundOff,
                     musicButton, sfxButton, closeButton);
    HANDLERS_EXTENDING(PopupBase, SoundChange, MusicChange, Resume, Restart, Quit);
};

} // namespace plum
