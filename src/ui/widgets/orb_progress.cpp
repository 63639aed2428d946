#include "ui/widgets/orb_progress.h"

#include "engine/base/event.h"
#include "engine/graphics/image.h"

namespace plum {

REGISTER_COMPONENT(OrbProgress);

void OrbProgress::OnStart() {
    slider->fill = currentValue;
}

float OrbProgress::Shown() const {
    return slider->fill;
}

Tween OrbProgress::Step(float target) {
    return TweenField(this, currentValue, target, 1).OnUpdate([this] {
        slider->fill = Clamp01(currentValue);
    });
}

void OrbProgress::SetValue(float targetValue, std::function<void()> onFull) {
    pendingValue += std::max(targetValue - 1, 0.0f);
    mySequence.Add(Step(targetValue).OnComplete([this, targetValue, onFull] {
        currentValue = targetValue;
        if (targetValue == 1) {
            Invoke(onFull);
            slider->fill = 0;
        }
    }));

    // Queued now: if it ran after later steps, it would erase the energy that they show.
    if (targetValue == 1) {
        Drain(onFull);
    }
}

void OrbProgress::Drain(const std::function<void()>& onFull) {
    mySequence.Add(Step(std::exchange(pendingValue, 0.0f)).OnComplete([this, onFull] {
        if (currentValue == 1) {
            Invoke(onFull);
            slider->fill = 0;
        }
    }));
}

void OrbProgress::PreHideUI() {
    mySequence.Clear();
    KillTweens(this);
}

} // namespace plum
