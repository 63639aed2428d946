#include "engine/ui/fit_text.h"

#include "engine/graphics/label.h"
#include "engine/ui/layout.h"

namespace plum {

REGISTER_COMPONENT(FitText);

void FitText::OnLoaded() {
    if (!label) {
        label = Owner()->GetComponent<Label>();
    }
}

void FitText::OnLateUpdate() {
    if (!label || label->Text() == fittedText) {
        return;
    }

    fittedText = label->Text();
    // One more unit, so that rounding never makes the text wrap in the room that was measured for it.
    Owner()->size.x = std::min(label->PreferredSize().x + 2 * margin + 1, maxWidth);

    if (auto* layout = Owner()->Parent() ? Owner()->Parent()->GetComponent<LayoutGroup>() : nullptr) {
        layout->Arrange();
    }
}

} // namespace plum
