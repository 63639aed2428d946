#pragma once

// Components that forward one pointer event to an action that their owner sets. Each needs a `TouchArea` on
// or below its object.

#include "engine/input/pointer_handler.h"
#include "engine/scene/binding.h"

#include <functional>

namespace plum {

/// Takes the taps that miss the top popup.
class BlockingImage : public Component, public PointerHandler {
public:
    std::function<void()> PointerDownAction;

private:
    void OnPointerDown(const PointerEvent& event) override;
};

class PointerDownTrigger : public Component, public PointerHandler {
public:
    std::function<void()> OnPointerDownAction;

private:
    void OnPointerDown(const PointerEvent& event) override;
};

/// An icon that bobs while it waits for a click; neighbours bob out of step.
class IconTouchHandler : public Component, public PointerHandler {
public:
    std::function<void()> OnPointerClickAction;
    /// Stored in `OnStart`.
    float idlePositionY = 0;
    /// How far it rises and sinks, in its parent's units.
    float bob = 0.06f;

    FIELDS(IconTouchHandler, bob);

private:
    void OnStart() override;
    void OnUpdate() override;
    void OnPointerClick(const PointerEvent& event) override;
};

} // namespace plum
