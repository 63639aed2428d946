/*
 * Switches the two backgrounds that can lie behind popups. The dark one fades an image's colour
 * and deactivates the image when the fade-out ends; the blurred one sends a camera's picture into
 * a render target that its image shows. Both count as active as long as the image's object is.
 */
#include "ui/popup/popup_background.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/image.h"
#include "engine/graphics/render_target.h"

namespace plum {

REGISTER_COMPONENT(PopupDarkEffect);
REGISTER_COMPONENT(PopupBlurEffect);

namespace {

constexpr int kBlurSizeDivisor = 4;
constexpr int kBlurSteps = 2;
constexpr Color kBlurTint{0.9f, 0.9f, 0.9f, 1};

} // namespace

// It fades from the colour it has, so that nothing flashes when one popup takes the place of another.
void PopupDarkEffect::SetActive(bool on) {
    // Also drops the completion of a running fade-out, which would otherwise deactivate an image
    // that has just been switched on again.
    KillTweens(image);
    // An inactive image may still hold an old colour, so its fade starts from the disabled one.
    if (!IsActive()) {
        image->color = disabledColor;
    }

    if (on) {
        image->Owner()->SetActive(true);
        TweenColor(image, enabledColor, enabledDuration);
    } else {
        TweenColor(image, disabledColor, disabledDuration).OnComplete([this] {
            image->Owner()->SetActive(false);
        });
    }
}

void PopupDarkEffect::SetActiveImmediately(bool on) {
    KillTweens(image);
    image->color = on ? enabledColor : disabledColor;
}

bool PopupDarkEffect::IsActive() const {
    return image->Owner()->IsActiveSelf();
}

void PopupBlurEffect::SetActive(bool on) {
    if (!camera) {
        camera = Camera::Main();
    }
    // The target is created on first use and kept afterwards, so later openings reuse it.
    if (on && !image->target) {
        image->target = std::make_shared<RenderTarget>(kBlurSizeDivisor, kBlurSteps);
        image->color = kBlurTint;
    }

    // The camera draws into the target only while the effect is on. Without a camera, only the
    // image is switched.
    if (camera) {
        camera->target = on ? image->target : nullptr;
    }
    image->Owner()->SetActive(on);
}

bool PopupBlurEffect::IsActive() const {
    return image->Owner()->IsActiveSelf();
}

} // namespace plum
