#pragma once

#include "engine/base/math.h"
#include "engine/data/fields.h"
#include "engine/scene/component.h"
#include "map3/board/cells/slot_for_chip.h"
#include "map3/board/level/cell_grid.h"
#include "map3/board/level/map_enums.h"
#include "map3/play/loop/map_member.h"

#include <array>
#include <vector>

namespace plum {

class BlockInterface;
class BoardManager;
class Chip;
class RockCandy;
class SlotGravity;
class SpriteRenderer;
enum class Ease;

/// The side towards which chips leave a cell.
Side SideOf(DropDirection direction);

/// A cell of the map engine's board: its place, its neighbours, its chip, its block and its floors.
///
/// Chip and block are children of its object, and are in their place at local position zero. A wall is a cut
/// link in `nearSlot`, so it stops falls and swaps but no match.
class Slot : public Component, protected MapMember {
public:
    /// Links it to its neighbours, once all cells are laid.
    void Initialize();

    BoardManager& Board() const { return *board; }

    BoardPosition Position() const { return {x, y}; }

    /// Where it is seen.
    Vec3 WorldPosition() const;

    Chip* GetChip() const { return slotForChip->chip; }

    /// A chip that is neither special nor a goal piece, and is not being removed.
    bool HoldsPlainChip() const;
    /// With null it only forgets its chip.
    void SetChip(Chip* chip);

    BlockInterface* GetBlock() const { return block; }

    /// The block becomes a child of the cell but stays where it is seen. It does not set the block's `slot`.
    void SetBlock(BlockInterface* newBlock);
    /// Makes any object a child of the cell. It stays where it is seen, and keeps its local scale and angle.
    void Adopt(SceneObject* object) const;
    /// Builds an upright template, such as a wall, and lays it along one edge of the cell.
    SceneObject* PutOnEdge(std::string_view templateName, Side side) const;

    // Neighbours

    /// Null where there is no cell or a wall.
    Slot* operator[](Side side) const { return nearSlot[static_cast<int>(side)]; }

    Slot* Near(Side side) const { return (*this)[side]; }

    /// Links all eight neighbours again, through any wall.
    void LinkNearSlots();
    void SetWall(Side side);
    /// It is only stored: chips pass through it.
    void SetDropWall(Side side);
    bool IsExistDropWall() const;

    /// Up, down, left and right as a falling chip sees them: it comes from up and goes to down.
    Slot* GetNearSlotDropUp() const;
    Slot* GetNearSlotDropDown() const;
    Slot* GetNearSlotDropLeft() const;
    Slot* GetNearSlotDropRight() const;
    Slot* GetNearSlotDropDownLeft() const;
    Slot* GetNearSlotDropDownRight() const;
    Side GetSideSlotHead() const;
    /// The first straight neighbour whose chips fall into this cell.
    Slot* GetNearSlotDropHead() const;
    /// A chip is on its way here from upstream.
    bool GetChipShadow() const;
    /// Whether the board lets chips slide diagonally.
    bool GetShadow() const;

    // Gravity

    /// A chip may fall or slide in now.
    bool AcceptsChip() const { return gravity && !isPausingGravity && !GetChip(); }

    /// A chip may slide in diagonally: the cell is free, and no chip will reach it in a straight fall.
    bool AcceptsSlidingChip() const { return AcceptsChip() && GetShadow() && !GetChipShadow(); }

    /// No chip enters for `seconds`; with 0, until `ResumeGravity`. It replaces a running pause.
    void PauseGravity(float seconds);
    void ResumeGravity();

    /// For a cell that is about to be destroyed: it stops handing on chips and making new ones.
    void Retire();

    // Milk (slot_milk.cpp)

    /// Lets the milk flow in from the neighbours that are full; after 0.24 s this cell is full too.
    void FillMilk();
    /// Shows the milk at once.
    void FillMilkTile();

    /// The milk has flowed in long enough to flow on.
    bool IsEnableContinuousDiagonalFill() const { return fillMilkFrameCount > 0; }

    /// Milk passes a corner only when it has begun to fill one of the two cells beside that corner.
    bool CanMilkPassCorner(Side diagonal) const;

    // Jelly (slot_jelly.cpp)

    void GenerateJellyLayer();
    void PaintJelly(bool decreaseCollect);
    /// The jelly that a level starts with flies in from the goal panel.
    void PaintJellyFirst();
    void GenerateEmptyLayer();
    void EnableEmptyLayer();

    // Rock candy

    void GenerateRockCandy(int level);
    void RockCandyCrush();
    void RockCandyRemove();
    bool IsExistRockCandy() const;

    // Place

    void SetPositionByGrid();
    /// Moves its object to a place in the cell group, in place of any such move that is still running.
    void SlideTo(Vec3 place, float seconds, Ease ease) const;
    /// One row up, at once.
    void Dig();

    void MoveGrid() { ++y; }

    void SetSlotBackground(int index);

    int x = 0;
    int y = 0;
    /// Chips may rest in it and fall through it. A block clears this while it stands here.
    bool gravity = true;
    bool canBeCrush = true;
    bool canBeControl = true;
    bool IsControlLock = false;
    DropDirection dropDirection = DropDirection::Down;
    /// No chip slides out of it diagonally.
    bool DropLock = false;
    bool isPausingGravity = false;
    bool generator = false;
    bool teleportTarget = false;
    /// No obstacle spreads or is thrown here.
    bool isSafeObs = false;
    /// A bring-down piece that rests here is collected.
    bool bringDownEndSlot = false;
    bool isRailRoad = false;
    Ref<Slot> railNextSlot;

    /// Milk has begun to flow in, since the end of that frame.
    bool isFillSweet = false;
    /// It is full of milk.
    bool IsFilledSweet = false;
    bool IsPaintedJelly = false;

    Ref<BlockInterface> block;
    Ref<RockCandy> rockCandy;
    /// On the same object.
    SlotForChip* slotForChip = nullptr;
    SlotGravity* slotGravity = nullptr;

    Ref<SpriteRenderer> SlotSpriteRenderer;

    FIELDS(Slot, SlotSpriteRenderer, gravity, IsControlLock);

private:
    static constexpr int kSideCount = 9;

    void OnCreate() override;

    SceneObject* MakeHiddenLayer(std::string_view templateName) const;
    std::vector<Side> TakeMilkSides();
    Routine FlowMilkIn();
    Routine NoteMilkBegun();
    Routine ShowMilkFlow(Side from);
    bool TakesJelly() const;
    Routine FlyFirstJelly();

    bool initialized = false;
    /// By the number of the side.
    std::array<Ref<Slot>, kSideCount> nearSlot;
    std::array<bool, kSideCount> dropWallMask{};
    RoutineHandle pauseTimer;

    Ref<SceneObject> MilkLayer;
    std::vector<Side> fillingSide;
    int fillMilkFrameCount = 0;
    RoutineHandle milkFlow;
    Ref<SceneObject> JellyLayer;
    Ref<SceneObject> EmptyLayer;
};

} // namespace plum
