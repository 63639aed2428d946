#include "ui/tutorial/tutorial_queue.h"

#include "ads/advertisement_manager.h"
#include "core/scenes/scene_loader.h"
#include "engine/input/event_trigger.h"
#include "engine/ui/button.h"

namespace plum {

REGISTER_COMPONENT(TutorialManager);

bool TutorialTask::ShouldBePending() {
    pending = !Predicate || Predicate();
    if (pending) {
        Invoke(OnPredicateTrue);
    }
    return pending;
}

void TutorialTask::Start() {
    pending = false;
    active = true;
    Invoke(OnStart);
    Ads().HideBannerAd();
}

void TutorialTask::Finish() {
    active = false;
    finish = true;
    Ads().ShowBannerAd(LoadSceneUtility::CurrentSceneName());
}

void TutorialTask::Trigger() {
    Guarded("tutorial step", [this] { Invoke(OnTrigger); });
    Finish();
}

void PressButtonTask::Start() {
    TutorialTask::Start();
    triggerButton->clicked.Add(this, [this] { Trigger(); });
}

void PressButtonTask::Finish() {
    TutorialTask::Finish();
    if (triggerButton) {
        triggerButton->clicked.RemoveAllOf(this);
    }
}

void TouchTask::Start() {
    TutorialTask::Start();
    touchedPanel->clicked.Add(this, [this](const PointerEvent&) { Trigger(); });
}

void TouchTask::Finish() {
    TutorialTask::Finish();
    if (touchedPanel) {
        touchedPanel->ClearListeners();
    }
}

void MoveTask::Start() {
    TutorialTask::Start();
    touchedPanel->down.Add(this, [this](const PointerEvent& event) { beginTouchLocation = event.screen; });
    touchedPanel->dragged.Add(this, &MoveTask::OnDrag);
}

void MoveTask::Finish() {
    TutorialTask::Finish();
    if (touchedPanel) {
        touchedPanel->ClearListeners();
    }
}

void MoveTask::OnDrag(const PointerEvent& event) {
    const Vec2 drag = event.screen - beginTouchLocation;
    const bool beganThere = glm::distance(beginTouchLocation, startLocation) <= maxBeginTouchDistance;
    if (beganThere && glm::length(drag) > mininumDragMagnitude && PointsToSide(drag)) {
        Trigger();
    }
}

// A drag along a diagonal belongs to no side.
bool MoveTask::PointsToSide(Vec2 drag) const {
    switch (side) {
    case Side::Top: return drag.y > std::abs(drag.x);
    case Side::Bottom: return -drag.y > std::abs(drag.x);
    case Side::Left: return -drag.x > std::abs(drag.y);
    case Side::Right: return drag.x > std::abs(drag.y);
    }
    return false;
}

void TutorialManager::AddTask(std::shared_ptr<TutorialTask> task) {
    taskQueue.push_back(std::move(task));
    if (taskQueue.size() == 1 && !currentTask) {
        TakeNextTask();
    }
}

void TutorialManager::ClearTask() {
    dropped.push_back(std::exchange(currentTask, nullptr));
    taskQueue.clear();
}

void TutorialManager::TakeNextTask() {
    currentTask = nullptr;
    if (!taskQueue.empty()) {
        currentTask = taskQueue.front();
        taskQueue.pop_front();
    }
}

void TutorialManager::OnUpdate() {
    dropped.clear();
    const std::shared_ptr<TutorialTask> task = currentTask;
    if (!task || task->pending || isOnExitTime) {
        return;
    }

    if (task->active) {
        task->Update(GameClock().DeltaTime());
    } else if (!task->finish) {
        if (task->ShouldBePending()) {
            After(task->startTime, [this, task] {
                if (task == currentTask) {
                    task->Start();
                }
            });
        }
    } else if (taskQueue.empty()) {
        currentTask = nullptr;
    } else {
        isOnExitTime = true;
        After(task->exitTime, [this] {
            isOnExitTime = false;
            if (!currentTask || currentTask->finish) {
                TakeNextTask();
            }
        });
    }
}

} // namespace plum
