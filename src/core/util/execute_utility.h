#pragma once

#include "engine/scene/component.h"

#include <functional>

/// Calls something later, as a routine of `host`: not at all if the host is hidden or destroyed first.
namespace plum::ExecuteUtility {

Routine CallAfter(Wait wait, std::function<void()> action);

void ExecuteAfterSeconds(Component* host, float seconds, std::function<void()> action);
void ExecuteNextFrame(Component* host, std::function<void()> action);
void ExecuteWithCondition(Component* host, std::function<bool()> condition, std::function<void()> action);

Routine ExecuteAfterSecondsCoroutine(float seconds, std::function<void()> action);
Routine ExecuteNextFrameCoroutine(std::function<void()> action);
Routine ExecuteWithConditionCoroutine(std::function<bool()> condition, std::function<void()> action);

} // namespace plum::ExecuteUtility
