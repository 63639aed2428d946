#pragma once

#include "engine/time/routine.h"

#include <memory>
#include <vector>

namespace plum {

class Component;

/// A started routine, the nested routines that it awaits, and what the innermost one waits for.
struct RunningRoutine {
    Routine::Frame outermost;
    Routine::Frame innermost;
    Component* owner = nullptr;

    Wait wait;
    int64_t earliestFrame = 0;
    /// For the two kinds of timed wait.
    double dueTime = 0;

    bool executing = false;
    bool stopped = false;
};

/// Resumes the game's routines in the order they were started.
class RoutineScheduler {
public:
    static RoutineScheduler& Current();

    RoutineHandle Start(Component* owner, Routine routine);
    static void Stop(RunningRoutine& routine);
    void StopAllOf(const Component* owner);
    void StopAll();

    int Count() const { return static_cast<int>(routines.size()); }

    void ResumeDue();
    void ResumeEndOfFrame();

private:
    static bool IsDue(RunningRoutine& routine, const Clock& clock);
    static void Resume(RunningRoutine& routine);
    /// Runs to the next wait, entering and leaving nested routines; false when the routine has ended.
    static bool RunToWait(RunningRoutine& routine);
    static void Release(RunningRoutine& routine);

    std::vector<std::shared_ptr<RunningRoutine>> routines;
};

} // namespace plum
