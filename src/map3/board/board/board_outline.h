#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/ref.h"
#include "engine/time/routine.h"
#include "map3/board/level/cell_grid.h"

namespace plum {

class BoardManager;
class SceneObject;
struct CellGroup;

/// The pieces of the board's frame. Plain corners are inner ones, `Round` and `Edge` ones outer.
NAMED_ENUM(BoardOutlineType, Null = -1, LT = 0, RoundLT, RT, RoundRT, LB, RoundLB, RB, RoundRB, HT, HB, VL,
           VR, LT_RB, RT_LB, LT_Edge, RT_Edge, LB_Edge, RB_Edge, Max);

/// The wooden frame around the board's shape, and the glowing frames around its moving and rotating groups.
class BoardOutline {
public:
    explicit BoardOutline(BoardManager& owner) : board(owner) {}

    /// Builds the frame again around the cells as they are now.
    void DrawBoardOutline();
    /// The piece at the lower left corner of grid point (x, y).
    BoardOutlineType GetOutlineType(int x, int y) const;
    void OffBoardOutline();
    void FadeBoardOutline(bool isFadeIn);
    /// Replaces the bars around a moving or rotating group.
    void DrawGroupOutlineEffect(CellGroup& group) const;

    /// The parent of the frame's pieces.
    Ref<SceneObject> BoardOutlineGroup;

private:
    Routine Fade(bool isFadeIn);
    void SetAlpha(float alpha);

    BoardManager& board;
    RoutineHandle fade;
};

} // namespace plum
