/*
 * Edits a line of text from the global input events. `BeginEditing` subscribes to typing, keys and
 * presses, and `StopListening` undoes all of it. Typed letters and Backspace go through `Edit`,
 * which stores the text and raises `changed` only if it differs; `Refresh` brings the label,
 * placeholder and caret in line with the state.
 */
#include "engine/ui/text_field.h"

#include "engine/base/text.h"
#include "engine/graphics/label.h"

namespace plum {

REGISTER_COMPONENT(TextField);

namespace {

constexpr float kBlinkSeconds = 0.5f;

} // namespace

void TextField::SetText(std::string newText) {
    text = std::move(newText);
    Refresh();
}

void TextField::BeginEditing() {
    // A second call while editing would subscribe the handlers twice.
    if (editing || !IsActiveAndEnabled()) {
        return;
    }

    editing = true;
    GameInput().textTyped.Add(this, &TextField::OnTextTyped);
    GameInput().keyPressed.Add(this, &TextField::OnKeyPressed);
    GameInput().pointerPressed.Add(this, &TextField::OnPressAnywhere);
    Refresh();
    if (caret) {
        // `Refresh` has just shown the caret, so the first blink hides it after half a second.
        StartRoutine(Blink());
    }
}

void TextField::EndEditing() {
    if (editing) {
        // Comes before the callbacks, so they find the editing over and may begin it anew.
        StopListening();
        onEndEdit();
        editingEnded.Raise(text);
    }
}

void TextField::OnLoaded() {
    Refresh();
}

void TextField::OnHide() {
    TouchArea::OnHide();
    if (editing) {
        // Hiding the field ends the editing without `onEndEdit` or `editingEnded`; the text typed
        // so far stays.
        StopListening();
    }
}

void TextField::OnPointerClick(const PointerEvent&) {
    BeginEditing();
}

void TextField::OnTextTyped(const std::string& typed) {
    std::u32string letters = DecodeUtf8(text);
    for (const char32_t letter : DecodeUtf8(typed)) {
        const bool allowed = digitsOnly ? letter >= '0' && letter <= '9' : IsPlainLetter(letter);
        // Letters are judged one by one: with `digitsOnly`, "1a2" adds "12", and what exceeds
        // `maxLength` is dropped.
        if (allowed && std::ssize(letters) < maxLength) {
            letters.push_back(letter);
        }
    }
    Edit(letters);
}

void TextField::OnKeyPressed(Key key) {
    if (key == Key::Enter || key == Key::Back) {
        EndEditing();
    } else if (key == Key::Backspace && !text.empty()) {
        // Decoded first, so that a letter of several bytes is removed whole.
        std::u32string letters = DecodeUtf8(text);
        letters.pop_back();
        Edit(letters);
    }
}

void TextField::OnPressAnywhere(Vec2 screen) {
    if (HitTest(screen).area != this) {
        EndEditing();
    }
}

void TextField::Edit(std::u32string_view letters) {
    if (std::string edited = EncodeUtf8(letters); edited != text) {
        SetText(std::move(edited));
        onChanged();
        changed.Raise(text);
    }
}

void TextField::StopListening() {
    editing = false;
    GameInput().textTyped.RemoveAllOf(this);
    GameInput().keyPressed.RemoveAllOf(this);
    GameInput().pointerPressed.RemoveAllOf(this);
    StopAllRoutines();
    Refresh();
}

void TextField::Refresh() {
    if (label) {
        label->SetText(text);
    }
    if (placeholder) {
        placeholder->SetActive(text.empty() && !editing);
    }
    if (caret) {
        caret->SetActive(editing);
    }

    if (caret && label && editing) {
        const float room = label->Owner()->RectSize().x;
        const float width = std::min(label->PreferredSize().x, room);
        // In a label 200 wide, text 60 wide puts the caret at -40 when aligned left, and at 30
        // otherwise, as for centred text.
        caret->position.x = label->align == TextAlign::Left ? width - room / 2 : width / 2;
    }
}

Routine TextField::Blink() {
    // Runs until `StopListening` stops the routines.
    while (true) {
        co_await RealSeconds(kBlinkSeconds);
        caret->SetActive(!caret->IsActiveSelf());
    }
}

} // namespace plum
