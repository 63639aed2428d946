#include "map3/play/matching/match_resolver.h"

#include "ads/tracking/play_counters.h"
#include "core/sound/sound_sfx.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/score.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/board_search.h"

namespace plum {

namespace {

constexpr int kChipsForSpecial = 4;
/// Between the goal flights of one match.
constexpr float kCollectDelayStep = 0.15f;
/// `Combo_10` serves for every later combo too.
constexpr int kLastComboSound = 9;

/// The special chip that a match of four or more earns, and where that is noted.
struct MatchReward {
    CollectBlockType goal;
    ScoreType score;
    int AppEventTempBox::* counter;
};

MatchReward RewardFor(const Solution& match) {
    if (match.count == kChipsForSpecial) {
        // A line bomb lies across the line that made it.
        return {match.v ? CollectBlockType::MakeHBomb : CollectBlockType::MakeVBomb, ScoreType::MakeItem4x1,
                &AppEventTempBox::howManyMakeBlock4x1};
    }

    const bool hasLineOfFive = match.negH + match.posH >= 4 || match.negV + match.posV >= 4;
    if (hasLineOfFive) {
        return {CollectBlockType::MakeRainbowChip, ScoreType::MakeItem5x1,
                &AppEventTempBox::howManyMakeBlock5x1};
    }
    return {CollectBlockType::MakeSimpleBomb, ScoreType::MakeItem3x3, &AppEventTempBox::howManyMakeBlock3x3};
}

void SpawnReward(const ChipSpawner& spawner, CollectBlockType reward, BoardPosition at, int color) {
    switch (reward) {
    case CollectBlockType::MakeHBomb: spawner.GetNewColorHBomb(at.x, at.y, color, true); break;
    case CollectBlockType::MakeVBomb: spawner.GetNewColorVBomb(at.x, at.y, color, true); break;
    case CollectBlockType::MakeSimpleBomb: spawner.GetNewBomb(at.x, at.y, color, true); break;
    default: spawner.GetNewRainbowBomb(at.x, at.y, true); break;
    }
}

bool ContinuesLine(const Slot* cell, int color) {
    const Chip* chip = cell && cell->canBeCrush ? cell->GetChip() : nullptr;
    return chip && chip->id == color && chip->IsMatchable();
}

/// To the right, to the left, upwards, downwards, and last the analysed cell. None if that no longer matches.
std::vector<Slot*> GatherMatchedCells(const BoardManager& board, const Solution& match) {
    Slot* origin = board.GetSlot(match.x, match.y);
    if (!ContinuesLine(origin, match.color)) {
        return {};
    }

    std::vector<Slot*> cells;
    for (const Side side : {Side::Right, Side::Left, Side::Top, Side::Bottom}) {
        const bool isLine = Utils::SideOffsetX(side) != 0 ? match.h : match.v;
        BoardPosition next = origin->Position().Step(side);
        for (; isLine && ContinuesLine(board.GetSlot(next), match.color); next = next.Step(side)) {
            cells.push_back(board.GetSlot(next));
        }
    }
    cells.push_back(origin);
    return cells;
}

} // namespace

struct MatchResolver::Match {
    Solution solution;
    /// From the upper left to the lower right.
    std::vector<Slot*> cells;
    /// Where a special chip would be made: the cell of the chip that was swapped last.
    Slot* specialCell = nullptr;
    /// What hits each of its cells.
    CellCrush crush;
};

Routine MatchResolver::FindingSolutionsRoutine() {
    BoardManager& board = *game.board;

    while (true) {
        if ((game.isPlaying || game.isBonusTime) && board.slotGroup) {
            if (const std::optional<Solution> best = FindBestSolution(board)) {
                MatchSolution(*best);
            }
        }
        co_await NextFrame();
    }
}

void MatchResolver::MatchSolution(const Solution& solution) {
    BoardManager& board = *game.board;

    game.EventCounter();
    std::vector<Slot*> cells = GatherMatchedCells(board, solution);
    if (cells.empty()) {
        return;
    }

    Slot* specialCell =
        std::ranges::max(cells, {}, [](const Slot* cell) { return cell->GetChip()->movementID; });
    const bool paintsJelly =
        MapData::Main().target == GoalTarget::Jelly && std::ranges::any_of(cells, &Slot::IsPaintedJelly);
    std::ranges::stable_sort(cells, {}, [](const Slot* cell) { return cell->x - cell->y; });

    const Match match{solution,
                      std::move(cells),
                      specialCell,
                      {.radius = true, .fromCrushId = solution.color, .doPaintJelly = paintsJelly}};
    SetCollectDelays(match);

    if (solution.count >= kChipsForSpecial) {
        IncCombo();
        MakeSpecialChip(match);
        return;
    }

    for (const Slot* cell : match.cells) {
        board.SlotCrush(cell->x, cell->y, match.crush);
    }
    IncCombo();
}

void MatchResolver::SetCollectDelays(const Match& match) const {
    if (!game.Goals().IdNeedCollected(match.solution.color)) {
        return;
    }

    for (size_t index = 0; index < match.cells.size(); ++index) {
        const Slot* cell = match.cells[index];
        const bool waitsForOthers = match.solution.count >= kChipsForSpecial && cell == match.specialCell;
        cell->GetChip()->collectDelayTime =
            static_cast<float>(index) * kCollectDelayStep + (waitsForOthers ? Chip::combineBombDuration : 0);
    }
}

void MatchResolver::MakeSpecialChip(const Match& match) {
    BoardManager& board = *game.board;
    const MatchReward reward = RewardFor(match.solution);
    const BoardPosition at = match.specialCell->Position();
    const bool isMadeBySwap = match.specialCell->GetChip()->movementID == game.lastMovementId;

    CellCrush scoring = match.crush;
    scoring.scoreType = reward.score;
    scoring.addScoreBlockCount = match.solution.count - 1;
    board.SlotCrush(at.x, at.y, scoring);
    if (Chip* old = match.specialCell->GetChip()) {
        old->HideChip(true);
    }

    SpawnReward(board.spawner, reward.goal, at, match.solution.color);
    game.Goals().DecreaseCollectMakeSpecialBlock(reward.goal, match.specialCell->WorldPosition(),
                                                 match.solution.color);
    SoundSFX::PlayCap(SFXIndex::Fusion);
    if (isMadeBySwap && game.currentTurn == VSTurn::Player) {
        ++(AppEventManager::m_TempBox().*reward.counter);
    }

    // Special chips in the line go off; plain ones fly into the new chip, unless a block holds them.
    for (const Slot* cell : match.cells) {
        Chip* chip = cell->GetChip();
        if (!chip || cell == match.specialCell) {
            continue;
        }

        const bool isPlain = chip->chipType == ChipType::SimpleChip;
        CellCrush crush = match.crush;
        crush.includeCrushChip = !isPlain;
        const bool hasHitBlock = board.SlotCrush(cell->x, cell->y, crush);
        if (isPlain && !hasHitBlock) {
            chip->CombineBomb(at.x, at.y);
        }
    }
}

void MatchResolver::IncCombo() {
    SoundSFX::Play(NthOf(SFXIndex::Combo_1, std::min(game.ComboCount, kLastComboSound)));
    ++game.ComboCount;
}

} // namespace plum
