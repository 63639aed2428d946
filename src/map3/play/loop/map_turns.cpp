#include "map3/play/loop/map_turns.h"

#include "ads/tracking/play_counters.h"
#include "map3/board/board/board_manager.h"
#include "map3/play/effects/spawn_types.h"
#include "map3/play/goals/milk_road.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/map_hints.h"
#include "map3/play/turn_mechanics/turn_mechanics.h"

namespace plum {

namespace {

constexpr int kMovesLeftForBanner = 5;

} // namespace

void MapTurns::TurnStart() {
    BoardManager& board = *game.board;

    game.StartCombo();
    board.boardData->ForEachGroup([](CellGroup& group) { group.TurnStartGamePlay(); });
    board.taughtSwap.RemoveTutorialOutlineEffect();
}

void MapTurns::TurnEnd() {
    game.Hints().SetBestMovesNull();
    game.isTurnResultEnd = false;
    game.SetMoveCount(game.MoveCount() - 1);
    ++AppEventManager::m_TempBox().UsedMoveCount;
    game.StartRoutine(WaitPlayResult());
}

void MapTurns::TurnEndAfterUsingBooster() {
    game.Hints().SetBestMovesNull();
    game.board->taughtSwap.RemoveTutorialOutlineEffect();
    game.StartRoutine(WaitPlayResultAfterUsingBooster());
}

Routine MapTurns::FirstDynamicBoard(float delayTime) {
    const bool pausesPlay = delayTime > 0;
    if (pausesPlay) {
        game.isPlaying = false;
    }

    co_await NextFrame();
    co_await Until([this] { return game.board->isFirstJellyComplete; });
    if (pausesPlay) {
        co_await Seconds(delayTime);
        // The motion waits for the chips to rest, and they fall only during play.
        game.isPlaying = !game.isGameResult;
    }

    game.isTurnResultEnd = false;
    co_await WaitDynamicBoard(true);
    game.isTurnResultEnd = true;
}

Routine MapTurns::WaitPlayResult() {
    co_await NextFrame();
    co_await game.WaitForRest();

    if (!game.isGameResult && !game.Road().isConnectedCandlewyn && !game.IsGameSuccess(true)) {
        co_await game.Mechanics().DoMatchEndProcess();
        co_await game.Mechanics().DoChameleonChangeColor();
        co_await WaitDynamicBoard(false);

        if (!game.isGameResult && game.MoveCount() == kMovesLeftForBanner) {
            co_await game.ShowTextEffect(SpawnStringEffectType::TextEffect5Move);
        }
    }
    game.isTurnResultEnd = true;
}

Routine MapTurns::WaitPlayResultAfterUsingBooster() {
    if (!game.isGameResult && !game.Road().isConnectedCandlewyn) {
        game.isTurnResultEnd = false;
        co_await NextFrame();
        co_await game.WaitForRest();
        co_await game.Mechanics().DoMatchEndProcess();
        co_await WaitDynamicBoardCommon(false);
    }

    game.isTurnResultEnd = true;
    game.EventCounter();
    TurnStart();
}

Routine MapTurns::WaitDynamicBoard(bool firstMove) {
    if (!game.isGameResult) {
        co_await WaitDynamicBoardCommon(firstMove);
        co_await game.Mechanics().DoShotPastryBag();
        co_await game.Mechanics().DoBreedingSlime();
    }
    game.EventCounter();
}

Routine MapTurns::WaitDynamicBoardCommon(bool firstMove) {
    TurnMechanics& mechanics = game.Mechanics();

    co_await Until([&mechanics] { return mechanics.completeBombCandyFactory; });
    if (game.Road().isConnectedCandlewyn || game.isGameResult) {
        co_return;
    }

    if (!firstMove) {
        co_await mechanics.DoMoveRailBoard();
    }
    co_await mechanics.DoMoveBoard(firstMove);
    co_await mechanics.DoRotationBoard(firstMove);
    if (!firstMove) {
        co_await mechanics.DoMoveCrow();
    }
    game.Hints().SetBestMovesNull();
}

} // namespace plum
