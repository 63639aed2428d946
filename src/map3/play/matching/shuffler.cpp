#include "map3/play/matching/shuffler.h"

#include "engine/base/random.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/board/input/animation_assistant.h"
#include "map3/play/effects/spawn_types.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/board_search.h"
#include "map3/play/matching/map_hints.h"
#include "map3/play/results/level_results.h"

#include <cmath>

namespace plum {

namespace {

constexpr int kMostShufflePasses = 1001;
constexpr float kShuffleDelay = 0.2f;
constexpr float kShuffleFlightSeconds = 1.0f / 3;
constexpr float kBoosterArcSeconds = 1;
constexpr float kBoosterReturnSeconds = 0.5f;

/// A chip that a shuffle moves, with places in the space of the cell group, whose origin is the board's
/// middle.
struct ShuffledChip {
    Ref<Chip> chip;
    Vec2 home{0};
    Vec2 start{0};
};

std::vector<ShuffledChip> FindShuffledChips(const BoardManager& board) {
    std::vector<ShuffledChip> chips;
    for (const Slot* cell : board.AllSlots()) {
        if (cell->HoldsPlainChip() && !cell->block) {
            const Vec2 home = cell->Owner()->position;
            chips.push_back({cell->GetChip(), home, home + Vec2(cell->GetChip()->Owner()->position)});
        }
    }
    return chips;
}

/// Where a chip is on its way, while `progress` runs from 0 to 1.
using ShufflePath = Vec2 (*)(const ShuffledChip& chip, float progress);

Vec2 PathToMiddle(const ShuffledChip& chip, float progress) {
    return chip.home * (1 - progress);
}

Vec2 PathHome(const ShuffledChip& chip, float progress) {
    return chip.home * progress;
}

/// Half a circle about the point halfway to the middle. That point lies a little to one side, which makes the
/// upper and the lower half of the board swing opposite ways.
Vec2 ArcToMiddle(const ShuffledChip& chip, float progress) {
    const Vec2 center = chip.start / 2.0f + Vec2(chip.start.y < 0 ? 1 : -1, 0);
    const Vec2 from = chip.start - center;
    const Vec2 to = -center;

    const float turn = std::atan2(from.x * to.y - from.y * to.x, glm::dot(from, to));
    const float angle = std::atan2(from.y, from.x) + turn * progress;
    const float radius = Lerp(glm::length(from), glm::length(to), progress);
    return center + radius * Vec2(std::cos(angle), std::sin(angle));
}

Routine MoveShuffledChips(const BoardManager* board, ShufflePath path, float seconds) {
    const std::vector<ShuffledChip> chips = FindShuffledChips(*board);

    for (float progress = 0; progress < 1;) {
        progress = std::min(progress + kTickSeconds / seconds, 1.0f);
        for (const ShuffledChip& each : chips) {
            if (each.chip) {
                each.chip->Owner()->SetLocalPosition(path(each, progress) - each.home);
            }
        }
        co_await NextFrame();
    }
}

/// One pass over the board, in which each plain chip trades places with an earlier one.
void ExchangePlainChips(const BoardManager& board) {
    const std::vector<Slot*> cells = board.AllSlots();

    for (int index = 0; index < std::ssize(cells); ++index) {
        const Slot* other = cells[RulesRandom().Range(0, index - 1)];
        if (cells[index]->HoldsPlainChip() && other->HoldsPlainChip()) {
            AnimationAssistant::SwapTwoItemNow(cells[index]->GetChip(), other->GetChip());
        }
    }
}

} // namespace

bool Shuffler::IsReady() const {
    return game.isPlaying && game.CanIShuffle();
}

/// False when no pass has left a move and no ready match.
bool Shuffler::Rearrange() {
    BoardManager& board = *game.board;

    for (int pass = 0; pass < kMostShufflePasses; ++pass) {
        game.EventCounter();
        ExchangePlainChips(board);
        if (!FindBestSolution(board) && !FindMoves(board).empty()) {
            return true;
        }
    }
    return false;
}

Routine Shuffler::Shuffle(bool force) {
    BoardManager& board = *game.board;

    if (IsReady()) {
        co_await Seconds(kShuffleDelay);
    }
    if (!IsReady() || game.isGameResult || (!force && !FindMoves(board).empty()) || IsCanMixMoves(board)) {
        co_return;
    }

    game.isPlaying = false;
    co_await game.ShowTextEffect(SpawnStringEffectType::TextEffectShuffle);
    co_await MoveShuffledChips(game.board, PathToMiddle, kShuffleFlightSeconds);

    if (!Rearrange()) {
        game.Results().ResultGameLose(GameFailResultReason::ShuffleLimit);
        co_return;
    }

    co_await MoveShuffledChips(game.board, PathHome, kShuffleFlightSeconds);
    game.isPlaying = true;
    ++shuffleOccurredCount;
}

Routine Shuffler::ShuffleBooster() {
    if (IsReady()) {
        co_await Seconds(kShuffleDelay);
    }
    if (!IsReady() || game.isGameResult) {
        co_return;
    }

    game.isPlaying = false;
    // Without a result the chips fall to their cells, and the automatic shuffle's check follows.
    if (Rearrange()) {
        co_await NextFrame();
        co_await MoveShuffledChips(game.board, ArcToMiddle, kBoosterArcSeconds);
        co_await MoveShuffledChips(game.board, PathHome, kBoosterReturnSeconds);
    }
    game.isPlaying = true;
    game.Hints().SetBestMovesNull();
}

} // namespace plum
