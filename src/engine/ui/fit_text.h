#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Label;

/// Keeps its object as wide as a label's text, so that a `Row` can centre an icon and a price together or a
/// background can fit its caption.
class FitText : public Component {
    void OnLoaded() override;

    /// A widget that appears in the middle of a frame is drawn before its first late update.
    void OnShow() override { OnLateUpdate(); }

    void OnLateUpdate() override;

    /// By default the label on the same object.
    Ref<Label> label;
    /// Added on each side.
    float margin = 0;
    /// Beyond this width, or the room that its row has left, the text has to shrink.
    float maxWidth = 1000;

    FIELDS(FitText, maxWidth, margin, label);

    std::optional<std::string> fittedText;
};

} // namespace plum
