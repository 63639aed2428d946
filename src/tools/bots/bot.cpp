/*
 * Chooses and makes moves for a bot. `Choose` scores the current board with a fresh `BoardWorth`,
 * prefers a monster's jump and otherwise takes the swap with the best score. `PlayOut` repeats
 * this: it lets the board settle, looks for faults, chooses and makes a move, until nothing more
 * can be done.
 */
#include "tools/bots/bot.h"

#include "engine/graphics/camera.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/items/jelly_monster.h"
#include "tools/bots/board_worth.h"

#include <algorithm>

namespace plum {

namespace {

/// A player misjudges a move by up to this share of its worth.
constexpr float kMisjudgement = 0.2f;

bool IsFullMonster(const Board* cell) {
    return cell->Holds(ItemType::JellyMon) && static_cast<const JellyMon*>(cell->Piece())->IsFull();
}

/// A jump costs no move, so it always comes first.
std::optional<BotMove> FindJump(const Cells& field, const BoardWorth& worth) {
    const auto monster = std::ranges::find_if(field, IsFullMonster);
    // Only the first full monster is considered. If the tutorial forbids touching it, the bot
    // swaps instead.
    if (monster == field.end() || !TheTutorial().CanTouchingItem(*monster)) {
        return std::nullopt;
    }

    Board* best = nullptr;
    for (Board* cell : field) {
        if (cell->Holds(ItemType::Normal) && (!best || worth.OfSquare(cell, 1) > worth.OfSquare(best, 1))) {
            best = cell;
        }
    }
    return best ? std::optional(BotMove{*monster, best, true}) : std::nullopt;
}

} // namespace

std::optional<BotMove> Bot::Choose(Random& random, Style style) {
    const MatchManager& match = *MatchManager::Instance();
    const BoardWorth worth(match);
    if (const std::optional<BotMove> jump = FindJump(match.m_ListBoard, worth)) {
        return jump;
    }

    std::optional<BotMove> best;
    // Below the lowest possible score, so that a legal move with a random score of 0 is still
    // taken.
    float bestScore = -1;
    for (Board* cell : match.m_ListBoard) {
        // Looking only right and down visits each pair of neighbours once.
        for (Board* partner : {cell->Right(), cell->Bottom()}) {
            if (!partner || !cell->IsNowItemSwitch() || !partner->IsNowItemSwitch()) {
                continue;
            }

            const float value = worth.OfSwap(cell, partner);
            if (value <= 0 || !TheTutorial().CanSwitchingItem(cell, partner)) {
                continue;
            }
            // A fair bot sees a move worth 10 as 8 to 10, so a slightly worse move sometimes wins.
            // A careless one ignores the worth once the move is known to be legal.
            const float score =
                style == Style::Fair ? value * (1 - kMisjudgement * random.Value()) : random.Value();
            if (score > bestScore) {
                bestScore = score;
                best = random.Chance(0.5f) ? BotMove{cell, partner} : BotMove{partner, cell};
            }
        }
    }
    return best;
}

void Bot::Make(const BotMove& move) {
    if (!move.isJump) {
        MatchManager::Instance()->Switching(move.from->Piece(), move.to->Piece());
        return;
    }

    // Two taps in this order: the monster first, then its target.
    for (const Board* cell : {move.from, move.to}) {
        cell->Piece()->OnTouchBegin();
        cell->Piece()->OnTouchRelease();
    }
}

void Bot::MakeByHand(const BotMove& move, Driver& driver) {
    MakeFingerMove(FingerMoveOf(move), driver);
}

LevelOutcome Bot::PlayOut() {
    while (true) {
        const LevelOutcome outcome = SettleLevel();
        // A board that is still busy has not settled, so checking it would report faults that are
        // none.
        if (outcome != LevelOutcome::Busy) {
            faults = FindBoardFaults();
        }

        const bool goesOn = outcome == LevelOutcome::Waiting && faults.empty();
        const std::optional<BotMove> move = goesOn ? Choose() : std::nullopt;
        if (!move) {
            // The outcome is still `Waiting` if the board has a fault or no move is left. Callers
            // tell these apart by `Faults`.
            return outcome;
        }
        Make(*move);
        ++movesMade;
    }
}

Vec2 ScreenPointOf(const Board* cell) {
    return Camera::For(cell->Owner())->WorldToScreen(cell->GetBoardPos());
}

FingerMove FingerMoveOf(const BotMove& move) {
    return {ScreenPointOf(move.from), ScreenPointOf(move.to), move.isJump};
}

} // namespace plum
