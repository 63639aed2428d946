#pragma once

#include "engine/scene/binding.h"
#include "engine/tween/tween.h"

#include <functional>

namespace plum {

class Image;

/// A gauge that fills from 0 to 1, a second for each step, and drains when it is full.
class OrbProgress : public Component {
public:
    /// Queued behind earlier steps. `onFull` is called when a step ends at exactly 1.
    void SetValue(float targetValue, std::function<void()> onFull);
    /// Stops all that is running or queued.
    void PreHideUI();

    /// The share that is drawn.
    float Shown() const;

private:
    void OnStart() override;
    Tween Step(float target);
    void Drain(const std::function<void()>& onFull);

    Ref<Image> slider;
    float currentValue = 0;
    float pendingValue = 0;
    TweenQueue mySequence;

    FIELDS(OrbProgress, slider);
};

} // namespace plum
