#include "engine/input/pointer_router.h"

#include "engine/base/log.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/canvas_group.h"

#include <cmath>

namespace plum {

namespace {

// Both are shares of the viewport's height, so that they feel the same in any window.

/// How far a press must move to become a drag.
constexpr float kDragThreshold = 0.011f;
/// The distance between the hit tests along a held pointer's path: a fifth of a board cell.
constexpr float kPathStep = 0.01f;

PointerHandler* AsHandler(Component* component) {
    return component && component->IsActiveAndEnabled() ? dynamic_cast<PointerHandler*>(component) : nullptr;
}

/// Calls `question` on each handler of an object, and returns the first for which it is true.
template <class Question>
Component* Ask(SceneObject* object, Question question) {
    // By index: a handler may add components.
    for (size_t index = 0; object && index < object->Components().size(); ++index) {
        Component* component = object->Components()[index].get();
        bool yes = false;
        if (PointerHandler* handler = AsHandler(component)) {
            Guarded("pointer handler", [&] { yes = question(*handler); });
        }
        if (yes) {
            return component;
        }
    }
    return nullptr;
}

/// As `Ask`, from an object upwards.
template <class Question>
Component* Climb(SceneObject* from, Question question) {
    for (SceneObject* object = from; object; object = object->Parent()) {
        if (Component* taker = Ask(object, question)) {
            return taker;
        }
    }
    return nullptr;
}

} // namespace

SceneObject* HandlerObjectOf(SceneObject* object) {
    const Component* nearest = Climb(object, [](PointerHandler&) { return true; });
    return nearest && CanvasGroup::Above(object).interactable ? nearest->Owner() : nullptr;
}

PointerRouter::PointerRouter() = default;
PointerRouter::~PointerRouter() = default;

void PointerRouter::Press(Vec2 screen, PointerButton pressedButton) {
    position = pressPosition = screen;

    // A finger does not hover, so the enter event is sent here, before the pointer counts as held.
    pressed = ContactAt(screen);
    Hover(pressed);

    held = true;
    button = pressedButton;
    dragOffered = dragTaken = false;
    Tell(pressed, &PointerHandler::OnPointerDown);
}

void PointerRouter::Move(Vec2 screen) {
    const Vec2 from = position;
    const float screenHeight = Viewport().Size().y;

    if (!dragger) {
        const float distance = std::min(glm::distance(from, screen), 2 * screenHeight);
        const int steps = held ? static_cast<int>(std::ceil(distance / (kPathStep * screenHeight))) : 1;
        for (int step = 1; step <= steps; ++step) {
            position = Lerp(from, screen, static_cast<float>(step) / steps);
            Hover(ContactAt(position));
        }
    }
    position = screen;

    const bool mayDrag = held && button == PointerButton::Left && !dragOffered;
    if (mayDrag && glm::distance(screen, pressPosition) > kDragThreshold * screenHeight) {
        OfferDrag();
    }
    if (PointerHandler* handler = AsHandler(dragger)) {
        Guarded("drag", [&] { handler->OnDrag(EventFor(pressed)); });
    }
}

void PointerRouter::Release(bool mayClick) {
    const bool onTarget = pressed.target && ContactAt(position).target == pressed.target;
    const Contact released = std::exchange(pressed, {});
    held = false;

    if (PointerHandler* handler = AsHandler(std::exchange(dragger, nullptr))) {
        Guarded("drag", [&] { handler->OnDragEnd(EventFor(released)); });
    }

    Tell(released, &PointerHandler::OnPointerUp);
    if (mayClick && onTarget && !dragTaken) {
        Tell(released, &PointerHandler::OnPointerClick);
    }
    button = PointerButton::Left;
}

void PointerRouter::TurnWheel(float notches) {
    const Contact contact = ContactAt(position);
    PointerEvent event = EventFor(contact);
    event.wheel = notches;
    Climb(contact.target, [&](PointerHandler& handler) { return handler.OnWheel(event); });
}

PointerRouter::Contact PointerRouter::ContactAt(Vec2 screen) {
    const TouchHit hit = HitTest(screen);
    if (!hit.area) {
        return {};
    }
    return {hit.area->Owner(), HandlerObjectOf(hit.area->Owner()), hit.camera};
}

PointerEvent PointerRouter::EventFor(const Contact& contact) const {
    PointerEvent event{.screen = position, .pressScreen = pressPosition, .held = held, .button = button};
    event.hit = contact.hit;
    event.camera = contact.camera;
    if (event.camera) {
        event.world = event.camera->ScreenToWorld(position);
        event.pressWorld = event.camera->ScreenToWorld(pressPosition);
    }
    return event;
}

void PointerRouter::Tell(const Contact& contact, void (PointerHandler::*method)(const PointerEvent&)) const {
    const PointerEvent event = EventFor(contact);
    Ask(contact.target, [&](PointerHandler& handler) {
        if (event.button == PointerButton::Left || handler.HearsRightButton()) {
            (handler.*method)(event);
        }
        return false;
    });
}

void PointerRouter::Hover(const Contact& contact) {
    if (contact.target != hovered.target) {
        Tell(std::exchange(hovered, contact), &PointerHandler::OnPointerExit);
        Tell(contact, &PointerHandler::OnPointerEnter);
    }
}

void PointerRouter::OfferDrag() {
    dragOffered = true;

    const PointerEvent event = EventFor(pressed);
    dragger = Climb(pressed.target, [&](PointerHandler& handler) { return handler.OnDragBegin(event); });
    if (!dragger) {
        return;
    }

    dragTaken = true;
    if (dragger->Owner() != pressed.target) {
        Tell(pressed, &PointerHandler::OnPointerUp);
        pressed.target = nullptr;
    }
}

} // namespace plum
