#pragma once

#include "engine/graphics/sprite.h"
#include "engine/input/pointer_handler.h"
#include "engine/scene/binding.h"
#include "engine/tween/tween.h"

#include <functional>

namespace plum {

class Image;
class Label;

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

/// A balloon with a gift box, which opens to show what is inside.
class AirBalloon : public Component, public PointerHandler {
public:
    /// Packs the box. Without a sprite the picture stays as it is.
    void Create(Sprite gift, const std::string& label);
    void Show(float delayOpen);
    void OpenBox();
    void Hide();

private:
    /// Accepts drags: the balloon flies over the board, and a swipe meant for a piece must not count as a tap
    /// and start an ad.
    bool OnDragBegin(const PointerEvent&) override { return true; }

    Ref<SceneObject> giftBox;
    Ref<SceneObject> giftBoxOpened;
    Ref<Image> giftImg;
    Ref<Label> giftLabel;
    RoutineHandle opening;

    FIELDS(AirBalloon, giftBox, giftBoxOpened, giftImg, giftLabel);
};

} // namespace plum
