#pragma once

#include "engine/graphics/device/bitmap.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace plum {

/// The picture of one character in white, and where it stands relative to the pen on the baseline.
struct GlyphBitmap {
    Bitmap bitmap;
    int left = 0;
    int top = 0;
};

/// One font file. Its measures are in em, so that a text breaks at the same places at every window size.
class Typeface : public std::enable_shared_from_this<Typeface> {
public:
    /// One other thread may rasterize while the main thread uses the typeface.
    enum class Thread {
        Main,
        Other
    };

    /// `extraWeight` thickens every stroke by that many em on each side.
    Typeface(const std::string& path, float extraWeight);
    Typeface(const Typeface&) = delete;
    Typeface& operator=(const Typeface&) = delete;
    ~Typeface();

    bool Has(char32_t character) const;
    float Advance(char32_t character);
    float Kerning(char32_t left, char32_t right);
    /// Draws a character with an em of `size` pixels, grown by `outline` pixels all round.
    GlyphBitmap Rasterize(char32_t character, int size, int outline, Thread thread);

private:
    /// The file, opened by SDL_ttf: once to measure, and once for each `Thread` to draw.
    struct OpenFonts;

    int MeasureBetweenStems(std::u32string_view characters) const;
    /// What a character adds to the width of two stems that it stands between.
    int WidthBetweenStems(char32_t character);

    std::unique_ptr<OpenFonts> fonts;
    int widthOfStems = 0;
    float extraWeight = 0;
    std::unordered_map<char32_t, float> advances;
    std::unordered_map<char32_t, int> widthsBetweenStems;
    std::unordered_map<std::uint64_t, float> kernings;
};

/// A typeface, followed by fallbacks for the characters it lacks.
struct Font {
    /// Null when no typeface could be opened at all.
    Typeface* TypefaceFor(char32_t character) const;

    std::vector<Typeface*> chain;
    /// Draws the marks that stand elsewhere in East Asian lines than in Latin ones. Null in Latin fonts.
    Typeface* asian = nullptr;
};

/// Finds fonts by file name, without the extension, in the system's font folders.
class FontLibrary {
public:
    /// The named typeface followed by the standard ones; an empty name gives the standard ones alone.
    const Font& Get(const std::string& name);

private:
    Typeface* Open(const std::string& name);

    std::map<std::string, std::shared_ptr<Typeface>> typefaces;
    std::map<std::string, Font> fonts;
};

} // namespace plum
