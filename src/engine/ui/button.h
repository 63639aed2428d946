#pragma once

#include "engine/base/event.h"
#include "engine/graphics/sprite.h"
#include "engine/input/pointer_handler.h"
#include "engine/input/touch_area.h"

#include <functional>
#include <string>

namespace plum {

/// Plays button sounds. The game sets `play` through `PerGame<ButtonSounds>()`.
struct ButtonSounds {
    /// The default of `Button::sound`.
    static constexpr auto kStandard = "ButtonClick";

    std::function<void(const std::string& sound)> play;
};

/// A touch area that shrinks when pressed, springs back, and reports clicks.
///
/// The pressed scale is applied only while a frame is drawn, so the object's scale can be tweened meanwhile.
class Button : public TouchArea, public PointerHandler {
public:
    bool IsInteractable() const { return interactable; }

    /// A non-interactable button turns grey and ignores touches, but does not let them through.
    void SetInteractable(bool on);

    /// What a click does: the bound action, then the listeners.
    virtual void Click();

    bool Contains(Vec2 local) const override;

    /// Bound in the data; `clicked.Clear()` leaves it alone.
    Action onClick;
    Event<> clicked;
    /// Empty for a silent button.
    std::string sound = ButtonSounds::kStandard;

protected:
    void OnLoaded() override;
    void OnHide() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;

    bool interactable = true;
    /// Whether it turns grey while it is not interactable.
    bool greys = true;
    /// 1 for a button that keeps still, such as one that covers the screen.
    float pressedScale = 0.92f;
    /// Replaces the sprite of the object's `Image` while the button is pressed.
    Sprite pressedSprite;

    FIELDS_EXTENDING(Button, TouchArea, onClick, sound, interactable, greys, pressedScale, pressedSprite);

private:
    void ShowPressed(bool down);

    Sprite restingSprite;
    bool held = false;
    bool looksPressed = false;
};

} // namespace plum
