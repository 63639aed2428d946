#pragma once

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/time/routine.h"
#include "map3/board/level/cell_grid.h"

#include <vector>

namespace plum {

class BoardManager;
class SceneObject;

/// Points out the swap that a board's data names, with an outline and a moving hand, until the first turn.
class TaughtSwap {
public:
    explicit TaughtSwap(BoardManager& owner) : board(owner) {}

    /// Nothing unless the two cells are side by side.
    void DrawTutorialOutlineEffect();
    void RemoveTutorialOutlineEffect();

    bool enabledTutorialOutlineEffect = false;

private:
    void AddBar(BoardPosition position, Side side);
    static Routine MoveCursor(Ref<SceneObject> cursor, Vec2 forward, Vec2 back);

    BoardManager& board;
    std::vector<Ref<SceneObject>> objTutorialEffects;
    Ref<SceneObject> objTutorialGuideCursor;
};

} // namespace plum
