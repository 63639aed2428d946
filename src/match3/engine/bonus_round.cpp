#include "match3/engine/bonus_round.h"

#include "boards/decoration.h"
#include "engine/base/random.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/piece_search.h"
#include "match3/pieces/effects/effect_manager.h"

namespace plum {

namespace {

/// Time to read the caption of the last move's combo.
constexpr float kComboTextSeconds = 0.5f;
constexpr float kOpeningPause = 0.5f;
constexpr float kPauseWithoutMoves = 1;
/// The seconds between two bonus pieces, both when they appear and when they fire.
constexpr float kBonusPace = 0.15f;
constexpr float kBonusBombChance = 0.3f;

} // namespace

void BonusRound::BonusTime() {
    StartBonusTime = match.StartRoutine(Co_BonusTime());
}

void BonusRound::StopBonusTime() {
    StartBonusTime.Stop();
    match.SetMatchState(MatchState::GameClear);
}

Routine BonusRound::Co_BonusTime() {
    if (match.IsShowComboText) {
        co_await Seconds(kComboTextSeconds);
    }

    int remaining = match.m_CSD->LimitMove();
    co_await Seconds(remaining > 0 ? kOpeningPause : kPauseWithoutMoves);
    if (remaining > 0) {
        PlayLevelSound(LevelClip::BonusTime);
        StopLevelMusic();
        co_await PulseAllPieces();
        PlayLevelMusic(LevelClip::BonusTimeMusic);
    }

    while (remaining > 0) {
        Board* cell = match.placer.PromiseCell();
        if (!cell) {
            co_await Co_AllBrustSpecialPiece();
            cell = match.placer.PromiseCell();
        }
        if (!cell) {
            break;
        }

        match.Level().missions->ApplyOfBonusTime(--remaining);
        match.StartRoutine(CreateBonusItem(cell, false));
        co_await Seconds(kBonusPace);
    }

    co_await Co_AllBrustSpecialPiece();
    match.SetMatchState(MatchState::GameClear);
}

/// A wave that runs down the rows.
Routine BonusRound::PulseAllPieces() {
    constexpr float kRowDelay = 0.05f;
    constexpr float kPauseAfterWave = 0.6f;

    for (const Board* cell : match.m_ListBoard) {
        if (cell->Piece() && ShowsDecoration()) {
            TweenScale(cell->Piece()->Owner(), 1.5f, 0.1f).From(1.0f).SetLoops(2, Loop::Yoyo);
        }
        if (cell->X == MatchDefine::MaxX - 1) {
            co_await Seconds(kRowDelay);
        }
    }
    co_await Seconds(kPauseAfterWave);
}

Routine BonusRound::CreateBonusItem(Board* cell, bool truckBonus) {
    const ActivityHold placing = match.placer.HoldForNewPiece();
    PlayLevelSound(LevelClip::GoalReached);
    co_await TheDisplay().Co_BonusTimeEffect(cell, truckBonus);

    match.Level().effects->ItemChangeEffect(cell->GetBoardPos());
    match.Level().effects->PounderEffect(cell->GetBoardPos(), ColorType::None);
    co_await Seconds(PiecePlacer::kFlashSeconds);

    if (Board* home = match.placer.RedeemPromise(cell)) {
        const bool isBomb = RulesRandom().Chance(kBonusBombChance);
        home->GenItem(isBomb ? ItemType::BonusBomb : ItemType::BonusCross, ColorType::None, {.score = true});
    }
}

Routine BonusRound::Co_AllBrustSpecialPiece() {
    while (true) {
        Board* cell = !match.placer.IsPlacingPieces() ? GetSpecialItem(match.m_ListBoard) : nullptr;
        if (cell) {
            cell->Brust({.comboscore = true});
            match.SetStep(StepType::Matching);
            co_await Seconds(kBonusPace);
        } else if (!match.placer.IsPlacingPieces() && match.m_StepType == StepType::Clear) {
            co_return;
        } else {
            co_await NextFrame();
        }
    }
}

} // namespace plum
