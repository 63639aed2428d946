/*
 * Keeps a value between 0 and a maximum and shows it by moving the anchors of a fill and a handle.
 * Every change passes through `SetValue`, which clamps and redraws but tells nobody; the listeners
 * hear only of presses and drags, from `OnDrag`.
 */
#include "engine/ui/slider.h"

#include "engine/ui/button.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(Slider);

namespace {

/// A progress bar that is also a button is pressed, not dragged.
bool IsGrabbed(const PointerEvent& event, SceneObject* slider) {
    return event.hit == slider && !slider->GetComponent<Button>();
}

} // namespace

void Slider::SetValue(float newValue) {
    // NaN needs its own case, since `std::clamp` would let it through.
    value = std::isnan(newValue) ? 0 : std::clamp(newValue, 0.0f, maxValue);
    Refresh();
}

void Slider::SetMaxValue(float newMax) {
    maxValue = std::max(newMax, 0.0f);
    // Clamps the old value to the new maximum and redraws.
    SetValue(value);
}

Tween Slider::TweenTo(float target, float seconds) {
    return TweenValue(this, value, target, seconds, [this](float step) { SetValue(step); });
}

void Slider::OnLoaded() {
    SetMaxValue(maxValue);
}

void Slider::Refresh() {
    const int axis = vertical ? 1 : 0;
    const float share = InverseLerp(0, maxValue, value);

    if (fill) {
        fill->anchorMax[axis] = share;
        fill->SetActive(share > 0);
    }
    if (handle) {
        handle->anchorMin[axis] = share;
        handle->anchorMax[axis] = share;
    }
}

void Slider::OnPointerDown(const PointerEvent& event) {
    if (IsGrabbed(event, Owner())) {
        // A press alone already moves the value to the finger.
        OnDrag(event);
    }
}

bool Slider::OnDragBegin(const PointerEvent& event) {
    return IsGrabbed(event, Owner());
}

void Slider::OnDrag(const PointerEvent& event) {
    const SceneObject* moving = handle ? handle : fill;
    const SceneObject* track = moving ? moving->Parent() : Owner();
    const Rect rect = track->LocalRect();
    const int axis = vertical ? 1 : 0;

    // Measured along the parent of the moving part, the same rectangle its anchors refer to.
    float pointed =
        maxValue * InverseLerp(rect.min[axis], rect.max[axis], track->WorldToLocal(event.world)[axis]);
    if (wholeNumbers) {
        pointed = std::round(pointed);
    }

    // With whole numbers, moving from 3.6 to 4.2 stays at 4 and raises nothing.
    if (pointed != value) {
        SetValue(pointed);
        onChanged();
        changed.Raise(value);
    }
}

} // namespace plum
