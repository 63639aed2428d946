/*
 * Builds triangles from strips, bands and grids, and draws them with a picture that may repeat
 * sideways. The builders append to `vertices` and `triangles`, except for `SetGrid`, which clears
 * both first. `AddBand` gets its corner offsets from `MitreAt` and passes each segment to
 * `AddStrip`.
 */
#include "engine/graphics/mesh_renderer.h"

#include <array>

namespace plum {
namespace {

/// A sharp corner's point reaches at most this many half widths from the line.
constexpr float kLongestMitre = 3;

Vec2 LeftOf(Vec2 from, Vec2 to) {
    // Points that coincide have no direction, and normalizing their difference would divide by
    // zero.
    return from == to ? Vec2(0) : Rotated(glm::normalize(to - from), 90);
}

} // namespace

REGISTER_COMPONENT(MeshRenderer);

Vec2 MitreAt(Vec2 before, Vec2 point, Vec2 after) {
    const Vec2 arriving = LeftOf(before, point);
    const Vec2 leaving = LeftOf(point, after);
    const Vec2 sum = arriving + leaving;
    // The line doubles straight back here, or all three points coincide, so there is no middle
    // direction.
    if (glm::length(sum) < 1e-4f) {
        return arriving;
    }
    const Vec2 middle = glm::normalize(sum);
    // At a right angle this is 0.71, which lengthens the offset to 1.41 so that the edges stay
    // parallel to the line. At an end of the line one side is zero, and taking the larger product
    // gives a square end of length 1.
    const float closeness = std::max(glm::dot(middle, arriving), glm::dot(middle, leaving));
    return middle / std::max(closeness, 1 / kLongestMitre);
}

void MeshRenderer::Draw(Painter& painter) {
    // Indices left over after the last full three are ignored, and `at` throws on an index without
    // a vertex.
    for (size_t first = 0; first + 2 < triangles.size(); first += 3) {
        painter.DrawRepeating(sprite,
                              std::array{vertices.at(triangles[first]), vertices.at(triangles[first + 1]),
                                         vertices.at(triangles[first + 2])});
    }
}

void MeshRenderer::Clear() {
    vertices.clear();
    triangles.clear();
}

void MeshRenderer::AddStrip(std::span<const Vertex> strip) {
    const int first = static_cast<int>(vertices.size());
    vertices.insert(vertices.end(), strip.begin(), strip.end());
    // Starts two after the first new vertex, so a strip never connects to earlier ones. Four
    // vertices make two triangles.
    for (int last = first + 2; last < std::ssize(vertices); ++last) {
        triangles.insert(triangles.end(), {last - 2, last - 1, last});
    }
}

void MeshRenderer::AddBand(std::span<const Vec2> line, float width, float repeatLength, bool closed) {
    const int count = static_cast<int>(line.size());
    if (count < 2 || repeatLength <= 0) {
        return;
    }
    const auto pointAt = [&](int index) {
        // A closed line wraps around at both ends. An open one repeats its end point, which is how
        // `MitreAt` expects a missing neighbour.
        return line[closed ? (index + count) % count : std::clamp(index, 0, count - 1)];
    };

    // Each segment has its own corners: shared ones would shear the picture towards a mitre.
    float travelled = 0;
    for (int first = 0; first < (closed ? count : count - 1); ++first) {
        const Vec2 from = pointAt(first);
        const Vec2 forwards = Rotated(LeftOf(from, pointAt(first + 1)), -90);
        const auto corner = [&](int index, float side) {
            const Vec2 left = MitreAt(pointAt(index - 1), pointAt(index), pointAt(index + 1));
            const Vec2 place = pointAt(index) + left * (width * (side - 0.5f));
            // Measures along the segment, so a mitred corner that reaches past the joint also gets
            // a larger `u`. With 100 travelled, a corner 45 further on and a `repeatLength` of 50,
            // it is 2.9.
            return Vertex{place, {(travelled + glm::dot(place - from, forwards)) / repeatLength, side}};
        };
        AddStrip(std::array{corner(first, 1), corner(first, 0), corner(first + 1, 1), corner(first + 1, 0)});
        travelled += glm::distance(from, pointAt(first + 1));
    }
}

void MeshRenderer::SetGrid(const Rect& area, int columns, int rows) {
    Clear();
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            // The lower limit of 1 avoids dividing by zero in a grid without columns or rows,
            // which gets vertices but no triangles.
            const Vec2 uv = Vec2(column, row) / Vec2(std::max(columns, 1), std::max(rows, 1));
            const int here = static_cast<int>(vertices.size());
            vertices.push_back({area.min + uv * area.Size(), uv});
            if (row < rows && column < columns) {
                // Each row has `columns + 1` vertices, and the row above is only added later. With
                // two columns and one row, the first cell uses 0, 1, 4 and 0, 4, 3.
                const int above = here + columns + 1;
                triangles.insert(triangles.end(), {here, here + 1, above + 1, here, above + 1, above});
            }
        }
    }
}

} // namespace plum
