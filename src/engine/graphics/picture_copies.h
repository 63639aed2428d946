#pragma once

#include "engine/graphics/device/texture_pages.h"
#include "engine/graphics/frame_kind.h"
#include "engine/graphics/texture_region.h"

namespace plum {

/// Half-size and grey copies of single pictures, made when they are first drawn.
class PictureCopies {
public:
    /// The caller keeps one for each picture and kind of copy.
    struct Copy {
        TextureRegion region;
        int generation = 0;
    };

    PictureCopies();

    void BeginFrame(Device& device, FrameKind kind);
    /// Call it behind the loading screen.
    void MakeRoom();
    void Clear();

    /// For pictures that appear so small that they would flicker: SDL's renderer has no mipmaps. While there
    /// is no room, a moving frame gets the picture itself.
    TextureRegion HalfSize(Copy& copy, const Texture& source, PixelRect part, Device& device);
    TextureRegion Grey(Copy& copy, const Texture& source, PixelRect part, Device& device);

private:
    TexturePages halves;
    TexturePages greys;
    FrameKind frameKind = FrameKind::Still;
};

} // namespace plum
