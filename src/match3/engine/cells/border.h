#pragma once

#include "engine/scene/binding.h"
#include "match3/stage/stage_record.h"

#include <span>
#include <vector>

namespace plum {

class MeshRenderer;

/// A closed line along cell edges, whose first point is also its last. The point (x, y) is the lower right
/// corner of the cell (x, y).
using Outline = std::vector<Point>;

/// One outline around each group of cells, those that touch at a corner included, then one for each hole.
std::vector<Outline> TraceOutlines(std::span<const Point> cells);
/// Replaces each square corner of a closed line by three points.
std::vector<Vec2> MakeRound(std::span<const Vec2> line, float radius);

/// Draws the frame around the cells of a level into the mesh on the same object. Its origin is the middle of
/// cell (0, 0) and its y axis points down, so the prefab flips it.
class Border : public Component {
public:
    /// Where a ribbon lies, seen along its line.
    enum class LineOffset {
        Centered,
        Inner,
        Outer
    };

    void SetBorderMesh(std::span<const Point> cells);

    /// Adds a ribbon whose picture repeats a whole number of times.
    static void CreateLineMesh(MeshRenderer& mesh, std::span<const Vec2> line, float width, float uvScale,
                               bool flip, bool closed, LineOffset offset);

private:
    // In hundredths of a unit.
    float BlockPixel = 1;
    float round = 7;
    float lineWidth = 15;
    /// The distance from the edge of the cells to the middle of the frame.
    float outset = 0;

    /// Repeats of the picture in one unit.
    float lineUVScale = 3;

    FIELDS(Border, BlockPixel, round, lineWidth, outset, lineUVScale);
};

} // namespace plum
