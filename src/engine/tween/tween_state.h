#pragma once

#include "engine/tween/tween.h"

#include <glm/vec4.hpp>

namespace plum {

/// Whatever a tween drives, widened to four numbers.
using TweenValue4 = glm::vec4;

/// One tween or sequence behind its `Tween` handles.
struct TweenState {
    /// A tween inside a sequence.
    struct Part {
        double time = 0;
        std::shared_ptr<TweenState> tween;
    };

    /// Applies the value at `time`, which includes the delay, and runs the callbacks that are due.
    void PlayTo(double time);
    /// For a speed-based tween: computes the duration from the current value.
    void SettleDuration();
    void Kill();

    bool Concerns(const Object* object) const { return target == object || owner == object; }

    bool IsDropped() const { return killed || target.Expired() || owner.Expired(); }

    bool IsActive() const { return !finished && !IsDropped(); }

    /// Delay and all passes; for an endless tween, one pass.
    double Length() const { return delay + duration * std::max(loops, 1); }

    Ref<const Object> target;
    Ref<const Object> owner;

    /// Returns the start value, and may store other starting state. Empty when `from` is fixed.
    std::function<TweenValue4()> read;
    /// Empty for a sequence.
    std::function<void(TweenValue4)> write;
    /// The length of the path, if it is not the distance between `from` and `to`.
    std::function<float()> wayLength;
    TweenValue4 from{0};
    TweenValue4 to{1};

    Curve ease = kDefaultEase;
    double duration = 0;
    double delay = 0;
    int loops = 1;
    Loop loopKind = Loop::Restart;
    bool speedBased = false;
    bool relative = false;

    Tween::Callback onStart;
    Tween::Callback onUpdate;
    Tween::Callback onComplete;

    std::vector<Part> parts;
    double lastAppendTime = 0;
    /// Played by its sequence, not by the runner.
    bool isPart = false;
    /// The tween waits while any of these is active.
    std::vector<Tween> queuedBehind;

    double elapsed = 0;
    bool paused = false;

private:
    void Begin();

    bool RunsBackwards(int passNumber) const { return loopKind == Loop::Yoyo && passNumber % 2 == 1; }

    void ShowPass(double timeInPass);
    /// Shows an earlier moment, without callbacks.
    void RewindTo(double time);
    void RewindParts(double time);

    int pass = 0;
    bool begun = false;
    bool finished = false;
    bool killed = false;
};

/// Advances the game's tweens in the order they were started.
class TweenRunner {
public:
    static TweenRunner& Current();

    /// A new tween, which first moves in the next tween phase.
    std::shared_ptr<TweenState> Add(const Object* target, float seconds);
    void Advance(const Clock& clock);
    /// Visits the tweens that exist now, parts of sequences included.
    void ForEach(const std::function<void(TweenState&)>& visit) const;

    /// Also kills those that `LastingTweens` protects.
    void KillAll() const {
        ForEach([](TweenState& tween) { tween.Kill(); });
    }

    void Clear();

private:
    std::vector<std::shared_ptr<TweenState>> tweens;
    std::vector<std::shared_ptr<TweenState>> ended;
};

} // namespace plum
