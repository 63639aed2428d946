#include "ui/widgets/level_widgets.h"

#include "engine/base/event.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"

namespace plum {

REGISTER_COMPONENT(OrbProgress);
REGISTER_COMPONENT(AirBalloon);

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

void AirBalloon::Create(Sprite gift, const std::string& label) {
    if (gift && giftImg) {
        giftImg->sprite = gift;
    }
    if (giftLabel) {
        giftLabel->SetText(label);
    }
    giftBox->SetActive(true);
    giftBoxOpened->SetActive(false);
}

void AirBalloon::Show(float delayOpen) {
    Owner()->SetActive(true);
    opening.Stop();
    opening = After(delayOpen, [this] { OpenBox(); });
}

void AirBalloon::OpenBox() {
    giftBox->SetActive(false);
    giftBoxOpened->SetActive(true);
}

void AirBalloon::Hide() {
    Owner()->SetActive(false);
}

} // namespace plum
