#include "engine/graphics/text/glyph_cache.h"

#include "engine/graphics/text/font.h"

#include <algorithm>
#include <array>

namespace plum {
namespace {

constexpr int kPageSize = 2048;
/// Further pages mostly serve only until the end of the frame in which the first ran full.
constexpr int kSparePageSize = 1024;
/// Most shelves stay part empty, so a page has several columns of short ones.
constexpr int kShelfWidth = kPageSize / 3;
constexpr int kShelfStep = 12;
constexpr float kLoosestFit = 1.25f;
/// Clear texels round each character: one belongs to its soft edge, one keeps the neighbour out.
constexpr int kMargin = 2;

constexpr std::array kSizes{16, 23, 32, 45, 64, 90, 128, 180};
/// Below this many pixels a text is only crisp when it is scaled down from a larger picture.
constexpr float kSmallText = 46;
/// Scaled down by more than this, strokes start to flicker.
constexpr float kMostOversampling = 2.1f;

} // namespace

const Glyph& GlyphCache::Get(Typeface& typeface, char32_t character, int size, int outline) {
    const auto [entry, isNew] = glyphs.try_emplace({&typeface, character, size, outline});
    if (isNew) {
        const GlyphBitmap glyph = typeface.Rasterize(character, size, outline);
        if (!glyph.bitmap.pixels.empty()) {
            const Vec2 min(glyph.left - 1, glyph.top - glyph.bitmap.height - 1);
            const Vec2 max(glyph.left + glyph.bitmap.width + 1, glyph.top + 1);
            entry->second = {Store(glyph.bitmap),
                             {min / static_cast<float>(size), max / static_cast<float>(size)}};
        }
    }
    return entry->second;
}

void GlyphCache::Trim() {
    // What a single frame needs is never too much, or every frame would start afresh.
    if (std::exchange(isFresh, false)) {
        mostPages = std::max<std::size_t>(pages.size(), 1);
    }

    if (pages.size() > mostPages) {
        isFresh = true;
        glyphs.clear();
        shelves.clear();
        pages.clear();
        ++generation;
    }
}

int GlyphCache::ChooseSize(float pixels, int current) {
    const bool isSmall = pixels < kSmallText;
    const float oversampling = static_cast<float>(current) / pixels;
    if (oversampling >= (isSmall ? 1.25f : 0.95f) && oversampling <= kMostOversampling) {
        return current;
    }
    const auto size = std::ranges::lower_bound(kSizes, pixels * (isSmall ? 1.4f : 1.1f), std::less<float>());
    return size == kSizes.end() ? kSizes.back() : *size;
}

TextureRegion GlyphCache::Store(const Bitmap& bitmap) {
    Bitmap padded(bitmap.width + 2 * kMargin, bitmap.height + 2 * kMargin);
    for (int y = 0; y < bitmap.height; ++y) {
        std::copy_n(&bitmap.At(0, y), bitmap.width, &padded.At(kMargin, kMargin + y));
    }

    Shelf& shelf = ShelfFor(padded.width, padded.height);
    const int left = shelf.left + shelf.usedWidth;
    shelf.usedWidth += padded.width;
    shelf.page->Write(left, shelf.top, padded);
    return TextureRegion::Of(*shelf.page, {left + 1, shelf.top + 1, padded.width - 2, padded.height - 2});
}

GlyphCache::Shelf& GlyphCache::ShelfFor(int width, int height) {
    const int shelfHeight = (height + kShelfStep - 1) / kShelfStep * kShelfStep;
    for (Shelf& shelf : shelves) {
        if (shelf.height >= shelfHeight && shelf.height <= shelfHeight * kLoosestFit &&
            shelf.usedWidth + width <= kShelfWidth) {
            return shelf;
        }
    }

    Shelf next{.height = shelfHeight};
    if (!shelves.empty()) {
        const Shelf& last = shelves.back();
        const bool fitsBelow = last.top + last.height + shelfHeight <= last.page->Height();
        next.page = last.page;
        next.left = fitsBelow ? last.left : last.left + kShelfWidth;
        next.top = fitsBelow ? last.top + last.height : 0;
    }
    if (!next.page || next.left + kShelfWidth > next.page->Width()) {
        const int side = pages.empty() ? kPageSize : kSparePageSize;
        next.page =
            pages.emplace_back(std::make_unique<Texture>(device, side, side, Texture::Use::Picture)).get();
        next.left = 0;
    }
    return shelves.emplace_back(next);
}

} // namespace plum
