#include "engine/input/event_trigger.h"

namespace plum {

REGISTER_COMPONENT(EventTrigger);

void EventTrigger::ClearListeners() {
    for (PointerListeners* listeners : {&down, &up, &clicked, &entered, &exited, &dragged}) {
        listeners->Clear();
    }
}

void EventTrigger::OnPointerDown(const PointerEvent& event) {
    onDown();
    down.Raise(event);
}

void EventTrigger::OnPointerUp(const PointerEvent& event) {
    up.Raise(event);
}

void EventTrigger::OnPointerClick(const PointerEvent& event) {
    onClick();
    clicked.Raise(event);
}

void EventTrigger::OnPointerEnter(const PointerEvent& event) {
    entered.Raise(event);
}

void EventTrigger::OnPointerExit(const PointerEvent& event) {
    exited.Raise(event);
}

bool EventTrigger::OnDragBegin(const PointerEvent&) {
    return !dragged.IsEmpty();
}

void EventTrigger::OnDrag(const PointerEvent& event) {
    dragged.Raise(event);
}

} // namespace plum
