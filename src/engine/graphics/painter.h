#pragma once

#include "engine/base/math.h"
#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture_region.h"

#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace plum {

class Device;
class GlyphCache;
struct DeviceVertex;
enum class DeviceBlend;

/// A corner of a polygon. `uv` runs from (0, 0) at the picture's bottom left to (1, 1).
struct Vertex {
    Vec2 position{0};
    Vec2 uv{0};
    Color color = kWhite;
};

/// One side of a line: the points p with dot(p - point, inwards) >= 0.
struct HalfPlane {
    Vec2 point{0};
    Vec2 inwards{1, 0};
};

inline constexpr Rect kWholePicture{{0, 0}, {1, 1}};

/// What a `Graphic` draws with. It takes shapes in the graphic's own space, applies the graphic's look and
/// what its ancestors add, and hands them to the device. Where no sprite is given, shapes are plain colour.
class Painter {
public:
    Painter(Device& device, GlyphCache& glyphs);
    ~Painter();

    void DrawSprite(Sprite sprite, const Rect& where, const Rect& part = kWholePicture, Color tint = kWhite);
    /// Keeps the sprite's border at its design size times `borderScale`, or less where room is short.
    void DrawSliced(Sprite sprite, const Rect& where, float borderScale = 1);
    void DrawRegion(const TextureRegion& region, const Rect& where, const Rect& part = kWholePicture,
                    Color tint = kWhite);
    /// The polygon must be convex.
    void DrawPolygon(Sprite sprite, std::span<const Vertex> corners);
    /// As `DrawPolygon`, but `uv.x` may run beyond 0 and 1, where the picture repeats.
    void DrawRepeating(Sprite sprite, std::span<const Vertex> corners);
    /// `softness` is the width of the edge that fades out; it is never less than a pixel.
    void DrawRoundedRect(const Rect& where, float radius, float softness = 0, Color tint = kWhite);

    // These settings last until the current graphic has been drawn.

    /// Replaces the graphic's colour.
    void SetColor(Color color) { look.color = color; }

    /// Sets the space of the following calls, as its transform to the world.
    void SetSpace(const Affine& toWorld);

    /// Draws only what is inside all of these. The list is not copied: keep it alive.
    void SetCuts(std::span<const HalfPlane> planes) { cuts = planes; }

    /// The following calls draw onto a transparent offscreen sheet, which `EndSheet` draws over the picture.
    /// It covers only this part of the world.
    void BeginSheet(const Rect& worldArea);
    /// The following calls erase from the sheet.
    void BeginErasing();
    void EndSheet();

    const Affine& Space() const { return space; }

    /// What the camera sees.
    const Rect& WorldView() const { return worldView; }

    /// Grows a part of the world until its edges run between pixels. What is drawn on either side of such an
    /// edge meets without a seam.
    Rect OnWholePixels(const Rect& worldArea) const;

    /// How many pixels one unit of the current space covers.
    float PixelsPerUnit() const;

    GlyphCache& Glyphs() const { return glyphs; }

private:
    friend class Renderer;

    struct Look {
        Color color = kWhite;
        float opacity = 1;
        float brightness = 1;
        Color flash = kWhite;
        bool grey = false;
        bool additive = false;
        bool erasing = false;
    };

    struct Sheet {
        std::unique_ptr<Texture> texture;
        Texture* below = nullptr;
        Rect area;
        bool isInUse = false;
    };

    /// `pixels` is where `view` lands in the device's target, counted from its top left.
    void BeginCamera(const Rect& view, const Rect& pixels);
    void BeginGraphic(const Look& graphicLook, const Affine& toWorld, const Rect& worldClip);
    /// Goes back to the target below the top sheet and combines the two.
    void CloseSheet(DeviceBlend blend);
    /// Call it after a frame. A sheet is as large as the screen, and most screens need none.
    void DropIdleSheets();

    /// Assumes that the picture appears at its design size, unless `pixelsPerTexel` is given.
    TextureRegion RegionOf(Sprite sprite, std::optional<float> pixelsPerTexel = {}) const;
    void Draw(const TextureRegion& region, std::span<const Vertex> corners);
    /// Whether the opaque parts of a picture stay opaque under the graphic's look.
    bool IsOpaque(Color tint) const;
    /// Tells the device that what is drawn next hides all that lies behind `area`.
    void Cover(const Rect& area);
    /// Makes `polygon` the part of these corners that shows, in pixels. False when none does.
    bool Place(std::span<const Vertex> corners);
    void Emit(const TextureRegion& region);
    void FillPixels(const Rect& area, const Texture* texture, DeviceBlend blend);

    Device& device;
    GlyphCache& glyphs;
    Look look;
    Rect worldView;
    Rect viewPixels;
    Rect clipPixels;
    Affine worldToPixels;
    Affine space;
    Affine spaceToPixels;
    std::span<const HalfPlane> cuts;
    std::vector<Sheet> sheets;
    size_t openSheets = 0;

    // Kept between calls so that drawing allocates nothing.
    std::vector<Vertex> polygon;
    std::vector<Vertex> spare;
    std::vector<Vertex> piece;
    std::vector<Vec2> covered;
    std::vector<DeviceVertex> packed;
};

} // namespace plum
