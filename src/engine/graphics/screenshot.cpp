#include "engine/graphics/screenshot.h"

#include "engine/game.h"
#include "engine/graphics/renderer.h"

namespace plum {

Bitmap CaptureScreen() {
    Renderer& renderer = PerGame<Renderer>();
    Device* device = renderer.RequireDevice();
    if (!device) {
        return {};
    }

    const Vec2 size = Game::Current().ScreenSize();
    Texture screen(*device, size.x, size.y, Texture::Use::Target);
    renderer.DrawFrame(&screen, FrameKind::Still);
    return device->Read({0, 0, screen.Width(), screen.Height()});
}

bool Screenshot(const std::string& path) {
    const Bitmap picture = CaptureScreen();
    return !picture.pixels.empty() && picture.SavePng(path);
}

DrawStatistics CurrentDrawStatistics() {
    const Renderer& renderer = PerGame<Renderer>();
    const Device* device = renderer.OpenDevice();
    return {renderer.DrawCallsOfLastFrame(),
            device ? static_cast<float>(device->TextureBytes()) / (1 << 20) : 0};
}

} // namespace plum
