#pragma once

#include "engine/base/event.h"
#include "engine/input/input.h"
#include "engine/input/pointer_handler.h"
#include "engine/input/touch_area.h"

#include <string>

namespace plum {

class Label;

/// One line of text that the player types. A tap begins the editing; Enter or a press elsewhere ends it.
class TextField : public TouchArea, public PointerHandler {
public:
    const std::string& Text() const { return text; }

    /// Does not raise `changed`.
    void SetText(std::string newText);

    void BeginEditing();
    void EndEditing();

    Event<const std::string&> changed;
    Event<const std::string&> editingEnded;

private:
    void OnLoaded() override;
    void OnHide() override;
    void OnPointerClick(const PointerEvent& event) override;

    void OnTextTyped(const std::string& typed);
    void OnKeyPressed(Key key);
    void OnPressAnywhere(Vec2 screen);
    void Edit(std::u32string_view letters);
    void StopListening();
    void Refresh();
    Routine Blink();

    std::string text;
    Ref<Label> label;
    /// Shown while the field is empty and not being edited.
    Ref<SceneObject> placeholder;
    /// A child of the label, which blinks behind the last letter.
    Ref<SceneObject> caret;
    /// In letters.
    int maxLength = 24;
    bool digitsOnly = false;
    Action onChanged;
    Action onEndEdit;

    FIELDS_EXTENDING(TextField, TouchArea, text, label, placeholder, caret, maxLength, digitsOnly, onChanged,
                     onEndEdit);

    bool editing = false;
};

} // namespace plum
