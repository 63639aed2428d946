/*
 * Turns what a coroutine awaits into state on its `RunningRoutine`: the wait itself, the earliest
 * frame and, for timed waits, the due time. An awaited `Routine` becomes the innermost part of the
 * same running routine, and waiting for a handle becomes a condition wait.
 */
#include "engine/time/routine.h"

#include "engine/time/routine_scheduler.h"

#include <algorithm>

namespace plum {
namespace {

/// The start time of a timed wait. After a wait of the same kind, it is the time at which that one was due.
double StartOfWait(const RunningRoutine& routine, Wait::Kind kind) {
    const Clock& clock = GameClock();
    const bool scaled = kind == Wait::Kind::Seconds;
    const double now = scaled ? clock.Time() : clock.RealTime();
    // `routine.wait` is still the previous wait here. If that was due at 0.99 and it is now 1.0,
    // the next real-time wait counts from 0.99, so repeated waits do not drift. If it was due at
    // 0.5, the count starts one frame back, at about 0.983.
    if (routine.wait.kind != kind) {
        return now;
    }

    // Waits shorter than a frame fall behind. The lag is capped, so that it cannot shorten a long wait later.
    return std::max(routine.dueTime, now - (scaled ? clock.DeltaTime() : kTickSeconds));
}

} // namespace

Wait NextFrame() {
    return Frames(1);
}

Wait Frames(int count) {
    return {Wait::Kind::Frames, static_cast<double>(count)};
}

Wait EndOfFrame() {
    return {Wait::Kind::EndOfFrame};
}

Wait Seconds(float seconds) {
    return {Wait::Kind::Seconds, seconds};
}

Wait RealSeconds(float seconds) {
    return {Wait::Kind::RealSeconds, seconds};
}

Wait Until(std::function<bool()> condition) {
    return {Wait::Kind::Condition, 0, std::move(condition)};
}

bool RoutineHandle::IsRunning() const {
    const auto running = routine.lock();
    return running && !running->stopped;
}

void RoutineHandle::Stop() const {
    if (const auto running = routine.lock()) {
        RoutineScheduler::Stop(*running);
    }
}

Routine::~Routine() {
    if (frame) {
        frame.destroy();
    }
}

void Routine::PartAwaiter::await_resume() const {
    if (part.promise().error) {
        // An error from the part comes out at the `co_await` of the routine that awaited it.
        std::rethrow_exception(part.promise().error);
    }
}

Routine::WaitAwaiter Routine::promise_type::await_transform(const Wait& wait) {
    if (running->stopped) {
        return {};
    }
    if (wait.kind == Wait::Kind::Condition && wait.condition()) {
        return {.ready = true};
    }

    if (wait.kind == Wait::Kind::Seconds || wait.kind == Wait::Kind::RealSeconds) {
        // Must come before `running->wait` is replaced, because `StartOfWait` looks at the
        // previous kind.
        running->dueTime = StartOfWait(*running, wait.kind) + wait.amount;
    }

    const int64_t frames = wait.kind == Wait::Kind::Frames ? static_cast<int64_t>(wait.amount) : 1;
    // At least one frame, so `Frames(0)` also waits for the next one.
    running->earliestFrame = GameClock().Frame() + std::max<int64_t>(frames, 1);
    running->wait = wait;
    return {};
}

Routine::WaitAwaiter Routine::promise_type::await_transform(const RoutineHandle& other) {
    return await_transform(Until([other] { return !other.IsRunning(); }));
}

Routine::PartAwaiter Routine::promise_type::await_transform(const Routine& part) {
    // Sharing `running` makes waits inside the part count for the whole routine; `parent` records
    // which frame awaited it.
    part.frame.promise().running = running;
    part.frame.promise().parent = Frame::from_promise(*this);
    running->innermost = part.frame;
    return {part.frame};
}

} // namespace plum
