#pragma once

#include "map3/play/loop/game_main.h"

namespace plum {

/// While it lives, the board moves by itself: play is off and the board is busy.
class BoardMotion {
public:
    enum class Drops {
        Locked,
        Free
    };

    BoardMotion(GameMain& owner, Drops motionDrops) : game(&owner), busy(owner.animate.Hold()) {
        game->isPlaying = false;
        if (motionDrops == Drops::Locked) {
            dropLock = game->dropLocks.Hold();
        }
    }

    BoardMotion(const BoardMotion&) = delete;
    BoardMotion& operator=(const BoardMotion&) = delete;

    ~BoardMotion() {
        if (game) {
            game->isPlaying = true;
        }
    }

private:
    Ref<GameMain> game;
    ActivityHold busy;
    ActivityHold dropLock;
};

} // namespace plum
