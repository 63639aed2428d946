#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Camera;
class Image;
class TargetImage;

/// Darkens or blurs the game behind open popups. It does not block touches.
class PopupBackgroundEffect : public Component {
public:
    virtual void SetActive(bool on) = 0;
    virtual void SetActiveImmediately(bool on) = 0;
    virtual bool IsActive() const = 0;

protected:
    float enabledDuration = 0.25f;
    float disabledDuration = 0.25f;

    FIELDS(PopupBackgroundEffect, enabledDuration, disabledDuration);
};

/// Fades a colour over the screen.
class PopupDarkEffect : public PopupBackgroundEffect {
public:
    void SetActive(bool on) override;
    /// Only sets the colour; the image is not activated or deactivated.
    void SetActiveImmediately(bool on) override;
    bool IsActive() const override;

private:
    Ref<Image> image;
    Color enabledColor = kBlack.WithAlpha(0.647f);
    Color disabledColor = kClear;

    FIELDS_EXTENDING(PopupDarkEffect, PopupBackgroundEffect, image, enabledColor, disabledColor);
};

/// Shows a camera's picture blurred, at a quarter of the screen's size.
class PopupBlurEffect : public PopupBackgroundEffect {
public:
    void SetActive(bool on) override;

    void SetActiveImmediately(bool on) override { SetActive(on); }

    bool IsActive() const override;

private:
    Ref<TargetImage> image;
    /// By default the main camera.
    Ref<Camera> camera;

    FIELDS_EXTENDING(PopupBlurEffect, PopupBackgroundEffect, image, camera);
};

} // namespace plum
