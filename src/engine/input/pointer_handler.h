#pragma once

#include "engine/base/math.h"

namespace plum {

class Camera;
class SceneObject;

/// A finger counts as the left button.
enum class PointerButton {
    Left,
    Right
};

/// The pointer's state, for the touch area that it hit. Valid only during the call.
struct PointerEvent {
    /// In pixels from the lower left corner of the screen.
    Vec2 screen{0};
    /// Where the finger went down.
    Vec2 pressScreen{0};
    /// The same two points, through `camera`.
    Vec2 world{0};
    Vec2 pressWorld{0};
    /// Notches; positive away from the player.
    float wheel = 0;
    /// False for a mouse that only hovers.
    bool held = false;
    /// The button that is held, or was let go just now.
    PointerButton button = PointerButton::Left;
    /// The object of the touch area, which may be a descendant of the handler's.
    SceneObject* hit = nullptr;
    Camera* camera = nullptr;
};

/// A second base class for components that receive pointer events.
///
/// An event bubbles up from the `TouchArea` that was hit to the nearest object with an enabled handler, and
/// all handlers of that object receive it. Drags and the wheel keep bubbling until a handler accepts them.
class PointerHandler {
public:
    /// Return true to receive events of the right mouse button too. That button never begins a drag.
    virtual bool HearsRightButton() const { return false; }

    virtual void OnPointerDown(const PointerEvent&) {}

    /// Sent to the handler that received the press, wherever the pointer is now. Also sent when the press
    /// becomes a drag.
    virtual void OnPointerUp(const PointerEvent&) {}

    /// After `OnPointerUp`, when the press ended on the object on which it began.
    virtual void OnPointerClick(const PointerEvent&) {}

    /// A held pointer enters everything on its path, however fast it moves.
    virtual void OnPointerEnter(const PointerEvent&) {}

    virtual void OnPointerExit(const PointerEvent&) {}

    /// The pointer has begun to drag. Return true to accept the drag; no click follows then.
    virtual bool OnDragBegin(const PointerEvent&) { return false; }

    virtual void OnDrag(const PointerEvent&) {}

    virtual void OnDragEnd(const PointerEvent&) {}

    /// Return true to consume the event.
    virtual bool OnWheel(const PointerEvent&) { return false; }

protected:
    ~PointerHandler() = default;
};

} // namespace plum
