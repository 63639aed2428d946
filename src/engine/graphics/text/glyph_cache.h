#pragma once

#include "engine/base/math.h"
#include "engine/graphics/device/texture_pages.h"
#include "engine/graphics/frame_kind.h"
#include "engine/graphics/text/font.h"
#include "engine/graphics/texture_region.h"

#include <future>
#include <map>
#include <memory>
#include <set>
#include <span>
#include <vector>

namespace plum {

/// A character ready to be drawn. A blank has no texture.
struct Glyph {
    TextureRegion region;
    /// Relative to the pen, in em.
    Rect place;
};

/// Keeps the characters of all labels on shared texture pages, so that texts are drawn in one batch. A popup
/// brings more new characters than one frame has time to rasterize, so they can be left to another thread.
class GlyphCache {
public:
    /// `size` and `outline` are in texels.
    struct Key {
        Typeface* typeface = nullptr;
        char32_t character = 0;
        int size = 0;
        int outline = 0;

        auto operator<=>(const Key&) const = default;
    };

    explicit GlyphCache(Device& device);

    /// Stores the glyphs that the other thread has finished, and clears the cache if it is too large.
    void BeginFrame(FrameKind kind);
    /// Starts the other thread on the requested glyphs.
    void EndFrame();

    /// Call it behind the loading screen.
    void MakeRoom() { pages.MakeRoom(); }

    void Clear();

    /// Whether to `Get` these now. A moving frame requests the missing ones and does not wait.
    bool Order(std::span<const Key> keys);
    /// Rasterizes it if needed. Valid until the generation changes.
    const Glyph& Get(const Key& key);

    int Generation() const { return pages.Generation(); }

    /// The size at which to rasterize a text that appears `pixels` large. Sizes come in coarse steps and
    /// `current` is kept while it looks good, so that a growing popup draws its characters only a few times.
    static int ChooseSize(float pixels, int current);

private:
    struct Job {
        Key key;
        /// Keeps the key's typeface while the other thread uses it.
        std::shared_ptr<Typeface> typeface;
        GlyphBitmap result;
    };

    const Glyph& Store(const Key& key, const GlyphBitmap& glyph);

    Device& device;
    TexturePages pages;
    std::map<Key, Glyph> glyphs;
    FrameKind frameKind = FrameKind::Still;

    /// Asked for in this frame.
    std::set<Key> ordered;
    /// The other thread's, until `working` is ready.
    std::vector<Job> jobs;
    std::future<void> working;
};

} // namespace plum
