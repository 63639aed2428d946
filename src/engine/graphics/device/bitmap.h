#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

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

    /// Logs an error and returns an empty bitmap if the file cannot be read.
    static Bitmap LoadPng(const std::string& path);
    /// Decodes several files in parallel, and calls `take` for each, in order, on the calling thread.
    static void LoadPngs(const std::vector<std::string>& paths,
                         const std::function<void(std::size_t index, const Bitmap&)>& take);
    bool SavePng(const std::string& path) const;

    int width = 0;
    int height = 0;
    std::vector<Pixel> pixels;
};

} // namespace plum
