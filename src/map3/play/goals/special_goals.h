#pragma once

#include "core/util/board_sides.h"
#include "engine/base/ref.h"
#include "engine/time/routine.h"
#include "engine/tween/ease.h"

namespace plum {

class GameMain;
class SceneObject;

/// The goals that need more than counting: trapped figures, number chocolates and digging.
class SpecialGoals {
public:
    explicit SpecialGoals(GameMain& owner);

    /// Frees the figure under this cell, if nothing covers any of its cells any more.
    void CheckRescueGingerMan(int x, int y);
    /// The same for every cell, after cells have moved.
    void CheckAllRescueGingerMen();

    /// Opens the number chocolates of this order.
    void ActiveNumberChocolate(int inOrder);

    /// The digging board should scroll by a line. Sets the time and ease of that move.
    bool CheckDiggingCondition();

    float movingSlotTime;
    Ease movingSlotEase = Ease::Linear;

private:
    Routine AnimateRescueGingerManObject(Ref<SceneObject> figure, RescueGingerManSize size);

    GameMain& game;
};

} // namespace plum
