#pragma once

#include "engine/base/event.h"
#include "engine/input/pointer_handler.h"
#include "engine/scene/binding.h"

namespace plum {

/// Hands the pointer events of its object, which needs a `TouchArea` on or below it, to listeners.
class EventTrigger : public Component, public PointerHandler {
public:
    using PointerListeners = Event<const PointerEvent&>;

    /// Drops the listeners added at run time; the bound actions stay.
    void ClearListeners();

    PointerListeners down;
    PointerListeners up;
    PointerListeners clicked;
    PointerListeners entered;
    PointerListeners exited;
    /// Drags are taken only while this has a listener.
    PointerListeners dragged;

    Action onDown;
    Action onClick;

    FIELDS(EventTrigger, onClick, onDown);

private:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    bool OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
};

} // namespace plum
