#include "engine/graphics/text/text_layout.h"

#include "engine/graphics/text/font.h"
#include "engine/graphics/text/rich_text.h"

#include <algorithm>
#include <limits>

namespace plum {
namespace {

/// A line is one em high; with its baseline here, capitals and digits stand in the middle of it.
constexpr float kBaselineBelowTop = 0.87f;
constexpr float kShrinkStep = 0.96f;
/// A shorter ending stays with its word, as the Portuguese "-lo" does.
constexpr std::size_t kFewestLettersAfterHyphen = 4;
/// A box that was sized from a text's own extent must hold it in spite of rounding.
constexpr float kRoomTolerance = 1.0005f;

constexpr std::u32string_view kNeverFirstInLine =
    U"、。，．・：；！？）」』】〉》”ー～…ぁぃぅぇぉっゃゅょァィゥェォッャュョ々!?,.:;)%»";
constexpr std::u32string_view kNeverLastInLine = U"（「『【〈《“(«";
constexpr std::u32string_view kClauseEnds = U"、。，：；！？…";

struct Line {
    std::size_t begin = 0;
    std::size_t end = 0;
    float width = 0;
};

bool IsBlank(char32_t code) {
    return code == U' ' || code == U'\t' || code == U'\n' || code == U'\u3000';
}

bool IsHiragana(char32_t code) {
    return code >= U'ぁ' && code <= U'ゟ';
}

/// A row of these is one word, mostly a borrowed one.
bool IsKatakana(char32_t code) {
    return (code >= U'ァ' && code <= U'ヺ') || code == U'ー';
}

/// Where lines may break, from the strictest rule to the loosest.
enum class Breaks {
    BetweenPhrases,
    BetweenWords,
    Anywhere
};

/// Measures a text once, in em, and breaks it into lines for any width.
class LineBreaker {
public:
    LineBreaker(const std::vector<RichCharacter>& text, const Font& font) {
        for (const RichCharacter& character : text) {
            const char32_t drawn =
                character.code < U' ' || character.code == U'\u00a0' ? U' ' : character.code;
            Typeface* typeface = font.TypefaceFor(drawn);
            if (typeface && !characters.empty() && characters.back().typeface == typeface) {
                pens.back() += typeface->Kerning(characters.back().code, drawn);
            }
            pens.push_back(pens.back() + (typeface ? typeface->Advance(drawn) : 0));
            characters.push_back({drawn, typeface, {0, 0}, character.color});
            codes += character.code;
        }
    }

    /// A part that is wider than a line, and may not be broken, sticks out.
    std::vector<Line> Break(float width, Breaks breaks) const {
        const bool cutWords = breaks == Breaks::Anywhere;
        std::vector<Line> lines;
        std::size_t begin = 0;
        std::size_t lastChance = 0;
        for (std::size_t index = 0; index < codes.size(); ++index) {
            if (codes[index] == U'\n') {
                lines.push_back(MakeLine(begin, index + 1));
                begin = index + 1;
                continue;
            }
            if (index > begin && MayBreakBefore(index) &&
                (breaks != Breaks::BetweenPhrases || BeginsPhrase(index))) {
                lastChance = index;
            }

            const bool overflows = !IsBlank(codes[index]) && pens[index + 1] - pens[begin] > width;
            const std::size_t end = lastChance > begin ? lastChance : cutWords ? index : begin;
            if (overflows && end > begin) {
                lines.push_back(MakeLine(begin, end));
                begin = end;
            }
        }
        lines.push_back(MakeLine(begin, codes.size()));
        return lines;
    }

    std::vector<PlacedCharacter> characters;
    /// The pen position before each character and after the last, as if all were on one line.
    std::vector<float> pens{0};

private:
    std::size_t LettersFrom(std::size_t index) const {
        std::size_t end = index;
        while (end < codes.size() && !IsBlank(codes[end]) && codes[end] != U'-' &&
               kNeverFirstInLine.find(codes[end]) == std::u32string_view::npos) {
            ++end;
        }
        return end - index;
    }

    bool MayBreakBefore(std::size_t index) const {
        const char32_t before = codes[index - 1];
        const char32_t after = codes[index];
        if (IsBlank(after) || kNeverFirstInLine.find(after) != std::u32string_view::npos ||
            kNeverLastInLine.find(before) != std::u32string_view::npos ||
            (IsKatakana(before) && IsKatakana(after))) {
            return false;
        }
        const bool afterHyphen = before == U'-' && index > 1 && !IsBlank(codes[index - 2]) &&
                                 LettersFrom(index) >= kFewestLettersAfterHyphen;
        return IsBlank(before) || afterHyphen || IsIdeographic(before) || IsIdeographic(after);
    }

    /// Chinese and Japanese have no spaces, but clauses end in a mark, and Japanese words mostly in hiragana.
    bool BeginsPhrase(std::size_t index) const {
        const char32_t before = codes[index - 1];
        const char32_t after = codes[index];
        const bool isPolitePrefix = before == U'お' || before == U'ご';
        return IsBlank(before) || before == U'-' || kClauseEnds.find(before) != std::u32string_view::npos ||
               (IsHiragana(before) && !IsHiragana(after) && !isPolitePrefix) || before == U'を';
    }

    Line MakeLine(std::size_t begin, std::size_t end) const {
        std::size_t inkEnd = end;
        while (inkEnd > begin && IsBlank(codes[inkEnd - 1])) {
            --inkEnd;
        }
        return {begin, end, pens[inkEnd] - pens[begin]};
    }

    std::u32string codes;
};

float WidthOf(const std::vector<Line>& lines) {
    return std::ranges::max(lines, {}, &Line::width).width;
}

Vec2 ExtentInEm(const std::vector<Line>& lines, float lineSpacing) {
    return {WidthOf(lines), 1 + lineSpacing * static_cast<float>(lines.size() - 1)};
}

/// Keeps the number of lines, but makes them as narrow as possible, so that no word is alone on the last one.
std::vector<Line> Balance(const LineBreaker& breaker, std::vector<Line> lines, Breaks breaks) {
    constexpr float kNarrowing = 0.01f;

    while (lines.size() > 1) {
        const float width = WidthOf(lines) - kNarrowing;
        std::vector<Line> narrower = breaker.Break(width, breaks);
        if (narrower.size() > lines.size() || WidthOf(narrower) > width) {
            break;
        }
        lines = std::move(narrower);
    }
    return lines;
}

} // namespace

TextLayout LayOutText(std::string_view text, const Font& font, const TextBox& box) {
    constexpr float kUnlimited = std::numeric_limits<float>::infinity();
    const Vec2 limit(box.room.x > 0 ? box.room.x * kRoomTolerance : kUnlimited,
                     box.room.y > 0 ? box.room.y * kRoomTolerance : kUnlimited);
    if (box.size <= 0) {
        return {};
    }

    LineBreaker breaker(ParseRichText(text), font);
    const float smallestSize = std::clamp(box.smallestSize, box.size / 10, box.size);
    TextLayout layout;
    std::vector<Line> lines;
    Breaks breaks = Breaks::BetweenPhrases;
    const auto tryBreaking = [&](Breaks where) {
        breaks = where;
        lines = breaker.Break(box.wrap ? limit.x / layout.size : kUnlimited, breaks);
        const Vec2 extent = ExtentInEm(lines, box.lineSpacing) * layout.size;
        return extent.x <= limit.x && extent.y <= limit.y;
    };

    for (layout.size = box.size;; layout.size = std::max(layout.size * kShrinkStep, smallestSize)) {
        const bool isLastTry = layout.size <= smallestSize;
        layout.fits = tryBreaking(Breaks::BetweenPhrases) ||
                      tryBreaking(isLastTry ? Breaks::Anywhere : Breaks::BetweenWords);
        if (layout.fits || isLastTry) {
            break;
        }
    }
    if (const bool isCentred = box.alignment.x == 0.5f; isCentred && box.wrap && breaks != Breaks::Anywhere) {
        lines = Balance(breaker, std::move(lines), breaks);
    }

    layout.extent = ExtentInEm(lines, box.lineSpacing) * layout.size;
    layout.lineCount = static_cast<int>(lines.size());
    layout.cutsPhrases = breaks != Breaks::BetweenPhrases;
    layout.characters = std::move(breaker.characters);
    const float top = (box.room.y - layout.extent.y) * box.alignment.y + layout.extent.y;
    float baseline = top - kBaselineBelowTop * layout.size;
    for (const Line& line : lines) {
        const float left = (box.room.x - line.width * layout.size) * box.alignment.x;
        for (std::size_t index = line.begin; index < line.end; ++index) {
            const float offset = breaker.pens[index] - breaker.pens[line.begin];
            layout.characters[index].pen = {left + offset * layout.size, baseline};
        }
        baseline -= box.lineSpacing * layout.size;
    }
    return layout;
}

} // namespace plum
