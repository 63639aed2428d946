#include "engine/scene/scene_object.h"
#include "support/game_test.h"

namespace plum {
namespace {

class Routines : public GameTest {
protected:
    Routine Repeat(std::function<Wait()> wait, int times) {
        for (int done = 0; done < times; ++done) {
            co_await wait();
        }
        ++steps;
    }

    Routine Hold(std::shared_ptr<int> resource) {
        ++steps;
        co_await Seconds(1);
        steps += *resource;
    }

    Routine HoldInAPart(std::shared_ptr<int> resource) { co_await Hold(resource); }

    Routine StopItself() {
        co_await NextFrame();
        handle.Stop();
        ++steps;
        co_await NextFrame();
        ++steps;
    }

    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("on purpose");
    }

    Routine AwaitFailure() {
        co_await Fail();
        ++steps;
    }

    Routine AwaitAnswer(Answer<int> answer) { steps = co_await answer; }

    Component* host = SceneObject::Create("host")->AddComponent<Component>();
    RoutineHandle handle;
    int steps = 0;
};

TEST_F(Routines, WaitsTakeTheirNumberOfFrames) {
    const struct {
        const char* name;
        std::function<Wait()> wait;
        int times;
        float timeScale;
        int frames;
    } cases[] = {
        {"next frame, time stopped", NextFrame, 3, 0, 3},
        {"end of frame", EndOfFrame, 2, 1, 2},
        {"no time at all", [] { return Seconds(0); }, 2, 1, 2},
        {"a tenth", [] { return Seconds(0.1f); }, 1, 1, 6},
        {"waits in a row keep their rhythm", [] { return Seconds(0.02f); }, 30, 1, 36},
        {"double speed", [] { return Seconds(1); }, 1, 2, 30},
        {"real time, time stopped", [] { return RealSeconds(0.02f); }, 88, 0, 106},
    };

    for (const auto& row : cases) {
        GameClock().timeScale = row.timeScale;
        const int64_t start = GameClock().Frame();
        handle = host->StartRoutine(Repeat(row.wait, row.times));
        EXPECT_TRUE(StepUntil([&] { return !handle.IsRunning(); })) << row.name;
        EXPECT_EQ(GameClock().Frame() - start, row.frames) << row.name;
    }

    handle = host->StartRoutine(Repeat([] { return Seconds(0); }, 1));
    Step(10);
    EXPECT_TRUE(handle.IsRunning()) << "scaled waits never end while time is stopped";
}

TEST_F(Routines, AStoppedRoutineDestroysItsLocalsAndNeverResumes) {
    const std::function<void()> endings[] = {
        [&] { handle.Stop(); },
        [&] { host->StopAllRoutines(); },
        [&] {
            host->Owner()->SetActive(false);
            host->Owner()->SetActive(true);
        },
        [&] { host->Owner()->Destroy(); },
    };
    for (const auto& end : endings) {
        steps = 0;
        const auto resource = std::make_shared<int>(10);
        handle = host->StartRoutine(HoldInAPart(resource));
        EXPECT_EQ(steps, 1) << "the first stretch runs inside the call";

        end();
        StepSeconds(2);
        EXPECT_EQ(steps, 1);
        EXPECT_EQ(resource.use_count(), 1);
    }
}

TEST_F(Routines, ARoutineThatStopsItselfRunsUntilItsNextWait) {
    handle = host->StartRoutine(StopItself());
    Step(5);
    EXPECT_EQ(steps, 1);
    handle.Stop();
}

TEST_F(Routines, AnErrorInANestedRoutineEndsTheOuterOne) {
    ExpectError("on purpose");
    handle = host->StartRoutine(AwaitFailure());
    Step(2);
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_EQ(steps, 0);
}

TEST_F(Routines, TheFirstAnswerCountsAndResumesFromTheFrameLoop) {
    const Answer<int> answer;
    host->StartRoutine(AwaitAnswer(answer));
    answer.Give(7);
    answer.Give(8);
    EXPECT_EQ(steps, 0);
    Step();
    EXPECT_EQ(steps, 7);
}

} // namespace
} // namespace plum
