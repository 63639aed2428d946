#include "engine/graphics/picture_copies.h"

namespace plum {
namespace {

/// The edge of a copy is repeated this far outwards, so that filtering never reaches a neighbour.
constexpr int kCopyMargin = 1;

/// Fills the place, and returns the part of it inside the margin.
TextureRegion CopyInto(const TexturePages::Place& place, const Texture& source, PixelRect part,
                       Device& device) {
    const PixelRect outer = place.texels;
    const PixelRect inner{outer.x + kCopyMargin, outer.y + kCopyMargin, outer.width - 2 * kCopyMargin,
                          outer.height - 2 * kCopyMargin};
    device.CopyAhead(source, part, *place.page, outer);
    device.CopyAhead(source, part, *place.page, inner);
    return TextureRegion::Of(*place.page, inner);
}

} // namespace

PictureCopies::PictureCopies()
    : halves(1536, 1024, Texture::Use::Target), greys(1024, 768, Texture::Use::Target) {}

void PictureCopies::BeginFrame(Device& device, FrameKind kind) {
    frameKind = kind;
    for (TexturePages* pages : {&halves, &greys}) {
        pages->BeginFrame();
        if (kind == FrameKind::Moving) {
            pages->Reserve(device);
        }
    }
}

void PictureCopies::MakeRoom() {
    halves.MakeRoom();
    greys.MakeRoom();
}

void PictureCopies::Clear() {
    halves.Clear();
    greys.Clear();
}

TextureRegion PictureCopies::HalfSize(Copy& copy, const Texture& source, PixelRect part, Device& device) {
    if (copy.generation != halves.Generation()) {
        const int width = (part.width + 1) / 2 + 2 * kCopyMargin;
        const int height = (part.height + 1) / 2 + 2 * kCopyMargin;
        const std::optional<TexturePages::Place> place = frameKind == FrameKind::Still
                                                             ? halves.Add(device, width, height)
                                                             : halves.TryAdd(device, width, height);
        if (!place) {
            return TextureRegion::Of(source, part);
        }
        copy = {CopyInto(*place, source, part, device), halves.Generation()};
    }
    return copy.region;
}

// Reading the picture back from the GPU is far quicker than decoding its page again.
TextureRegion PictureCopies::Grey(Copy& copy, const Texture& source, PixelRect part, Device& device) {
    if (copy.generation != greys.Generation()) {
        const TexturePages::Place place =
            greys.Add(device, part.width + 2 * kCopyMargin, part.height + 2 * kCopyMargin);
        copy = {CopyInto(place, source, part, device), greys.Generation()};

        Bitmap bitmap = device.ReadCopy(*place.page, place.texels);
        for (Pixel& pixel : bitmap.pixels) {
            pixel.r = pixel.g = pixel.b = static_cast<std::uint8_t>(Luminance(pixel.r, pixel.g, pixel.b));
        }
        place.page->Write(place.texels.x, place.texels.y, bitmap);
    }
    return copy.region;
}

} // namespace plum
