/*
 * Wraps the tween calls that popups share into one pattern: stop the old tweens if asked, set the
 * start value, then start the new tween with its ease and delay.
 */
#include "ui/popup/popup_animation.h"

#include "engine/graphics/canvas_group.h"

namespace plum::PopupAnimationUtility {

namespace {

// Stops all the target's tweens, not just those of one property. To move and scale a node
// together, the second call must pass false, or it would end the first.
void KillIf(bool killFirst, const Object* target) {
    if (killFirst) {
        KillTweens(target);
    }
}

} // namespace

Tween AnimateScale(SceneObject* node, Ease ease, float startScale, float targetScale, float duration,
                   float delay, bool killFirst) {
    KillIf(killFirst, node);
    return TweenScale(node, targetScale, duration).From(startScale).SetEase(ease).SetDelay(delay);
}

Tween AnimateAlpha(CanvasGroup* group, Ease ease, float sourceAlpha, float targetAlpha, float duration,
                   float delay, bool killFirst) {
    KillIf(killFirst, group);
    return TweenAlpha(group, targetAlpha, duration).From(sourceAlpha).SetEase(ease).SetDelay(delay);
}

Tween AnimateMove(SceneObject* node, Ease ease, Vec3 start, Vec3 target, float duration, float delay,
                  bool killFirst) {
    KillIf(killFirst, node);
    // Start and target agree only if the parent does not shift the node: below a parent at 100, a
    // start of 0 is 100 in the world.
    node->position = start;
    return TweenMove(node, target, duration).SetEase(ease).SetDelay(delay);
}

Tween AnimateMoveX(SceneObject* node, Ease ease, float startX, float targetX, float duration, float delay,
                   bool killFirst) {
    KillIf(killFirst, node);
    node->position.x = startX;
    return TweenMoveX(node, targetX, duration).SetEase(ease).SetDelay(delay);
}

// The button already waits at a quarter of its size during the delay, then overshoots slightly
// before it settles.
void SpringIn(SceneObject* button, float delay) {
    AnimateScale(button, Ease::OutBack, 0.25f, 1, 0.2f, delay);
}

} // namespace plum::PopupAnimationUtility
