#pragma once

#include "engine/base/text.h"
#include "map3/map_test.h"
#include "map3/play/loop/map_turns.h"

namespace plum {

/// A test on the filler board in which no chip falls, so that what a piece has done can be read off
/// afterwards. Walls lie between the rows, so swaps go only left and right.
class StillBoardTest : public MapTest {
protected:
    void StartStill(std::string_view puts, MapLevelText level = {}) {
        level.rows = ReplaceAll(ReplaceAll(FillerRows(puts), " ", ":DDL:WH "), "\n", ":DDL:WH\n");
        Start(level);
    }

    /// Lets the board do what follows a move.
    void PassTurn() {
        Level().Turns().TurnEnd();
        Settle();
    }

    /// The board as nine rows, top row first, with a '#' for each cell whose item has this element.
    static std::string MapOf(std::string_view element) {
        std::string rows;
        for (int y = kGridSize - 1; y >= 0; --y) {
            for (int x = 0; x < kGridSize; ++x) {
                const std::string item = ItemAt({x, y});
                rows += std::ranges::count(Split(item, ':'), element) > 0 ? '#' : '.';
            }
            rows += '\n';
        }
        return rows;
    }
};

} // namespace plum
