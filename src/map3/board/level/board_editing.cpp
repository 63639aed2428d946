// Changes to a board that is not being played.

#include "map3/board/level/board_tokens.h"
#include "map3/board/level/map_board_data.h"

#include <algorithm>

namespace plum {

namespace {

/// The value of `chips` for a kind of chip; nothing for a kind that a board cannot start with.
std::optional<int> StartValueOfChip(ChipType chipType, int color) {
    switch (chipType) {
    case ChipType::SimpleChip:
    case ChipType::SimpleBomb:
    case ChipType::HBomb:
    case ChipType::VBomb: return color;
    // These kinds ignore `color`: the cell gets the value of a random chip, and SetChip stores the
    // power-up for the kind beside it.
    case ChipType::None:
    case ChipType::RainbowBomb:
    case ChipType::CandyChip:
    case ChipType::BringDown:
    case ChipType::ChamelonChip:
    case ChipType::OreoCracker: return MapBoardData::kRandomChip;
    case ChipType::Empty: return MapBoardData::kNoChip;
    default: return std::nullopt;
    }
}

auto HasCenter(int x, int y) {
    return [x, y](const MapDataRotationSlot& group) { return group.centerX == x && group.centerY == y; };
}

} // namespace

void MapBoardData::SetChip(int x, int y, ChipType chipType, int color) {
    // Chip and power-up are written together, so that no power-up of the former chip stays behind.
    // A kind without a start value leaves both as they were.
    if (const std::optional<int> value = StartValueOfChip(chipType, color)) {
        chips(x, y) = *value;
        powerUps(x, y) = ChipTypeToPowerup(chipType);
    }
    // A block that holds no chip would hide the new one, since the text writer puts such a block
    // in the chip's place. A block that includes a chip stays.
    if (!IsBlockTypeIncludingChip(blocks(x, y))) {
        blocks(x, y) = IBlockType::None;
    }
}

void MapBoardData::SetBlock(int x, int y, IBlockType kind) {
    blocks(x, y) = kind;
}

void MapBoardData::SetRailNextPosition(int x, int y, int nextX, int nextY) {
    // The flag and the next position belong together: the text writer looks for the position
    // alone.
    rail(x, y) = true;
    dicRailNextPosition[{x, y}] = {nextX, nextY};
}

void MapBoardData::RemoveRail(int x, int y) {
    rail(x, y) = false;
    // SetRailNextPosition does not touch the picture, so a rail laid here later would inherit the
    // old one.
    railImage(x, y) = 0;
    dicRailNextPosition.erase({x, y});
}

void MapBoardData::SetRescueBear(int x, int y, int bearWidth, int bearHeight) {
    rescueGinerManSize(x, y) = Utils::GetRescueGingerManSize(bearWidth, bearHeight);
}

void MapBoardData::RemoveRescueBear(int x, int y) {
    rescueGinerManSize(x, y) = RescueGingerManSize::Null;
}

MapDataGeneratorDrop& MapBoardData::AddGeneratorDropList(BoardPosition cell) {
    // An existing list is kept and returned with its entries, so a second call for a cell does no
    // harm to the first.
    return dicGeneratorDropBlock.try_emplace(cell, cell.x, cell.y).first->second;
}

void MapBoardData::RemoveGeneratorDropList(BoardPosition cell) {
    dicGeneratorDropBlock.erase(cell);
}

void MapBoardData::SetGeneratorDropBlock(BoardPosition cell, int index, std::string_view token) {
    // Adds the generator if the cell has none. `at` throws for an index past the end of the list.
    AddGeneratorDropList(cell).dropBlocks.at(index) = MapDataDropBlock::FromToken(token);
}

MapDataGeneratorSpecialDrop& MapBoardData::AddGeneratorSpecialDropList(BoardPosition cell) {
    return dicGeneratorSpecialDropBlock.try_emplace(cell, cell.x, cell.y).first->second;
}

void MapBoardData::RemoveGeneratorSpecialDropList(BoardPosition cell) {
    dicGeneratorSpecialDropBlock.erase(cell);
}

void MapBoardData::SetGeneratorSpecialDropBlock(BoardPosition cell, int index, std::string_view token,
                                                int weight) {
    AddGeneratorSpecialDropList(cell).dropBlocks.at(index) = {MapDataDropBlock::FromToken(token), weight};
}

void MapBoardData::AddRotationSlot(bool isGrid, int centerX, int centerY, int size, bool isClockwork) {
    // The centre identifies a group: a second one on the same centre is ignored, even with another
    // size or direction.
    if (std::ranges::none_of(listRotationSlot, HasCenter(centerX, centerY))) {
        listRotationSlot.emplace_back(isGrid, centerX, centerY, size, isClockwork);
    }
}

void MapBoardData::RemoveRotationSlot(int centerX, int centerY) {
    std::erase_if(listRotationSlot, HasCenter(centerX, centerY));
}

void MapBoardData::RemoveMovingSlot(int startX, int startY) {
    // A moving group is identified by its start position alone, so every group that starts there
    // goes.
    std::erase_if(listMovingSlot, [startX, startY](const MapDataMovingSlot& group) {
        return group.startX == startX && group.startY == startY;
    });
}

} // namespace plum
