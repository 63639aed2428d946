/*
 * Keeps one cell of the board in step with its neighbours, its chip, its block and the board's
 * data. Neighbours are held as links by side, and a table turns a cell's drop direction into
 * sides, so the falling queries work alike whichever way chips move. Creation ties the cell to two
 * components on its object; linking follows once the cells are laid, and walls are then cut into
 * those links. The setters for chip and block also write the board data and wake or switch
 * gravity.
 */
#include "map3/board/cells/slot.h"

#include "engine/graphics/sprite_renderer.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/blocks/rock_candy.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot_generator.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/cells/slot_teleport.h"
#include "map3/board/chips/chip.h"
#include "map3/board/input/content_assistant.h"
#include "map3/board/level/map_data.h"
#include "map3/play/goals/special_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

/// The sides of a cell as a chip that falls through it sees them.
struct FallingView {
    Side up;
    Side down;
    Side left;
    Side right;
    Side downLeft;
    Side downRight;
};

/// By `DropDirection`.
constexpr std::array<FallingView, 4> kFallingViews{{
    {Side::Top, Side::Bottom, Side::Left, Side::Right, Side::BottomLeft, Side::BottomRight},
    {Side::Left, Side::Right, Side::Bottom, Side::Top, Side::BottomRight, Side::TopRight},
    {Side::Right, Side::Left, Side::Top, Side::Bottom, Side::TopLeft, Side::BottomLeft},
    {Side::Bottom, Side::Top, Side::Right, Side::Left, Side::TopRight, Side::TopLeft},
}};

// The enum's value is the row number, so the table must keep the enum's order. In the second row a
// chip comes from `Left` and goes to `Right`; its own left is then `Bottom`, and its down-left
// `BottomRight`.
const FallingView& FallingViewOf(DropDirection direction) {
    return kFallingViews.at(static_cast<size_t>(direction));
}

/// Where the object is, in the space of `newParent`. Between siblings it does not go through the world, where
/// the board's scale would add rounding errors.
Vec2 PositionUnder(const SceneObject* object, const SceneObject* newParent) {
    const auto onlyMoves = [](const SceneObject* node) {
        return node->rotation == 0 && node->scale == Vec2(1);
    };

    // Offsets simply add up while neither parent is turned or scaled: an object at (10, 0) under a
    // parent at (0, 80) is at (10, 80) for a sibling at (0, 0).
    const SceneObject* parent = object->Parent();
    if (parent && parent->Parent() == newParent->Parent() && onlyMoves(parent) && onlyMoves(newParent)) {
        return Vec2(object->position) + Vec2(parent->position - newParent->position);
    }
    return newParent->WorldToLocal(object->WorldPosition());
}

} // namespace

REGISTER_COMPONENT(Slot);

Side SideOf(DropDirection direction) {
    return FallingViewOf(direction).down;
}

// Both components must be on the same object, as their pointers are used without a test from here
// on.
void Slot::OnCreate() {
    slotForChip = Owner()->GetComponent<SlotForChip>();
    slotGravity = Owner()->GetComponent<SlotGravity>();
    slotForChip->slot = this;
    slotGravity->slot = this;
}

void Slot::Initialize() {
    // A second run would link the neighbours afresh and so undo any wall set since the first.
    if (std::exchange(initialized, true)) {
        return;
    }

    LinkNearSlots();
    const GoalTarget mode = MapData::Main().target;
    if (mode == GoalTarget::Candlewyn || mode == GoalTarget::CollectCracker) {
        MilkLayer = MakeHiddenLayer("MilkLayer");
    }
}

SceneObject* Slot::MakeHiddenLayer(std::string_view templateName) const {
    SceneObject* layer = ContentAssistant::GetItem(templateName, Owner());
    if (layer) {
        layer->SetActive(false);
    }
    return layer;
}

Vec3 Slot::WorldPosition() const {
    return Owner()->WorldPosition();
}

bool Slot::HoldsPlainChip() const {
    const Chip* chip = GetChip();
    return chip && chip->chipType == ChipType::SimpleChip && !chip->destroying;
}

// A new chip is handed to `SlotForChip`, which calls back with null for the cell the chip has
// left. The null branch makes no further call of that kind, so this ends after one round. It
// leaves the chip's own `parentSlot` as it was.
void Slot::SetChip(Chip* chip) {
    if (chip) {
        slotForChip->SetChip(chip);
    } else {
        board->boardData->chips(x, y) = MapBoardData::kNoChip;
        slotForChip->chip = nullptr;
        // The cell is free now, so neighbours that had come to rest may have a chip to pass on.
        // Those behind a wall are null here and are not woken.
        for (const Slot* neighbour : nearSlot) {
            if (neighbour) {
                neighbour->slotGravity->Wake();
            }
        }
    }
}

// Null takes the block away: the grid then says `None` and the gravity component is switched on
// again. The `gravity` flag is not touched here.
void Slot::SetBlock(BlockInterface* newBlock) {
    if (newBlock) {
        Adopt(newBlock->Owner());
    }
    board->boardData->blocks(x, y) = newBlock ? newBlock->blockType : IBlockType::None;
    block = newBlock;
    // A jail or slime holds its chip in whichever cell it stands, also when a rail has carried it there.
    slotGravity->SetEnabled(!newBlock || !IsBlockTypeIncludingChip(newBlock->blockType));
}

void Slot::Adopt(SceneObject* object) const {
    if (object->Parent() != Owner()) {
        // Measured before the parent changes, because the result depends on the old one.
        const Vec2 position = PositionUnder(object, Owner());
        object->SetParent(Owner(), false);
        object->SetLocalPosition(position);
    }
}

SceneObject* Slot::PutOnEdge(std::string_view templateName, Side side) const {
    const bool isLying = side == Side::Top || side == Side::Bottom;
    const Vec2 edge = BoardManager::OffsetTowards(side, BoardManager::slotoffset / 2);
    return ContentAssistant::GetItem(templateName, Owner(), edge, isLying ? -90 : 0);
}

void Slot::LinkNearSlots() {
    slotGravity->Wake();
    for (const Side side : Utils::allSides) {
        nearSlot[static_cast<int>(side)] = board->GetNearSlot(x, y, side);
    }
}

// The link is cut from both cells: a wall on top of (2, 3) also takes the `Bottom` link from (2,
// 4). The neighbour has to be reached before the cell's own link is cleared. Diagonal links stay.
void Slot::SetWall(Side side) {
    if (Slot* neighbour = Near(side)) {
        neighbour->nearSlot[static_cast<int>(Utils::MirrorSide(side))] = nullptr;
    }
    nearSlot[static_cast<int>(side)] = nullptr;
}

void Slot::SetDropWall(Side side) {
    dropWallMask[static_cast<int>(side)] = true;
}

bool Slot::IsExistDropWall() const {
    return dropWallMask[static_cast<int>(SideOf(dropDirection))];
}

Slot* Slot::GetNearSlotDropUp() const {
    return Near(FallingViewOf(dropDirection).up);
}

Slot* Slot::GetNearSlotDropDown() const {
    return Near(FallingViewOf(dropDirection).down);
}

Slot* Slot::GetNearSlotDropLeft() const {
    return Near(FallingViewOf(dropDirection).left);
}

Slot* Slot::GetNearSlotDropRight() const {
    return Near(FallingViewOf(dropDirection).right);
}

Slot* Slot::GetNearSlotDropDownLeft() const {
    return Near(FallingViewOf(dropDirection).downLeft);
}

Slot* Slot::GetNearSlotDropDownRight() const {
    return Near(FallingViewOf(dropDirection).downRight);
}

Side Slot::GetSideSlotHead() const {
    return FallingViewOf(dropDirection).up;
}

// A neighbour feeds this cell when its own up side points away from here. One to the left whose
// chips move right has `Left` as its up, which equals the side it was found on.
Slot* Slot::GetNearSlotDropHead() const {
    for (const Side side : Utils::straightSides) {
        Slot* neighbour = Near(side);
        if (neighbour && neighbour->GetSideSlotHead() == side) {
            return neighbour;
        }
    }
    return nullptr;
}

// Walks upstream from cell to cell until it finds a chip. A cell without gravity or in a pause
// ends the walk before its chip is looked at, so a chip held there does not count.
bool Slot::GetChipShadow() const {
    const Slot* upstream = GetNearSlotDropHead();
    for (size_t steps = 0; upstream && upstream->gravity && !upstream->isPausingGravity; ++steps) {
        // A walk that is longer than the board has cells goes round in a circle, which counts as fed.
        if (upstream->GetChip() || steps > kGridPositions.size()) {
            return true;
        }
        upstream = upstream->GetNearSlotDropHead();
    }
    return false;
}

bool Slot::GetShadow() const {
    return board->shadow;
}

void Slot::PauseGravity(float seconds) {
    // A timer left over from an earlier pause would end this one too soon: after 1 s, say,
    // although 2 s were asked for halfway through.
    pauseTimer.Stop();
    isPausingGravity = true;
    if (seconds > 0) {
        pauseTimer = After(seconds, [this] { isPausingGravity = false; });
    }
}

void Slot::ResumeGravity() {
    pauseTimer.Stop();
    isPausingGravity = false;
}

void Slot::Retire() {
    // Only this cell's own links go; those its neighbours hold to it are left.
    nearSlot = {};
    SlotGenerator::Switch(this, false);
    if (SlotTeleport* teleport = Owner()->GetComponent<SlotTeleport>()) {
        teleport->SetEnabled(false);
    }
}

// The object is made at the first level above 0 and then kept, so later calls, also with 0, only
// change its level.
void Slot::GenerateRockCandy(int level) {
    if (level > 0 && !rockCandy) {
        rockCandy = ContentAssistant::GetItem<RockCandy>("RockCandy", Owner());
    }
    if (rockCandy) {
        rockCandy->SetLevel(level);
    }
}

void Slot::RockCandyCrush() {
    if (rockCandy && rockCandy->Crush()) {
        game->Specials().CheckRescueGingerMan(x, y);
    }
}

void Slot::RockCandyRemove() {
    if (rockCandy) {
        rockCandy->Remove();
    }
}

// The object can be there at level 0, so the pointer alone does not answer this.
bool Slot::IsExistRockCandy() const {
    return rockCandy && rockCandy->Level() > 0;
}

void Slot::SetPositionByGrid() {
    Owner()->position = BoardManager::GetSlotLocalPosition(x, y);
}

void Slot::SlideTo(Vec3 place, float seconds, Ease ease) const {
    KillTweens(Owner());
    TweenLocalMove(Owner(), place, seconds).SetEase(ease);
}

// The row has to change first, since the position is worked out from it. Links and board data are
// not moved along.
void Slot::Dig() {
    MoveGrid();
    SetPositionByGrid();
}

void Slot::SetSlotBackground(int index) {
    SlotSpriteRenderer->sprite = board->SpritesSlotBackground.at(index);
}

} // namespace plum
