#pragma once

#include "engine/graphics/painter.h"

#include <span>
#include <vector>

namespace plum {

/// Triangles in the object's own space, which code may change every frame. Where `uv.x` runs beyond 0 and 1
/// the picture repeats.
class MeshRenderer : public Graphic {
public:
    void Draw(Painter& painter) override;

    void Clear();
    /// Adds a triangle strip: every three vertices in a row make a triangle.
    void AddStrip(std::span<const Vertex> strip);
    /// Adds a band along a line, with mitred corners. The picture runs along it once every `repeatLength`,
    /// and its top edge lies on the left of the line.
    void AddBand(std::span<const Vec2> line, float width, float repeatLength, bool closed = false);
    /// Becomes a flat grid that shows the whole picture, row by row from the bottom left, ready to be bent.
    void SetGrid(const Rect& area, int columns, int rows);

    Sprite sprite;
    std::vector<Vertex> vertices;
    /// Three indices into `vertices` for each triangle.
    std::vector<int> triangles;

    FIELDS_EXTENDING(MeshRenderer, Graphic, sprite);
};

/// The offset from a point of a line to the left edge of a band two units wide along it. At an end of the
/// line, pass the point itself as the missing neighbour.
Vec2 MitreAt(Vec2 before, Vec2 point, Vec2 after);

} // namespace plum
