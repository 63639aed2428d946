#pragma once

#include "engine/graphics/device/draw_call.h"
#include "engine/graphics/device/tile_grid.h"

#include <array>
#include <functional>
#include <optional>
#include <span>
#include <vector>

namespace plum {

/// Gathers what is to be drawn, and turns it into the same picture with less work for the graphics card:
/// - What lies behind something opaque is left out, and large polygons are cut round it.
/// - Two plain-colour polygons with the same shape are merged.
/// - A polygon joins an earlier batch of its texture when nothing drawn since then overlaps it.
///
/// Once its lists have grown, it allocates nothing.
class DrawQueue {
public:
    /// A run of drawing into one target.
    struct Pass {
        /// Null means the window.
        Texture* target = nullptr;
        Vec2 pixels{1};
        /// The colour that the target is filled with first.
        std::optional<Pixel> clear;
    };

    /// What is added from now on belongs to this pass. One must be begun after each `Drain`.
    void Begin(const Pass& pass);

    /// The polygon must be convex.
    void Add(const Texture* texture, DeviceBlend blend, std::span<const DeviceVertex> corners);
    /// A promise that what is added next will cover this convex polygon with opaque colour.
    void Cover(std::span<const Vec2> polygon);

    /// Emits each pass with its draw calls, in order, and empties the queue.
    void Drain(const std::function<void(const Pass&, std::span<const DrawCall>)>& draw);

private:
    struct Shape {
        const Texture* texture = nullptr;
        DeviceBlend blend = DeviceBlend::Over;
        size_t firstCorner = 0;
        size_t cornerCount = 0;
        TileGrid::Block tiles;
        /// Not a polygon, but the promise of `Cover` for these tiles.
        bool isCover = false;
    };

    struct Stretch {
        Pass pass;
        TileGrid grid;
        /// Its part of `shapes` or, once the hidden ones are left out, of `visible`.
        size_t first = 0;
        size_t end = 0;
    };

    using TileBits = std::array<std::uint64_t, TileGrid::kRows>;

    bool MergeIntoLast(std::span<const DeviceVertex> polygon);
    void AddCover(const Rect& pixels);
    void LeaveOutHidden();
    void KeepVisibleParts(const Shape& shape, const TileGrid& grid);
    void KeepPart(const Shape& shape, const TileGrid::Block& block, const TileGrid& grid);
    std::span<const DrawCall> Batch(const Stretch& stretch);
    DrawCall& BatchFor(const Shape& shape);

    std::span<const DeviceVertex> CornersOf(const Shape& shape) const {
        return {corners.data() + shape.firstCorner, shape.cornerCount};
    }

    std::vector<Stretch> stretches;
    std::vector<DeviceVertex> corners;
    std::vector<Shape> shapes;
    /// From front to back.
    std::vector<Shape> visible;
    TileBits hidden{};

    /// The first `batchCount` are in use.
    std::vector<DrawCall> batches;
    size_t batchCount = 0;
    /// For each tile, the last batch that draws on it.
    std::array<std::array<std::int16_t, TileGrid::kColumns>, TileGrid::kRows> lastBatch{};

    std::vector<DeviceVertex> part;
    std::vector<DeviceVertex> spare;
};

} // namespace plum
