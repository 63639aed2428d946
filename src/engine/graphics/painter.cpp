/*
 * Turns sprites and shapes in an object's own space into coloured polygons in pixels for the
 * device. `BeginCamera` has to come before `BeginGraphic`, which sets the look, the space and the
 * clipping for the draw calls after it. Each drawing passes through `Draw`: `Place` cuts,
 * transforms and clips the corners into `polygon`, and `Emit` colours and sends them. Opaque areas
 * are reported separately through `Cover`. Sheets form a stack of screen-sized textures that are
 * drawn into and then laid over the target below. The scratch buffers are shared between calls, so
 * their contents last only until the next use.
 */
#include "engine/graphics/painter.h"

#include "engine/game.h"
#include "engine/graphics/atlases.h"
#include "engine/graphics/device/convex_polygon.h"
#include "engine/graphics/device/device.h"

#include <array>
#include <cmath>

namespace plum {
namespace {

/// The height of the screen that pictures are baked for.
constexpr float kDesignHeight = 1920;
constexpr int kCornerSteps = 14;

std::uint8_t ToByte(float channel) {
    // NOLINTNEXTLINE(bugprone-incorrect-roundings): the value is never negative, and lround is slow.
    return static_cast<std::uint8_t>(Clamp01(channel) * 255 + 0.5f);
}

// Colour is multiplied by `strength` beforehand, apart from the alpha. Half-transparent red with
// both at 0.5 becomes (128, 0, 0, 128), while a coverage of 0 leaves light that hides nothing.
Pixel ToPixel(Color color, float strength, float coverage) {
    return {ToByte(color.r * strength), ToByte(color.g * strength), ToByte(color.b * strength),
            ToByte(coverage)};
}

/// An unknown sprite name draws nothing; an empty name draws plain colour.
bool IsMissing(Sprite sprite) {
    return !sprite && sprite != Sprite();
}

std::array<Vertex, 4> CornersOf(const Rect& where, const Rect& part, Color tint) {
    return {{{where.min, part.min, tint},
             {{where.max.x, where.min.y}, {part.max.x, part.min.y}, tint},
             {where.max, part.max, tint},
             {{where.min.x, where.max.y}, {part.min.x, part.max.y}, tint}}};
}

/// Where a point of a picture lands when the lines `from` across it are moved to the lines `to`.
Vec2 PlaceAmongSlices(Vec2 uv, const std::array<Vec2, 4>& from, const std::array<Vec2, 4>& to) {
    Vec2 place;
    for (int axis = 0; axis < 2; ++axis) {
        // The inner lines belong to the middle slice. Without a left border the first two lines
        // are both 0, and a point at 0 must not fall into that slice of no width, where the share
        // would be 0 / 0.
        const size_t slice = uv[axis] < from[1][axis] ? 0 : uv[axis] <= from[2][axis] ? 1 : 2;
        place[axis] = Lerp(to[slice][axis], to[slice + 1][axis],
                           InverseLerp(from[slice][axis], from[slice + 1][axis], uv[axis]));
    }
    return place;
}

} // namespace

static Vertex Between(const Vertex& from, const Vertex& to, float share) {
    return {Lerp(from.position, to.position, share), Lerp(from.uv, to.uv, share),
            Lerp(from.color, to.color, share)};
}

Painter::Painter(Device& paintDevice, GlyphCache& glyphCache) : device(paintDevice), glyphs(glyphCache) {}

Painter::~Painter() = default;

void Painter::DrawSprite(Sprite sprite, const Rect& where, const Rect& part, Color tint) {
    if (IsMissing(sprite)) {
        return;
    }
    if (!sprite) {
        if (IsOpaque(tint)) {
            Cover(where);
        }
        DrawRegion({}, where, part, tint);
        return;
    }

    // The size that the whole picture would have: a part from 0.25 to 0.75 shown 100 wide makes it
    // 200.
    const Vec2 pictureSize = where.Size() / part.Size();
    const auto placeOf = [&](Vec2 uv) { return where.min + (uv - part.min) * pictureSize; };
    const Vec2 scale = glm::abs(pictureSize / Atlases::TexelsOf(sprite));
    // Asks for a region by the screen pixels that a texel covers, in the direction where it is
    // enlarged more.
    const TextureRegion region = RegionOf(sprite, std::max(scale.x, scale.y) * PixelsPerUnit());
    const SpriteShape& shape = Atlases::ShapeOf(sprite);

    if (IsOpaque(tint)) {
        for (const Rect& opaque : shape.opaque) {
            // Only what lies inside `part` is shown, so only that may count as covering.
            if (const Rect shown = opaque.Intersection(part); !shown.IsEmpty()) {
                Cover({placeOf(shown.min), placeOf(shown.max)});
            }
        }
    }

    // The hull spans the whole picture, so with a smaller part its corners would land outside
    // `where`.
    if (shape.hull.empty() || part != kWholePicture) {
        DrawRegion(region, where, part, tint);
        return;
    }
    piece.clear();
    for (const Vec2 uv : shape.hull) {
        piece.push_back({placeOf(uv), uv, tint});
    }
    Draw(region, piece);
}

void Painter::DrawSliced(Sprite sprite, const Rect& where, float borderScale) {
    const SpriteBorder border = sprite.Border();
    if (border.IsEmpty()) {
        DrawSprite(sprite, where);
        return;
    }

    // Both directions shrink together, so that the round ends of a short bar stay round.
    const Vec2 low(border.left, border.bottom);
    const Vec2 high(border.right, border.top);
    // How often the two borders fit side by side; the lower limit avoids dividing by zero where a
    // direction has none. A bar 40 high with borders of 30 above and below gets a scale of 0.67,
    // so all its borders shrink to two thirds.
    const Vec2 room = where.Size() / glm::max(low + high, Vec2(1e-3f));
    const float scale = std::min({borderScale, room.x, room.y});
    const std::array<Vec2, 4> lines{where.min, where.min + low * scale, where.max - high * scale, where.max};
    const std::array<Vec2, 4> parts{Vec2(0), low / sprite.Size(), 1.0f - high / sprite.Size(), Vec2(1)};

    if (IsOpaque(kWhite)) {
        for (const Rect& opaque : Atlases::ShapeOf(sprite).opaque) {
            Cover({PlaceAmongSlices(opaque.min, parts, lines), PlaceAmongSlices(opaque.max, parts, lines)});
        }
    }

    const TextureRegion region = RegionOf(sprite);
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            const Rect cell{{lines[column].x, lines[row].y}, {lines[column + 1].x, lines[row + 1].y}};
            // Cells vanish where a border is missing or where shrunken borders leave no middle.
            if (!cell.IsEmpty()) {
                DrawRegion(region, cell,
                           {{parts[column].x, parts[row].y}, {parts[column + 1].x, parts[row + 1].y}});
            }
        }
    }
}

void Painter::DrawRegion(const TextureRegion& region, const Rect& where, const Rect& part, Color tint) {
    Draw(region, CornersOf(where, part, tint));
}

void Painter::DrawPolygon(Sprite sprite, std::span<const Vertex> corners) {
    if (!IsMissing(sprite)) {
        Draw(RegionOf(sprite), corners);
    }
}

// A picture in an atlas cannot wrap around by itself, so the polygon is cut wherever the picture begins
// again.
void Painter::DrawRepeating(Sprite sprite, std::span<const Vertex> corners) {
    // Needs at least one corner, as an empty range has no smallest or largest.
    const auto [least, most] =
        std::ranges::minmax(corners, {}, [](const Vertex& vertex) { return vertex.uv.x; });
    const int first = static_cast<int>(std::floor(least.uv.x));
    // A picture that ends exactly at a whole number needs no further turn: from 0.5 to 2 it takes
    // turns 0 and 1. If all corners share one whole `u`, the last turn would fall below the first,
    // hence the maximum.
    const int last = std::max(first, static_cast<int>(std::ceil(most.uv.x)) - 1);
    for (int turn = first; turn <= last; ++turn) {
        // Cutting destroys the piece, so each turn starts again from all corners.
        piece.assign(corners.begin(), corners.end());
        for (Vertex& vertex : piece) {
            vertex.uv.x -= static_cast<float>(turn);
        }
        CutPolygon(piece, spare, [](const Vertex& vertex) { return vertex.uv.x; });
        CutPolygon(piece, spare, [](const Vertex& vertex) { return 1 - vertex.uv.x; });
        DrawPolygon(sprite, piece);
    }
}

void Painter::DrawRoundedRect(const Rect& where, float radius, float softness, Color tint) {
    // The soft edge is at least one pixel wide, which smooths even a shape that asks for none.
    const float fringe = std::max(softness, 1 / PixelsPerUnit());
    // Capped at half of each side, so a 200 by 40 rectangle with a radius of 50 gets 20 and round
    // ends.
    radius = std::min({std::max(radius, fringe / 2), where.Size().x / 2, where.Size().y / 2});
    const Rect core{where.min + radius, where.max - radius};
    const std::array<Vec2, 4> centers{core.max, {core.min.x, core.max.y}, core.min, {core.max.x, core.min.y}};

    constexpr size_t kCount = 4 * (kCornerSteps + 1);
    std::array<Vertex, kCount> inner;
    std::array<Vertex, kCount> outer;
    for (size_t index = 0; index < kCount; ++index) {
        const size_t corner = index / (kCornerSteps + 1);
        // Neighbouring corners both have a point at their shared angle, and subtracting `corner`
        // takes out that repetition. Index 14 ends the first corner at 14 / 14 and index 15 begins
        // the second at the same 90 degrees.
        const float turn = static_cast<float>(index - corner) / kCornerSteps;
        const Vec2 outwards = Rotated({1, 0}, 90 * turn);
        inner[index] = {centers[corner] + outwards * std::max(radius - fringe / 2, 0.0f), {}, tint};
        // The soft edge is centred on the true outline: half of it lies inside, and it fades to
        // nothing outside.
        outer[index] = {centers[corner] + outwards * (radius + fringe / 2), {}, tint.WithAlpha(0)};
    }

    Draw({}, inner);
    for (size_t index = 0; index < kCount; ++index) {
        const size_t next = (index + 1) % kCount;
        Draw({}, std::array{inner[index], outer[index], outer[next], inner[next]});
    }
}

void Painter::SetSpace(const Affine& toWorld) {
    space = toWorld;
    // Worked out only here, so a new camera takes effect with the next `SetSpace` or
    // `BeginGraphic`.
    spaceToPixels = worldToPixels * toWorld;
}

float Painter::PixelsPerUnit() const {
    // Takes the longer axis, so a stretched space counts with its larger scale.
    return std::max(glm::length(spaceToPixels.xAxis), glm::length(spaceToPixels.yAxis));
}

Rect Painter::OnWholePixels(const Rect& worldArea) const {
    // Pixels from 10.2 to 20.7 become 9 to 22.
    const Rect pixels = worldToPixels.BoundsOf(worldArea);
    // The thinnest soft edge of a shape reaches half a pixel beyond it.
    return worldToPixels.Inverse().BoundsOf({glm::floor(pixels.min - 0.5f), glm::ceil(pixels.max + 0.5f)});
}

void Painter::BeginErasing() {
    // Replaces the whole look, so no colour or opacity of the graphic before it carries over. It
    // lasts until the next `BeginGraphic`.
    look = {.erasing = true};
}

void Painter::EndSheet() {
    CloseSheet(DeviceBlend::Over);
}

void Painter::BeginCamera(const Rect& view, const Rect& pixels) {
    worldView = view;
    viewPixels = pixels;
    // World heights grow upwards and pixel rows downwards, hence the negative scale. A view 10
    // high on 1000 pixels gives -100.
    const Vec2 scale = pixels.Size() / view.Size() * Vec2(1, -1);
    worldToPixels = {{scale.x, 0}, {0, scale.y}, pixels.Center() - view.Center() * scale};
}

void Painter::BeginGraphic(const Look& graphicLook, const Affine& toWorld, const Rect& worldClip) {
    look = graphicLook;
    cuts = {};
    SetSpace(toWorld);
    clipPixels = worldToPixels.BoundsOf(worldClip).Intersection(viewPixels);
    if (openSheets > 0) {
        // Only the sheet's area is cleared at the start and copied at the end, so nothing may be
        // drawn outside it.
        clipPixels = clipPixels.Intersection(sheets[openSheets - 1].area);
    }
}

void Painter::BeginSheet(const Rect& worldArea) {
    // Closed sheets stay in the list, so their textures can be used again at the same depth of
    // nesting.
    if (openSheets == sheets.size()) {
        sheets.emplace_back();
    }
    Sheet& sheet = sheets[openSheets++];
    sheet.below = device.Target();
    sheet.isInUse = true;
    const Rect area = worldToPixels.BoundsOf(worldArea).Intersection(viewPixels);
    // Whole pixels, so that the copy in `CloseSheet` takes over each pixel unblended with its
    // neighbours.
    sheet.area = {glm::floor(area.min), glm::ceil(area.max)};

    const Vec2 screen = Game::Current().ScreenSize();
    // A sheet is as large as the screen, so the same pixel coordinates hold in it and in the
    // target below.
    if (!sheet.texture || sheet.texture->Size() != screen) {
        sheet.texture = std::make_unique<Texture>(device, screen.x, screen.y, Texture::Use::Target);
    }
    device.SetTarget(sheet.texture.get());
    // A texture that is used again still holds its earlier picture.
    FillPixels(sheet.area, nullptr, DeviceBlend::Replace);
}

void Painter::CloseSheet(DeviceBlend blend) {
    const Sheet& sheet = sheets[--openSheets];
    // The target must change back first, as the sheet is copied into what lies below it.
    device.SetTarget(sheet.below);
    FillPixels(sheet.area, sheet.texture.get(), blend);
}

void Painter::DropIdleSheets() {
    for (Sheet& sheet : sheets) {
        // Resets the mark while reading it: a texture survives if its sheet was begun since the
        // previous call.
        if (!std::exchange(sheet.isInUse, false)) {
            sheet.texture.reset();
        }
    }
}

/// Copies the same pixels from a screen-sized texture; without a texture, clears them.
void Painter::FillPixels(const Rect& area, const Texture* texture, DeviceBlend blend) {
    if (area.IsEmpty()) {
        return;
    }
    packed.clear();
    for (const Vec2 corner :
         {area.min, Vec2(area.max.x, area.min.y), area.max, Vec2(area.min.x, area.max.y)}) {
        packed.push_back(texture ? DeviceVertex{corner, {255, 255, 255, 255}, corner / texture->Size()}
                                 : DeviceVertex{corner, {}, {}});
    }
    device.AddPolygon(texture, blend, packed);
}

TextureRegion Painter::RegionOf(Sprite sprite, std::optional<float> pixelsPerTexel) const {
    if (!sprite) {
        return {};
    }
    Atlases& atlases = PerGame<Atlases>();
    if (look.grey) {
        return atlases.GreyRegionOf(sprite, device);
    }
    // Without a given scale, the view's height decides: a view 960 pixels high asks for 0.5 pixels
    // per texel.
    return atlases.RegionOf(sprite, device, pixelsPerTexel.value_or(viewPixels.Size().y / kDesignHeight));
}

void Painter::Draw(const TextureRegion& region, std::span<const Vertex> corners) {
    if (Place(corners)) {
        Emit(region);
    }
}

bool Painter::IsOpaque(Color tint) const {
    return tint.a * look.color.a >= 1 && look.opacity >= 1 && !look.additive && !look.erasing;
}

void Painter::Cover(const Rect& area) {
    // Goes through `Place` so that cuts and clipping also limit what counts as covered. This
    // overwrites `polygon`, so it must not come between the `Place` and `Emit` of a drawing.
    if (Place(CornersOf(area, kWholePicture, kWhite))) {
        covered.clear();
        for (const Vertex& vertex : polygon) {
            covered.push_back(vertex.position);
        }
        device.Cover(covered);
    }
}

bool Painter::Place(std::span<const Vertex> corners) {
    polygon.assign(corners.begin(), corners.end());
    // Cuts are given in the object's space, so they have to come before the change to pixels.
    for (const HalfPlane& cut : cuts) {
        CutPolygon(polygon, spare,
                   [&](const Vertex& vertex) { return glm::dot(vertex.position - cut.point, cut.inwards); });
    }

    for (Vertex& vertex : polygon) {
        vertex.position = spaceToPixels.Point(vertex.position);
    }
    const Rect bounds = BoundsOfPolygon<Vertex>(polygon);
    if (bounds.Intersection(clipPixels).IsEmpty()) {
        return false;
    }

    // Clipping here, and not with the GPU's scissor test, keeps clipped things in the same batch.
    ClipPolygon(polygon, spare, bounds, clipPixels);
    return polygon.size() >= 3;
}

void Painter::Emit(const TextureRegion& region) {
    const auto alphaOf = [&](const Vertex& vertex) {
        // Limits the alpha before applying the opacity, so a colour with an alpha above 1 cannot
        // outweigh a graphic's fading.
        return Clamp01(vertex.color.a * look.color.a) * look.opacity;
    };

    packed.clear();
    for (const Vertex& vertex : polygon) {
        Color color = vertex.color * look.color;
        if (look.grey) {
            color.r = color.g = color.b = Luminance(color.r, color.g, color.b);
        }
        const float alpha = alphaOf(vertex);
        // Brightness below 1 darkens the colour but leaves the coverage as it is. An additive look
        // has no coverage, so it only adds light.
        packed.push_back({vertex.position,
                          ToPixel(color, alpha * Clamp01(look.brightness), look.additive ? 0 : alpha),
                          glm::clamp(region.At(vertex.uv), 0.0f, 1.0f)});
    }
    device.AddPolygon(region.texture, look.erasing ? DeviceBlend::Erase : DeviceBlend::Over, packed);

    // A colour cannot exceed full strength in one pass, so the excess is added in a second one
    // without coverage. At a brightness of 1.5 that pass adds the flash colour at half strength,
    // reusing the packed positions and picture coordinates.
    if (look.brightness > 1) {
        for (size_t index = 0; index < polygon.size(); ++index) {
            const Color light = polygon[index].color * look.color * look.flash;
            packed[index].color = ToPixel(light, alphaOf(polygon[index]) * (look.brightness - 1), 0);
        }
        device.AddPolygon(region.texture, DeviceBlend::Over, packed);
    }
}

} // namespace plum
