#include "tools/bots/map/map_worth.h"

#include "map3/board/blocks/breakable_blocks.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/map_move.h"

#include <algorithm>

namespace plum {

namespace {

constexpr float kMapChipWorth = 0.3f;
constexpr float kMapColorGoalWorth = 2;
constexpr float kMapTargetWorth = 6;
/// For a hit on an obstacle that is not a goal.
constexpr float kMapObstacleWorth = 2.5f;
/// For clearing a chip in the lowest row, which makes the most chips fall.
constexpr float kMapDepthWorth = 0.4f;
/// For creating a special chip.
constexpr float kLineBombWorth = 7;
constexpr float kBombWorth = 10;
constexpr float kRainbowWorth = 18;
constexpr int kWholeLine = kGridSize - 1;

bool IsLineBomb(const Chip& chip) {
    return chip.chipType == ChipType::HBomb || chip.chipType == ChipType::VBomb;
}

} // namespace

MapWorth::MapWorth(const GameMain& game, const BoardManager& runningBoard)
    : goals(game.Goals()), board(runningBoard) {
    for (const BoardPosition position : kGridPositions) {
        if (const Slot* cell = board.GetSlot(position)) {
            ground[position] = OfFloor(*cell) + kMapDepthWorth * (kWholeLine - position.y) / kWholeLine;
        }
    }
    AddWaysToExits();
}

float MapWorth::OfTarget(CollectBlockType kind) const {
    return goals.Remaining(kind) > 0 ? kMapTargetWorth : kMapObstacleWorth;
}

float MapWorth::OfBlock(const BlockInterface& block, int color) const {
    const IBlockType kind = block.blockType;
    if (IsSpriteDrink(kind)) {
        const bool isItsColor = static_cast<const SpriteDrink&>(block).DrinkID == color;
        return isItsColor ? 2 * OfTarget(CollectBlockType::CarbonatedDrink) : 0;
    }
    if (IsCrunky(kind)) {
        return OfTarget(CollectBlockType::Crunky);
    }
    if (IsDigKind(kind)) {
        return kind <= IBlockType::Digging_HP3 ? kMapObstacleWorth : kMapTargetWorth;
    }

    switch (kind) {
    case IBlockType::ChocolateJail: return OfTarget(CollectBlockType::ChocolateJail);
    case IBlockType::Crow: return 2 * OfTarget(CollectBlockType::Crow);
    case IBlockType::MagicalCrow: return 2 * OfTarget(CollectBlockType::MagicalCrow);
    case IBlockType::MilkCarton: return 2 * OfTarget(CollectBlockType::OreoCracker);
    case IBlockType::Pocket: return 0;
    default: return block.EnableBoosterHammer() ? kMapObstacleWorth : 0;
    }
}

float MapWorth::OfFloor(const Slot& cell) const {
    if (!cell.IsExistRockCandy()) {
        return 0;
    }
    if (board.boardData->rescueGinerManSize[cell.Position()] != RescueGingerManSize::Null) {
        return OfTarget(CollectBlockType::RescueGingerMan);
    }

    // On a road, rock candy matters where it blocks the milk or traps a friend.
    const bool isOnRoad = std::ranges::any_of(Utils::straightSides, [&](Side side) {
        const Slot* near = cell.Near(side);
        return near &&
               (near->IsFilledSweet || (near->block && near->block->blockType == IBlockType::RescueFriend));
    });
    return OfTarget(isOnRoad ? CollectBlockType::RescueFriend : CollectBlockType::RockCandy);
}

float MapWorth::OfChip(const Chip* chip) const {
    if (!chip || !chip->destroyable) {
        return 0;
    }
    if (chip->chipType == ChipType::NumberChocolate) {
        return 2 * OfTarget(CollectBlockType::NumberChocolate);
    }
    return IsChipColor(chip->id) && goals.IdNeedCollected(chip->id) ? kMapColorGoalWorth : kMapChipWorth;
}

/// Each chip that is cleared from under a bring-down piece or a cracker lets it fall one cell.
void MapWorth::AddWaysToExits() {
    for (const Chip* chip : board.AllChips()) {
        const Slot* cell = chip->destroyable ? nullptr : chip->Cell();
        for (int step = 0; cell && !cell->bringDownEndSlot && step < kWholeLine; ++step) {
            cell = cell->GetNearSlotDropDown();
            if (cell) {
                ground[cell->Position()] += kMapTargetWorth;
            }
        }
    }
}

float MapWorth::OfHit(int x, int y) const {
    const Slot* cell = board.GetSlot(x, y);
    if (!cell) {
        return 0;
    }
    return cell->block ? OfBlock(*cell->block, -1) : ground(x, y) + OfChip(cell->GetChip());
}

float MapWorth::OfRectangle(BoardPosition centre, int reachX, int reachY) const {
    float sum = 0;
    for (int x = centre.x - reachX; x <= centre.x + reachX; ++x) {
        for (int y = centre.y - reachY; y <= centre.y + reachY; ++y) {
            sum += OfHit(x, y);
        }
    }
    return sum;
}

float MapWorth::OfBlast(const Chip& chip, BoardPosition place) const {
    switch (chip.chipType) {
    case ChipType::HBomb: return OfRectangle(place, kWholeLine, 0);
    case ChipType::VBomb: return OfRectangle(place, 0, kWholeLine);
    case ChipType::SimpleBomb: return OfRectangle(place, 1, 1);
    default: return 0;
    }
}

float MapWorth::OfColor(int color) const {
    float sum = 0;
    for (const auto [x, y] : kGridPositions) {
        const Chip* chip = board.GetChip(x, y);
        sum += chip && chip->id == color ? OfHit(x, y) : 0;
    }
    return sum;
}

float MapWorth::OfMove(const MapMove& move) const {
    if (move.solution) {
        return OfMatch(move, *move.solution);
    }
    return OfCombination(*board.GetChip(move.fromX, move.fromY), *board.GetChip(move.toX, move.toY),
                         {move.toX, move.toY});
}

float MapWorth::OfMatch(const MapMove& move, const Solution& match) const {
    std::vector<const Slot*> cells{board.GetSlot(match.x, match.y)};
    for (const BoardPosition position : match.Cells()) {
        if (position != BoardPosition(match.x, match.y)) {
            cells.push_back(board.GetSlot(position));
        }
    }

    // The first cell gets its chip from the other cell of the swap.
    const Chip* arriving = board.GetChip(move.fromX + move.toX - match.x, move.fromY + move.toY - match.y);
    const bool spreadsJelly = std::ranges::any_of(cells, &Slot::IsPaintedJelly);

    float sum = OfSpecialMade(match);
    for (const Slot* cell : cells) {
        const Chip* chip = cell == cells.front() ? arriving : cell->GetChip();
        sum += chip ? OfMatchedCell(*cell, *chip, spreadsJelly) : 0;
    }
    return sum;
}

float MapWorth::OfMatchedCell(const Slot& cell, const Chip& chip, bool spreadsJelly) const {
    if (cell.block) {
        return OfBlock(*cell.block, chip.id);
    }

    float sum = ground[cell.Position()] + OfChip(&chip) + OfBlast(chip, cell.Position());
    if (spreadsJelly && !cell.IsPaintedJelly) {
        sum += OfTarget(CollectBlockType::Jelly);
    }
    for (const Side side : Utils::straightSides) {
        const Slot* near = board.GetNearSlot(cell.x, cell.y, side);
        if (near && near->block && near->block->CanBeCrushedByNearSlot()) {
            sum += OfBlock(*near->block, chip.id);
        }
    }
    return sum;
}

float MapWorth::OfSpecialMade(const Solution& match) const {
    const auto wanted = [&](CollectBlockType kind) { return goals.Remaining(kind) > 0 ? 2.0f : 1.0f; };
    if (match.itemBlock51Count > 0) {
        return kRainbowWorth * wanted(CollectBlockType::MakeRainbowChip);
    }
    if (match.itemBlock33Count > 0) {
        return kBombWorth * wanted(CollectBlockType::MakeSimpleBomb);
    }
    if (match.itemBlock41Count > 0) {
        return kLineBombWorth * wanted(match.v ? CollectBlockType::MakeHBomb : CollectBlockType::MakeVBomb);
    }
    return 0;
}

float MapWorth::OfCombination(const Chip& first, const Chip& second, BoardPosition place) const {
    const bool isFirstRainbow = first.chipType == ChipType::RainbowBomb;
    if (isFirstRainbow || second.chipType == ChipType::RainbowBomb) {
        const Chip& partner = isFirstRainbow ? second : first;
        const bool isPlain = partner.chipType == ChipType::SimpleChip;
        return isPlain ? OfColor(partner.id) : OfRectangle(place, kWholeLine, kWholeLine);
    }

    const int lineBombs = IsLineBomb(first) + IsLineBomb(second);
    if (lineBombs == 0) {
        return OfRectangle(place, 2, 2);
    }
    const int halfWidth = lineBombs == 1 ? 1 : 0;
    return OfRectangle(place, kWholeLine, halfWidth) + OfRectangle(place, halfWidth, kWholeLine);
}

} // namespace plum
