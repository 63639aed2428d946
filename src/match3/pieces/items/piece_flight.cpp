/*
 * Plays a leap as two tweens side by side, one for the straight move and one for growing and
 * shrinking, after stopping those already running.
 */
#include "match3/pieces/items/piece_flight.h"

#include "boards/decoration.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "match3/pieces/items/item.h"

namespace plum {

void ShowLeap(Item* piece, Vec3 to, float seconds, float peakScale, float endScale) {
    SceneObject* object = piece->Owner();
    const Vec3 landing = InFront(to);

    KillTweens(object);
    // The depth changes at once, so the piece is in front from the first frame.
    object->SetWorldPosition(Vec3(Vec2(object->WorldPosition()), landing.z));
    TweenMove(object, landing, seconds).SetEase(Ease::Linear);
    Sequence(object)
        .Append(TweenScale(object, peakScale, seconds / 2).SetEase(Ease::OutCubic))
        .Append(TweenScale(object, endScale, seconds / 2).SetEase(Ease::InCubic));
}

} // namespace plum
