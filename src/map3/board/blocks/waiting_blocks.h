#pragma once

// Blocks that take no hits. Each is removed or used by something else: its number, the milk, a rolling candy.

#include "core/util/board_sides.h"
#include "map3/board/blocks/block_interface.h"

namespace plum {

class Label;

/// A wrapped chocolate, which turns into a chip when its number comes up.
class NumberChocolateBlock : public BlockInterface {
public:
    NumberChocolateBlock() : BlockInterface({.nearCrush = true}) {}

    using BlockInterface::Initialize;
    void Initialize(int colorId, int order);
    /// Nothing happens unless `order` is its number.
    void ActiveNumberChocolate(int order);

    int colorID = 4;
    int inOrder = 0;

private:
    Ref<Label> number;

    FIELDS_EXTENDING(NumberChocolateBlock, BlockInterface, number);
};

/// A friend who waits for the milk of a road, and then flies to the goal panel.
class RescueFriend : public BlockInterface {
public:
    RescueFriend() : BlockInterface(BlockRules{}) { aniType = IdleAnimationType::GingermanUnderTile; }

    void Initialize() override;
    void Rescue() override;

private:
    Routine CheerAndFly();
};

/// A connector of a road, which flies to the goal panel when the milk reaches it.
class ConnectionObj : public BlockInterface {
public:
    ConnectionObj() : BlockInterface(BlockRules{}) {}

    void Initialize() override;
    void Rescue() override;
};

/// Catches rolling candies. It stays for the whole level.
class Pocket : public BlockInterface {
public:
    Pocket() : BlockInterface({.hammer = true, .nearCrush = true}) { blockType = IBlockType::Pocket; }

    /// A candy has come in, rolling towards that straight side.
    void GoalIn(Side side);

private:
    Routine ShowArrival(Vec3 goalIcon);
};

/// Fills the holes of a digging board.
class DigBlank : public BlockInterface {
public:
    DigBlank() : BlockInterface({.nearCrush = true}) {}
};

} // namespace plum
