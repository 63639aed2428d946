#pragma once

#include "engine/scene/binding.h"

#include <string>
#include <vector>

namespace plum {

/// Spells a translated word with one object for each letter, so that they can move one by one in any
/// language. Each letter is a copy of `sample`, which has a `CanvasGroup` and labels below it.
class LetterRow : public Component {
public:
    /// From left to right, without the spaces.
    const std::vector<Ref<SceneObject>>& Letters() const { return letters; }

private:
    void OnLoaded() override;

    std::string key;
    Ref<SceneObject> sample;
    /// A label with an outline in its own colour is bolder. The Asian fonts are bold already, and would
    /// become illegible, so their outline is only this wide.
    float asianInkWidth = 2;
    /// Between two letters.
    float spacing = 0;
    /// How far the middle of the word stands above its ends.
    float arch = 0;
    /// A longer word is made smaller.
    float maxWidth = 940;

    FIELDS(LetterRow, key, sample, asianInkWidth, spacing, arch, maxWidth);

    std::vector<Ref<SceneObject>> letters;
};

} // namespace plum
