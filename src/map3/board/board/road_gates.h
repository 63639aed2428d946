#pragma once

#include "engine/base/ref.h"
#include "map3/board/level/cell_grid.h"

namespace plum {

class BoardManager;
class SceneObject;

/// The gates of a road level, where the milk enters the board and where it leaves for the next one.
class RoadGates {
public:
    explicit RoadGates(BoardManager& owner) : board(owner) {}

    /// The edge on which a gate lies; `Right` for a cell on none.
    static Side GetGateDirection(int gateX, int gateY);

    /// The last board of a level has no exit.
    void GenerateCandlewynGate();
    void StartEffectCandlewynGateFillMilk(bool isEnterGate);

    Ref<SceneObject> objCandlewynGateEnter;
    Ref<SceneObject> objCandlewynGateExit;
    Ref<SceneObject> objCandlewynGateExitArrow;

private:
    SceneObject* MakeGate(BoardPosition position) const;

    BoardManager& board;
};

} // namespace plum
