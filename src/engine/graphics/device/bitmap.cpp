#include "engine/graphics/device/bitmap.h"

#include "engine/base/log.h"

#include <SDL.h>
#include <SDL_image.h>

#include <deque>
#include <future>

namespace plum {
namespace {

/// Each decoder needs up to 32 MB.
constexpr std::size_t kMostDecoders = 3;

struct Decoded {
    Bitmap bitmap;
    std::string fault;
};

/// Thread-safe: it does not log.
Decoded Decode(const std::string& path) {
    SDL_Surface* surface = IMG_Load(path.c_str());
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        SDL_Surface* converted = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0);
        SDL_FreeSurface(surface);
        surface = converted;
    }
    if (!surface) {
        return {{}, fmt::format("Cannot read the picture {}: {}", path, SDL_GetError())};
    }

    Bitmap bitmap(surface->w, surface->h);
    SDL_ConvertPixels(surface->w, surface->h, SDL_PIXELFORMAT_RGBA32, surface->pixels, surface->pitch,
                      SDL_PIXELFORMAT_RGBA32, bitmap.pixels.data(), bitmap.width * sizeof(Pixel));
    SDL_FreeSurface(surface);
    return {std::move(bitmap), {}};
}

Bitmap Reported(Decoded decoded) {
    if (!decoded.fault.empty()) {
        LogError("{}", decoded.fault);
    }
    return std::move(decoded.bitmap);
}

} // namespace

Bitmap::Bitmap(int width, int height)
    : width(width), height(height), pixels(static_cast<std::size_t>(width) * height) {}

Bitmap Bitmap::LoadPng(const std::string& path) {
    return Reported(Decode(path));
}

void Bitmap::LoadPngs(const std::vector<std::string>& paths,
                      const std::function<void(std::size_t index, const Bitmap&)>& take) {
    // Initialised here, because the decoder threads would otherwise race to do it.
    IMG_Init(IMG_INIT_PNG);

    std::deque<std::future<Decoded>> decoding;
    for (std::size_t index = 0; index < paths.size(); ++index) {
        while (decoding.size() < kMostDecoders && index + decoding.size() < paths.size()) {
            decoding.push_back(std::async(Decode, paths[index + decoding.size()]));
        }
        take(index, Reported(decoding.front().get()));
        decoding.pop_front();
    }
}

bool Bitmap::SavePng(const std::string& path) const {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<Pixel*>(pixels.data()), width, height, 32, width * sizeof(Pixel), SDL_PIXELFORMAT_RGBA32);
    const bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
    if (!saved) {
        LogError("Cannot write the picture {}: {}", path, SDL_GetError());
    }
    SDL_FreeSurface(surface);
    return saved;
}

} // namespace plum
