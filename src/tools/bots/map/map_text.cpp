/*
 * Writes the running map level as text, from the state of its cells and not from the level's
 * record. `FormatMapCell` joins the parts of a cell with colons, `FormatMapBoard` lays the cells
 * out in columns, and `FormatMapGoals` lists the goals with what remains of them.
 */
#include "tools/bots/map/map_text.h"

#include "engine/base/text.h"
#include "map3/board/blocks/breakable_blocks.h"
#include "map3/board/blocks/dig.h"
#include "map3/board/blocks/rock_candy.h"
#include "map3/board/blocks/waiting_blocks.h"
#include "map3/board/blocks/yarn.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/goal_chips.h"
#include "map3/board/chips/simple_chip.h"
#include "map3/board/level/board_tokens.h"
#include "map3/board/level/map_data.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

std::string FormatMapChip(const Chip* chip) {
    if (!chip) {
        return "E";
    }
    // These two kinds need more than type and colour, so they are handled before the general
    // format. `id` counts from 0 and the text from 1: `id` 1 is written "N2".
    if (const auto* chocolate = dynamic_cast<const NumberChocolateChip*>(chip)) {
        return fmt::format("N{}#{}", chip->id + 1, chocolate->inOrder);
    }

    const auto* plain = dynamic_cast<const SimpleChip*>(chip);
    if (plain && plain->subType == SimpleChipSubType::Chameleon) {
        return fmt::format("N{}R", chip->id + 1);
    }
    return chip->chipType == ChipType::None ? "MIX" : GetChipJsonFormat(chip->chipType, chip->id + 1);
}

/// Biscuits and earth keep the kind that they were made with, so the hits left come from their `level`.
IBlockType CurrentKindOf(const BlockInterface& block) {
    constexpr int kEarthLevels = 3;

    if (const auto* biscuit = dynamic_cast<const Crunky*>(&block)) {
        // Level 3 gives the kind two steps after `Crunky_HP1`. Level 0 is written like level 1.
        return NthOf(IBlockType::Crunky_HP1, std::max(biscuit->level - 1, 0));
    }
    if (const auto* earth = dynamic_cast<const Dig*>(&block)) {
        // The earth kinds come in groups of three, one for each level. A block made as the third
        // of its group has 2 % 3 + 1 = 3; at level 1 it moves 1 - 3 = -2 steps, to the first of
        // the same group.
        const int madeWith = StepsFrom(IBlockType::Digging_HP1, block.blockType) % kEarthLevels + 1;
        return NthOf(block.blockType, std::max(earth->level, 1) - madeWith);
    }
    return block.blockType;
}

std::string FormatMapBlock(const BlockInterface& block) {
    if (const auto* yarn = dynamic_cast<const Yarn*>(&block)) {
        return yarn->clothButtonLevel > 0 ? fmt::format("YARN.{}", yarn->clothButtonLevel) : "YARN";
    }
    if (const auto* chocolate = dynamic_cast<const NumberChocolateBlock*>(&block)) {
        return fmt::format("{}:{}", GetBlockJsonFormat(block.blockType), chocolate->inOrder);
    }

    // The first three are written by hand because the board text has no item for them. The rest go
    // through `CurrentKindOf`, so that a damaged block shows the hits it has left.
    switch (block.blockType) {
    case IBlockType::GreenSlimeChild: return "SLIME";
    case IBlockType::DiggingBlank: return "BLANK";
    case IBlockType::Ribbon: return "RBN";
    default: return GetBlockJsonFormat(CurrentKindOf(block));
    }
}

} // namespace

std::string FormatMapCell(const Slot* cell) {
    if (!cell) {
        return "0";
    }

    // A block without a chip stands alone, as "O1", not "E:O1". With a chip the block follows it,
    // as in "N1H:O1", and a cell with neither is "E".
    std::string item = cell->block && !cell->GetChip() ? "" : FormatMapChip(cell->GetChip());
    if (cell->block) {
        item += (item.empty() ? "" : ":") + FormatMapBlock(*cell->block);
    }
    if (cell->IsExistRockCandy()) {
        item += fmt::format(":B{}", cell->rockCandy->Level());
    }
    // The markers come last and can add up, so a chip on rock candy and jelly reads "N2:B1:J".
    item += cell->IsPaintedJelly ? ":J" : "";
    item += cell->IsFilledSweet ? ":MK" : "";
    return item;
}

std::string FormatMapBoard(const BoardManager& board) {
    CellGrid<std::string> items;
    std::array<size_t, kGridSize> widths{};
    BoardPosition last;
    for (const auto [x, y] : kGridPositions) {
        const Slot* cell = board.GetSlot(x, y);
        items(x, y) = FormatMapCell(cell);
        // The widths need the whole board, so the text is built in a second pass. `last` ends up
        // with the largest x and the largest y that have a cell, which may come from two different
        // cells.
        widths[x] = std::max(widths[x], items(x, y).size());
        if (cell) {
            last = {std::max(last.x, x), std::max(last.y, y)};
        }
    }

    std::string text;
    // y = 0 is the bottom row, so counting down puts the top row first.
    for (int y = last.y; y >= 0; --y) {
        std::string row;
        for (int x = 0; x <= last.x; ++x) {
            // Each item is filled up to its column's width, with one space between columns. `Trim`
            // then drops the padding at the end of the row.
            row += fmt::format("{:{}} ", items(x, y), widths[x]);
        }
        text += fmt::format("{}\n", Trim(row));
    }
    return text;
}

std::string FormatMapGoals() {
    std::string text;
    for (const MapDataCollectBlock& goal : MapData::Main().collectBlocks) {
        if (const CollectBlockType kind = goal.GetCollectBlockType(); kind != CollectBlockType::Null) {
            // A goal stays in the text when it has been met. Only goals of an unknown kind are
            // left out.
            text += fmt::format("{}:{} ", goal.blockType, GameMain::Main().Goals().Remaining(kind));
        }
    }
    return std::string(Trim(text));
}

} // namespace plum
