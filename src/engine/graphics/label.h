#pragma once

#include "engine/graphics/graphic.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace plum {

struct TextLayout;

/// Where labels get the texts of their keys. The game fills it in through `PerGame<Translator>()`.
struct Translator {
    /// Makes every label translate its key again. Call it when the language has changed.
    void TextsChanged() { ++revision; }

    /// Without one, a label shows its key.
    std::function<std::string(const std::string& key)> translate;
    /// The font of all labels that name none: a font file's name without its extension. Whatever it lacks
    /// comes from Comfortaa Bold and then from WenQuanYi Micro Hei, which is also what an empty name means.
    std::string font;
    int revision = 0;
};

NAMED_ENUM(TextAlign, Center, Left, Right, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight);

/// A text in its object's rectangle, wrapped and shrunk to fit; `<color=#rrggbb>...</color>` tags colour
/// parts of it. A rectangle without width or height sets no limit in that direction. All measures are in the
/// object's units, so it works in the world too.
class Label : public Graphic {
public:
    Label();
    ~Label() override;

    void Draw(Painter& painter) override;

    /// With its tags, and translated if it has a key.
    const std::string& Text() const;
    /// The text without tags.
    std::string PlainText() const;
    /// Shows this text from now on, in place of any key.
    void SetText(std::string newText);

    void SetNumber(int64_t number) { SetText(std::to_string(number)); }

    const std::string& Key() const { return key; }

    /// Shows the key's text from now on, in whichever language is chosen.
    void SetKey(std::string newKey);

    /// The size of the text before any shrinking, wrapped at `width` if that is not 0.
    Vec2 PreferredSize(float width = 0) const;
    /// The text as it is drawn: its size after shrinking, its extent, its lines, whether it fits.
    const TextLayout& Layout() const;
    int CharacterCount() const;

    /// The height of the letters' em.
    float size = 48;
    TextAlign align = TextAlign::Center;
    /// The colour of the thick outline; none without it.
    std::optional<Color> outline;
    /// By default about a tenth of `size`.
    std::optional<float> outlineWidth;
    std::optional<Color> shadow;
    /// By default a little downwards.
    std::optional<Vec2> shadowOffset;
    bool wrap = true;
    bool shrink = true;
    /// How small it may shrink; by default to a third of `size`.
    std::optional<float> minSize;
    /// From baseline to baseline, as a multiple of `size`.
    float lineSpacing = 1.25f;
    /// Overrides the translator's font.
    std::string font;
    /// For typing: only this many characters are drawn, each in its final place. Negative shows all.
    int visibleCharacters = -1;

    FIELDS_EXTENDING(Label, Graphic, text, key, size, align, outline, outlineWidth, shadow, shadowOffset,
                     wrap, shrink, minSize, lineSpacing, font, visibleCharacters);

private:
    struct Cache;

    const std::string& FontName() const;
    void PrepareGlyphs(Painter& painter, float width);

    mutable std::string text;
    std::string key;
    mutable int translatedRevision = -1;
    mutable std::unique_ptr<Cache> cache;
};

} // namespace plum
