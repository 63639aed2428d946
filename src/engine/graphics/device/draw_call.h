#pragma once

#include "engine/base/math.h"
#include "engine/graphics/device/bitmap.h"

#include <vector>

namespace plum {

class Texture;

/// A corner of a triangle, in the target's pixels from its top left corner.
struct DeviceVertex {
    Vec2 position;
    Pixel color;
    Vec2 uv;
};

/// How triangles combine with what the target already holds.
enum class DeviceBlend {
    /// Covers by its alpha. With an alpha of 0 this adds light, so glows need no batch of their own.
    Over,
    Replace,
    /// Keeps the target only where the source is opaque.
    Keep,
    /// Keeps the target only where the source is clear.
    Erase
};

/// One batch of triangles.
struct DrawCall {
    const Texture* texture = nullptr;
    DeviceBlend blend = DeviceBlend::Over;
    std::vector<DeviceVertex> vertices;
    std::vector<int> indices;
};

} // namespace plum
