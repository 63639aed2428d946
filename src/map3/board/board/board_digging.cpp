/*
 * Moves the cells of a digging level one line at a time and keeps the board's data and the cell
 * table in step with them. ProcessDigMoveNextLine raises the line index and runs ProcessDigBoard,
 * which hands each grid point to ScrollCell. From there a cell either moves one step or leaves
 * through ProcessDigDestroySlot, and BuildEnteringCell fills the entering edge from the dig field.
 * The index must be raised before the scroll, and all slides share one duration and ease so that
 * the field moves as a whole.
 */
#include "map3/board/board/board_digging.h"

#include "core/sound/sound_sfx.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_generator.h"
#include "map3/board/level/map_data.h"
#include "map3/play/goals/special_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

/// Where a point of the board is after that many scrolls.
BoardPosition AfterScrolls(BoardPosition position, int scrolls) {
    // A negative count looks back against the scroll: with a step of (0, -1), the point (3, 0)
    // comes from (3, 1) and goes to (3, -1), which is off the grid.
    const BoardPosition step = MapData::Main().GetDiggingDirectionXYDelta();
    return {position.x + step.x * scrolls, position.y + step.y * scrolls};
}

void SlideWithScroll(const Slot& cell, BoardPosition to) {
    const SpecialGoals& scroll = cell.Board().game->Specials();
    cell.SlideTo(BoardManager::GetSlotLocalPosition(to.x, to.y), scroll.movingSlotTime,
                 scroll.movingSlotEase);
}

} // namespace

bool BoardDigging::IsDigBlock(int x, int y) const {
    return board.boardData->GetSlot(x, y) && IsDigKind(board.boardData->blocks(x, y));
}

int BoardDigging::SearchHighestDigBlock() const {
    const BoardPosition step = MapData::Main().GetDiggingDirectionXYDelta();
    const auto linesFromEntry = [](int coordinate, int way) {
        // Lines enter at 0 when the way is positive and at the far end when it is negative. The
        // axis that does not scroll adds 0. With a step of (0, 1), earth in rows 2 and 5 gives 5,
        // while earth in row 0 alone gives 0, the same as no earth.
        return way > 0 ? coordinate : way < 0 ? kGridSize - 1 - coordinate : 0;
    };

    int highest = 0;
    for (const auto [x, y] : kGridPositions) {
        if (IsDigBlock(x, y)) {
            highest = std::max(highest, linesFromEntry(x, step.x) + linesFromEntry(y, step.y));
        }
    }
    return highest;
}

bool BoardDigging::DigCheckLineDataIndexEnd() {
    const MapData& level = MapData::Main();
    const BoardPosition step = level.GetDiggingDirectionXYDelta();
    // The end is reached only past the size of the field: with a `heightDig` of 12, index 12 still
    // goes on and 13 stops.
    return (step.y != 0 && level.heightDig < level.currentLineDataIndex) ||
           (step.x != 0 && level.widthDig < level.currentLineDataIndex);
}

Routine BoardDigging::ProcessDigMoveNextLine() {
    // A direction that is none of the four moves nothing, and would never come to an end.
    if (MapData::Main().GetDiggingDirectionXYDelta() == BoardPosition()) {
        co_return;
    }

    // A scroll that is already running keeps a second call from starting another. The loop's own
    // scroll has finished by the time this is asked again.
    while (!IsProcessDigBoard()) {
        co_await NextFrame();
        ++MapData::Main().currentLineDataIndex;
        if (DigCheckLineDataIndexEnd()) {
            co_return;
        }

        scroll = board.StartRoutine(ProcessDigBoard());
        co_await scroll;
        // Asked only after a scroll, so the first line moves without this check.
        if (!board.game->Specials().CheckDiggingCondition()) {
            co_return;
        }
    }
}

Routine BoardDigging::ProcessDigBoard() {
    SoundSFX::Play(SFXIndex::DigLine);

    // From the leaving edge backwards, so that every cell moves to a place that is already free.
    const BoardPosition step = MapData::Main().GetDiggingDirectionXYDelta();
    for (const auto [x, y] : kGridPositions) {
        // The grid is walked in mirrored order on an axis whose step is positive, so that the
        // cells at the leaving edge are handled first.
        ScrollCell({step.x > 0 ? kGridSize - 1 - x : x, step.y > 0 ? kGridSize - 1 - y : y});
    }
    // MoveSlot leaves the links between cells out of date, so they are renewed once after all the
    // moves.
    board.RefreshNearSlots();

    co_await Seconds(board.game->Specials().movingSlotTime);
}

void BoardDigging::ScrollCell(BoardPosition position) {
    const BoardPosition target = AfterScrolls(position, 1);
    if (!IsOnGrid(target)) {
        board.StartRoutine(ProcessDigDestroySlot(position));
        return;
    }

    const SpecialGoals& pace = board.game->Specials();
    board.MoveSlot(position.x, position.y, target.x, target.y, pace.movingSlotTime, pace.movingSlotEase);
    // The cell of the entering edge has just moved on, so its place can be filled at once.
    if (MapData::Main().DigCheckLastLine(position.x, position.y)) {
        BuildEnteringCell(position);
    }
}

Routine BoardDigging::ProcessDigDestroySlot(BoardPosition position) {
    // Both cells are looked up before the wait, because the scroll changes what the table holds at
    // these places. They are held as references, as either may be gone afterwards.
    const Ref<Slot> leaving = board.GetSlot(position);
    const Ref<Slot> successor = board.GetSlot(AfterScrolls(position, -1));
    if (!leaving) {
        co_return;
    }

    MapBoardData& data = *board.boardData;
    // Table and data give up the place before the slide, so the cell is no longer found there
    // while it is still seen moving out.
    board.slots[position] = nullptr;
    data.slots[position] = false;
    data.chips[position] = 0;
    data.blocks[position] = IBlockType::None;
    data.tunnel[position] = 0;

    // Where chips are fed in at the leaving edge, the cell that moves up takes over the generator,
    // but only once it has arrived.
    const bool handsOnGenerator = leaving->generator && board.HasGeneratorAt(position);
    leaving->Retire();
    SlideWithScroll(*leaving, AfterScrolls(position, 1));
    co_await Seconds(board.game->Specials().movingSlotTime);

    if (handsOnGenerator && successor) {
        SlotGenerator::Switch(successor, true);
    }
    if (leaving) {
        BoardManager::DiscardCells(leaving->Owner());
    }
}

void BoardDigging::BuildEnteringCell(BoardPosition position) {
    const auto [x, y] = position;
    const BoardPosition source = MapData::Main().TransformXYConsiderCurrentLineDataIndex(x, y);
    const DigCell content = MapData::Main().GetDigCell(source);

    MapBoardData& data = *board.boardData;
    // CreateSlot reads these three from the board's data, so they are written before it is called.
    data.rockCandyTile[position] = content.rockCandyTile;
    data.dropDirection[position] = content.dropDirection;
    data.dropLock[position] = content.dropLock;
    data.chips[position] = MapBoardData::kNoChip;

    // The shade follows the place in the dig field and not on the board, so the chessboard pattern
    // goes on unbroken: (3, 12) gives 1 and (3, 13) gives 0, whatever row they enter at.
    Slot* cell = board.CreateSlot(position, false, (source.x + source.y) % 2);
    cell->Initialize();
    const BoardPosition outside = AfterScrolls(position, -1);
    // CreateSlot has put the cell at its final place. It is set back one step beyond the edge, so
    // that it slides in with the rest.
    cell->Owner()->position = BoardManager::GetSlotLocalPosition(outside.x, outside.y);
    SlideWithScroll(*cell, position);

    board.CompatibleCreateBlock(x, y, content.block);
    // A jail always has a chip inside. The colour is random, whatever the field says.
    const bool isEmptyCover =
        IsBlockTypeIncludingChip(content.block) && content.chip == MapBoardData::kNoChip;
    if (isEmptyCover || MapBoardData::StartsWithChip(content.chip, content.block)) {
        board.spawner.GetNewSimpleChip(x, y);
    }
    if (content.powerUp != Powerup::None) {
        board.spawner.AddPowerup(x, y, content.powerUp);
    }
}

} // namespace plum
