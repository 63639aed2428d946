/*
 * Handles goals that depend on the state of several cells. A trapped figure is taken from the
 * board once its whole area is uncovered, reserved at once, and handed to MapGoals after a short
 * cheer, which flies and counts it. Number chocolates are opened by their order, and the digging
 * check decides whether to scroll and leaves the time and ease of that move in two public fields.
 */
#include "map3/play/goals/special_goals.h"

#include "core/sound/audio.h"
#include "engine/effects/animator.h"
#include "map3/board/blocks/waiting_blocks.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

constexpr float kFigureCheerSeconds = 1;
constexpr float kFigureFlightDelay = 0.1f;

/// The board scrolls while the earth reaches no farther than this from the entering edge.
constexpr int kLastDigLineThatScrolls = 2;
/// Of a cell's usual move, for the lines before that last one.
constexpr float kQuickScrollShare = 0.3f;

bool CoversFigure(const Slot* cell) {
    if (!cell) {
        return false;
    }

    const IBlockType kind = cell->block ? cell->block->blockType : IBlockType::None;
    return IsBlockTypeIncludingChip(kind) || IsSpriteDrink(kind) || cell->IsExistRockCandy();
}

} // namespace

SpecialGoals::SpecialGoals(GameMain& owner) : movingSlotTime(BoardManager::MOVING_SLOT_TIME), game(owner) {}

void SpecialGoals::CheckRescueGingerMan(int x, int y) {
    BoardManager& board = *game.board;
    const MapBoardData& data = *board.boardData;

    const RescueGingerManSize size = data.rescueGinerManSize.Get(x, y);
    if (size == RescueGingerManSize::Null) {
        return;
    }

    // Each cell stores its offset within the figure, so any of them leads to the same corner: cell
    // (4, 3) with offset (1, 2) gives (3, 5). Figures are stored under that corner.
    const BoardPosition corner(x - data.rescueGingerManSubPosX(x, y), y + data.rescueGingerManSubPosY(x, y));
    const CellArea area{corner.x, corner.y, Utils::GetRescueGingerManSizeWidth(size),
                        Utils::GetRescueGingerManSizeHeight(size)};
    const auto isCovered = [&board](BoardPosition position) { return CoversFigure(board.GetSlot(position)); };
    // A missing cell inside the area covers nothing, but a missing corner cell keeps the figure
    // trapped.
    if (!board.GetSlot(corner) || std::ranges::any_of(area.Positions(), isCovered)) {
        return;
    }

    // Taking the figure out of the map frees it only once, though the sweep over all cells comes
    // past each of its cells.
    if (const auto figure = board.ObjRescueGingerMan.extract(corner)) {
        game.StartRoutine(AnimateRescueGingerManObject(figure.mapped(), size));
    }
}

void SpecialGoals::CheckAllRescueGingerMen() {
    if (game.Goals().Remaining(CollectBlockType::RescueGingerMan) > 0) {
        for (const auto [x, y] : kGridPositions) {
            CheckRescueGingerMan(x, y);
        }
    }
}

Routine SpecialGoals::AnimateRescueGingerManObject(Ref<SceneObject> figure, RescueGingerManSize size) {
    if (!figure) {
        co_return;
    }

    // Reserved before the cheer, so the goal counts as taken from the board during that second. A
    // missing figure has returned above and reserves nothing.
    game.Goals().PrevThrowCollectItem(CollectBlockType::RescueGingerMan);
    figure->SetParent(game.flights);
    if (auto* animator = figure->GetComponentInChildren<Animator>()) {
        // A figure 2 wide and 1 high is lying; a square one is not.
        const bool isLying =
            Utils::GetRescueGingerManSizeHeight(size) < Utils::GetRescueGingerManSizeWidth(size);
        animator->Play(isLying ? "Rotation" : "NoRotation");
    }
    AudioManager::Play_SFX(AudioClipId::CollectLamp);
    co_await Seconds(kFigureCheerSeconds);

    // There is no pool, so the figure is destroyed on arrival.
    game.Goals().ThrowCollectItem(figure, CollectBlockType::RescueGingerMan, kFigureFlightDelay, nullptr);
}

void SpecialGoals::ActiveNumberChocolate(int inOrder) {
    // Loops over a copy, so a chocolate that leaves the board's list while opening cannot disturb
    // the loop.
    const auto chocolates = game.board->listNumberChocolate;
    for (NumberChocolateBlock* chocolate : chocolates) {
        if (chocolate) {
            chocolate->ActiveNumberChocolate(inOrder);
        }
    }
}

bool SpecialGoals::CheckDiggingCondition() {
    const int highest = game.board->digging.SearchHighestDigBlock();

    // While lines are left, a highest row of 1 scrolls evenly in 0.3 of the usual time, 2 scrolls
    // in the full time with a bounce, and 3 does not scroll. Time and ease are set even when the
    // answer is no.
    const bool moreLinesFollow = highest < kLastDigLineThatScrolls;
    movingSlotEase = moreLinesFollow ? Ease::Linear : Ease::OutBounce;
    movingSlotTime = BoardManager::MOVING_SLOT_TIME * (moreLinesFollow ? kQuickScrollShare : 1);

    return highest <= kLastDigLineThatScrolls && !BoardDigging::DigCheckLineDataIndexEnd();
}

} // namespace plum
