#pragma once

#include "harness/play_test.h"
#include "map3/board/board/board_manager.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/loop/game_main.h"
#include "tools/bots/level_watch.h"
#include "tools/bots/map/map_level_text.h"
#include "ui/popup/popup_type.h"

namespace plum {

/// A test of the whole scene `MapLevel`, with display, popups and lessons, played by touches.
class MapSceneTest : public PlayTest {
protected:
    /// Opens a shipped level. Returns when its lesson has begun, or it waits for the first move.
    void OpenLevel(int level, const Prepare& prepare = {});
    /// Opens a board of the test's own, for a player who has two of each booster. `puts` is laid on the board
    /// of `MapTest::StartOnFiller`, which is never shuffled.
    void OpenFiller(std::string_view puts, MapLevelText level = {}, const Prepare& prepare = {});
    /// Steps through the goal banner and the opening.
    void WaitForOpening();

    /// Waits for the next step of the running lesson, and does what its hand shows.
    void FollowLessonStep();
    /// Does nothing when no lesson runs.
    void FollowLesson();

    void TapCell(BoardPosition cell);
    void DragCell(BoardPosition from, BoardPosition to);
    /// Steps until the level waits for the player or is decided, and checks the board.
    LevelOutcome Settle();

    /// As `MapTest::ItemAt`.
    static std::string ItemAt(BoardPosition cell);
    static bool IsOpen(PopupType type);

    static GameMain& Level() { return GameMain::Main(); }

    static Match3GameUI& Hud() { return *Match3GameUI::Instance(); }
};

} // namespace plum
