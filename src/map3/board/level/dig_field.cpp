// The dig field of a digging level: its boards after the first, joined in the order in which they scroll in.

#include "map3/board/level/map_data.h"

namespace plum {

BoardPosition MapData::GetDiggingDirectionXYDelta() const {
    switch (diggingScrollDirection) {
    case 1: return {0, 1};
    case 2: return {0, -1};
    case 3: return {1, 0};
    case 4: return {-1, 0};
    default: return {0, 0};
    }
}

void MapData::SetWidthDigAndHeightDig() {
    const BoardPosition step = GetDiggingDirectionXYDelta();
    // The first board is the visible one and not part of the field, so three boards give a length
    // of 18.
    const int length = kGridSize * (SubMapCount() - 1);

    if (step == BoardPosition()) {
        widthDig = heightDig = 0;
    } else {
        widthDig = step.x != 0 ? length : kGridSize;
        heightDig = step.y != 0 ? length : kGridSize;
    }
}

void MapData::InitForDiggingMode() {
    // The sizes must be set first, as they determine both the number of cells and the index of
    // each. Without a scroll direction they are 0, and the function stops at the empty field.
    SetWidthDigAndHeightDig();
    digCells.assign(static_cast<size_t>(widthDig) * heightDig, {});
    if (digCells.empty()) {
        return;
    }

    const BoardPosition step = GetDiggingDirectionXYDelta();
    for (int index = 1; index < SubMapCount(); ++index) {
        // A field that moves up or to the right is used from its far end.
        const int place = step.x + step.y > 0 ? SubMapCount() - 1 - index : index - 1;
        // With four boards scrolling up, board 1 gets place 2 and fills rows 18 to 26, while board
        // 3 gets place 0. Scrolling down, board 1 gets place 0.
        const BoardPosition corner(step.x != 0 ? place * kGridSize : 0, step.y != 0 ? place * kGridSize : 0);
        const MapBoardData& board = *listBoardData[index];

        for (const BoardPosition cell : kGridPositions) {
            // Cells are stored column by column with `heightDig` as the stride; GetDigCell must
            // use the same formula.
            digCells[(corner.x + cell.x) * heightDig + corner.y + cell.y] = {
                .block = board.slots[cell] ? board.blocks[cell] : IBlockType::DiggingBlank,
                .chip = board.chips[cell],
                .powerUp = board.powerUps[cell],
                .tunnel = board.tunnel[cell],
                .dropDirection = board.dropDirection[cell],
                .dropLock = board.dropLock[cell],
                .rockCandyTile = board.rockCandyTile[cell],
                .param1 = board.param1[cell],
                .param2 = board.param2[cell]};
        }
    }
}

bool MapData::DigCheckLastLine(int x, int y) const {
    const BoardPosition step = GetDiggingDirectionXYDelta();
    // True for the edge row or column whose predecessor against the scroll direction is off the
    // grid: row 0 when scrolling up. Without a direction both points are the same, so it is never
    // true.
    return IsOnGrid(x, y) && !IsOnGrid(x - step.x, y - step.y);
}

BoardPosition MapData::TransformXYConsiderCurrentLineDataIndex(int x, int y) const {
    switch (diggingScrollDirection) {
    // The line index counts from 1 and replaces the coordinate along the scroll. In a field 18
    // high, index 1 gives row 17 when scrolling up and row 0 when scrolling down.
    case 1: return {x, heightDig - currentLineDataIndex};
    case 2: return {x, currentLineDataIndex - 1};
    case 3: return {widthDig - currentLineDataIndex, y};
    case 4: return {currentLineDataIndex - 1, y};
    default: return {x, y};
    }
}

DigCell MapData::GetDigCell(BoardPosition point) const {
    // The column and the row are checked separately, because a row beyond `heightDig` could
    // otherwise land on a cell of the next column.
    if (point.x < 0 || point.x >= widthDig || point.y < 0 || point.y >= heightDig) {
        return {};
    }
    return digCells.at(point.x * heightDig + point.y);
}

} // namespace plum
