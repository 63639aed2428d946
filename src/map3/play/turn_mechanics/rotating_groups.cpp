#include "core/sound/sound_sfx.h"
#include "engine/tween/tween.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_generator.h"
#include "map3/board/chips/chip.h"
#include "map3/play/goals/special_goals.h"
#include "map3/play/turn_mechanics/board_motion.h"
#include "map3/play/turn_mechanics/turn_mechanics.h"

namespace plum {

namespace {

constexpr float RoationBoardAnimationDuration = 0.5f;
/// The square lifts off the board before it turns, and settles afterwards.
constexpr float kSquareLiftScale = 1.2f;
constexpr float kSquareLiftSeconds = 0.24f;
constexpr float kSquareSettleDelay = 0.1f;
constexpr float kSquareRestSeconds = 0.2f;

BoardPosition TurnedPosition(const MapDataRotationSlot& group, BoardPosition position) {
    const CellArea square = group.Area();
    const int u = position.x - square.left;
    const int v = position.y - square.Bottom();

    return group.isClockwork ? BoardPosition(square.left + v, square.top - u)
                             : BoardPosition(square.Right() - v, square.Bottom() + u);
}

/// The objects in a cell that stay upright while it turns.
std::vector<SceneObject*> UprightObjects(const Slot& cell) {
    std::vector<SceneObject*> objects;
    if (const Chip* chip = cell.GetChip()) {
        objects.push_back(chip->Owner());
    }
    if (const BlockInterface* block = cell.GetBlock()) {
        objects.push_back(block->Owner());
    }
    return objects;
}

/// Drawn above the rest of the board.
SceneObject* MakeRotationPivot(const BoardManager& board, const MapDataRotationSlot& group) {
    const float toCorner = group.isGrid ? BoardManager::slotoffset / 2 : 0;

    SceneObject* pivot = SceneObject::Create("rotation_center", board.slotGroup);
    pivot->position =
        BoardManager::GetSlotLocalPosition(group.centerX, group.centerY) - Vec3(toCorner, toCorner, 0);
    pivot->ownLayer = LayerNamed(GameMain::kEffectLayer);
    return pivot;
}

/// Turns the square in the board's data, and takes its cells out of the cell table, so that nothing matches
/// or falls there meanwhile. Returns the cells, which already know their new places.
std::vector<Ref<Slot>> LiftTurningCells(BoardManager& board, const MapDataRotationSlot& group) {
    MapBoardData& data = *board.boardData;
    const CellGrid<int> chips = data.chips;
    const CellGrid<IBlockType> blocks = data.blocks;

    std::vector<Ref<Slot>> cells;
    for (const BoardPosition from : group.Area().Positions()) {
        const BoardPosition to = TurnedPosition(group, from);
        Slot* cell = std::exchange(board.slots[from], nullptr);

        data.slots[to] = cell != nullptr;
        data.chips[to] = chips[from];
        data.blocks[to] = blocks[from];
        if (cell) {
            cell->x = to.x;
            cell->y = to.y;
            cells.emplace_back(cell);
        }
    }
    return cells;
}

void SettleTurnedCell(BoardManager& board, Slot& cell) {
    const MapBoardData& data = *board.boardData;
    const BoardPosition position = cell.Position();
    board.slots[position] = &cell;

    // Generators stay where they are, and do not turn with the cells.
    SlotGenerator::Switch(&cell, data.dicGeneratorDropBlock.contains(position) ||
                                     data.dicGeneratorSpecialDropBlock.contains(position));

    cell.Owner()->SetParent(board.slotGroup, false);
    cell.Owner()->position = BoardManager::GetSlotLocalPosition(position.x, position.y);
    for (SceneObject* object : UprightObjects(cell)) {
        object->SetLocalPosition(Rotated(object->position, -object->rotation));
        object->rotation = 0;
    }
}

/// Another group that overlaps this one has lifted some of its cells.
bool SharesTurningCells(const BoardManager& board, const MapDataRotationSlot& group) {
    return std::ranges::any_of(group.Area().Positions(), [&board](BoardPosition position) {
        return board.boardData->slots[position] && !board.slots[position];
    });
}

} // namespace

Routine TurnMechanics::DoRotationBoard(bool firstMove) {
    const std::shared_ptr<MapBoardData> data = game.board->boardData;
    if (data->listRotationSlot.empty()) {
        co_return;
    }

    co_await game.WaitForRest();
    for (MapDataRotationSlot& group : data->listRotationSlot) {
        if (!game.isGameResult && (firstMove || group.IsTriggerOnGamePlay())) {
            game.StartRoutine(DoRotationBoardEachBoard(&group));
        }
    }
    co_await game.WaitForRest();
}

Routine TurnMechanics::DoRotationBoardEachBoard(MapDataRotationSlot* group) {
    BoardManager& board = *game.board;
    if (SharesTurningCells(board, *group)) {
        co_return;
    }

    const BoardMotion motion(game, BoardMotion::Drops::Free);
    const float angle = group->isClockwork ? -90.0f : 90.0f;
    const Ref<SceneObject> pivot = MakeRotationPivot(board, *group);
    const std::vector<Ref<Slot>> cells = LiftTurningCells(board, *group);

    for (const Slot* cell : cells) {
        cell->Owner()->SetParent(pivot, false);
        cell->Owner()->position -= pivot->position;
        for (SceneObject* object : UprightObjects(*cell)) {
            TweenRotate(object, -angle, RoationBoardAnimationDuration).SetDelay(kSquareLiftSeconds);
            // A pastry bag does not stand in the middle of its cell.
            TweenLocalMove(object, Rotated(object->position, -angle), RoationBoardAnimationDuration)
                .SetDelay(kSquareLiftSeconds);
        }
    }
    SoundSFX::PlayCap(SFXIndex::GameBoardRotate);
    board.outline.FadeBoardOutline(false);

    const Tween turn = Sequence(pivot);
    turn.Append(TweenScale(pivot, kSquareLiftScale, kSquareLiftSeconds).SetEase(Ease::OutBack))
        .Append(TweenRotate(pivot, angle, RoationBoardAnimationDuration))
        .AppendInterval(kSquareSettleDelay)
        .Append(TweenScale(pivot, 1, kSquareLiftSeconds));
    co_await turn.Finished();

    for (Slot* cell : cells) {
        SettleTurnedCell(board, *cell);
    }
    pivot->Destroy();

    board.outline.DrawBoardOutline();
    board.outline.FadeBoardOutline(true);
    board.outline.DrawGroupOutlineEffect(*group);
    board.RefreshNearSlots();
    game.Specials().CheckAllRescueGingerMen();

    co_await Seconds(kSquareRestSeconds);
    group->MoveEndGamePlay();
}

} // namespace plum
