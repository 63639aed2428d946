#pragma once

#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/play/loop/game_main.h"
#include "support/game_test.h"
#include "tools/bots/level_watch.h"
#include "tools/bots/map/bare_map_level.h"
#include "tools/bots/map/map_level_text.h"
#include "tools/driver/driver.h"

#include <optional>
#include <string>

namespace plum {

/// A `shuffleOrder` beyond all board events. Every tap on a chip adds one to it.
inline constexpr int kNoShuffles = 1'000'000'000;

/// A test that plays the map engine's board, without display and popups, by real touches. Cells are {x, y}
/// with y upwards, and items are those of the board text (docs/map_levels.md).
///
///     Start({.rows = R"(N3 N1 N4
///                       N1 N5 N1)", .goals = "N1:9"});
///     Move({1, 1}, {1, 0});
///     EXPECT_EQ(BoardText(), Rows(R"(E  E  E
///                                    N3 N5 N4)"));
///
///     StartOnFiller("N2 3,4 5,4 4,5; O2.2 4,3; :B1 4,4");
///     Move({4, 5}, {4, 4});
///     EXPECT_EQ(ItemAt({4, 3}), "O2.1");
class MapTest : public GameTest {
public:
    /// The rows of the board that `StartOnFiller` plays on.
    static std::string FillerRows(std::string_view puts);

protected:
    /// Sets the level up in place of any before it, and settles.
    void Start(const MapLevelText& level) { Start(level.Record()); }

    void Start(MapData record);
    /// The same, but it stops right after the board is built.
    void Load(MapData record);
    /// On a full board that has no orange ("N2") and no match, and onto which nothing new falls. `puts` lays
    /// items on it, "N2 3,4 4,4; O4 0,0". One that begins with a colon adds layers to the cell, ":G 0,8 1,8".
    /// The rows of `level` are not used.
    void StartOnFiller(std::string_view puts, MapLevelText level = {});

    /// Leaves the swap running.
    void Drag(BoardPosition from, BoardPosition to);
    /// `Drag`, then `Settle`.
    LevelOutcome Move(BoardPosition from, BoardPosition to);
    void Tap(BoardPosition cell);
    /// Hits a cell in a board event of its own, as a blast does, and settles. It is no move, so no turn
    /// follows.
    LevelOutcome Crush(BoardPosition cell, const CellCrush& crush = {});
    /// Steps until the level is decided, or waits for the player with all flights landed and nothing changing
    /// any more. Fails the test when the board freezes, or settles in a state that disagrees with itself.
    LevelOutcome Settle();

    static GameMain& Level() { return GameMain::Main(); }

    static BoardManager& Field() { return *BoardManager::Main(); }

    static Slot* Cell(BoardPosition cell) { return Field().GetSlot(cell); }

    static Chip* ChipAt(BoardPosition cell) { return Field().GetChip(cell.x, cell.y); }

    template <class Block>
    static Block* BlockAt(BoardPosition cell) {
        return dynamic_cast<Block*>(Field().GetBlock(cell.x, cell.y));
    }

    /// "N3", "N1H:O1", "O2.2", "E:B1": see `FormatMapCell`.
    static std::string ItemAt(BoardPosition cell);
    /// The cells whose item has this element: "N2", "O1", "E".
    static int CountOf(std::string_view element);
    /// One line for each row, with one blank between items; compare it with `Rows`.
    static std::string BoardText();
    /// Rows as a test writes them, without their indentation and alignment.
    static std::string Rows(std::string_view text);
    /// What the goals still ask for: "N1:12 O2:3".
    static std::string Goals();

    static int Moves() { return Level().MoveCount(); }

    /// Set it before `Start` for a test in which a board without moves is to be shuffled.
    bool shuffles = false;
    Driver driver;

private:
    std::optional<BareMapLevel> bareLevel;
};

} // namespace plum
