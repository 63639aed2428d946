#pragma once

#include "harness/whole_game_test.h"
#include "match3/engine/match_manager.h"
#include "ui/popup/popup_type.h"

#include <string>

namespace plum {

class UIGamePlay;
class UI_ThreeMatch;

/// A test of the level scene, played by taps and drags.
///
/// Its board has no match, and one ready move: dragging 4,7 down to 4,8 clears the three oranges from 3,8 to
/// 5,8. The colour bomb at 8,0 keeps it from ever being shuffled.
class LevelSceneTest : public WholeGameTest {
protected:
    struct Setup {
        int level = 30;
        std::string rules = "moves 20\ngoal orange 50\n";
        std::string pages = "[]";
        int boosters = 2;
        std::string scene = "Threematch";
        /// Lines of level text that change the board, such as "put rt 5,0".
        std::string layout;
        LanguageType language = LanguageType::ENGLISH;
    };

    /// Returns when the board waits for the player.
    void Start(const Setup& setup);
    void Settle();

    void MakeReadyMove();
    void Drag(int fromX, int fromY, int toX, int toY);
    void TapCell(int x, int y);

    static Board* Cell(int x, int y) { return Match().GetBoard(x, y); }

    static MatchManager& Match() { return *MatchManager::Instance(); }

    static UIGamePlay& Hud();
    static UI_ThreeMatch& Screen();
    static bool IsOpen(PopupType type);
};

} // namespace plum
