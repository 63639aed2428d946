#pragma once

#include "map3/play/boosters/aimed_booster.h"

namespace plum {

/// Puts a line bomb into a cell and sets it off at once. The bomb takes the colour of the chip it replaces.
class LineRocket : public AimedBooster {
protected:
    virtual SceneObject* SpawnBomb(int colorId) const = 0;

private:
    Routine Strike(Ref<Slot> target) override;
};

/// Clears a row.
class BoosterHBomb : public LineRocket {
    SceneObject* SpawnBomb(int colorId) const override;
};

/// Clears a column. The booster panel does not offer it.
class BoosterVBomb : public LineRocket {
    SceneObject* SpawnBomb(int colorId) const override;
};

} // namespace plum
