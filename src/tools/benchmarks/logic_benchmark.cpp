// How much faster than real time a busy scene runs when nothing is drawn.

#include "engine/effects/idle_motion.h"
#include "engine/game.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "tools/benchmarks/benchmark.h"

namespace plum {
namespace {

constexpr int kObjects = 500;
constexpr int kTweens = 150;
constexpr int kRoutines = 100;
constexpr int kUpdating = 50;
constexpr int kGameSeconds = 600;

constexpr double kLeastSpeed = 3000;

/// Waits as a board's routines do: for a frame, then for a moment.
class Stepper : public Component {
    void OnStart() override { StartRoutine(Step()); }

    Routine Step() {
        while (true) {
            co_await NextFrame();
            Owner()->position.x += 1;
            co_await Seconds(0.05f);
            Owner()->position.x -= 1;
        }
    }
};

void StartEndlessTween(SceneObject* object, int kind) {
    const Tween tween = kind == 0   ? TweenMove(object, {3, 4, 0}, 0.7f)
                        : kind == 1 ? TweenScale(object, 2, 0.4f)
                                    : TweenAlpha(object->GetComponent<Graphic>(), 0, 0.5f);
    tween.SetLoops(kForever, Loop::Yoyo);
}

void BuildBusyScene() {
    SceneObject* root = SceneObject::Create("Board");
    for (int index = 0; index < kObjects; ++index) {
        SceneObject* object = SceneObject::Create("Piece", root);
        object->AddComponent<SpriteRenderer>();
        if (index < kTweens) {
            StartEndlessTween(object, index % 3);
        } else if (index < kTweens + kRoutines) {
            object->AddComponent<Stepper>();
        } else if (index < kTweens + kRoutines + kUpdating) {
            object->AddComponent<Spin>();
        }
    }
}

} // namespace

BENCHMARK(logic) {
    const ScratchGame game;
    BuildBusyScene();

    FairTimer timer;
    for (int second = 0; second < kGameSeconds; ++second) {
        timer.Time([&] {
            for (int tick = 0; tick < kTicksPerSecond; ++tick) {
                game->Tick();
            }
        });
    }
    const double speed = kGameSeconds / timer.Seconds();
    return {fmt::format("{:.0f} x real time", speed), speed >= kLeastSpeed};
}

} // namespace plum
