#pragma once

#include "engine/time/clock.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

namespace plum {

struct RunningRoutine;

/// What a routine is waiting for. Made by the functions below it.
struct Wait {
    enum class Kind {
        Frames,
        EndOfFrame,
        Seconds,
        RealSeconds,
        Condition
    };

    Kind kind = Kind::Frames;
    double amount = 1;
    std::function<bool()> condition;
};

Wait NextFrame();
Wait Frames(int count);
/// After this frame's late updates, before destroyed objects go.
Wait EndOfFrame();
/// Ends on the first frame at or after its time, but never in the current frame. Each wait in a row counts
/// from when the previous one was due, so thirty waits of 0.02 s take 0.6 s.
Wait Seconds(float seconds);
Wait RealSeconds(float seconds);
/// Checks the condition once a frame. Does not wait at all if it is already true.
Wait Until(std::function<bool()> condition);

/// A started routine. Stopping one that has ended, or the one that is running, is harmless.
class RoutineHandle {
public:
    RoutineHandle() = default;

    explicit RoutineHandle(std::weak_ptr<RunningRoutine> running) : routine(std::move(running)) {}

    bool IsRunning() const;
    /// A routine that stops itself still runs until its next wait.
    void Stop() const;

private:
    std::weak_ptr<RunningRoutine> routine;
};

/// A result that arrives later, once, like a future: pass a copy to the code that answers, and `co_await` it.
/// The waiting routine resumes from the frame loop, never inside `Give`.
template <class T>
class Answer {
public:
    /// The first answer counts; later ones do nothing.
    void Give(T value) const {
        if (!*slot) {
            slot->emplace(std::move(value));
        }
    }

    /// Lets the answer be used as a callback.
    void operator()(T value) const { Give(std::move(value)); }

    bool IsGiven() const { return slot->has_value(); }

    const T& Value() const { return **slot; }

private:
    std::shared_ptr<std::optional<T>> slot = std::make_shared<std::optional<T>>();
};

/// A sequence of steps spread over frames:
///
///     Routine Bomb::Burst(int rings) {
///         co_await Seconds(0.5f);
///         co_await Shake(rings);      // another routine, run as a part of this one
///     }
///
/// Nothing runs until it is given to `Component::StartRoutine` or awaited. It can also await a
/// `RoutineHandle`, an `Answer` or a tween's `Finished()`.
///
/// Take parameters by value, and never write a routine as a capturing lambda: references and captures are
/// gone after the first wait. GCC 12 destroys brace-initialised temporaries twice when they stand inside a
/// `co_await` expression, so build such arguments, and lambdas that capture more than pointers and numbers,
/// in a statement of their own.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    struct WaitAwaiter {
        bool ready = false;

        bool await_ready() const noexcept { return ready; }

        void await_suspend(Frame) const noexcept {}

        void await_resume() const noexcept {}
    };

    template <class T>
    struct AnswerAwaiter : WaitAwaiter {
        Answer<T> answer;

        AnswerAwaiter(WaitAwaiter wait, Answer<T> awaited) : WaitAwaiter(wait), answer(std::move(awaited)) {}

        T await_resume() const { return answer.Value(); }
    };

    struct PartAwaiter {
        Frame part;

        bool await_ready() const noexcept { return false; }

        void await_suspend(Frame) const noexcept {}

        /// Rethrows an exception from the awaited routine.
        void await_resume() const;
    };

    struct promise_type {
        RunningRoutine* running = nullptr;
        /// The routine that awaits this one.
        Frame parent;
        std::exception_ptr error;

        Routine get_return_object() { return Routine(Frame::from_promise(*this)); }

        std::suspend_always initial_suspend() const noexcept { return {}; }

        std::suspend_always final_suspend() const noexcept { return {}; }

        void return_void() const noexcept {}

        void unhandled_exception() noexcept { error = std::current_exception(); }

        WaitAwaiter await_transform(const Wait& wait);
        WaitAwaiter await_transform(const RoutineHandle& other);
        PartAwaiter await_transform(const Routine& part);

        template <class T>
        AnswerAwaiter<T> await_transform(const Answer<T>& answer) {
            return AnswerAwaiter<T>(await_transform(Until([answer] { return answer.IsGiven(); })), answer);
        }
    };

    Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, nullptr)) {}

    Routine& operator=(Routine&&) = delete;
    ~Routine();

private:
    friend class RoutineScheduler;

    explicit Routine(Frame created) : frame(created) {}

    Frame frame;
};

} // namespace plum
