#include "engine/graphics/device/draw_queue.h"

#include "engine/graphics/device/convex_polygon.h"

#include <algorithm>
#include <bit>
#include <utility>

namespace plum {
namespace {

/// Cutting a polygon costs corners, which pays only when it saves this many tiles.
constexpr int kLeastTilesSaved = 12;

std::uint8_t ChannelBetween(std::uint8_t from, std::uint8_t to, float share) {
    // NOLINTNEXTLINE(bugprone-incorrect-roundings): the value is never negative, and lround is slow.
    return static_cast<std::uint8_t>(Lerp<float>(from, to, share) + 0.5f);
}

bool HasOneColor(std::span<const DeviceVertex> polygon) {
    return std::ranges::all_of(polygon, [&](const DeviceVertex& corner) {
        return std::bit_cast<std::uint32_t>(corner.color) == std::bit_cast<std::uint32_t>(polygon[0].color);
    });
}

Pixel Over(Pixel top, Pixel below) {
    const auto channel = [&](std::uint8_t Pixel::* part) {
        return static_cast<std::uint8_t>(
            std::min(255, top.*part + (below.*part * (255 - top.a) + 127) / 255));
    };
    return {channel(&Pixel::r), channel(&Pixel::g), channel(&Pixel::b), channel(&Pixel::a)};
}

bool IsUprightRectangle(std::span<const Vec2> polygon) {
    Vec2 from = polygon.back();
    for (const Vec2 to : polygon) {
        if (from.x != to.x && from.y != to.y) {
            return false;
        }
        from = to;
    }
    return true;
}

/// The start and end of a horizontal line inside a convex polygon. If the line misses it, start > end.
std::pair<float, float> SpanAtHeight(std::span<const Vec2> polygon, float y) {
    std::pair span(1e9f, -1e9f);
    Vec2 from = polygon.back();
    for (const Vec2 to : polygon) {
        if (from.y != to.y && std::min(from.y, to.y) <= y && y <= std::max(from.y, to.y)) {
            const float x = Lerp(from.x, to.x, (y - from.y) / (to.y - from.y));
            span = {std::min(span.first, x), std::max(span.second, x)};
        }
        from = to;
    }
    return span;
}

} // namespace

static DeviceVertex Between(const DeviceVertex& from, const DeviceVertex& to, float share) {
    return {Lerp(from.position, to.position, share),
            {ChannelBetween(from.color.r, to.color.r, share), ChannelBetween(from.color.g, to.color.g, share),
             ChannelBetween(from.color.b, to.color.b, share),
             ChannelBetween(from.color.a, to.color.a, share)},
            Lerp(from.uv, to.uv, share)};
}

void DrawQueue::Begin(const Pass& pass) {
    stretches.push_back({pass, TileGrid(pass.pixels), shapes.size(), shapes.size()});
}

void DrawQueue::Add(const Texture* texture, DeviceBlend blend, std::span<const DeviceVertex> polygon) {
    if (polygon.size() < 3) {
        return;
    }
    if (!texture && blend == DeviceBlend::Over && MergeIntoLast(polygon)) {
        return;
    }

    const TileGrid::Block tiles = stretches.back().grid.Touching(BoundsOfPolygon(polygon));
    if (!tiles.IsEmpty()) {
        shapes.push_back({texture, blend, corners.size(), polygon.size(), tiles});
        corners.insert(corners.end(), polygon.begin(), polygon.end());
        ++stretches.back().end;
    }
}

/// For a polygon of plain colour that is drawn over the picture.
bool DrawQueue::MergeIntoLast(std::span<const DeviceVertex> polygon) {
    if (stretches.back().end == stretches.back().first) {
        return false;
    }

    const Shape& last = shapes.back();
    const std::span<const DeviceVertex> below = CornersOf(last);
    if (last.isCover || last.texture || last.blend != DeviceBlend::Over || !HasOneColor(polygon) ||
        !HasOneColor(below) ||
        !std::ranges::is_permutation(polygon, below, {}, &DeviceVertex::position, &DeviceVertex::position)) {
        return false;
    }

    const Pixel color = Over(polygon.front().color, below.front().color);
    for (DeviceVertex& corner : std::span(corners).subspan(last.firstCorner)) {
        corner.color = color;
    }
    return true;
}

void DrawQueue::Cover(std::span<const Vec2> polygon) {
    Rect bounds{polygon.front(), polygon.front()};
    for (const Vec2 corner : polygon) {
        bounds = {glm::min(bounds.min, corner), glm::max(bounds.max, corner)};
    }
    if (IsUprightRectangle(polygon)) {
        AddCover(bounds);
        return;
    }

    // Within a row, a convex polygon covers the span that it covers on both of the row's edges.
    const TileGrid& grid = stretches.back().grid;
    const TileGrid::Block tiles = grid.Inside(bounds);
    for (int row = tiles.top; row < tiles.bottom; ++row) {
        const Rect strip = grid.PixelsOf({0, row, 1, row + 1});
        const auto [topLeft, topRight] = SpanAtHeight(polygon, strip.min.y);
        const auto [bottomLeft, bottomRight] = SpanAtHeight(polygon, strip.max.y);
        AddCover(
            {{std::max(topLeft, bottomLeft), strip.min.y}, {std::min(topRight, bottomRight), strip.max.y}});
    }
}

void DrawQueue::AddCover(const Rect& pixels) {
    const TileGrid::Block tiles = stretches.back().grid.Inside(pixels);
    if (!tiles.IsEmpty()) {
        shapes.push_back({.tiles = tiles, .isCover = true});
        ++stretches.back().end;
    }
}

void DrawQueue::Drain(const std::function<void(const Pass&, std::span<const DrawCall>)>& draw) {
    LeaveOutHidden();
    for (const Stretch& stretch : stretches) {
        draw(stretch.pass, Batch(stretch));
    }

    stretches.clear();
    corners.clear();
    shapes.clear();
    visible.clear();
}

// Only the last target is looked at. The others are small copies and the sheets of masks.
void DrawQueue::LeaveOutHidden() {
    hidden = {};
    for (auto stretch = stretches.rbegin(); stretch != stretches.rend(); ++stretch) {
        const Texture* lastTarget = stretches.back().pass.target;
        const bool isOnLastTarget = stretch->pass.target == lastTarget;
        const size_t firstVisible = visible.size();

        for (size_t index = stretch->end; index-- > stretch->first;) {
            const Shape& shape = shapes[index];
            if (isOnLastTarget && shape.isCover) {
                for (int row = shape.tiles.top; row < shape.tiles.bottom; ++row) {
                    hidden[row] |= shape.tiles.Columns();
                }
            } else if (isOnLastTarget) {
                KeepVisibleParts(shape, stretch->grid);
            } else if (!shape.isCover) {
                visible.push_back(shape);
                if (lastTarget && shape.texture == lastTarget) {
                    // It copies the picture as it is at this point, so the picture must be whole.
                    hidden = {};
                }
            }
        }

        stretch->first = firstVisible;
        stretch->end = visible.size();
    }
}

void DrawQueue::KeepVisibleParts(const Shape& shape, const TileGrid& grid) {
    const TileGrid::Block& tiles = shape.tiles;
    const std::uint64_t columns = tiles.Columns();
    TileBits open;
    std::uint64_t anyOpen = 0;
    int hiddenCount = 0;
    for (int row = tiles.top; row < tiles.bottom; ++row) {
        open[row] = columns & ~hidden[row];
        anyOpen |= open[row];
        hiddenCount += open[row] == columns ? 0 : std::popcount(columns & hidden[row]);
    }
    if (anyOpen == 0) {
        return;
    }
    if (hiddenCount < kLeastTilesSaved) {
        visible.push_back(shape);
        return;
    }

    // Each run of open tiles in a row begins a block, which reaches down as far as all of them are open.
    for (int row = tiles.top; row < tiles.bottom; ++row) {
        while (open[row] != 0) {
            const int left = std::countr_zero(open[row]);
            TileGrid::Block block{left, row, left + std::countr_one(open[row] >> left), row};
            const std::uint64_t run = block.Columns();
            while (block.bottom < tiles.bottom && (open[block.bottom] & run) == run) {
                open[block.bottom++] &= ~run;
            }
            KeepPart(shape, block, grid);
        }
    }
}

// The cuts run between pixels, so no pixel is lost or drawn twice.
void DrawQueue::KeepPart(const Shape& shape, const TileGrid::Block& block, const TileGrid& grid) {
    const std::span<const DeviceVertex> whole = CornersOf(shape);
    part.assign(whole.begin(), whole.end());
    ClipPolygon(part, spare, grid.PixelsOf(shape.tiles), grid.PixelsOf(block));
    if (part.size() >= 3) {
        visible.push_back({shape.texture, shape.blend, corners.size(), part.size(), block});
        corners.insert(corners.end(), part.begin(), part.end());
    }
}

std::span<const DrawCall> DrawQueue::Batch(const Stretch& stretch) {
    batchCount = 0;
    lastBatch = {};
    for (size_t index = stretch.end; index-- > stretch.first;) {
        const std::span<const DeviceVertex> polygon = CornersOf(visible[index]);
        DrawCall& batch = BatchFor(visible[index]);

        const int first = static_cast<int>(batch.vertices.size());
        batch.vertices.insert(batch.vertices.end(), polygon.begin(), polygon.end());
        for (int corner = 2; corner < std::ssize(polygon); ++corner) {
            batch.indices.push_back(first);
            batch.indices.push_back(first + corner - 1);
            batch.indices.push_back(first + corner);
        }
    }
    return {batches.data(), batchCount};
}

/// The earliest batch of its kind that is not drawn before anything which lies under it.
DrawCall& DrawQueue::BatchFor(const Shape& shape) {
    const TileGrid::Block& tiles = shape.tiles;
    std::int16_t earliest = 0;
    for (int row = tiles.top; row < tiles.bottom; ++row) {
        for (int column = tiles.left; column < tiles.right; ++column) {
            earliest = std::max(earliest, lastBatch[row][column]);
        }
    }

    size_t index = earliest;
    while (index < batchCount &&
           (batches[index].texture != shape.texture || batches[index].blend != shape.blend)) {
        ++index;
    }
    if (index == batchCount) {
        DrawCall& batch = batchCount++ < batches.size() ? batches[index] : batches.emplace_back();
        batch.texture = shape.texture;
        batch.blend = shape.blend;
        batch.vertices.clear();
        batch.indices.clear();
    }

    for (int row = tiles.top; row < tiles.bottom; ++row) {
        std::fill_n(&lastBatch[row][tiles.left], tiles.right - tiles.left, static_cast<std::int16_t>(index));
    }
    return batches[index];
}

} // namespace plum
