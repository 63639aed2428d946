#pragma once

#include "match3/stage/stage_record.h"
#include "match3/stage/tile_flags.h"

#include <fmt/format.h>

#include <bitset>
#include <functional>
#include <string>
#include <vector>

namespace plum {

using CellSet = std::bitset<kCellCount>;

/// What the checker's rules share: questions about a record's layout, and the faults found so far.
class StageSurvey {
public:
    explicit StageSurvey(const Stage& record) : stage(record) {}

    template <class... Args>
    void Expect(bool holds, fmt::format_string<Args...> fault, Args&&... args) {
        if (!holds) {
            faults.push_back(fmt::format(fault, std::forward<Args>(args)...));
        }
    }

    /// Adds one fault that names all of these cells, if there are any.
    void Refuse(const CellSet& cells, std::string_view fault);

    static CellSet Where(const std::function<bool(Point)>& holds);
    /// These cells, and all cells that can be reached from them by applying `next` again and again.
    static CellSet Spread(CellSet cells, const std::function<std::vector<Point>(Point)>& next);

    /// Null also outside the field.
    const PanelData* Tile(Point cell, PanelType type) const;
    CellSet WithTile(PanelType type) const;
    /// Whether every tile of the cell has this flag.
    bool Allows(Point cell, bool TileFlags::* flag) const;
    /// Pieces can stand here, now or once its tiles are broken.
    bool CanOpen(Point cell) const;

    /// The first cell on that side that is no hole; it may lie outside the field.
    Point PastHoles(Point cell, DROP_DIR side) const;
    /// The cells that a piece falls to from here, straight or through a warp.
    std::vector<Point> StraightOn(Point cell) const;
    /// The same, and the cells it can slide to because they are not fed straight.
    std::vector<Point> Onwards(Point cell) const;
    /// The cells that take pieces from the edge of the field, or from a plain creator.
    CellSet Entrances(const SpawnLine& columns) const;
    /// The cells below creators that make this kind; for `Normal`, below all that make a kind of their own.
    CellSet BelowCreatorsOf(ItemType kind) const;

    const Stage& stage;
    std::vector<std::string> faults;
};

/// The rules for goals, which stage_goal_checks.cpp holds.
void CheckGoals(StageSurvey& survey);

} // namespace plum
