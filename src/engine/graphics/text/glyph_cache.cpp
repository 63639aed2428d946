#include "engine/graphics/text/glyph_cache.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <utility>

namespace plum {
namespace {

/// Three quarters of it are in use when the choice of languages has shown each in its own font.
constexpr int kPageWidth = 2048;
constexpr int kPageHeight = 1536;
/// Clear texels round each character: one belongs to its soft edge, one keeps the neighbour out.
constexpr int kMargin = 2;

constexpr std::array kSizes{16, 23, 32, 45, 64, 90, 128, 180};
/// Below this many pixels a text is only crisp when it is scaled down from a larger picture.
constexpr float kSmallText = 46;
/// Scaled down by more than this, strokes start to flicker.
constexpr float kMostOversampling = 2.1f;

} // namespace

GlyphCache::GlyphCache(Device& glyphDevice)
    : device(glyphDevice), pages(kPageWidth, kPageHeight, Texture::Use::Picture) {}

void GlyphCache::Clear() {
    pages.Clear();
    glyphs.clear();
}

void GlyphCache::BeginFrame(FrameKind kind) {
    frameKind = kind;
    if (kind == FrameKind::Moving) {
        pages.Reserve(device);
    }

    pages.BeginFrame();
    if (pages.IsFresh()) {
        glyphs.clear();
    }

    if (working.valid() && working.wait_for(std::chrono::seconds(0)) != std::future_status::timeout) {
        working.get();
        for (const Job& job : std::exchange(jobs, {})) {
            if (!glyphs.contains(job.key)) {
                Store(job.key, job.result);
            }
        }
    }
}

// While the other thread is busy, requests are dropped. A label that still waits will ask again.
void GlyphCache::EndFrame() {
    if (!ordered.empty() && !working.valid()) {
        for (const Key& key : ordered) {
            jobs.push_back({key, key.typeface->shared_from_this()});
        }
        // When the system has no thread left, `get` does the work.
        working = std::async([this] {
            for (auto& [key, typeface, result] : jobs) {
                result = typeface->Rasterize(key.character, key.size, key.outline, Typeface::Thread::Other);
            }
        });
    }
    ordered.clear();
}

bool GlyphCache::Order(std::span<const Key> keys) {
    if (frameKind == FrameKind::Still) {
        return true;
    }

    bool hasAll = true;
    for (const Key& key : keys) {
        if (!glyphs.contains(key)) {
            ordered.insert(key);
            hasAll = false;
        }
    }
    return hasAll;
}

const Glyph& GlyphCache::Get(const Key& key) {
    const auto known = glyphs.find(key);
    return known != glyphs.end() ? known->second
                                 : Store(key, key.typeface->Rasterize(key.character, key.size, key.outline,
                                                                      Typeface::Thread::Main));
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

const Glyph& GlyphCache::Store(const Key& key, const GlyphBitmap& glyph) {
    const Bitmap& bitmap = glyph.bitmap;
    if (bitmap.pixels.empty()) {
        return glyphs[key];
    }

    Bitmap padded(bitmap.width + 2 * kMargin, bitmap.height + 2 * kMargin);
    for (int y = 0; y < bitmap.height; ++y) {
        std::copy_n(&bitmap.At(0, y), bitmap.width, &padded.At(kMargin, kMargin + y));
    }
    const auto [page, texels] = pages.Add(device, padded.width, padded.height);
    page->Write(texels.x, texels.y, padded);

    const Vec2 min(glyph.left - 1, glyph.top - bitmap.height - 1);
    const Vec2 max(glyph.left + bitmap.width + 1, glyph.top + 1);
    const auto em = static_cast<float>(key.size);
    return glyphs[key] = {
               TextureRegion::Of(*page, {texels.x + 1, texels.y + 1, texels.width - 2, texels.height - 2}),
               {min / em, max / em}};
}

} // namespace plum
