/*
 * Runs coroutines in stretches, from one wait to the next, on behalf of the components that own
 * them. Start runs the first stretch at once; later ResumeDue continues routines whose wait is
 * over, and ResumeEndOfFrame those waiting for the frame's end. Stopping marks an entry and frees
 * its coroutine, but the entry stays in the list until ResumeEndOfFrame removes it, so the index
 * loops hold while routines start and stop one another.
 */
#include "engine/time/routine_scheduler.h"

#include "engine/game.h"
#include "engine/scene/world.h"

namespace plum {
namespace {

/// Seconds are floats: 0.1f is slightly more than six frames, and must not take a seventh.
constexpr double kTimeTolerance = 1e-4;

} // namespace

RoutineScheduler& RoutineScheduler::Current() {
    return *Game::Current().routines;
}

RoutineHandle RoutineScheduler::Start(Component* owner, Routine routine) {
    const auto running = std::make_shared<RunningRoutine>();
    // The frame moves out of the parameter into the entry, and from here on Release destroys it.
    running->outermost = running->innermost = std::exchange(routine.frame, nullptr);
    running->outermost.promise().running = running.get();
    running->owner = owner;
    ++owner->routineCount;
    routines.push_back(running);

    Resume(*running);
    return RoutineHandle(running);
}

void RoutineScheduler::Stop(RunningRoutine& routine) {
    if (routine.stopped) {
        return;
    }

    routine.stopped = true;
    --routine.owner->routineCount;
    // A coroutine must not be destroyed while it is running, so one that stops itself is released
    // by Resume or IsDue once it has returned.
    if (!routine.executing) {
        Release(routine);
    }
}

void RoutineScheduler::StopAllOf(const Component* owner) {
    // Searches backwards: the routines stopped most often are those of pooled objects, which are the newest.
    for (size_t index = routines.size(); index > 0 && owner->routineCount > 0; --index) {
        if (routines[index - 1]->owner == owner) {
            Stop(*routines[index - 1]);
        }
    }
}

void RoutineScheduler::StopAll() {
    for (size_t index = 0; index < routines.size(); ++index) {
        Stop(*routines[index]);
    }
}

void RoutineScheduler::ResumeDue() {
    const Clock& clock = GameClock();
    // The count is taken once, so routines started during the pass, which are appended, wait for a
    // later one. The reference survives growth of the vector because the entries are held by
    // shared pointers.
    for (size_t index = 0, count = routines.size(); index < count; ++index) {
        RunningRoutine& routine = *routines[index];
        if (!routine.stopped && IsDue(routine, clock)) {
            Resume(routine);
        }
    }
}

void RoutineScheduler::ResumeEndOfFrame() {
    for (size_t index = 0, count = routines.size(); index < count; ++index) {
        RunningRoutine& routine = *routines[index];
        if (!routine.stopped && routine.wait.kind == Wait::Kind::EndOfFrame) {
            Resume(routine);
        }
    }
    std::erase_if(routines, [](const auto& routine) { return routine->stopped; });
}

bool RoutineScheduler::IsDue(RunningRoutine& routine, const Clock& clock) {
    if (clock.Frame() < routine.earliestFrame) {
        return false;
    }

    switch (routine.wait.kind) {
    case Wait::Kind::Frames: return true;
    case Wait::Kind::EndOfFrame: return false;
    // With the time scale at 0, the tolerance could still end a wait due in the next 0.0001 s,
    // hence the first test.
    case Wait::Kind::Seconds: return clock.timeScale > 0 && clock.Time() + kTimeTolerance >= routine.dueTime;
    case Wait::Kind::RealSeconds: return clock.RealTime() + kTimeTolerance >= routine.dueTime;
    case Wait::Kind::Condition: break;
    }

    bool holds = false;
    // Keeps a condition that stops its own routine from being cleared by Release in the middle of
    // its call.
    routine.executing = true;
    try {
        holds = routine.wait.condition();
    } catch (const std::exception& error) {
        LogFailure(*routine.owner, error);
        Stop(routine);
    }
    routine.executing = false;

    if (routine.stopped) {
        Release(routine);
    }
    return holds && !routine.stopped;
}

void RoutineScheduler::Resume(RunningRoutine& routine) {
    routine.executing = true;
    const bool waits = RunToWait(routine);
    if (!waits) {
        Stop(routine);
    }
    routine.executing = false;

    if (routine.stopped) {
        Release(routine);
    }
}

bool RoutineScheduler::RunToWait(RunningRoutine& routine) {
    while (true) {
        const Routine::Frame frame = routine.innermost;
        frame.resume();

        // A changed innermost frame means that a nested routine was awaited. It was created
        // suspended, so the loop runs it now, without losing a frame.
        const bool enteredPart = routine.innermost != frame;
        if (enteredPart) {
            continue;
        }
        if (!frame.done()) {
            return true;
        }
        if (!frame.promise().parent) {
            break;
        }
        // The nested routine has ended, so its parent continues within the same call.
        routine.innermost = frame.promise().parent;
    }

    if (const std::exception_ptr error = routine.outermost.promise().error) {
        GuardedCall(*routine.owner, [&] { std::rethrow_exception(error); });
    }
    return false;
}

// The handle is emptied before the frame is destroyed, so a second call does nothing.
void RoutineScheduler::Release(RunningRoutine& routine) {
    routine.wait.condition = nullptr;
    // The routines that it awaits are temporaries of its frame, and are destroyed with it.
    if (const Routine::Frame frame = std::exchange(routine.outermost, nullptr)) {
        frame.destroy();
    }
}

} // namespace plum
