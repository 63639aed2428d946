#pragma once

#include "engine/base/event.h"
#include "engine/input/pointer_handler.h"
#include "engine/scene/binding.h"
#include "engine/tween/tween.h"

namespace plum {

/// A bar that shows a value from 0 to a maximum. With a `TouchArea` on its object the player can drag it;
/// without one it is a progress bar.
class Slider : public Component, public PointerHandler {
public:
    float Value() const { return value; }

    float MaxValue() const { return maxValue; }

    /// Clamped to 0 … maximum.
    void SetValue(float newValue);
    void SetMaxValue(float newMax);
    /// The tween's target is the slider.
    Tween TweenTo(float target, float seconds);

    /// The player has moved it.
    Event<float> changed;

private:
    void OnLoaded() override;
    void OnPointerDown(const PointerEvent& event) override;
    bool OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

    void Refresh();

    float value = 0;
    float maxValue = 1;
    /// Stretched over the filled share of its parent, and hidden at 0. Its `size` is added to that, which
    /// keeps the round ends of a nearly empty bar whole.
    Ref<SceneObject> fill;
    /// Anchored at the end of the filled share of its parent.
    Ref<SceneObject> handle;
    bool vertical = false;
    bool wholeNumbers = false;
    Action onChanged;

    FIELDS(Slider, value, maxValue, fill, handle, vertical, wholeNumbers, onChanged);
};

} // namespace plum
