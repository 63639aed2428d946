#include "engine/ui/fit_text.h"

#include "engine/graphics/label.h"
#include "engine/ui/layout.h"

namespace plum {

REGISTER_COMPONENT(FitText);

namespace {

/// The width that the other children of a row leave for this one.
float RoomInRow(const Row& row, const SceneObject* child) {
    float room = row.Owner()->RectSize().x - 2 * row.padding.x;
    for (const SceneObject* other : row.Owner()->Children()) {
        if (other != child && other->IsActiveSelf()) {
            room -= other->RectSize().x + row.spacing.x;
        }
    }
    return room;
}

} // namespace

void FitText::OnLoaded() {
    if (!label) {
        label = Owner()->GetComponent<Label>();
    }
}

void FitText::OnLateUpdate() {
    if (!label || fittedText == label->Text()) {
        return;
    }
    fittedText = label->Text();

    auto* row = Owner()->Parent() ? Owner()->Parent()->GetComponent<Row>() : nullptr;
    const float limit = row && !row->fit ? std::min(maxWidth, RoomInRow(*row, Owner())) : maxWidth;
    // One more unit, so that rounding never makes the text wrap in the room that was measured for it.
    Owner()->size.x = std::min(label->PreferredSize().x + 2 * margin + 1, limit);

    if (row) {
        row->Arrange();
    }
}

} // namespace plum
