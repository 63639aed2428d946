#pragma once

// Blocks that stay in their cells until hits break them.

#include "engine/graphics/sprite.h"
#include "map3/board/blocks/block_interface.h"

#include <vector>

namespace plum {

/// A biscuit.
class Crunky : public LayeredBlock {
public:
    void BlockCrush(int fromCrushId, int subId) override;
};

/// Chocolate bars over a chip. One hit in its own cell breaks them.
class ChocolateJail : public ChipCover {
public:
    ChocolateJail() : ChipCover({.hammer = true}) { aniType = IdleAnimationType::ChocolateJail; }

    void BlockCrush(int fromCrushId, int subId) override;

    /// A jail that a pastry bag shoots is hidden until the chocolate has landed.
    void SetVisible(bool visible) { ShowPictures(visible && !destroying); }
};

/// A fizzy drink that only crushes of its own colour empty.
class SpriteDrink : public BlockInterface {
public:
    SpriteDrink() : BlockInterface({.hammer = true, .nearCrush = true}) {}

    using BlockInterface::Initialize;
    /// `levelIndex` is the number of hits it takes, less one.
    void Initialize(int drinkId, int levelIndex);
    void BlockCrush(int fromCrushId, int subId) override;
    /// Takes one level, whatever the colour and the event.
    void CrushByForce();

    int DrinkID = 1;
    /// Hits left.
    int Level = 3;

private:
    void ShowLevel();

    std::vector<Sprite> levelSprites;

    FIELDS_EXTENDING(SpriteDrink, BlockInterface, levelSprites);
};

/// Every hit on a carton raises the milk by a row. All cartons go when the milk has reached the cow bells.
class MilkCarton : public BlockInterface {
public:
    MilkCarton() : BlockInterface({.hammer = true}) {}

    void BlockCrush(int fromCrushId, int subId) override;

private:
    void DestroyMilkCarton();
};

} // namespace plum
