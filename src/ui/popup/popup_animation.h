#pragma once

#include "engine/tween/tween.h"

namespace plum {

class CanvasGroup;

/// Each sets the start value at once and returns the new tween. With `killFirst`, the target's running tweens
/// are killed first.
namespace PopupAnimationUtility {

Tween AnimateScale(SceneObject* node, Ease ease, float startScale, float targetScale, float duration,
                   float delay = 0, bool killFirst = true);
Tween AnimateAlpha(CanvasGroup* group, Ease ease, float sourceAlpha, float targetAlpha, float duration,
                   float delay = 0, bool killFirst = true);
/// The start is a local position, the target one in the world.
Tween AnimateMove(SceneObject* node, Ease ease, Vec3 start, Vec3 target, float duration, float delay = 0,
                  bool killFirst = true);
Tween AnimateMoveX(SceneObject* node, Ease ease, float startX, float targetX, float duration, float delay = 0,
                   bool killFirst = true);

/// Pops a button in, a moment after its popup.
void SpringIn(SceneObject* button, float delay);

} // namespace PopupAnimationUtility

/// The designer's curves for things that slide inside popups; read it with `Asset<TweenPopupCurve>()`.
struct TweenPopupCurve {
    static constexpr auto kResource = "data/popup_curves";

    Vec2 closePosition{0};
    Curve openCurve;
    float openDuration = 0;
    Curve closeCurve;
    float closeDuration = 0;

    FIELDS(TweenPopupCurve, closePosition, openCurve, openDuration, closeCurve, closeDuration);
};

} // namespace plum
