#include "engine/scene/component.h"

#include "engine/scene/world.h"
#include "engine/time/routine_scheduler.h"

namespace plum {
namespace {

Routine CallAfter(float seconds, std::function<void()> action) {
    co_await Seconds(seconds);
    if (action) {
        action();
    }
}

} // namespace

void Component::SetEnabled(bool on) {
    if (std::exchange(enabled, on) != on && created) {
        World::Current().Refresh(this);
    }
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!owner->IsActive()) {
        return {};
    }
    return RoutineScheduler::Current().Start(this, std::move(routine));
}

void Component::StopAllRoutines() {
    if (routineCount > 0) {
        RoutineScheduler::Current().StopAllOf(this);
    }
}

RoutineHandle Component::After(float seconds, std::function<void()> action) {
    return StartRoutine(CallAfter(seconds, std::move(action)));
}

} // namespace plum
