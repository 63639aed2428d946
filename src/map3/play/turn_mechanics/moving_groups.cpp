#include "core/sound/sound_sfx.h"
#include "map3/board/board/board_manager.h"
#include "map3/play/goals/special_goals.h"
#include "map3/play/turn_mechanics/board_motion.h"
#include "map3/play/turn_mechanics/turn_mechanics.h"

namespace plum {

namespace {

struct FromToCoordinate {
    BoardPosition from;
    BoardPosition to;
};

/// The moves of a group's cells, the leading edge first, so that none lands on a cell that has not yet left.
std::vector<FromToCoordinate> GetMovingPathEachSlot(const MapDataMovingSlot& group) {
    const CellArea from = group.Area();
    const CellArea to = group.isMoveReverse ? group.StartArea() : group.TargetArea();

    std::vector<FromToCoordinate> path;
    for (int column = 0; column < group.width; ++column) {
        for (int row = 0; row < group.height; ++row) {
            const int x = to.left > from.left ? from.Right() - column : from.left + column;
            const int y = to.top < from.top ? from.Bottom() + row : from.top - row;
            path.push_back({{x, y}, {x + to.left - from.left, y + to.top - from.top}});
        }
    }
    return path;
}

/// Unless the table has an entry at the target already.
template <class Table>
void MoveGeneratorEntry(Table& table, FromToCoordinate move) {
    if (table.contains(move.from) && !table.contains(move.to)) {
        auto entry = table.extract(move.from);
        entry.key() = move.to;
        table.insert(std::move(entry));
    }
}

void MoveGeneratorTables(BoardManager& board, FromToCoordinate move) {
    if (std::exchange(board.bringDownGenerator[move.from], false)) {
        board.bringDownGenerator[move.to] = true;
    }
    MoveGeneratorEntry(board.dicGeneratorDrop, move);
    MoveGeneratorEntry(board.dicGeneratorSpecialDrop, move);
}

/// One slide of all the groups that are due.
class GroupSlide {
public:
    /// Enters the cells at their new places, and starts them on their way.
    void Start(BoardManager& board, MapDataMovingSlot& group) {
        SoundSFX::Play(SFXIndex::GameBoardMove);
        groups.push_back(&group);

        for (const FromToCoordinate move : GetMovingPathEachSlot(group)) {
            if (board.GetSlot(move.from)) {
                moves.push_back(move);
                seconds =
                    std::max(seconds, board.MoveSlot(move.from.x, move.from.y, move.to.x, move.to.y,
                                                     GameMain::waitingTimeMovingBoardByOne, Ease::OutQuad));
            }
        }
    }

    /// Brings frames, generators and neighbours up to date.
    void Finish(BoardManager& board) const {
        board.outline.DrawBoardOutline();
        board.outline.FadeBoardOutline(true);
        for (MapDataMovingSlot* group : groups) {
            group->MoveEndGamePlay();
            board.outline.DrawGroupOutlineEffect(*group);
        }

        for (const FromToCoordinate move : moves) {
            MoveGeneratorTables(board, move);
        }
        board.RefreshNearSlots();
    }

    bool MovesAnyCell() const { return !moves.empty(); }

    /// Of the longest move.
    float Duration() const { return seconds; }

private:
    std::vector<MapDataMovingSlot*> groups;
    std::vector<FromToCoordinate> moves;
    float seconds = 0;
};

} // namespace

Routine TurnMechanics::DoMoveBoard(bool firstMove) {
    BoardManager& board = *game.board;
    if (board.boardData->listMovingSlot.empty()) {
        co_return;
    }

    co_await game.WaitForRest();
    if (game.isGameResult) {
        co_return;
    }

    {
        const BoardMotion motion(game, BoardMotion::Drops::Locked);
        GroupSlide slide;
        for (MapDataMovingSlot& group : board.boardData->listMovingSlot) {
            if (firstMove || group.IsTriggerOnGamePlay()) {
                slide.Start(board, group);
            }
        }

        if (slide.MovesAnyCell()) {
            board.outline.OffBoardOutline();
            co_await Seconds(slide.Duration());
            slide.Finish(board);
            game.Specials().CheckAllRescueGingerMen();
        }
    }
    co_await game.WaitForRest();
}

} // namespace plum
