#pragma once

#include "core/enums.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "map3/board/input/animation_object.h"
#include "map3/board/level/map_enums.h"
#include "map3/play/loop/map_member.h"

#include <string>

namespace plum {

class PieceSprite;
class Slot;

/// Which hits reach a block, besides a crush of its own cell.
struct BlockRules {
    bool hammer = false;
    /// A match in a straight neighbour cell.
    bool nearCrush = false;
};

/// An obstacle in one cell of the map board. No chip falls into the cell while it stands there.
///
/// The builder sets `slot`, calls `Initialize` and puts the block into the cell. The block removes itself.
class BlockInterface : public AnimationObject, protected MapMember {
public:
    virtual bool EnableBoosterHammer() const { return rules.hammer; }

    /// For boosters that are not in the game yet.
    bool EnableBoosterCandyCrane() const { return false; }

    bool EnableBoosterCandyPack() const { return true; }

    virtual bool CanBeCrushedByNearSlot() const { return rules.nearCrush; }

    virtual void Initialize();

    /// One hit. `fromCrushId` is the colour of what crushed the cell and `subId` the second colour of a
    /// combination; -1 for none.
    virtual void BlockCrush(int /*fromCrushId*/, int /*subId*/) {}

    /// What a booster does to it after the hit: jam bottles throw, and the hammer kills slimes and bags.
    virtual void CrushByBooster(BoosterType /*booster*/) {}

    /// The milk of a road has reached its cell.
    virtual void Rescue() {}

    void PlayIdleAnimation(IdleAnimationType type,
                           const std::shared_ptr<AnimationProperty>& property) override;

    IBlockType blockType = IBlockType::None;
    /// Its removal has begun.
    bool destroying = false;
    Ref<Slot> slot;
    /// The template of the effect that a hit shows; may be empty.
    std::string TemplateCrushPoolObject;

    FIELDS(BlockInterface, blockType, TemplateCrushPoolObject);

protected:
    explicit BlockInterface(BlockRules blockRules) : rules(blockRules) {}

    void OnLoaded() override;
    void OnCreate() override;

    /// True once in each board event, but neither in the event that made the block nor during its removal.
    bool TakeHitOfThisEvent();
    /// Marks it as `destroying` and takes it out of the board's block grid. It stays in its cell.
    void Crush();
    /// Opens its cell to chips again. The object itself stays.
    void LeaveCell();
    /// Leaves its cell, and is destroyed at the end of the frame.
    void Remove();
    /// Frees the trapped figure under it, if nothing else covers that.
    void CheckRescue() const;

    /// Where it stands on the board.
    Vec2 Place() const;
    void ShowCrushEffect() const;
    void ShowPictures(bool on);
    /// Squashes its picture, as the reaction to a hit that it survives.
    void Flinch();

    /// The main picture, and the object that holds all pictures.
    PieceSprite* face = nullptr;
    SceneObject* look = nullptr;

private:
    BlockRules rules;
    int eventCountBorn = 0;
};

/// A block that lies over a chip and holds it in its cell.
class ChipCover : public BlockInterface {
protected:
    using BlockInterface::BlockInterface;

    /// Vanishes at once, and lets the chip go after that many seconds.
    Routine Uncover(float delay);
};

/// A block with a picture for each level, which loses one level in each board event that hits it.
class LayeredBlock : public BlockInterface {
public:
    /// Hits left.
    int level = 1;

protected:
    LayeredBlock() : BlockInterface({.hammer = true, .nearCrush = true}) {}

    /// Takes one level and shows that. True when it was the last.
    bool LoseLevel();

    /// By level, from 1.
    std::vector<Sprite> levelSprites;

    FIELDS_EXTENDING(LayeredBlock, BlockInterface, level, levelSprites);
};

} // namespace plum
