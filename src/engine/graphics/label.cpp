#include "engine/graphics/label.h"

#include "engine/base/per_game.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/text/font.h"
#include "engine/graphics/text/glyph_cache.h"
#include "engine/graphics/text/rich_text.h"
#include "engine/graphics/text/text_layout.h"
#include "engine/time/clock.h"

#include <cmath>

namespace plum {
namespace {

// Defaults, as shares of the letters' size.
constexpr float kOutlineWidth = 0.095f;
constexpr float kShadowDrop = 0.07f;
constexpr float kSmallestSize = 0.33f;
/// The outline sits lower than the letters by this share of its width, which makes them look thick.
constexpr float kOutlineDrop = 0.38f;
/// A dark outline makes light letters look thin, so they are made bolder. East Asian ones are too dense.
constexpr float kOutlinedWeight = 0.018f;
constexpr char32_t kFirstEastAsian = 0x2e80;
/// Any wider, and a character would not fit a page of the glyph cache.
constexpr float kWidestOutline = 1;
/// A text counts as scaling fast when its size changes by this share from one frame to the next.
constexpr float kRushingChange = 0.03f;
constexpr float kMostMagnification = 3;
/// A slow machine runs up to about this many ticks between two pictures.
constexpr int kLongestFrameGap = 6;

Vec2 AlignmentOf(TextAlign align) {
    switch (align) {
    case TextAlign::Left: return {0, 0.5f};
    case TextAlign::Right: return {1, 0.5f};
    case TextAlign::Top: return {0.5f, 1};
    case TextAlign::Bottom: return {0.5f, 0};
    case TextAlign::TopLeft: return {0, 1};
    case TextAlign::TopRight: return {1, 1};
    case TextAlign::BottomLeft: return {0, 0};
    case TextAlign::BottomRight: return {1, 0};
    case TextAlign::Center: break;
    }
    return {0.5f, 0.5f};
}

} // namespace

/// The layout and its glyphs, each with the inputs it was built from.
struct Label::Cache {
    struct GlyphStyle {
        int generation = 0;
        int size = 0;
        int outline = 0;

        bool operator==(const GlyphStyle&) const = default;
    };

    struct Letter {
        const Glyph* body = nullptr;
        const Glyph* outline = nullptr;
        Vec2 pen{0};
        std::optional<Color> color;
    };

    /// A text that is scaling fast keeps its glyphs until it slows down: the blur is not noticeable.
    int TexelsFor(float pixels) {
        const int64_t frame = GameClock().Frame();
        const bool isRushing =
            frame - lastFrame == 1 && std::abs(pixels - lastPixels) > kRushingChange * pixels;
        lastFrame = frame;
        lastPixels = pixels;
        if (!isRushing || pixels >= kMostMagnification * texels) {
            texels = GlyphCache::ChooseSize(pixels, texels);
        }
        return texels;
    }

    bool WasJustShown() const { return shownFrame && GameClock().Frame() - *shownFrame <= kLongestFrameGap; }

    std::string text;
    std::string font;
    std::optional<TextBox> box;
    TextLayout layout;

    /// The size that it asks for. `style` has it once the glyphs are there.
    int texels = 0;
    std::vector<GlyphCache::Key> keys;

    /// What is drawn. While new glyphs are on their way, this is still the text as it was before.
    std::vector<Letter> letters;
    float lettersSize = 0;
    GlyphStyle style;
    bool areLettersOld = true;
    std::optional<int64_t> shownFrame;
    int64_t lastFrame = 0;
    float lastPixels = 0;
};

REGISTER_COMPONENT(Label);

Label::Label() : cache(std::make_unique<Cache>()) {}

Label::~Label() = default;

const std::string& Label::Text() const {
    const Translator& translator = PerGame<Translator>();
    if (!key.empty() && translatedRevision != translator.revision) {
        text = translator.translate ? translator.translate(key) : key;
        translatedRevision = translator.revision;
    }
    return text;
}

std::string Label::PlainText() const {
    return WithoutTags(Text());
}

void Label::SetText(std::string newText) {
    text = std::move(newText);
    key.clear();
}

void Label::SetKey(std::string newKey) {
    key = std::move(newKey);
    text.clear();
    translatedRevision = -1;
}

const std::string& Label::FontName() const {
    return font.empty() ? PerGame<Translator>().font : font;
}

Vec2 Label::PreferredSize(float width) const {
    const TextBox box{
        .room = {width, 0}, .size = size, .smallestSize = size, .lineSpacing = lineSpacing, .wrap = wrap};
    return LayOutText(Text(), PerGame<FontLibrary>().Get(FontName()), box).extent;
}

const TextLayout& Label::Layout() const {
    const TextBox box{.room = glm::max(Owner()->RectSize(), Vec2(0)),
                      .size = size,
                      .smallestSize = shrink ? minSize.value_or(kSmallestSize * size) : size,
                      .lineSpacing = lineSpacing,
                      .alignment = AlignmentOf(align),
                      .wrap = wrap};
    if (cache->box != box || cache->text != Text() || cache->font != FontName()) {
        cache->box = box;
        cache->text = Text();
        cache->font = FontName();
        cache->layout = LayOutText(cache->text, PerGame<FontLibrary>().Get(cache->font), box);
        cache->areLettersOld = true;
    }
    return cache->layout;
}

int Label::CharacterCount() const {
    return static_cast<int>(ParseRichText(Text()).size());
}

/// `width` is that of the outline, in em.
void Label::PrepareGlyphs(Painter& painter, float width) {
    GlyphCache& glyphs = painter.Glyphs();
    const int texels = cache->TexelsFor(cache->layout.size * painter.PixelsPerUnit());
    const Cache::GlyphStyle style{glyphs.Generation(), texels, static_cast<int>(std::lround(width * texels))};
    if (style == cache->style && !cache->areLettersOld) {
        return;
    }

    const int extraWeight = std::min(static_cast<int>(std::lround(kOutlinedWeight * texels)), style.outline);
    cache->keys.clear();
    for (const PlacedCharacter& character : cache->layout.characters) {
        if (character.typeface) {
            const int weight = character.code >= kFirstEastAsian ? 0 : extraWeight;
            cache->keys.push_back({character.typeface, character.code, style.size, weight});
            cache->keys.push_back({character.typeface, character.code, style.size, style.outline + weight});
        }
    }

    // A text may appear, change or become sharp a frame late, but a visible text must never blink.
    const bool areGlyphsGone = style.generation != cache->style.generation;
    const bool wouldBlink = areGlyphsGone && cache->WasJustShown();
    if (!wouldBlink && !glyphs.Order(cache->keys)) {
        if (areGlyphsGone || (cache->areLettersOld && !cache->WasJustShown())) {
            cache->letters.clear();
        }
        return;
    }

    cache->style = style;
    cache->areLettersOld = false;
    cache->lettersSize = cache->layout.size;
    cache->letters.clear();
    auto glyphKey = cache->keys.begin();
    for (const PlacedCharacter& character : cache->layout.characters) {
        Cache::Letter& letter = cache->letters.emplace_back();
        letter.pen = character.pen;
        letter.color = character.color;
        if (character.typeface) {
            letter.body = &glyphs.Get(*glyphKey++);
            letter.outline = &glyphs.Get(*glyphKey++);
        }
    }
}

void Label::Draw(Painter& painter) {
    const TextLayout& layout = Layout();
    if (layout.characters.empty() || painter.PixelsPerUnit() <= 0) {
        cache->shownFrame.reset();
        return;
    }

    const float width = !outline       ? 0
                        : outlineWidth ? std::clamp(*outlineWidth / size, 0.0f, kWidestOutline)
                                       : kOutlineWidth;
    PrepareGlyphs(painter, width);
    const std::vector<Cache::Letter>& letters = cache->letters;
    if (letters.empty()) {
        return;
    }
    cache->shownFrame = GameClock().Frame();

    const float em = cache->lettersSize;
    const size_t count =
        visibleCharacters < 0 ? letters.size() : std::min<size_t>(letters.size(), visibleCharacters);
    const Vec2 corner = Owner()->LocalRect().min;
    const auto drawGlyph = [&](size_t index, const Glyph* glyph, Vec2 offset, Color tint) {
        if (glyph && glyph->region.texture) {
            const Vec2 pen = corner + letters[index].pen + offset * em;
            const Rect where{pen + glyph->place.min * em, pen + glyph->place.max * em};
            painter.DrawRegion(glyph->region, where, kWholePicture, tint);
        }
    };
    const auto drawOutlines = [&](Vec2 offset, Color tint) {
        for (size_t index = 0; index < count; ++index) {
            const float alpha = letters[index].color.value_or(kWhite).a;
            drawGlyph(index, letters[index].outline, offset, tint.WithAlpha(tint.a * alpha));
        }
    };

    // Outlines overlap each other and lie under the letters; fading faster keeps a fading text from
    // darkening.
    painter.SetColor(kWhite.WithAlpha(Clamp01(color.a) * Clamp01(color.a)));
    const Vec2 outlineOffset(0, -kOutlineDrop * width);
    if (shadow) {
        drawOutlines(outlineOffset + (shadowOffset ? *shadowOffset / size : Vec2(0, -kShadowDrop)), *shadow);
    }
    if (outline) {
        drawOutlines(outlineOffset, *outline);
    }

    painter.SetColor(kWhite.WithAlpha(color.a));
    for (size_t index = 0; index < count; ++index) {
        drawGlyph(index, letters[index].body, Vec2(0), letters[index].color.value_or(color.WithAlpha(1)));
    }
}

} // namespace plum
