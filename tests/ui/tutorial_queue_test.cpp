#include "engine/input/event_trigger.h"
#include "engine/ui/button.h"
#include "harness/whole_game_test.h"
#include "ui/tutorial/tutorial_queue.h"

namespace plum {

namespace {

using testing::ElementsAre;

class TutorialQueue : public WholeGameTest {
protected:
    TutorialQueue() { StartServices(); }

    PressButtonTask& QueuePress(const std::string& name) {
        auto& task = TutorialManager::Queue<PressButtonTask>();
        task.triggerButton = button;
        task.OnStart = [this, name] { notes.push_back("start " + name); };
        task.OnTrigger = [this, name] { notes.push_back("press " + name); };
        return task;
    }

    Button* button = SceneObject::Create("Button")->AddComponent<Button>();
    std::vector<std::string> notes;
};

TEST_F(TutorialQueue, RunsOneTaskAtATimeWhenItIsDue) {
    bool ready = false;
    PressButtonTask& first = QueuePress("a");
    first.Predicate = [&ready] { return ready; };
    first.OnPredicateTrue = [this] { notes.emplace_back("ready"); };
    first.startTime = 0.5f;
    first.exitTime = 1;
    QueuePress("b");

    StepSeconds(1);
    ready = true;
    StepSeconds(0.4f);
    button->Click();
    EXPECT_THAT(notes, ElementsAre("ready"));

    StepSeconds(0.2f);
    button->Click();
    button->Click();
    StepSeconds(0.9f);
    EXPECT_THAT(notes, ElementsAre("ready", "start a", "press a"));

    StepSeconds(0.3f);
    button->Click();
    Step();
    EXPECT_THAT(notes, ElementsAre("ready", "start a", "press a", "start b", "press b"));
    EXPECT_EQ(TutorialManager::Instance().CurrentTask(), nullptr);
}

TEST_F(TutorialQueue, ClearingDropsATaskThatIsAboutToStart) {
    QueuePress("a").startTime = 0.5f;
    QueuePress("b");
    Step(5);
    TutorialManager::Instance().ClearTask();
    StepSeconds(1);
    EXPECT_THAT(notes, testing::IsEmpty());
}

TEST_F(TutorialQueue, AMoveTaskTakesOnlyItsOwnDrag) {
    using enum MoveTask::Side;

    struct Case {
        MoveTask::Side side;
        Vec2 from;
        Vec2 by;
        bool taken;
    };

    const Case cases[] = {
        {Bottom, {0, 0}, {0, -21}, true},   {Bottom, {0, 0}, {0, -20}, false},
        {Bottom, {31, 0}, {0, -50}, false}, {Right, {30, 0}, {50, -9}, true},
        {Right, {0, 0}, {0, 50}, false},    {Right, {0, 0}, {50, 50}, false},
        {Top, {0, 0}, {50, 50}, false},     {Top, {0, 0}, {-49, 50}, true},
        {Left, {0, 0}, {-50, 10}, true},
    };

    auto* panel = SceneObject::Create("Panel")->AddComponent<EventTrigger>();
    for (const Case& drag : cases) {
        bool taken = false;
        auto& task = TutorialManager::Queue<MoveTask>();
        task.touchedPanel = panel;
        task.side = drag.side;
        task.mininumDragMagnitude = 20;
        task.maxBeginTouchDistance = 30;
        task.OnTrigger = [&taken] { taken = true; };
        Step(3);

        panel->down.Raise({.screen = drag.from});
        panel->dragged.Raise({.screen = drag.from + drag.by});
        EXPECT_EQ(taken, drag.taken) << "case " << &drag - cases;
        TutorialManager::Instance().ClearTask();
        Step();
    }
}

} // namespace

} // namespace plum
