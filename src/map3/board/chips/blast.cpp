/*
 * Describes the areas that special chips destroy, and plays them on the board. A shape is a list
 * of steps, each a list of hits given as offsets from the origin, so it can be built without
 * knowing the board. `Play` then walks through the steps, crushes what lies on the grid, and
 * pauses between steps as the shape asks. Along a ray, jelly can be picked up and carried on,
 * which makes the order of the hits matter.
 */
#include "map3/board/chips/blast.h"

#include "engine/base/random.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/play/effects/score.h"

#include <set>

namespace plum::Blast {

namespace {

using Pauses = BlastShape::Pauses;

constexpr float kLineStepSeconds = 0.04f;
constexpr float kBandStepSeconds = 0.05f;
constexpr float kRingSeconds = 0.1f;

/// The side of the longer part of the offset; of two equal parts, one at random.
Side FindRollingDirection(BoardPosition offset) {
    // The middle has no direction. An offset of (2, 1) gives the right side, while (1, 1) gives
    // right or top by chance. The choice falls while the shape is being built, not while it is
    // played.
    if (offset == BoardPosition()) {
        return Side::Null;
    }

    const Side horizontal = offset.x > 0 ? Side::Right : Side::Left;
    const Side vertical = offset.y > 0 ? Side::Top : Side::Bottom;
    if (std::abs(offset.x) == std::abs(offset.y)) {
        return RulesRandom().Chance(0.5f) ? horizontal : vertical;
    }
    return std::abs(offset.x) > std::abs(offset.y) ? horizontal : vertical;
}

BlastHit HitFromMiddle(BoardPosition offset, int ray = 0) {
    return {offset, FindRollingDirection(offset), ray};
}

// The side doubles as the ray number, so all hits on one side of the middle share a ray.
BlastHit HitAlong(Side side, int distance) {
    return {BoardPosition().Step(side, distance), side, static_cast<int>(side)};
}

/// The two ways along a row or a column, in the order in which they are hit.
std::array<Side, 2> WaysOfLine(bool horizontal) {
    return horizontal ? std::array{Side::Left, Side::Right} : std::array{Side::Top, Side::Bottom};
}

std::vector<BlastHit> HitsOfSquare(int reach) {
    std::vector<BlastHit> hits;
    for (int y = -reach; y <= reach; ++y) {
        for (int x = -reach; x <= reach; ++x) {
            hits.push_back(HitFromMiddle({x, y}));
        }
    }
    return hits;
}

} // namespace

BlastShape Bomb() {
    std::vector<BlastHit> hits{HitFromMiddle({0, 0})};
    // The nearer cell must come before the farther one: `Play` carries jelly outwards only, from a
    // hit to later hits of the same ray.
    for (const Side side : {Side::Right, Side::Left, Side::Top, Side::Bottom}) {
        hits.push_back(HitAlong(side, 1));
        hits.push_back(HitAlong(side, 2));
    }
    for (const Side side : {Side::TopRight, Side::BottomRight, Side::TopLeft, Side::BottomLeft}) {
        // The crush direction is one of the two straight sides, by chance, but the ray is the
        // diagonal itself, so jelly does not leak into a straight arm.
        hits.push_back(HitFromMiddle(BoardPosition().Step(side), static_cast<int>(side)));
    }
    return {.steps = {hits}, .raysPickUpJelly = true};
}

BlastShape Line(bool horizontal) {
    BlastShape shape{{}, Pauses::AfterEveryStep, kLineStepSeconds, true};
    const auto [first, second] = WaysOfLine(horizontal);
    // Starts at 1, so the origin's own cell is not hit. Going up to `kGridSize - 1` reaches the
    // far edge from any cell.
    for (int distance = 1; distance < kGridSize; ++distance) {
        shape.steps.push_back({HitAlong(first, distance), HitAlong(second, distance)});
    }
    return shape;
}

BlastShape Cross() {
    // Steps that lie wholly outside the grid cost no time here, so a cross ends sooner from the
    // middle of the board than from a corner.
    BlastShape shape{{}, Pauses::AfterStepsOnGrid, kLineStepSeconds};
    for (int distance = 1; distance < kGridSize; ++distance) {
        std::vector<BlastHit>& hits = shape.steps.emplace_back();
        for (const Side side : {Side::Left, Side::Right, Side::Top, Side::Bottom}) {
            hits.push_back(HitAlong(side, distance));
        }
    }
    return shape;
}

BlastShape Band(bool horizontal) {
    BlastShape shape{{}, Pauses::AfterEveryStep, kBandStepSeconds};
    const auto [first, second] = WaysOfLine(horizontal);
    for (int distance = 0; distance < kGridSize; ++distance) {
        std::vector<BlastHit>& hits = shape.steps.emplace_back();
        for (const int lane : {-1, 0, 1}) {
            const BoardPosition start = horizontal ? BoardPosition(0, lane) : BoardPosition(lane, 0);
            // Only the band along the rows spares its middle.
            if (distance > 0 || lane != 0 || !horizontal) {
                hits.push_back({start.Step(first, distance), first});
            }
            // At distance 0 both ways start from the same cell, which would otherwise be hit
            // twice.
            if (distance > 0) {
                hits.push_back({start.Step(second, distance), second});
            }
        }
    }
    return shape;
}

BlastShape Square() {
    return {.steps = {HitsOfSquare(2)}};
}

BlastShape Disc() {
    // From one corner, the opposite corner lies in this ring.
    constexpr int kLastRing = 12;

    BlastShape shape{{}, Pauses::AfterStepsOnCells, kRingSeconds};
    for (int ring = 1; ring <= kLastRing; ++ring) {
        // Rings are compared by squared distance, and each begins where the last one ended, so no
        // cell is hit twice. Ring 2 takes squares above 1 and up to 4, such as (1, 1) and (2, 0).
        // The -1 lets ring 1 include the middle, whose square is 0.
        const int inner = ring == 1 ? -1 : (ring - 1) * (ring - 1);
        std::vector<BlastHit>& hits = shape.steps.emplace_back();
        for (int x = -ring; x <= ring; ++x) {
            for (int y = -ring; y <= ring; ++y) {
                if (const int squared = x * x + y * y; squared > inner && squared <= ring * ring) {
                    hits.push_back({{x, y}});
                }
            }
        }
    }
    return shape;
}

// Covers the same 13 cells as `Bomb`, the square of 3 by 3 and four tips, but does not ask for
// jelly to be picked up.
BlastShape DugBomb() {
    std::vector<BlastHit> hits = HitsOfSquare(1);
    for (const Side side : {Side::Right, Side::Left, Side::Top, Side::Bottom}) {
        hits.push_back(HitAlong(side, 2));
    }
    return {.steps = {hits}};
}

BlastShape DugColumn() {
    // Takes over only the steps, so the pauses are those of a default shape and not those of
    // `Line`.
    return {.steps = Line(false).steps};
}

// The origin and the shape are taken by value because the routine lives on across its pauses, when
// the caller's own objects may be gone.
Routine Play(BlastOrigin origin, BlastShape shape, void (*afterHit)(BlockInterface&)) {
    BoardManager& board = *BoardManager::Main();
    std::set<int> jelliedRays;

    for (const std::vector<BlastHit>& step : shape.steps) {
        bool hitAny = false;
        for (const BlastHit& hit : step) {
            const BoardPosition at(origin.cell.x + hit.offset.x, origin.cell.y + hit.offset.y);
            const Slot* cell = board.GetSlot(at);
            // A place on the grid without a cell is still crushed, except in shapes that pause
            // after steps on cells.
            if (!IsOnGrid(at) || (!cell && shape.pauses == Pauses::AfterStepsOnCells)) {
                continue;
            }
            hitAny = true;

            if (shape.raysPickUpJelly && cell && cell->IsPaintedJelly) {
                // Noted before the crush, so the painted cell itself and the later hits of its ray
                // are all crushed with jelly. Earlier hits are not revisited.
                jelliedRays.insert(hit.ray);
            }
            board.SlotCrush(at.x, at.y,
                            {.scoreType = ScoreType::ChipCrushByItemBlock,
                             .fromCrushId = origin.colorId,
                             .crushDir = hit.side,
                             .doPaintJelly = origin.jelly || jelliedRays.contains(hit.ray),
                             .subId = origin.subId});
            // Asked after the crush, so `afterHit` gets the block that is there now, and is not
            // called when none is left.
            if (BlockInterface* block = afterHit && cell ? cell->GetBlock() : nullptr) {
                afterHit(*block);
            }
        }

        // With a pause after every step, a line takes equally long from any cell, even when its
        // last steps fall outside the grid. The other pausing shapes wait only if the step hit
        // something.
        if (shape.pauses == Pauses::AfterEveryStep || (shape.pauses != Pauses::Never && hitAny)) {
            co_await Seconds(shape.pauseSeconds);
        }
    }
}

void CrushFloor(BoardPosition cell, ScoreType scoreType) {
    BoardManager::Main()->SlotCrush(cell.x, cell.y, {.scoreType = scoreType, .includeCrushChip = false});
}

} // namespace plum::Blast
