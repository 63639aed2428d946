#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct SDL_Surface;

namespace plum {

/// One texel or vertex colour as the graphics card takes it, with the alpha already multiplied in.
struct Pixel {
    std::uint8_t r = 0;
    std::uint8_t g = 0;
    std::uint8_t b = 0;
    std::uint8_t a = 0;
};

/// How bright a colour looks.
inline float Luminance(float red, float green, float blue) {
    return 0.299f * red + 0.587f * green + 0.114f * blue;
}

/// Whole pixels counted from the top left corner, as pictures are stored.
struct PixelRect {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

/// A picture in main memory, top row first.
struct Bitmap {
    Bitmap() = default;
    Bitmap(int width, int height);

    Pixel& At(int x, int y) { return pixels[static_cast<std::size_t>(y) * width + x]; }

    const Pixel& At(int x, int y) const { return pixels[static_cast<std::size_t>(y) * width + x]; }

    bool SavePng(const std::string& path) const;

    int width = 0;
    int height = 0;
    std::vector<Pixel> pixels;
};

/// A picture from a file, kept as the decoder made it, so that it reaches the graphics card without a copy.
class DecodedPicture {
public:
    /// Thread-safe: it does not log. If the file cannot be read, the picture is one clear pixel, and `Fault`
    /// says why.
    static DecodedPicture Read(const std::string& path);

    int Width() const;
    int Height() const;
    const void* Pixels() const;
    int BytesInARow() const;

    const std::string& Fault() const { return fault; }

private:
    std::shared_ptr<SDL_Surface> surface;
    std::string fault;
};

} // namespace plum
