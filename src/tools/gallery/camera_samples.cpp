// The gallery's camera page: a small world behind the widgets, and a button for each camera feature.

#include "engine/graphics/camera.h"
#include "engine/graphics/hole_overlay.h"
#include "engine/graphics/render_target.h"
#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"
#include "engine/tween/tween.h"

namespace plum {
namespace {

// Each button handler starts one effect on the cameras, pictures and objects that the scene binds.
// OnCreate has to make the render targets first, because Blur captures into one of them. Pan and
// Zoom share ThereAndBack and return to the value they began with, so they complete running tweens
// before they read it. Blur and Spot share FadeAway, which can be restarted at any time.
constexpr float kMoveSeconds = 1;
constexpr int kSmallPicture = 4;
constexpr int kBlurSteps = 2;

class CameraSamples : public Component {
    void OnCreate() override {
        // The camera and the picture hold the same target, so what closeUp draws is what monitor
        // shows.
        closeUp->target = monitor->target = std::make_shared<RenderTarget>(kSmallPicture);
        blur->target = std::make_shared<RenderTarget>(kSmallPicture, kBlurSteps);
    }

    void Shake(float strength) { camera->Shake(strength, kMoveSeconds); }

    void Pan(float distance) {
        // Without this, a second press halfway would start from a shifted camera and bring it back
        // to that place.
        CompleteTweens(camera->Owner());
        ThereAndBack(TweenMoveX(camera->Owner(), distance, kMoveSeconds));
    }

    void Zoom(float halfHeight) {
        CompleteTweens(camera);
        ThereAndBack(TweenField(camera, camera->halfHeight, halfHeight, kMoveSeconds));
    }

    /// Flies a coin from the world, seen by one camera, to a counter that another camera draws.
    void Fly() {
        // The clone starts where coin appears to the camera that draws the clone; the coin's own
        // world position belongs to another view.
        SceneObject* flier = Clone(flyingCoin);
        TweenMove(flier, counter->WorldPosition(), kMoveSeconds)
            .From(PositionSeenFrom(flier, coin))
            .SetEase(Ease::InOutCubic)
            .OnComplete([flier] { flier->Destroy(); });
    }

    void Blur() {
        camera->Capture(blur->target);
        FadeAway(blur, 1);
    }

    void Spot(float darkness) {
        // The overlay keeps its holes between presses, so they would pile up.
        spot->holes.clear();
        spot->AddHole(HoleShape::Circle, coin);
        spot->AddHole(HoleShape::Picture, heart);
        spot->AddHole(HoleShape::Rectangle, monitor->Owner());
        FadeAway(spot, darkness);
    }

    static void ThereAndBack(const Tween& tween) { tween.SetEase(Ease::InOutSine).SetLoops(2, Loop::Yoyo); }

    static void FadeAway(Graphic* graphic, float alpha) {
        // A fade from an earlier press may still be waiting or running on the same alpha.
        KillTweens(graphic);
        TweenAlpha(graphic, 0, kMoveSeconds).From(alpha).SetDelay(kMoveSeconds);
    }

    Ref<Camera> camera;
    Ref<Camera> closeUp;
    Ref<TargetImage> monitor;
    Ref<TargetImage> blur;
    Ref<HoleOverlay> spot;
    Ref<SceneObject> coin;
    Ref<SceneObject> heart;
    Ref<SceneObject> flyingCoin;
    Ref<SceneObject> counter;

    FIELDS(CameraSamples, camera, closeUp, monitor, blur, spot, coin, heart, flyingCoin, counter);
    HANDLERS(Shake, Pan, Zoom, Fly, Blur, Spot);
};

} // namespace

REGISTER_COMPONENT(CameraSamples);

} // namespace plum
