#pragma once

#include "engine/base/ref.h"
#include "engine/input/pointer_handler.h"
#include "engine/input/touch_area.h"

namespace plum {

/// The object that receives a touch on `object`: the nearest at or above it with an enabled `PointerHandler`.
/// Null if there is none, or if a canvas group makes it non-interactable.
SceneObject* HandlerObjectOf(SceneObject* object);

/// Turns the movements of the pointer into the calls of `PointerHandler`. Only `Input` uses it.
class PointerRouter {
public:
    PointerRouter();
    ~PointerRouter();

    void Press(Vec2 screen, PointerButton pressedButton);
    void Move(Vec2 screen);
    void Release(bool mayClick);
    void TurnWheel(float notches);

private:
    /// What the pointer hit. Any call to a handler may destroy these objects.
    struct Contact {
        Ref<SceneObject> hit;
        Ref<SceneObject> target;
        Ref<Camera> camera;
    };

    static Contact ContactAt(Vec2 screen);

    PointerEvent EventFor(const Contact& contact) const;
    void Tell(const Contact& contact, void (PointerHandler::*method)(const PointerEvent&)) const;
    void Hover(const Contact& contact);
    void OfferDrag();

    Contact hovered;
    Contact pressed;
    Ref<Component> dragger;
    Vec2 position{0};
    Vec2 pressPosition{0};
    PointerButton button = PointerButton::Left;
    bool held = false;
    bool dragOffered = false;
    bool dragTaken = false;
};

} // namespace plum
