/*
 * Turns a set of cells into ribbon meshes that run round their outer edges and round the holes
 * inside them. The cells are split into connected regions, and each region is walked corner by
 * corner into a closed outline. SetBorderMesh then shifts each outline, rounds and smooths its
 * corners, and lays a textured strip along it. Up to the strip, every stage relies on a closed
 * line whose last point repeats the first.
 */
#include "match3/engine/cells/border.h"

#include "engine/base/lists.h"
#include "engine/base/spline.h"
#include "engine/graphics/mesh_renderer.h"

#include <algorithm>
#include <bitset>
#include <cmath>

namespace plum {

REGISTER_COMPONENT(Border);

namespace {

constexpr float kUnitsPerPixel = 0.01f;

using Region = std::bitset<kCellCount>;

// Places off the field count as outside. They must be ruled out first, because their index would
// not fit the set.
bool IsInRegion(const Region& region, Point cell) {
    return cell.IsOnField() && region[cell.Index()];
}

/// Moves all cells that are connected to `cell` from `unclaimed` into `region`.
void Claim(Point cell, bool joinsAtCorners, Region& unclaimed, Region& region) {
    if (!IsInRegion(unclaimed, cell)) {
        return;
    }

    // The cell is taken out before its neighbours are visited. Without that, two neighbours would
    // claim each other for ever.
    unclaimed.reset(cell.Index());
    region.set(cell.Index());
    for (int y = -1; y <= 1; ++y) {
        for (int x = -1; x <= 1; ++x) {
            if (joinsAtCorners || x == 0 || y == 0) {
                Claim(cell + Point{x, y}, joinsAtCorners, unclaimed, region);
            }
        }
    }
}

/// The next step along a region's outline. It depends on which of the four cells at this corner are in the
/// region.
Point NextStep(const Region& region, Point corner, Point lastStep) {
    constexpr Point kLeft{-1, 0};
    constexpr Point kUp{0, -1};
    constexpr Point kRight{1, 0};
    constexpr Point kDown{0, 1};

    // A corner carries the coordinates of the cell up and left of it. That cell counts 1, and the
    // others follow clockwise with 2, 4 and 8. A single cell meets the codes 4, 8, 1 and 2, which
    // lead right, down, left and up, so the region lies on the right of the walk.
    const int code = IsInRegion(region, corner) | IsInRegion(region, corner + kRight) << 1 |
                     IsInRegion(region, corner + kRight + kDown) << 2 |
                     IsInRegion(region, corner + kDown) << 3;
    switch (code) {
    case 1:
    case 3:
    case 7: return kLeft;
    case 2:
    case 6:
    case 14: return kUp;
    // Here, and with code 10, two cells touch only at this corner. The walk crosses from one to
    // the other, so both end up in one outline, and the last step tells which of them it came
    // along.
    case 5: return lastStep == kDown ? kRight : kLeft;
    case 10: return lastStep == kLeft ? kDown : kUp;
    case 4:
    case 12:
    case 13: return kRight;
    default: return kDown;
    }
}

Outline Trace(const Region& region, Point firstCell) {
    // The walk starts at the upper left corner of the first cell and ends on returning there. A
    // single cell gives five points, the last equal to the first.
    Outline outline{firstCell + Point{-1, -1}};
    Point step;
    do {
        step = NextStep(region, outline.back(), step);
        outline.push_back(outline.back() + step);
    } while (outline.back() != outline.front());
    return outline;
}

bool ReachesEdge(const Outline& outline) {
    return std::ranges::any_of(
        outline, [](Point corner) { return !corner.IsOnField() || !(corner + Point{1, 1}).IsOnField(); });
}

std::vector<Outline> TraceRegions(Region unclaimed, bool joinsAtCorners) {
    std::vector<Outline> outlines;
    for (int index = 0; index < kCellCount; ++index) {
        // Claim removes a whole region from the set, so its other cells are skipped later and it
        // is traced once.
        if (unclaimed[index]) {
            Region region;
            Claim(Point::OfIndex(index), joinsAtCorners, unclaimed, region);
            outlines.push_back(Trace(region, Point::OfIndex(index)));
        }
    }
    return outlines;
}

Vec2 UnitOrZero(Vec2 vector) {
    const float length = glm::length(vector);
    return length < 1e-5f ? Vec2(0) : vector / length;
}

Vec2 SideNormal(Vec2 from, Vec2 to) {
    const Vec2 step = UnitOrZero(to - from);
    // For a step to the right this points down the field, which in the walk of NextStep is into
    // the region.
    return {-step.y, step.x};
}

/// How far a corner moves when both its edges move one unit into the region.
Vec2 MitreAt(const Outline& outline, size_t index) {
    const size_t count = outline.size() - 1;
    const auto at = [&](size_t place) { return Vec2(outline[place % count].x, outline[place % count].y); };
    // Adding count - 1 steps back by one without going below zero at the first point.
    const Vec2 before = SideNormal(at(index + count - 1), at(index));
    const Vec2 after = SideNormal(at(index), at(index + 1));
    // On a straight stretch both normals are equal and must not be added, or the point would move
    // twice as far. At a right angle, (0, 1) and (-1, 0) give (-1, 1), which moves both edges by
    // one unit.
    return before == after ? after : before + after;
}

/// Adds two points to each rounded corner. With only three, a corner looks angular on a large screen.
std::vector<Vec2> Smooth(const std::vector<Vec2>& line) {
    const size_t count = line.size() - 1;
    const auto at = [&](size_t place) { return line[place % count]; };

    std::vector<Vec2> smooth;
    for (size_t index = 0; index < count; ++index) {
        const Vec2 from = at(index);
        const Vec2 to = at(index + 1);
        smooth.push_back(from);
        // Slanted pieces exist only where MakeRound has cut a corner, two for each, and each gets
        // a point in its middle. Straight sides stay as they are.
        if (std::abs(from.x - to.x) > 1e-4f && std::abs(from.y - to.y) > 1e-4f) {
            const float length = glm::distance(from, to);
            // The outer control points are set at the length of the slanted piece, so a long
            // straight side does not pull the curve more than a short one.
            const Vec2 before = from + UnitOrZero(at(index + count - 1) - from) * length;
            const Vec2 after = to + UnitOrZero(at(index + 2) - to) * length;
            smooth.push_back(CatmullRom({before, 0}, {from, 0}, {to, 0}, {after, 0}, 0.5f));
        }
    }
    smooth.push_back(smooth.front());
    return smooth;
}

} // namespace

std::vector<Outline> TraceOutlines(std::span<const Point> cells) {
    Region floored;
    for (const Point cell : cells) {
        floored.set(cell.Index());
    }

    // Cells that touch at a corner are joined, but empty places are not. If both were joined, a
    // diagonal row of cells and the gap across it would each count as connected.
    std::vector<Outline> outlines = TraceRegions(floored, true);
    // An empty region that reaches the edge of the field is the surroundings and not a hole.
    std::ranges::remove_copy_if(TraceRegions(~floored, false), std::back_inserter(outlines), ReachesEdge);
    return outlines;
}

std::vector<Vec2> MakeRound(std::span<const Vec2> line, float radius) {
    constexpr float kCornerPull = 0.3f;

    std::vector<Vec2> rounded;
    for (size_t index = 0; index + 1 < line.size(); ++index) {
        const Vec2 corner = line[index];
        // The last point repeats the first, so the point before index 0 is the second to last.
        const Vec2 back = UnitOrZero(line[index == 0 ? line.size() - 2 : index - 1] - corner) * radius;
        const Vec2 ahead = UnitOrZero(line[index + 1] - corner) * radius;
        // The product is near zero at a right angle and near the square of the radius on a
        // straight stretch, which is kept as it is. With radius 10, a corner becomes points 10
        // back and 10 ahead, with a middle one moved by 3 along both sides, close to a true arc.
        if (std::abs(glm::dot(back, ahead)) < 0.1f * radius * radius) {
            rounded.insert(rounded.end(),
                           {corner + back, corner + (back + ahead) * kCornerPull, corner + ahead});
        } else {
            rounded.push_back(corner);
        }
    }
    rounded.push_back(rounded.front());
    return rounded;
}

void Border::SetBorderMesh(std::span<const Point> cells) {
    MeshRenderer& mesh = *Owner()->GetComponent<MeshRenderer>();
    mesh.Clear();

    for (const Outline& outline : TraceOutlines(cells)) {
        // Around a hole, the outline has the hole on the side where it normally has the cells.
        const bool isHole = !Contains(cells, outline.front() + Point{1, 1});
        // The normals point into the traced region. A positive shift therefore moves the outline
        // of a hole into the hole, and a negative one moves an ordinary outline outwards, so both
        // go away from the cells.
        const float shift = isHole ? outset : -outset;

        std::vector<Vec2> line;
        for (size_t index = 0; index < outline.size(); ++index) {
            const Vec2 corner(outline[index].x, outline[index].y);
            // Whole numbers are cell centres, so the half moves the point to the real corner: (-1,
            // -1) becomes (-0.5, -0.5).
            line.push_back(((corner + 0.5f) * BlockPixel + MitreAt(outline, index) * shift) * kUnitsPerPixel);
        }
        CreateLineMesh(mesh, Smooth(MakeRound(line, round * kUnitsPerPixel)), lineWidth * kUnitsPerPixel,
                       lineUVScale, false, true, LineOffset::Centered);
    }
}

void Border::CreateLineMesh(MeshRenderer& mesh, std::span<const Vec2> line, float width, float uvScale,
                            bool flip, bool closed, LineOffset offset) {
    std::vector<float> distances{0};
    for (size_t index = 1; index < line.size(); ++index) {
        distances.push_back(distances.back() + glm::distance(line[index - 1], line[index]));
    }
    // The length is rounded so that, with a whole uvScale, the texture meets itself where a closed
    // line ends. A length of 12.4 with scale 2 gives 24 repeats. The line must have some length,
    // as it is divided by here.
    const float repeatsPerUnit = std::round(distances.back()) * uvScale / distances.back();

    std::vector<Vertex> strip;
    const size_t last = line.size() - 1;
    // A closed line starts with the direction of its last piece and ends with that of its first,
    // so both ends get the same mitre and join without a gap. An open line uses its own end pieces
    // alone.
    Vec2 lastNormal = closed ? SideNormal(line[last - 1], line[last]) : Vec2(0);
    for (size_t index = 0; index <= last; ++index) {
        const Vec2 normal = index < last ? SideNormal(line[index], line[index + 1])
                            : closed     ? SideNormal(line[0], line[1])
                                         : lastNormal;
        const Vec2 mitre = UnitOrZero(std::exchange(lastNormal, normal) + normal);

        // A centred ribbon keeps its width round the corners.
        const bool isCentered = offset == LineOffset::Centered;
        // At a right angle the mitre is at 45 degrees to the edge, so the ribbon is cut about 1.41
        // times as wide there. The lower limit keeps a very sharp turn from growing beyond ten
        // widths.
        const Vec2 across = mitre * width / (isCentered ? std::max(glm::dot(mitre, normal), 0.1f) : 1);
        // This is the share of the width that lies on the line's inner side: half when centred,
        // the whole for Inner, and otherwise none.
        const float inwards = isCentered ? 0.5f : offset == LineOffset::Inner ? 1 : 0;
        const Vec2 inner = line[index] - across * inwards;

        const float u = distances[index] * repeatsPerUnit;
        strip.push_back({inner, {u, flip ? 1 : 0}});
        strip.push_back({inner + across, {u, flip ? 0 : 1}});
    }
    mesh.AddStrip(strip);
}

} // namespace plum
