#pragma once

#include "engine/base/ref.h"

namespace plum {

class BoardManager;
class GameMain;

/// A base for the components that a running map level makes: cells, chips, blocks and boosters. It looks up
/// the level loop and the board once, when the component is made.
class MapMember {
protected:
    MapMember();

    const Ref<GameMain> game;
    const Ref<BoardManager> board;
};

} // namespace plum
