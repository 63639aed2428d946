#include "engine/ui/button.h"

#include "engine/base/per_game.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/image.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(Button);

namespace {

/// How far a finger may slip off a button, as a share of its size, and still be on it.
constexpr float kSlip = 0.15f;

/// Animates the scale of a pressed button like a spring. The factor is applied late in a frame and removed
/// early in the next, so tweens never see it. At rest it disables itself.
class PressSpring : public Component {
public:
    void SwingTo(float newGoal) {
        TakeOff();
        goal = newGoal;
        SetEnabled(true);
    }

private:
    static constexpr float kStiffness = 900;
    static constexpr float kDampingPressed = 42;
    static constexpr float kDampingReleased = 17;

    void OnUpdate() override { TakeOff(); }

    void OnLateUpdate() override {
        TakeOff();

        const float damping = goal == 1 ? kDampingReleased : kDampingPressed;
        speed += ((goal - factor) * kStiffness - speed * damping) * kTickSeconds;
        factor += speed * kTickSeconds;
        if (goal == 1 && std::abs(factor - 1) < 0.001f && std::abs(speed) < 0.02f) {
            SetEnabled(false);
            return;
        }

        trueScale = Owner()->scale;
        lentScale = Owner()->scale = trueScale * factor;
    }

    void OnHide() override {
        TakeOff();
        factor = goal = 1;
        speed = 0;
    }

    void TakeOff() {
        if (lentScale == Owner()->scale) {
            Owner()->scale = trueScale;
        }
        lentScale.reset();
    }

    float goal = 1;
    float factor = 1;
    float speed = 0;
    Vec2 trueScale{1};
    std::optional<Vec2> lentScale;
};

template <class T>
T* GetOrAdd(SceneObject* object) {
    T* component = object->GetComponent<T>();
    return component ? component : object->AddComponent<T>();
}

} // namespace

void Button::SetInteractable(bool on) {
    interactable = on;
    if (!on) {
        held = false;
        ShowPressed(false);
    }
    if (greys && (!on || Owner()->GetComponent<CanvasGroup>())) {
        GetOrAdd<CanvasGroup>(Owner())->grey = !on;
    }
}

void Button::Click() {
    onClick();
    clicked.Raise();
}

bool Button::Contains(Vec2 local) const {
    // A pressed button has shrunk; a finger near its edge must still count as inside.
    const Vec2 middle = Bounds().Center();
    return TouchArea::Contains(held ? middle + (local - middle) * (pressedScale - kSlip) : local);
}

void Button::OnLoaded() {
    if (!interactable) {
        SetInteractable(false);
    }
}

void Button::OnHide() {
    TouchArea::OnHide();
    held = false;
    ShowPressed(false);
}

void Button::OnPointerDown(const PointerEvent&) {
    held = interactable;
    ShowPressed(held);
}

void Button::OnPointerUp(const PointerEvent&) {
    held = false;
    ShowPressed(false);
}

void Button::OnPointerEnter(const PointerEvent&) {
    ShowPressed(held);
}

void Button::OnPointerExit(const PointerEvent&) {
    ShowPressed(false);
}

void Button::OnPointerClick(const PointerEvent&) {
    if (!interactable) {
        return;
    }

    if (!sound.empty()) {
        Invoke(PerGame<ButtonSounds>().play, sound);
    }
    Click();
}

void Button::ShowPressed(bool down) {
    if (down == looksPressed) {
        return;
    }
    looksPressed = down;

    if (pressedScale != 1) {
        GetOrAdd<PressSpring>(Owner())->SwingTo(down ? pressedScale : 1);
    }

    if (Image* image = pressedSprite ? Owner()->GetComponent<Image>() : nullptr) {
        if (down) {
            restingSprite = std::exchange(image->sprite, pressedSprite);
        } else if (image->sprite == pressedSprite) {
            image->sprite = restingSprite;
        }
    }
}

} // namespace plum
