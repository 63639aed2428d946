#include "engine/graphics/texture_region.h"

#include "engine/graphics/device/device.h"

namespace plum {

TextureRegion TextureRegion::Of(const Texture& texture) {
    return {&texture};
}

TextureRegion TextureRegion::Of(const Texture& texture, PixelRect part) {
    return {&texture, Vec2(part.x, part.y + part.height) / texture.Size(),
            Vec2(part.x + part.width, part.y) / texture.Size()};
}

} // namespace plum
