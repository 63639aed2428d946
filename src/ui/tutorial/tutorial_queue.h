#pragma once

#include "core/singleton.h"
#include "engine/base/enum_names.h"

#include <deque>
#include <functional>
#include <memory>

namespace plum {

class Button;
class EventTrigger;
struct PointerEvent;

/// One step of a scripted tutorial: it waits for a condition, runs callbacks that show the guidance, and ends
/// with one input from the player. Create it with `TutorialManager::Queue`.
class TutorialTask : public Object {
public:
    /// Checks `Predicate`; once that is true, the task is pending.
    bool ShouldBePending();
    virtual void Start();
    virtual void Finish();

    virtual void Update(float /*deltaTime*/) {}

    /// An empty predicate counts as true.
    std::function<bool()> Predicate;
    std::function<void()> OnPredicateTrue;
    std::function<void()> OnStart;
    /// Performs the action that the player was asked for.
    std::function<void()> OnTrigger;

    bool finish = false;
    bool pending = false;
    bool active = false;
    /// Seconds from the predicate becoming true to the start, and from the finish to the next task.
    float startTime = 0;
    float exitTime = 0;

protected:
    /// The awaited input has come.
    void Trigger();
};

class PressButtonTask : public TutorialTask {
public:
    void Start() override;
    void Finish() override;

    Ref<Button> triggerButton;
};

class TouchTask : public TutorialTask {
public:
    void Start() override;
    void Finish() override;

    Ref<EventTrigger> touchedPanel;
};

/// Waits for a drag from a point towards a side. All measures are screen pixels.
class MoveTask : public TutorialTask {
public:
    enum class Side {
        Top,
        Bottom,
        Left,
        Right
    };

    void Start() override;
    void Finish() override;

    float mininumDragMagnitude = 0;
    float maxBeginTouchDistance = 0;
    Vec2 startLocation{0};
    Side side = Side::Top;
    Ref<EventTrigger> touchedPanel;

private:
    void OnDrag(const PointerEvent& event);
    bool PointsToSide(Vec2 drag) const;

    Vec2 beginTouchLocation{0};
};

/// Runs the tasks of all tutorials, one at a time, in the order they were made.
class TutorialManager : public ComponentSingleton<TutorialManager> {
public:
    /// Makes a task and queues it. Its fields are first read in the queue's next update.
    template <class Task>
    static Task& Queue() {
        const auto task = std::make_shared<Task>();
        Instance().AddTask(task);
        return *task;
    }

    void AddTask(std::shared_ptr<TutorialTask> task);
    /// Removes all tasks. The caller must hide the overlay.
    void ClearTask();

    const TutorialTask* CurrentTask() const { return currentTask.get(); }

private:
    void OnUpdate() override;
    void TakeNextTask();

    std::deque<std::shared_ptr<TutorialTask>> taskQueue;
    std::shared_ptr<TutorialTask> currentTask;
    /// A task may clear the queue from its own callback, so it is freed only in the next update.
    std::vector<std::shared_ptr<TutorialTask>> dropped;
    bool isOnExitTime = false;
};

} // namespace plum
