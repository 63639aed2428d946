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

    BoardMotion(GameMain& owner, Drops motionDrops)
        : game(&owner), busy(owner.animate.Hold()), drops(motionDrops) {
        Switch(true);
    }

    BoardMotion(const BoardMotion&) = delete;
    BoardMotion& operator=(const BoardMotion&) = delete;

    ~BoardMotion() {
        if (game) {
            Switch(false);
        }
    }

private:
    void Switch(bool moving) const {
        game->isPlaying = !moving;
        if (drops == Drops::Locked) {
            game->isLockDrop = moving;
        }
    }

    Ref<GameMain> game;
    ActivityHold busy;
    Drops drops;
};

} // namespace plum
