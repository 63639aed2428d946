#pragma once

// What a routine of a chip or a block switches on for as long as it runs. Each is switched off again on every
// way out, also when the routine is stopped.

#include "core/sound/sound_sfx.h"
#include "map3/play/loop/game_main.h"

namespace plum {

/// No chip falls. The first lock that ends lets them fall again, even if there are others.
class ScopedDropLock {
public:
    ScopedDropLock() { game->isLockDrop = true; }

    ScopedDropLock(const ScopedDropLock&) = delete;

    ~ScopedDropLock() {
        if (game) {
            game->isLockDrop = false;
        }
    }

protected:
    Ref<GameMain> game = &GameMain::Main();
};

/// Play is off and no chip falls. The first one that ends switches both back on, unless the level is over.
class ScopedPlayStop : ScopedDropLock {
public:
    ScopedPlayStop() { game->isPlaying = false; }

    ~ScopedPlayStop() {
        if (game && !game->isGameResult) {
            game->isPlaying = true;
        }
    }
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
