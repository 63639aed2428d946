#include "map3/play/loop/map_sound.h"

#include "core/hooks.h"
#include "core/sound/audio.h"
#include "core/sound/sound_sfx.h"
#include "engine/audio/audio_source.h"
#include "engine/scene/scenes.h"

namespace plum {

REGISTER_COMPONENT(MapSound);

void MapSound::OnCreate() {
    music->mute = !AudioSettingInterface::IsMusicEnabled();
    Hooks().musicSwitched.Add(this, [this](bool on) { music->mute = !on; });
    Hooks().levelLeft.Add(this, &MapSound::OnLevelLeft);
    GameScenes().leaving.Add(this, &MapSound::OnLevelLeft);
}

void MapSound::PlayGameBGM() {
    if (!music->IsPlaying()) {
        music->Play();
    }
}

void MapSound::SoundConnectDelay(float delay) {
    StopMusic();
    delayedStart = After(delay, [this] { PlayGameBGM(); });
}

void MapSound::StopMusic() {
    delayedStart.Stop();
    music->Stop();
}

void MapSound::SilenceEffects() {
    isSilenced = true;
    SoundSFX::SetMuted(true);
}

void MapSound::OnLevelLeft() {
    StopMusic();
    if (std::exchange(isSilenced, false)) {
        SoundSFX::SetMuted(!AudioSettingInterface::IsSFXEnabled());
    }
}

} // namespace plum
