// What a match, a blast or a booster does to one cell.

#include "map3/board/blocks/block_interface.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/score.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

void CrushFloor(Slot& cell, bool doPaintJelly) {
    // On a jelly level rock candy is left alone, even if the crush paints nothing. On other levels
    // it is the computer's turn that spares it.
    if (MapData::Main().target == GoalTarget::Jelly) {
        if (doPaintJelly) {
            cell.PaintJelly(true);
        }
    } else if (!cell.Board().game->IsComputersTurn()) {
        cell.RockCandyCrush();
    }
}

/// A line bomb that is hit along its own line would only clear that line again, so it fires across it.
std::optional<Powerup> TurnedLineBomb(const Chip& chip, Side crushDir) {
    // An HBomb hit towards the left or right comes back as a ColorVBomb, while one hit from above
    // or below stays as it is. Without a direction neither kind turns.
    if (chip.chipType == ChipType::HBomb && (crushDir == Side::Left || crushDir == Side::Right)) {
        return Powerup::ColorVBomb;
    }
    if (chip.chipType == ChipType::VBomb && (crushDir == Side::Top || crushDir == Side::Bottom)) {
        return Powerup::ColorHBomb;
    }
    return std::nullopt;
}

void CrushChipOfCell(const BoardManager& board, const Slot& cell, const CellCrush& crush) {
    Chip* chip = cell.GetChip();
    // An invulnerable chip is passed over before the score is counted, so it earns nothing either.
    if (!chip || chip->isMuteki) {
        return;
    }

    // Scoring comes before the check for a chip that is already going, so such a chip still counts
    // although it is not destroyed twice.
    if (crush.scoreType) {
        board.SetScore(cell.x, cell.y, *crush.scoreType, chip->id, crush.addScoreBlockCount);
    }
    if (!chip->Owner()->IsActive() || chip->destroying) {
        return;
    }

    if (const std::optional<Powerup> turned = TurnedLineBomb(*chip, crush.crushDir)) {
        // The new bomb takes the old chip's place in this variable too, because it is the one that
        // must go off. There may be none, hence the check below.
        chip = board.spawner.AddPowerup(cell.x, cell.y, *turned);
    }
    if (chip) {
        chip->DestroyChip(crush.fromCrushId, crush.crushDir, false);
    }
}

} // namespace

bool BoardManager::SlotCrush(int x, int y, const CellCrush& crush) {
    // The groups hear of the hit first, even where there is a hole or a cell that cannot be
    // crushed.
    boardData->ForEachGroup([x, y](CellGroup& group) { group.CheckTriggerCrushSlot(x, y); });

    bool radius = crush.radius;
    if (Slot* cell = GetSlot(x, y)) {
        if (!cell->canBeCrush) {
            return false;
        }

        if (const BlockInterface* block = cell->GetBlock()) {
            // The kind is read while the block still stands. Should crushing the chip remove it,
            // BlockCrush would find no block and would otherwise spread to the neighbours.
            radius = radius && !IsBlockTypeIncludingChip(block->blockType);
        } else {
            // A block shields the floor beneath it, so the floor is reached only in a cell without
            // one.
            CrushFloor(*cell, crush.doPaintJelly);
        }
        if (crush.includeCrushChip) {
            CrushChipOfCell(*this, *cell, crush);
        }
    }
    return BlockCrush(x, y, radius, crush.fromCrushId, crush.subId);
}

void BoardManager::DelaySlotCrush(float delay, int x, int y, const CellCrush& crush) {
    After(delay, [this, x, y, crush, meantFor = slotGroup] {
        // The board may have been removed or replaced during the delay. The first test is needed
        // because two empty references would also be equal.
        if (meantFor && meantFor == slotGroup) {
            SlotCrush(x, y, crush);
        }
    });
}

bool BoardManager::BlockCrush(int x, int y, bool radius, int fromCrushId, int subId) {
    if (const Slot* cell = GetSlot(x, y); cell && !cell->canBeCrush) {
        return false;
    }

    // Only a cell without a block of its own passes the hit on, and a hole does so as well. The
    // neighbours' blocks are hit directly, so the hit goes no further than one step, and they do
    // not affect the result.
    if (radius && !GetBlock(x, y)) {
        for (const Side side : Utils::straightSides) {
            const Slot* neighbour = GetNearSlot(x, y, side);
            BlockInterface* block = neighbour && neighbour->canBeCrush ? neighbour->GetBlock() : nullptr;
            if (block && block->CanBeCrushedByNearSlot()) {
                block->BlockCrush(fromCrushId, subId);
            }
        }
    }

    BlockInterface* block = GetBlock(x, y);
    if (!block) {
        return false;
    }
    // Noted before the hit, which may itself set `destroying`. A block that was already going is
    // still told of the hit, but the answer is then false.
    const bool wasStanding = !block->destroying;
    block->BlockCrush(fromCrushId, subId);
    return wasStanding;
}

void BoardManager::SetScore(int x, int y, ScoreType scoreType, int colorId, int addScoreBlockCount) const {
    const Slot* cell = GetSlot(x, y);
    if (!cell || scoreType == ScoreType::None || game->IsComputersTurn()) {
        return;
    }

    int score = ScoreManager::Instance().GetScoreUnit(scoreType);
    // A negative count adds nothing. The combo below multiplies the whole sum: with a unit score
    // of 100, two further chips at 10 each and a combo of 3, the result is 360.
    score += std::max(addScoreBlockCount, 0) * ScoreManager::baseBlockScore;
    if (!game->isBonusTime && game->ComboCount >= 2) {
        score *= game->ComboCount;
    }

    game->AddScore(score);
    ScoreEffect::SetScoreEffect(score, cell->WorldPosition(), colorId);
}

} // namespace plum
