// Builds the field of a board from its data, and takes it down again.

#include "engine/scene/prefab_pool.h"
#include "map3/board/board/board_fixtures.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_generator.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/cells/slot_teleport.h"
#include "map3/board/cells/wall.h"
#include "map3/board/chips/chip.h"
#include "map3/board/input/content_assistant.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

#include <fmt/format.h>

namespace plum {

namespace {

/// Half a cell when the empty columns on the left and on the right differ by an odd number.
float CenteringShiftOf(const MapBoardData& data) {
    // With no cell at all, these start values leave equal margins of `kGridSize` on both sides,
    // and so no shift.
    int first = kGridSize;
    int last = -1;
    for (const auto [x, y] : kGridPositions) {
        if (data.slots(x, y)) {
            first = std::min(first, x);
            last = x;
        }
    }

    const int emptyOnRight = kGridSize - 1 - last;
    // One empty column on the left and two on the right differ by 1, which gives 68 / 2 = 34. The
    // test is against 0 and not 1, because the remainder of a negative odd difference is -1.
    return (emptyOnRight - first) % 2 != 0 ? BoardManager::slotoffset / 2 : 0;
}

/// A digging board has no holes, because every cell must scroll.
void FillHolesWithBlanks(MapBoardData& data) {
    // Each hole becomes a cell with a DiggingBlank block, so this must run before cells are made
    // from `slots` and blocks from `blocks`.
    for (const BoardPosition position : kGridPositions) {
        if (!data.slots[position]) {
            data.slots[position] = true;
            data.blocks[position] = IBlockType::DiggingBlank;
        }
    }
}

/// A sign just outside the cell on that side. Unturned, it is drawn for chips that fall down.
void PutBringDownSign(std::string_view templateName, const Slot& cell, Side side) {
    constexpr float kDistance = 48;
    /// By `DropDirection`.
    constexpr std::array<float, 4> kTurns{0, 90, -90, 180};

    // The side decides where the sign stands, and the cell's fall direction alone how it is
    // turned, so a start sign and an end sign on one cell are turned alike. `at` throws for a
    // direction outside the table.
    ContentAssistant::GetItem(templateName, cell.Owner(), BoardManager::OffsetTowards(side, kDistance),
                              kTurns.at(static_cast<size_t>(cell.dropDirection)));
}

} // namespace

void BoardManager::StartBoard() {
    // CreateBoard resets the whole game only when this is 0, so it must be set first.
    CurrentMapIndex = 0;
    CreateBoard();
}

void BoardManager::CreateBoard() {
    // The old board goes while `boardData` still describes it, because RemoveBoard clears the
    // effects of that data's groups.
    RemoveBoard();

    MapData& level = MapData::Main();
    boardData = level.CurrentMapBoardData();
    boardData->InitForGamePlay();

    game->ResetBoard();
    if (CurrentMapIndex == 0) {
        game->Reset();
    }

    // Cells come first: CompatibleCreateBlock needs a cell that exists, and the steps after it
    // work on a board whose table is filled.
    GenerateSlots();
    GenerateBlocks();
    SetYarnBlocks(*this);
    DrawTunnels(*this);
    GenerateWalls(*this);
    RefreshWalls(*this);
    DrawFallArrows(*this);
    GenerateChips();
    SetRailSlot(*this);

    switch (level.target) {
    case GoalTarget::Candlewyn: gates.GenerateCandlewynGate(); break;
    case GoalTarget::Jelly: GenerateJelly(*this); break;
    case GoalTarget::CollectCracker: GenerateMilkTileFirst(*this); break;
    default: break;
    }
    // This does not depend on the target, so trapped figures can be laid whichever goal the level
    // has.
    if (level.GetRescueGingerManCount() > 0) {
        GenerateRescueGingerMan(*this);
    }
    taughtSwap.DrawTutorialOutlineEffect();
    SlotGravity::Reshading();

    // A block takes no hit in the event that made it, so the first move needs a new one.
    game->SetEnabled(true);
    game->EventCounter();
}

// CreateBoard calls this before the very first board too. Both groups are null then, so the two
// blocks are skipped and only the table, the lists and the count are reset.
void BoardManager::RemoveBoard() {
    taughtSwap.RemoveTutorialOutlineEffect();

    if (slotGroup) {
        boardData->ForEachGroup([](CellGroup& group) { group.ClearEffects(); });
        MapPools::GameEffect().RestoreAll();
        MapPools::Blocks().RestoreAll();
        DiscardCells(slotGroup);
        // A crush put off by DelaySlotCrush compares the group it was meant for with this one, so
        // crushes for the old board lapse from here on.
        slotGroup = nullptr;
    }
    if (rescueGingerManGroup) {
        rescueGingerManGroup->Destroy();
        rescueGingerManGroup = nullptr;
    }

    slots = {};
    listCandyFactory.clear();
    listCrowBlock.clear();
    listPastryBag.clear();
    listSlime.clear();
    listMilkCarton.clear();
    listNumberChocolate.clear();
    listCowBell.clear();
    listRailStartSlot.clear();
    ObjRescueGingerMan.clear();
    remainRescueFriendInBoard = 0;
}

void BoardManager::DiscardCells(SceneObject* root) {
    // Other cells have taken these places in the board's data, which a leaving chip must not touch.
    for (SlotForChip* holder : root->GetComponentsInChildren<SlotForChip>()) {
        if (Chip* chip = holder->GetChip()) {
            // Chip and cell forget each other first, so the chip returns to its pool with no cell
            // left to act on.
            holder->chip = nullptr;
            chip->parentSlot = nullptr;
            chip->ReturnToPool();
        }
    }

    for (const Component* component : root->GetComponentsInChildren<Component>()) {
        SceneObject* object = component->Owner();
        // An object comes up once for each of its components. Asking whether it is still inside
        // `root` keeps one that has already left from being restored again.
        if (PrefabPool* pool = PrefabPool::HomeOf(object); pool && object->IsInside(root)) {
            pool->Restore(object);
        }
    }

    root->SetActive(false);
    root->Destroy();
}

// Works in two passes. The first enters every cell in the table, the second adds generators,
// teleports and goal signs, so that Initialize runs when all the other cells exist.
void BoardManager::GenerateSlots() {
    slotGroup = SceneObject::Create("Slots", Owner());
    slotGroup->SetScale(kRestScale);
    // The group's position is not subject to its own scale, so the shift is scaled by hand: 34 *
    // 0.84 = 28.56.
    slotGroup->position.x = CenteringShiftOf(*boardData) * kRestScale;

    // HasGeneratorAt reads the first two of these copies, so they must be filled before
    // AddCellMechanisms runs.
    dicGeneratorDrop = boardData->dicGeneratorDropBlock;
    dicGeneratorSpecialDrop = boardData->dicGeneratorSpecialDropBlock;
    bringDownGenerator = boardData->bringDownGenerator;
    for (auto& [position, generator] : dicGeneratorSpecialDrop) {
        generator.totalProb = generator.SumOfWeights();
    }

    if (MapData::Main().target == GoalTarget::Digging) {
        FillHolesWithBlanks(*boardData);
    }
    for (const BoardPosition position : kGridPositions) {
        if (boardData->slots[position]) {
            // The last argument alternates like a chessboard: (2, 3) gives 1 and (3, 3) gives 0.
            CreateSlot(position, boardData->rail[position], (position.x + position.y) % 2);
        }
    }
    for (Slot* cell : AllSlots()) {
        cell->isSafeObs = boardData->safeObsSlot[cell->Position()];
        AddCellMechanisms(*cell);
        AddGoalMarkers(*cell);
        cell->Initialize();
    }

    outline.DrawBoardOutline();
    boardData->ForEachGroup([this](CellGroup& group) { outline.DrawGroupOutlineEffect(group); });
}

// Fall direction, lock and rock candy are read from `boardData`, so a caller must have them in
// place for this position beforehand. Initialize is left to the caller, which may have more to add
// to the cell first.
Slot* BoardManager::CreateSlot(BoardPosition position, bool isRail, int background) {
    Slot* cell = ContentAssistant::GetItem<Slot>(isRail ? "SlotEmptyRail" : "SlotEmpty", slotGroup);
    if (!cell) {
        throw std::runtime_error("the map board has no template for its cells");
    }

    cell->Owner()->name = fmt::format("Slot_{}x{}", position.x, position.y);
    cell->x = position.x;
    cell->y = position.y;
    cell->SetPositionByGrid();
    cell->dropDirection = boardData->dropDirection[position];
    cell->DropLock = boardData->dropLock[position];
    // A rail cell keeps the look of its own template, and any rock candy in the data is passed
    // over.
    if (!isRail) {
        cell->SetSlotBackground(background);
        cell->GenerateRockCandy(boardData->rockCandyTile[position]);
    }

    // GetSlot asks the board's data before it looks in the table, so the cell can be found only
    // when both are set.
    boardData->slots[position] = true;
    slots[position] = cell;
    return cell;
}

void BoardManager::AddCellMechanisms(Slot& cell) {
    const BoardPosition position = cell.Position();
    if (HasGeneratorAt(position)) {
        SlotGenerator::Switch(&cell, true);
    }
    // A teleport number of 0 means that the cell has none.
    if (boardData->teleport[position] > 0) {
        cell.Owner()->AddComponent<SlotTeleport>(&cell, boardData->teleport[position]);
    }
}

void BoardManager::AddGoalMarkers(Slot& cell) {
    constexpr Vec2 kCowBellPlace(0, 23);

    const GoalTarget mode = MapData::Main().target;
    if (mode != GoalTarget::BringDown && mode != GoalTarget::CollectCracker) {
        return;
    }

    if (boardData->bringDownGenerator[cell.Position()]) {
        PutBringDownSign("BringDownStartInfo", cell, cell.GetSideSlotHead());
    }
    if (!boardData->bringDownGoal[cell.Position()]) {
        return;
    }

    cell.bringDownEndSlot = true;
    if (mode == GoalTarget::BringDown) {
        PutBringDownSign("BringDownEndInfo", cell, SideOf(cell.dropDirection));
    } else {
        // A reference, so the goals themselves change. The largest `y` wins: goal cells in rows 1
        // and 4 leave the height at 4 or more.
        int& milkTarget = game->Goals().targetOreoMilkHeight;
        milkTarget = std::max(milkTarget, cell.y);
        listCowBell.emplace_back(ContentAssistant::GetItem("CowBell", cell.Owner(), kCowBellPlace));
    }
}

void BoardManager::GenerateBlocks() {
    for (const Slot* cell : AllSlots()) {
        CompatibleCreateBlock(cell->x, cell->y, boardData->blocks[cell->Position()]);
    }
}

void BoardManager::GenerateChips() {
    // This must come before the loops, which read the colours from the board's data.
    boardData->FirstChipGeneration();
    for (const auto [x, y] : kGridPositions) {
        if (MapBoardData::StartsWithChip(boardData->chips(x, y), boardData->blocks(x, y))) {
            spawner.GetNewSimpleChip(x, y, boardData->chips(x, y));
        }
    }

    // A second pass, so that power-ups are added when all simple chips are already in their cells.
    for (const auto [x, y] : kGridPositions) {
        if (boardData->powerUps(x, y) != Powerup::None) {
            spawner.AddPowerup(x, y, boardData->powerUps(x, y));
        }
    }
}

} // namespace plum
