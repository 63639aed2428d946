#pragma once

#include "engine/graphics/device/device.h"

#include <memory>
#include <optional>
#include <vector>

namespace plum {

/// Room on the graphics card for many small pictures that are made while the game runs. Making a texture
/// takes longer than a frame may, so one page is kept and cleared whenever it is full. Further pages stay
/// only when a single frame needs them.
class TexturePages {
public:
    struct Place {
        Texture* page = nullptr;
        PixelRect texels;
    };

    TexturePages(int pageWidth, int pageHeight, Texture::Use pageUse)
        : width(pageWidth), height(pageHeight), use(pageUse) {}

    /// Makes the first page now, and not when it is first needed.
    void Reserve(Device& device);
    /// Call it between frames. Frees all places if the pages are full.
    void BeginFrame();
    /// Frees all places in the next frame if more than half is used. Call it behind the loading screen.
    void MakeRoom();
    /// Frees all places at once. Call it between frames.
    void Clear();

    Place Add(Device& device, int placeWidth, int placeHeight);
    /// Empty when there is no room until the next frame.
    std::optional<Place> TryAdd(Device& device, int placeWidth, int placeHeight);

    /// A place is valid until this changes.
    int Generation() const { return generation; }

    /// Whether all places were freed when this frame began.
    bool IsFresh() const { return isFresh; }

private:
    struct Page {
        std::unique_ptr<Texture> texture;
        /// How far down each narrow column is taken.
        std::vector<int> depths;
    };

    Page& AddPage(Device& device, int pageWidth, int pageHeight);
    static std::optional<Place> Fit(Page& page, int placeWidth, int placeHeight);

    int width;
    int height;
    Texture::Use use;
    std::vector<Page> pages;
    int generation = 1;
    bool isFull = false;
    bool isFresh = false;
};

} // namespace plum
