// Writes a board, as it was read, back into the text fields of its table record.

#include "map3/board/level/board_tokens.h"
#include "map3/board/level/map_board_data.h"

#include <fmt/format.h>

#include <ranges>

namespace plum {

namespace {

/// The texts of the records that have one, separated by commas.
std::string JoinRecordTexts(const auto& records) {
    std::vector<std::string> texts;
    for (const auto& record : records) {
        // A record without a text is left out altogether, so that no empty item stands between two
        // commas.
        if (std::string text = record.GetJsonFormat(); !text.empty()) {
            texts.push_back(std::move(text));
        }
    }
    return fmt::format("{}", fmt::join(texts, ","));
}

std::string MainElementOf(const MapBoardData& board, BoardPosition cell) {
    if (!board.slots[cell]) {
        return "0";
    }

    const IBlockType block = board.blocks[cell];
    // The number follows as the second element, where ReadMainBlock expects it when it reads the
    // cell back.
    if (IsNumberChocolate(block)) {
        return fmt::format("{}:{}", GetBlockJsonFormat(block), board.inOrder[cell]);
    }
    // A ribbon or a block that includes a chip falls through, so that the chip beneath is written
    // as the main element and is not lost.
    if (block != IBlockType::None && block != IBlockType::Ribbon && !IsBlockTypeIncludingChip(block)) {
        return GetBlockJsonFormat(block);
    }

    const int chip = board.chips[cell];
    // The power-up is asked for first, because the plain texts below have no room for it.
    if (board.powerUps[cell] != Powerup::None) {
        return GetChipJsonFormat(GetChipTypeFromPower(board.powerUps[cell]), chip);
    }
    switch (chip) {
    case MapBoardData::kRandomChip: return "R";
    case MapBoardData::kNoChip: return "E";
    default: return fmt::format("N{}", chip);
    }
}

/// Empty for a cell whose chips fall down without a lock.
std::string FallElementOf(DropDirection direction, bool locked) {
    // The direction is used as an index, so the letters must stay in the order of the enum's
    // values, and they must be those that ReadFallDirection knows. A locked fall to the right
    // becomes "DRL".
    constexpr std::string_view kLetters = "DRLU";

    if (direction == DropDirection::Down && !locked) {
        return "";
    }
    return fmt::format("D{}{}", kLetters.at(static_cast<int>(direction)), locked ? "L" : "");
}

std::string RailElementOf(const MapBoardData& board, BoardPosition cell) {
    const auto next = board.dicRailNextPosition.find(cell);
    if (next == board.dicRailNextPosition.end()) {
        return "";
    }

    const int picture = board.railImage[cell];
    // The picture is padded to two digits because the reader takes one from an element of exactly
    // eight characters: next cell 3,4 with picture 5 gives "RAIL3405". Picture 0 is left out.
    return fmt::format("RAIL{}{}{}", next->second.x, next->second.y,
                       picture > 0 ? fmt::format("{:02}", picture) : "");
}

/// ".2" for 2, and nothing for 0.
std::string LevelSuffixOf(int level) {
    return level > 0 ? fmt::format(".{}", level) : "";
}

} // namespace

std::string MapBoardData::GetBoardJsonFormat(GoalTarget goalTarget) const {
    std::vector<std::string> items;
    // Rows on the outside and columns on the inside give the order in which ReadCells counts its
    // items.
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            items.push_back(GetSlotInfoJsonFormat(x, y, goalTarget));
        }
    }
    return fmt::format("{}", fmt::join(items, ","));
}

std::string MapBoardData::GetSlotInfoJsonFormat(int x, int y, GoalTarget goalTarget) const {
    const BoardPosition cell(x, y);
    // This has to stay the first element, because the reader treats that one differently from all
    // that follow.
    std::string item = MainElementOf(*this, cell);
    const auto add = [&item](bool applies, std::string_view element) {
        // Helpers that return an empty text for "nothing to write" can be added unconditionally,
        // without leaving a stray colon.
        if (applies && !element.empty()) {
            item.append(":").append(element);
        }
    };

    if (slots[cell]) {
        const bool isSpecialGenerator = dicGeneratorSpecialDropBlock.contains(cell);
        const RescueGingerManSize figure = rescueGinerManSize[cell];

        // A cell with both kinds of generator is written as a special one only.
        add(isSpecialGenerator || dicGeneratorDropBlock.contains(cell), isSpecialGenerator ? "GS" : "G");
        add(true, FallElementOf(dropDirection[cell], dropLock[cell]));
        // The jail is written as a layer, which ReadLayerBlock puts back into the blocks without
        // touching the main element.
        add(blocks[cell] == IBlockType::ChocolateJail, "O1");
        add(figure != RescueGingerManSize::Null,
            fmt::format("RB{}{}", Utils::GetRescueGingerManSizeWidth(figure),
                        Utils::GetRescueGingerManSizeHeight(figure)));
    }

    // Floors and walls are written for a hole too, although the reader ignores them there.
    add(rockCandyTile[cell] > 0, fmt::format("B{}", rockCandyTile[cell]));
    add(jellyTile[cell], "J");
    add(milkTile[cell], "MK");

    if (slots[cell]) {
        if (goalTarget == GoalTarget::BringDown || goalTarget == GoalTarget::CollectCracker) {
            // Written for these two goals alone; with any other the marks are left out of the
            // text. A cell that is both generator and goal is written as a generator.
            add(bringDownGenerator[cell] || bringDownGoal[cell], bringDownGenerator[cell] ? "BDS" : "BDE");
        }
        add(true, RailElementOf(*this, cell));
        add(safeObsSlot[cell], "SAFE");
        add(tunnel[cell] > 0, fmt::format("TN{}", tunnel[cell]));
        // The ribbon needs two digits, since the reader takes places 3 and 4: ribbon 7 with knot 2
        // gives "RBN07.2".
        add(ribbon[cell] > 0, fmt::format("RBN{:02}{}", ribbon[cell], LevelSuffixOf(knot[cell])));
        add(yarn[cell], "YARN" + LevelSuffixOf(clothButton[cell]));
    }

    add(wallsH[cell], "WH");
    add(wallsV[cell], "WV");
    return item;
}

std::string MapBoardData::GetRoadJsonFormat() const {
    // Gates at 4,0 and 4,8 give "40:48". A gate at -1,-1 gives the four characters "-1-1", which
    // ReadGate skips by their length.
    return fmt::format("{}{}:{}{}", gateEnterX, gateEnterY, gateExitX, gateExitY);
}

std::string MapBoardData::GetGeneratorDropJsonFormat() const {
    return JoinRecordTexts(dicGeneratorDropBlock | std::views::values);
}

std::string MapBoardData::GetGeneratorSpecialDropJsonFormat() const {
    return JoinRecordTexts(dicGeneratorSpecialDropBlock | std::views::values);
}

std::string MapBoardData::GetDropBlockProbJsonFormat() const {
    return fmt::format("{}", fmt::join(dropBlockProb, ","));
}

std::string MapBoardData::GetMovingJsonFormat() const {
    return JoinRecordTexts(listMovingSlot);
}

std::string MapBoardData::GetRotaitonJsonFormat() const {
    return JoinRecordTexts(listRotationSlot);
}

std::string MapBoardData::GetMapParamJsonFormat() const {
    // Without a taught swap the field stays empty, and the reader then leaves the four coordinates
    // at their initial values.
    if (!HasTutorialCells()) {
        return "";
    }
    return fmt::format("Tutorial:{},{},{},{}", tutorial1X, tutorial1Y, tutorial2X, tutorial2Y);
}

} // namespace plum
