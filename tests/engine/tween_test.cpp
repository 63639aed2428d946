#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "support/game_test.h"

namespace plum {
namespace {

class Tweens : public GameTest {
protected:
    Tween MoveX(float to, float seconds) {
        return TweenLocalMoveX(object, to, seconds).SetEase(Ease::Linear);
    }

    SceneObject* object = SceneObject::Create("object");
    int calls = 0;
    const Tween::Callback count = [this] { ++calls; };
};

TEST_F(Tweens, TheValueFollowsTheTweensSettings) {
    const Curve thereAndBack({{0, 0}, {0.5f, 1}, {1, 0}});

    const struct {
        const char* name;
        std::function<void()> start;
        float seconds;
        float x;
    } cases[] = {
        {"default ease", [&] { TweenLocalMoveX(object, 6, 1); }, 0.5f, 5},
        {"delay", [&] { MoveX(6, 1).SetDelay(0.5f); }, 1, 4},
        {"start value is set at once", [&] { MoveX(6, 1).From(-1.0f).SetDelay(1); }, 0, -1},
        {"relative", [&] { MoveX(6, 1).SetRelative(); }, 1, 8},
        {"speed", [&] { MoveX(10, 4).SetSpeedBased(); }, 1, 6},
        {"yoyo", [&] { MoveX(6, 1).SetLoops(kForever, Loop::Yoyo); }, 3.25f, 5},
        {"restart", [&] { MoveX(6, 1).SetLoops(2); }, 1.25f, 3},
        {"a curve is not snapped to the target", [&] { MoveX(6, 1).SetEase(thereAndBack); }, 2, 2},
        {"last started writes last", [&] { MoveX(6, 1), MoveX(0, 1); }, 1, 0},
        {"additive", [&] { TweenMoveBy(object, {1, 0, 0}, 1), TweenMoveBy(object, {3, 0, 0}, 0.5f); }, 1, 6},
        {"path", [&] { TweenPath(object, {{5, 0, 0}, {12, 0, 0}}, 1).SetEase(Ease::Linear); }, 0.5f, 7},
        {"sequence", [&] { Sequence(object).Append(MoveX(4, 1)).AppendInterval(1).Append(MoveX(0, 1)); },
         2.5f, 2},
        {"insert", [&] { Sequence(object).Insert(1, MoveX(0, 1)).Insert(0, MoveX(8, 1)); }, 1.5f, 4},
        {"sequence backwards",
         [&] { Sequence(object).Append(MoveX(4, 1)).Append(MoveX(8, 1)).SetLoops(2, Loop::Yoyo); }, 3.5f, 3},
        {"shake comes to rest", [&] { TweenShake(object, Vec2(5), 1); }, 1, 2},
    };

    for (const auto& row : cases) {
        KillAllTweens();
        object->position.x = 2;
        row.start();
        StepSeconds(row.seconds);
        EXPECT_NEAR(object->position.x, row.x, 0.01) << row.name;
    }
}

TEST_F(Tweens, CompletionComesOnceOnTimeAndNeverInsideTheStartingCall) {
    MoveX(1, 0).OnComplete(count);
    MoveX(1, 0.1f).OnComplete(count);
    EXPECT_EQ(calls, 0);
    Step(5);
    EXPECT_EQ(calls, 1);
    Step(1);
    EXPECT_EQ(calls, 2);

    MoveX(9, 10).OnComplete(count).Complete();
    Step(5);
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(object->position.x, 9);
}

TEST_F(Tweens, KilledTweensAndThoseWithoutATargetRunNoCallbacks) {
    MoveX(1, 0.1f).OnComplete(count).Kill();
    Sequence(object).AppendInterval(0.1f).AppendCallback(count);
    KillTweens(object);
    MoveX(1, 0.1f).OnComplete(count);
    object->Destroy();
    StepSeconds(1);
    EXPECT_EQ(calls, 0);
}

TEST_F(Tweens, ALoopingSequenceCallsBackInEveryPassUntilItKillsItself) {
    const Tween sequence = Sequence(object).AppendInterval(0.1f).SetLoops(kForever);
    sequence.AppendCallback([&] {
        if (++calls == 3) {
            sequence.Kill();
        }
    });
    StepSeconds(1);
    EXPECT_EQ(calls, 3);
}

TEST_F(Tweens, PauseAllSkipsLaterTweensAndAQueuePlaysInOrder) {
    TweenRotate(object, 90, 0.1f);
    PauseAllTweens();
    TweenQueue queue;
    queue.Add(MoveX(4, 1));
    queue.Add(MoveX(0, 1));
    StepSeconds(1.5f);
    EXPECT_EQ(object->rotation, 0);
    EXPECT_NEAR(object->position.x, 2, 0.1);
}

TEST_F(Tweens, LargeWholeNumbersEndExactly) {
    int shown = 0;
    TweenInt(object, 0, 2'000'000'001, 0.1f, [&](int value) { shown = value; });
    StepSeconds(0.1f);
    EXPECT_EQ(shown, 2'000'000'001);
}

TEST(Eases, AllAreContinuousFromZeroToOne) {
    for (const Ease ease : EnumValues<Ease>()) {
        for (int step = 1; step <= 1000; ++step) {
            const float jump = ApplyEase(ease, step / 1000.0f) - ApplyEase(ease, (step - 1) / 1000.0f);
            ASSERT_LT(std::abs(jump), 0.03f) << EnumName(ease) << " at " << step;
        }
    }
}

} // namespace
} // namespace plum
