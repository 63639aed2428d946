#include "engine/graphics/text/font.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "engine/graphics/text/rich_text.h"

#include <SDL.h>
#include <SDL_ttf.h>

#include <algorithm>
#include <array>
#include <cmath>

namespace plum {
namespace {

/// SDL_ttf measures in whole pixels; at this size the rounding cannot be seen.
constexpr int kMeasuringSize = 512;
/// A pair that changes by more than this is a ligature, which is drawn here as two characters.
constexpr float kLargestKerning = 0.16f;

constexpr const char* kLatinTypeface = "Comfortaa-Bold.ttf";
constexpr const char* kFallbackTypeface = "wqy-microhei.ttc";

/// The East Asian typefaces. They have no weight as bold as the Latin one, so their strokes are thickened.
/// They come after it in the chain, so that digits and Latin letters look the same in every language.
struct AsianTypeface {
    std::string_view file;
    float extraWeight = 0;
};

constexpr AsianTypeface kAsianTypefaces[] = {
    {kFallbackTypeface, 0.016f}, {"MTLmr3m.ttf", 0.019f}, {"NanumSquareRoundB.ttf", 0.014f}};

/// The Latin typeface has these too, but puts the dots on the baseline.
constexpr std::u32string_view kMarksOfBothScripts = U"…“”";

const AsianTypeface* FindAsianTypeface(std::string_view file) {
    const AsianTypeface* found = std::ranges::find(kAsianTypefaces, file, &AsianTypeface::file);
    return found == std::end(kAsianTypefaces) ? nullptr : found;
}

/// Copies the inked part of a rendered character; `left` and `top` become its place in the surface.
GlyphBitmap CutOutInk(const SDL_Surface& surface) {
    const auto coverage = [&](int x, int y) {
        const auto* row = static_cast<const std::uint8_t*>(surface.pixels) + y * surface.pitch;
        return static_cast<std::uint8_t>(reinterpret_cast<const std::uint32_t*>(row)[x] >> 24);
    };

    int left = surface.w;
    int top = surface.h;
    int right = 0;
    int bottom = 0;
    for (int y = 0; y < surface.h; ++y) {
        for (int x = 0; x < surface.w; ++x) {
            if (coverage(x, y) > 0) {
                left = std::min(left, x);
                top = std::min(top, y);
                right = std::max(right, x + 1);
                bottom = y + 1;
            }
        }
    }
    if (right <= left) {
        return {};
    }

    GlyphBitmap glyph{Bitmap(right - left, bottom - top), left, top};
    for (int y = top; y < bottom; ++y) {
        for (int x = left; x < right; ++x) {
            const std::uint8_t alpha = coverage(x, y);
            glyph.bitmap.At(x - left, y - top) = {alpha, alpha, alpha, alpha};
        }
    }
    return glyph;
}

void Weaken(Bitmap& bitmap, float share) {
    for (Pixel& pixel : bitmap.pixels) {
        const auto alpha = static_cast<std::uint8_t>(pixel.a * share);
        pixel = {alpha, alpha, alpha, alpha};
    }
}

/// Fills the hollow of a stroked character with its body, which lies in the middle of the stroke.
void FillStroke(Bitmap& stroke, const Bitmap& body) {
    const int left = std::max(0, (stroke.width - body.width) / 2);
    const int top = std::max(0, (stroke.height - body.height) / 2);
    for (int y = 0; y < std::min(body.height, stroke.height); ++y) {
        for (int x = 0; x < std::min(body.width, stroke.width); ++x) {
            Pixel& pixel = stroke.At(left + x, top + y);
            const auto alpha = static_cast<std::uint8_t>(std::min(255, pixel.a + body.At(x, y).a));
            pixel = {alpha, alpha, alpha, alpha};
        }
    }
}

GlyphBitmap RenderGlyph(TTF_Font* font, char32_t character, int stroke) {
    if (TTF_GetFontOutline(font) != stroke) {
        TTF_SetFontOutline(font, stroke);
    }
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255});
    if (!surface) {
        return {};
    }
    GlyphBitmap glyph = CutOutInk(*surface);
    SDL_FreeSurface(surface);

    // The surface grows to the left and upwards for a character that reaches out of its line.
    int left = 0;
    int top = 0;
    TTF_GlyphMetrics32(font, character, &left, nullptr, nullptr, &top, nullptr);
    glyph.left += std::min(left, 0);
    glyph.top = std::max(top, TTF_FontAscent(font)) - glyph.top;
    return glyph;
}

} // namespace

struct Typeface::OpenFonts {
    struct Pen {
        TTF_Font* font = nullptr;
        int size = 0;
    };

    TTF_Font* measuring = nullptr;
    std::array<Pen, 2> pens;
};

Typeface::Typeface(const std::string& path, float extraWeight)
    : fonts(std::make_unique<OpenFonts>()), extraWeight(extraWeight) {
    TTF_Init();
    for (TTF_Font** font : {&fonts->pens[0].font, &fonts->pens[1].font, &fonts->measuring}) {
        *font = TTF_OpenFont(path.c_str(), kMeasuringSize);
        if (!*font) {
            LogError("Cannot read the font {}: {}", path, SDL_GetError());
            return;
        }
        TTF_SetFontHinting(*font, TTF_HINTING_NONE);
    }
    widthOfStems = MeasureBetweenStems({});
}

Typeface::~Typeface() {
    for (TTF_Font* font : {fonts->pens[0].font, fonts->pens[1].font, fonts->measuring}) {
        TTF_CloseFont(font);
    }
    TTF_Quit();
}

bool Typeface::Has(char32_t character) const {
    return fonts->measuring && TTF_GlyphIsProvided32(fonts->measuring, character);
}

float Typeface::Advance(char32_t character) {
    const auto [entry, isNew] = advances.try_emplace(character);
    if (isNew) {
        int advance = 0;
        TTF_GlyphMetrics32(fonts->measuring, character, nullptr, nullptr, nullptr, nullptr, &advance);
        entry->second = static_cast<float>(advance) / kMeasuringSize + 2 * extraWeight;
    }
    return entry->second;
}

float Typeface::Kerning(char32_t left, char32_t right) {
    if (IsIdeographic(left) || IsIdeographic(right)) {
        return 0;
    }

    // SDL_ttf reports a pair's kerning only from the old kind of font table, but applies the new kind when it
    // measures a text.
    const auto [entry, isNew] = kernings.try_emplace(std::uint64_t{left} << 32 | right);
    if (isNew) {
        const int together = MeasureBetweenStems(std::u32string{left, right}) - widthOfStems;
        const int apart = WidthBetweenStems(left) + WidthBetweenStems(right);
        const float kerning = static_cast<float>(together - apart) / kMeasuringSize;
        entry->second = std::abs(kerning) <= kLargestKerning ? kerning : 0;
    }
    return entry->second;
}

int Typeface::MeasureBetweenStems(std::u32string_view characters) const {
    int width = 0;
    TTF_SizeUTF8(fonts->measuring, fmt::format("H{}H", EncodeUtf8(characters)).c_str(), &width, nullptr);
    return width;
}

int Typeface::WidthBetweenStems(char32_t character) {
    const auto [entry, isNew] = widthsBetweenStems.try_emplace(character);
    if (isNew) {
        entry->second = MeasureBetweenStems({&character, 1}) - widthOfStems;
    }
    return entry->second;
}

GlyphBitmap Typeface::Rasterize(char32_t character, int size, int outline, Thread thread) {
    OpenFonts::Pen& pen = fonts->pens[static_cast<size_t>(thread)];
    if (size != pen.size) {
        TTF_SetFontSize(pen.font, size);
        pen.size = size;
    }

    GlyphBitmap body = RenderGlyph(pen.font, character, 0);
    const float weight = extraWeight * size;
    const int growth = outline + (weight > 0 ? std::max(1, static_cast<int>(std::lround(weight))) : 0);
    if (growth == 0 || body.bitmap.pixels.empty()) {
        return body;
    }

    GlyphBitmap grown = RenderGlyph(pen.font, character, growth);
    if (outline == 0 && weight < 1) {
        // Stroke widths are whole pixels, so a thinner stroke is imitated by a fainter one.
        Weaken(grown.bitmap, weight);
    }
    FillStroke(grown.bitmap, body.bitmap);
    grown.left = body.left - (grown.bitmap.width - body.bitmap.width) / 2;
    grown.top = body.top + (grown.bitmap.height - body.bitmap.height) / 2;
    return grown;
}

Typeface* Font::TypefaceFor(char32_t character) const {
    if (asian && kMarksOfBothScripts.find(character) != std::u32string_view::npos && asian->Has(character)) {
        return asian;
    }
    for (Typeface* typeface : chain) {
        if (typeface->Has(character)) {
            return typeface;
        }
    }
    return chain.empty() ? nullptr : chain.front();
}

const Font& FontLibrary::Get(const std::string& name) {
    const auto [entry, isNew] = fonts.try_emplace(name);
    if (isNew) {
        std::array<std::string, 3> members{name, kLatinTypeface, kFallbackTypeface};
        if (FindAsianTypeface(name)) {
            std::swap(members[0], members[1]);
            entry->second.asian = Open(name);
        }
        for (const std::string& member : members) {
            if (Typeface* typeface = member.empty() ? nullptr : Open(member)) {
                entry->second.chain.push_back(typeface);
            }
        }
    }
    return entry->second;
}

Typeface* FontLibrary::Open(const std::string& name) {
    const auto [entry, isNew] = typefaces.try_emplace(name);
    if (isNew) {
        const std::string path = resources::Locate("fonts/" + name);
        if (path.empty()) {
            LogError("The font {} is missing", name);
            return nullptr;
        }
        const AsianTypeface* asian = FindAsianTypeface(name);
        auto typeface = std::make_shared<Typeface>(path, asian ? asian->extraWeight : 0);
        if (typeface->Has(U' ')) {
            entry->second = std::move(typeface);
        }
    }
    return entry->second.get();
}

} // namespace plum
