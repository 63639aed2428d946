/*
 * Builds the word once, when the component loads. The first pass clones a letter for each
 * character other than a space and lays them out from zero, adding up the width. That total has to
 * be known before the second pass can centre the letters, raise them on a parabola and turn them
 * along it.
 */
#include "ui/effects/letter_row.h"

#include "core/text/localization.h"
#include "engine/base/text.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"

namespace plum {

REGISTER_COMPONENT(LetterRow);

namespace {

/// As a share of the letters' height.
constexpr float kBlankWidth = 0.3f;

} // namespace

void LetterRow::OnLoaded() {
    const bool isAsian = !PerGame<Translator>().font.empty();
    const float blank = sample->GetComponentInChildren<Label>()->size * kBlankWidth;

    float width = 0;
    for (const char32_t character : DecodeUtf8(Localize(key))) {
        if (character == U' ') {
            width += blank;
            continue;
        }

        SceneObject* letter = Clone(sample);
        for (Label* label : letter->GetComponentsInChildren<Label>()) {
            label->SetText(EncodeUtf8({&character, 1}));
            if (isAsian && label->outline == label->color) {
                label->outlineWidth = asianInkWidth;
            }
        }
        const float advance = letter->GetComponentInChildren<Label>()->PreferredSize().x + spacing;
        // The position is the middle of the letter's share: advances of 40 and 60 give 20 and 70,
        // and a width of 100.
        letter->position.x = width + advance / 2;
        width += advance;
        letters.emplace_back(letter);
    }

    const float half = width / 2;
    for (SceneObject* letter : letters) {
        // Runs from -1 at the left end to 1 at the right. With a width of 100, a letter at 20 gets
        // -0.6, so it moves to x = -30 and y = 0.64 * arch. A word without letters never reaches
        // this division.
        const float fromMiddle = letter->position.x / half - 1;
        letter->SetLocalPosition({fromMiddle * half, arch * (1 - fromMiddle * fromMiddle)});
        // The direction is the slope of the parabola at this letter, so the middle of the word
        // stays upright.
        letter->rotation = AngleOf({half, -2 * arch * fromMiddle});
    }
    if (width > maxWidth) {
        Owner()->SetScale(maxWidth / width);
    }
}

} // namespace plum
