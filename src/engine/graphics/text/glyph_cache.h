#pragma once

#include "engine/base/math.h"
#include "engine/graphics/device/device.h"
#include "engine/graphics/texture_region.h"

#include <map>
#include <memory>
#include <vector>

namespace plum {

class Typeface;

/// A character ready to be drawn. A blank has no texture.
struct Glyph {
    TextureRegion region;
    /// Relative to the pen, in em.
    Rect place;
};

/// Keeps the characters of all labels on shared texture pages, so that texts are drawn in one batch.
class GlyphCache {
public:
    explicit GlyphCache(Device& device) : device(device) {}

    /// Valid until the generation changes. `size` and `outline` are in texels.
    const Glyph& Get(Typeface& typeface, char32_t character, int size, int outline);

    /// Starts afresh when too much has piled up; to be called between frames.
    void Trim();

    int Generation() const { return generation; }

    /// The size at which to rasterize a text that appears `pixels` large. Sizes come in coarse steps and
    /// `current` is kept while it looks good, so that a growing popup draws its characters only a few times.
    static int ChooseSize(float pixels, int current);

private:
    struct Key {
        const Typeface* typeface;
        char32_t character;
        int size;
        int outline;

        auto operator<=>(const Key&) const = default;
    };

    /// A row of a page that holds characters of about one height.
    struct Shelf {
        Texture* page = nullptr;
        int left = 0;
        int top = 0;
        int height = 0;
        int usedWidth = 0;
    };

    TextureRegion Store(const Bitmap& bitmap);
    Shelf& ShelfFor(int width, int height);

    Device& device;
    std::vector<std::unique_ptr<Texture>> pages;
    std::vector<Shelf> shelves;
    std::map<Key, Glyph> glyphs;
    int generation = 1;
    std::size_t mostPages = 1;
    bool isFresh = false;
};

} // namespace plum
