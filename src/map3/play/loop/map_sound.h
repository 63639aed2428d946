#pragma once

#include "engine/scene/binding.h"

namespace plum {

class AudioSource;

/// The music of a map level, which follows the player's switch, and the silence of the board after a win.
class MapSound : public Component {
public:
    /// Music that is playing goes on.
    void PlayGameBGM();
    /// Stops the music, and starts it again after that many seconds.
    void SoundConnectDelay(float delay);
    void StopMusic();
    /// Mutes the board's effects until the player leaves the level.
    void SilenceEffects();

private:
    void OnCreate() override;

    void OnLevelLeft();

    Ref<AudioSource> music;

    FIELDS(MapSound, music);

    RoutineHandle delayedStart;
    bool isSilenced = false;
};

} // namespace plum
