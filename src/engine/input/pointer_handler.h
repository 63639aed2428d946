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

/// Where the pointer is, as seen from the touch area that it met. Valid only during the call.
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

/// What a component inherits, beside `Component`, to hear the pointer.
///
/// An event climbs from the `TouchArea` that was hit to the nearest object with an enabled handler, and all
/// handlers of that object hear it. Drags and the wheel climb on until a handler takes them.
class PointerHandler {
public:
    /// Only a handler that says so hears anything of the right mouse button, which never begins a drag.
    virtual bool HearsRightButton() const { return false; }

    virtual void OnPointerDown(const PointerEvent&) {}

    /// Goes to whoever heard the press, wherever the pointer is by now; also when a drag takes the press
    /// over.
    virtual void OnPointerUp(const PointerEvent&) {}

    /// After `OnPointerUp`, when the press ended on the object on which it began.
    virtual void OnPointerClick(const PointerEvent&) {}

    /// A held pointer enters everything on its path, however fast it moves.
    virtual void OnPointerEnter(const PointerEvent&) {}

    virtual void OnPointerExit(const PointerEvent&) {}

    /// Offers a drag that has just left its starting point; true takes it, and then no click follows.
    virtual bool OnDragBegin(const PointerEvent&) { return false; }

    virtual void OnDrag(const PointerEvent&) {}

    virtual void OnDragEnd(const PointerEvent&) {}

    /// True takes the turn of the wheel.
    virtual bool OnWheel(const PointerEvent&) { return false; }

protected:
    ~PointerHandler() = default;
};

} // namespace plum
