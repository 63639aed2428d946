/*
 * Examines a level's layout without playing it: which cells can take pieces and how pieces travel
 * between them. The answers are mostly sets of cells, and `Refuse` reports the coordinates of a
 * set that should have been empty. A stage stores where each cell is fed from, so `PastHoles`
 * walks upstream, while `StraightOn` and `Onwards` invert that to find the cells downstream. Their
 * results have the form that `Spread` needs to grow a starting set until nothing new is reached.
 */
#include "match3/stage/stage_survey.h"

#include "engine/base/lists.h"

#include <algorithm>

namespace plum {

void StageSurvey::Refuse(const CellSet& cells, std::string_view fault) {
    std::string places;
    for (int index = 0; index < kCellCount; ++index) {
        if (cells[index]) {
            // Each cell brings its own leading space, so cells (3, 0) and (4, 2) give "fault: 3,0
            // 4,2".
            places += fmt::format(" {},{}", Point::OfIndex(index).x, Point::OfIndex(index).y);
        }
    }
    Expect(cells.none(), "{}:{}", fault, places);
}

CellSet StageSurvey::Where(const std::function<bool(Point)>& holds) {
    CellSet cells;
    for (int index = 0; index < kCellCount; ++index) {
        cells[index] = holds(Point::OfIndex(index));
    }
    return cells;
}

CellSet StageSurvey::Spread(CellSet cells, const std::function<std::vector<Point>(Point)>& next) {
    // A cell may add others at lower indexes, which the current pass has already left behind, so
    // passes repeat until every member is done. Each cell is expanded only once, so paths that
    // form a loop still end.
    for (CellSet done; done != cells;) {
        for (int index = 0; index < kCellCount; ++index) {
            if (!cells[index] || done[index]) {
                continue;
            }

            done.set(index);
            for (const Point cell : next(Point::OfIndex(index))) {
                if (cell.IsOnField()) {
                    cells.set(cell.Index());
                }
            }
        }
    }
    return cells;
}

const PanelData* StageSurvey::Tile(Point cell, PanelType type) const {
    return cell.IsOnField() ? stage.panels[cell.Index()].Find(type) : nullptr;
}

CellSet StageSurvey::WithTile(PanelType type) const {
    return Where([this, type](Point cell) { return Tile(cell, type) != nullptr; });
}

bool StageSurvey::Allows(Point cell, bool TileFlags::* flag) const {
    return cell.IsOnField() &&
           std::ranges::all_of(stage.panels[cell.Index()].listinfo,
                               [flag](const auto& tile) { return GetPanelInfo(tile.paneltype)->*flag; });
}

bool StageSurvey::CanOpen(Point cell) const {
    return cell.IsOnField() && !Tile(cell, PanelType::Default_Empty) &&
           std::ranges::all_of(stage.panels[cell.Index()].listinfo, [](const PanelData& tile) {
               // Either flag is enough for a layer, but a single layer with neither closes the
               // cell.
               return GetPanelInfo(tile.paneltype)->ItemExist || GetPanelInfo(tile.paneltype)->PanelDestroy;
           });
}

Point StageSurvey::PastHoles(Point cell, DROP_DIR side) const {
    cell = cell + StepOf(side);
    // A hole passes the walk on by its own first side, not by the side it began with. If (4, 4) is
    // a hole fed from above, (4, 5) looking up gets (4, 3). The step limit ends a walk through
    // holes that feed each other. The result may lie off the board.
    for (int steps = 0; Tile(cell, PanelType::Default_Empty) && steps < kCellCount; ++steps) {
        cell = cell + StepOf(stage.DropSidesOf(cell.Index()).front());
    }
    return cell;
}

std::vector<Point> StageSurvey::StraightOn(Point cell) const {
    if (const PanelData* entry = Tile(cell, PanelType::Warp_In)) {
        // Without a matching exit the index is -1, which becomes the off-board cell (-1, 0) that
        // `Spread` drops.
        return {Point::OfIndex(stage.FindWarp(PanelType::Warp_Out, entry->value))};
    }

    std::vector<Point> fed;
    // Sides name sources, so the cells fed from this one are found by asking every cell where it
    // takes from. Warp exits are left out, as the branch above handles them.
    for (int index = 0; index < kCellCount; ++index) {
        const Point other = Point::OfIndex(index);
        const auto takesFromCell = [&](DROP_DIR side) { return PastHoles(other, side) == cell; };
        if (CanOpen(other) && !Tile(other, PanelType::Warp_Out) &&
            std::ranges::any_of(stage.DropSidesOf(index), takesFromCell)) {
            fed.push_back(other);
        }
    }
    return fed;
}

std::vector<Point> StageSurvey::Onwards(Point cell) const {
    std::vector<Point> fed = StraightOn(cell);
    const DROP_DIR side = stage.DropSidesOf(cell.Index()).front();
    const Point up = StepOf(side);

    for (const int turn : {-1, 1}) {
        // These are the two cells diagonally downstream. When fed from above, `up` is (0, -1), and
        // the turns -1 and 1 give the steps (1, 1) and (-1, 1).
        const Point other = cell + Point{turn * up.y - up.x, turn * up.x - up.y};
        // A neighbour qualifies only if its one and only feed side equals this cell's first side.
        if (!CanOpen(other) || stage.DropSidesOf(other.Index()) != std::vector{side}) {
            continue;
        }
        // The first cell of a chain spawns pieces or stays empty. It never takes a piece from the side.
        if (PastHoles(other, side).IsOnField()) {
            fed.push_back(other);
        }
    }
    return fed;
}

CellSet StageSurvey::Entrances(const SpawnLine& columns) const {
    return Where([this, &columns](Point cell) {
        const auto letsIn = [&](DROP_DIR side) {
            const Point source = PastHoles(cell, side);
            const Point feeder = cell + StepOf(side);
            // Swapping x and y turns a straight side by a quarter, so `along` points to the cells
            // beside the feeder.
            const Point along{StepOf(side).y, StepOf(side).x};
            const bool isBesideCreator = Tile(feeder + along, PanelType::Creator_Empty) ||
                                         Tile(feeder + Point{-along.x, -along.y}, PanelType::Creator_Empty);
            return !source.IsOnField() || Tile(source, PanelType::Creator_Empty) ||
                   (isBesideCreator && Tile(feeder, PanelType::Default_Empty));
        };
        return CanOpen(cell) && columns[cell.x] && stage.SpawnsAt(cell) && !Tile(cell, PanelType::Warp_Out) &&
               std::ranges::any_of(stage.DropSidesOf(cell.Index()), letsIn);
    });
}

CellSet StageSurvey::BelowCreatorsOf(ItemType kind) const {
    const auto makesKind = [kind](const PanelData& tile) {
        // Creators make a plain piece when none of their listed kinds comes up, so for `Normal`
        // any piece creator will do.
        return kind == ItemType::Normal ? IsPieceCreator(tile.paneltype)
                                        : Contains(PiecesOfCreator(tile.paneltype), kind);
    };

    return Where([&](Point cell) {
        return CanOpen(cell) && std::ranges::any_of(stage.DropSidesOf(cell.Index()), [&](DROP_DIR side) {
                   const Point source = PastHoles(cell, side);
                   // The board check must come first, because an off-board cell has no valid index
                   // into `panels`.
                   return source.IsOnField() &&
                          std::ranges::any_of(stage.panels[source.Index()].listinfo, makesKind);
               });
    });
}

} // namespace plum
