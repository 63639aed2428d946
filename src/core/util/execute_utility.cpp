/*
 * Runs an action after some seconds, in the next frame or once a condition holds, either started
 * on a host component or returned as a routine for the caller to run.
 */
#include "core/util/execute_utility.h"

#include "engine/base/event.h"

namespace plum::ExecuteUtility {

// Both parameters are taken by value, so that the coroutine's frame owns them; references could
// refer to something already gone when it resumes after the wait.
Routine CallAfter(Wait wait, std::function<void()> action) {
    co_await wait;
    Invoke(action);
}

void ExecuteAfterSeconds(Component* host, float seconds, std::function<void()> action) {
    host->StartRoutine(ExecuteAfterSecondsCoroutine(seconds, std::move(action)));
}

void ExecuteNextFrame(Component* host, std::function<void()> action) {
    host->StartRoutine(ExecuteNextFrameCoroutine(std::move(action)));
}

void ExecuteWithCondition(Component* host, std::function<bool()> condition, std::function<void()> action) {
    host->StartRoutine(ExecuteWithConditionCoroutine(std::move(condition), std::move(action)));
}

Routine ExecuteAfterSecondsCoroutine(float seconds, std::function<void()> action) {
    return CallAfter(Seconds(seconds), std::move(action));
}

Routine ExecuteNextFrameCoroutine(std::function<void()> action) {
    return CallAfter(NextFrame(), std::move(action));
}

Routine ExecuteWithConditionCoroutine(std::function<bool()> condition, std::function<void()> action) {
    return CallAfter(Until(std::move(condition)), std::move(action));
}

} // namespace plum::ExecuteUtility
