#pragma once

// What a routine of a chip or a block switches on for as long as it runs. Each is switched off again on every
// way out, also when the routine is stopped.

#include "core/sound/sound_sfx.h"
#include "map3/play/loop/game_main.h"

namespace plum {

/// Play is off and no chip falls. The first one that ends switches play back on, unless the level is over.
class ScopedPlayStop {
public:
    ScopedPlayStop() { game->isPlaying = false; }

    ScopedPlayStop(const ScopedPlayStop&) = delete;

    ~ScopedPlayStop() {
        if (game && !game->isGameResult) {
            game->isPlaying = true;
        }
    }

private:
    Ref<GameMain> game = &GameMain::Main();
    ActivityHold dropLock = game->dropLocks.Hold();
};

class ScopedSoundLoop {
public:
    explicit ScopedSoundLoop(SFXIndex sound) : source(SoundSFX::Play(sound, true)) {}

    ScopedSoundLoop(const ScopedSoundLoop&) = delete;

    ~ScopedSoundLoop() {
        if (source && source->loop) {
            source->Stop();
        }
    }

private:
    Ref<AudioSource> source;
};

} // namespace plum
