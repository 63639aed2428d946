#include "engine/graphics/device/bitmap.h"

#include "engine/base/log.h"

#include <SDL.h>
#include <SDL_image.h>

namespace plum {

Bitmap::Bitmap(int width, int height)
    : width(width), height(height), pixels(static_cast<std::size_t>(width) * height) {}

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

DecodedPicture DecodedPicture::Read(const std::string& path) {
    SDL_Surface* surface = IMG_Load(path.c_str());
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        SDL_Surface* converted = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0);
        SDL_FreeSurface(surface);
        surface = converted;
    }

    DecodedPicture picture;
    if (!surface) {
        picture.fault = fmt::format("Cannot read the picture {}: {}", path, SDL_GetError());
        surface = SDL_CreateRGBSurfaceWithFormat(0, 1, 1, 32, SDL_PIXELFORMAT_RGBA32);
    }
    picture.surface.reset(surface, &SDL_FreeSurface);
    return picture;
}

int DecodedPicture::Width() const {
    return surface->w;
}

int DecodedPicture::Height() const {
    return surface->h;
}

const void* DecodedPicture::Pixels() const {
    return surface->pixels;
}

int DecodedPicture::BytesInARow() const {
    return surface->pitch;
}

} // namespace plum
