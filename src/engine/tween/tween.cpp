/*
 * Implements the handles with which game code sets up and controls tweens. A handle holds only a
 * weak pointer, and its setters go through Change, which touches the state only while it is active
 * and returns a handle for chaining. Functions that concern a target, or all tweens, visit the
 * states through TweenRunner instead. A sequence takes other tweens in as parts with start times,
 * and TweenQueue tells each added tween which ones it stands behind.
 */
#include "engine/tween/tween.h"

#include "engine/tween/lasting_tweens.h"
#include "engine/tween/tween_state.h"

#include <algorithm>

namespace plum {
namespace {

/// Visits all tweens except those that `LastingTweens` protects.
void ForEachPassing(void (*visit)(TweenState&)) {
    TweenRunner::Current().ForEach([visit](TweenState& tween) {
        // Protection of either the target or the owner is enough to spare a tween.
        if (!LastingTweens::Covers(tween.target) && !LastingTweens::Covers(tween.owner)) {
            visit(tween);
        }
    });
}

/// Applies a setting to a tween that is still active.
template <class Setting>
Tween Change(const std::weak_ptr<TweenState>& state, Setting setting) {
    // The locked pointer keeps the state alive while the setting runs, which matters for Complete,
    // whose callbacks may do anything.
    if (const auto tween = state.lock(); tween && tween->IsActive()) {
        setting(*tween);
    }
    return Tween(state);
}

Tween StartFrom(const std::weak_ptr<TweenState>& state, TweenValue4 value) {
    return Change(state, [value](TweenState& tween) {
        tween.from = value;
        // Without a read function the given value stays the start, instead of one looked up from
        // the target.
        tween.read = nullptr;
        if (tween.write) {
            tween.write(value);
        }
    });
}

void AddPart(TweenState& sequence, double time, const std::weak_ptr<TweenState>& state) {
    const auto part = state.lock();
    if (!part) {
        return;
    }

    part->isPart = true;
    // The length is needed now to place what is appended next, so the duration must be settled
    // first. Set up a part fully before adding it, because the sequence's duration is worked out
    // here.
    part->SettleDuration();
    // A part that ends earlier does not shorten the sequence: with a duration of 2, a part of
    // length 1 at 0.5 leaves 2, and at 1.5 makes 2.5.
    sequence.duration = std::max(sequence.duration, time + part->Length());
    sequence.parts.push_back({time, part});
}

void PlayToEnd(TweenState& tween) {
    // An endless tween has no end to jump to.
    if (tween.loops == kForever) {
        tween.Kill();
        return;
    }

    tween.SettleDuration();
    tween.PlayTo(tween.Length());
}

} // namespace

Tween Tween::SetEase(Curve ease) const {
    return Change(state, [&](TweenState& tween) { tween.ease = std::move(ease); });
}

Tween Tween::SetDelay(float seconds) const {
    return Change(state, [&](TweenState& tween) { tween.delay = std::max(seconds, 0.0f); });
}

Tween Tween::SetLoops(int count, Loop kind) const {
    return Change(state, [&](TweenState& tween) {
        // Any negative count means forever, and 0 becomes one pass.
        tween.loops = count < 0 ? kForever : std::max(count, 1);
        tween.loopKind = kind;
    });
}

Tween Tween::SetSpeedBased() const {
    return Change(state, [](TweenState& tween) { tween.speedBased = true; });
}

Tween Tween::SetRelative() const {
    return Change(state, [](TweenState& tween) { tween.relative = true; });
}

Tween Tween::SetOwner(const Object* owner) const {
    return Change(state, [&](TweenState& tween) { tween.owner = owner; });
}

Tween Tween::From(float value) const {
    return StartFrom(state, TweenValue4(value));
}

Tween Tween::From(Vec2 value) const {
    return StartFrom(state, TweenValue4(value, 0, 0));
}

Tween Tween::From(Vec3 value) const {
    return StartFrom(state, TweenValue4(value, 0));
}

Tween Tween::From(Color value) const {
    return StartFrom(state, TweenValue4(value.r, value.g, value.b, value.a));
}

Tween Tween::OnStart(Callback callback) const {
    return Change(state, [&](TweenState& tween) { tween.onStart = std::move(callback); });
}

Tween Tween::OnUpdate(Callback callback) const {
    return Change(state, [&](TweenState& tween) { tween.onUpdate = std::move(callback); });
}

Tween Tween::OnComplete(Callback callback) const {
    return Change(state, [&](TweenState& tween) { tween.onComplete = std::move(callback); });
}

Tween Tween::Append(const Tween& part) const {
    return Change(state, [&](TweenState& sequence) {
        // Must be noted before AddPart moves the duration on. After appending tweens of 1 s and 2
        // s it is 1 and the duration 3, so Join starts at 1.
        sequence.lastAppendTime = sequence.duration;
        AddPart(sequence, sequence.duration, part.state);
    });
}

Tween Tween::Join(const Tween& part) const {
    return Change(state,
                  [&](TweenState& sequence) { AddPart(sequence, sequence.lastAppendTime, part.state); });
}

Tween Tween::Insert(float time, const Tween& part) const {
    return Change(state, [&](TweenState& sequence) { AddPart(sequence, time, part.state); });
}

Tween Tween::AppendInterval(float seconds) const {
    return Change(state, [&](TweenState& sequence) {
        // A Join after an interval starts together with the pause, not after it: with a duration
        // of 3 and a pause of 2, Join starts at 3 and the next Append at 5.
        sequence.lastAppendTime = sequence.duration;
        sequence.duration += std::max(seconds, 0.0f);
    });
}

Tween Tween::AppendCallback(Callback callback) const {
    // Checked before DelayedCall creates its tween, which would otherwise be left running on its
    // own and call back although the sequence is over.
    return IsActive() ? Append(DelayedCall(nullptr, 0, std::move(callback))) : *this;
}

Tween Tween::InsertCallback(float time, Callback callback) const {
    return IsActive() ? Insert(time, DelayedCall(nullptr, 0, std::move(callback))) : *this;
}

bool Tween::IsActive() const {
    const auto tween = state.lock();
    return tween && tween->IsActive();
}

void Tween::Pause() const {
    Change(state, [](TweenState& tween) { tween.paused = true; });
}

void Tween::Resume() const {
    Change(state, [](TweenState& tween) { tween.paused = false; });
}

void Tween::Kill() const {
    Change(state, [](TweenState& tween) { tween.Kill(); });
}

void Tween::Complete() const {
    Change(state, PlayToEnd);
}

Wait Tween::Finished() const {
    // The captured copy is a weak handle, so waiting does not keep the tween alive. An empty
    // handle counts as finished at once.
    return Until([tween = *this] { return !tween.IsActive(); });
}

Tween Sequence(const Object* target) {
    // Otherwise the default ease, OutQuad, would apply to the timeline as a whole.
    return Tween(TweenRunner::Current().Add(target, 0)).SetEase(Ease::Linear);
}

Tween DelayedCall(const Object* target, float seconds, Tween::Callback callback) {
    return Tween(TweenRunner::Current().Add(target, seconds)).OnComplete(std::move(callback));
}

void KillTweens(const Object* target) {
    TweenRunner::Current().ForEach([target](TweenState& tween) {
        // A null target selects nothing, although AppendCallback makes tweens whose target is
        // null.
        if (target && tween.Concerns(target)) {
            tween.Kill();
        }
    });
}

void CompleteTweens(const Object* target) {
    TweenRunner::Current().ForEach([target](TweenState& tween) {
        // Activity is tested at each visit, as callbacks of a tween completed earlier in the loop
        // may have ended this one.
        if (target && tween.Concerns(target) && tween.IsActive()) {
            PlayToEnd(tween);
        }
    });
}

bool IsTweening(const Object* target) {
    bool found = false;
    TweenRunner::Current().ForEach(
        [&](const TweenState& tween) { found |= target && tween.Concerns(target) && tween.IsActive(); });
    return found;
}

void KillAllTweens() {
    ForEachPassing([](TweenState& tween) { tween.Kill(); });
}

void PauseAllTweens() {
    ForEachPassing([](TweenState& tween) { tween.paused = true; });
}

void TweenQueue::Add(const Tween& tween) {
    std::erase_if(queued, [](const Tween& earlier) { return !earlier.IsActive(); });
    // The new tween gets a copy of the list before it joins it, or it would stand behind itself.
    // With A and B still active, C is given both.
    Change(tween.state, [this](TweenState& added) { added.queuedBehind = queued; });
    queued.push_back(tween);
}

void TweenQueue::Clear() {
    for (const Tween& tween : queued) {
        tween.Kill();
    }
    queued.clear();
}

bool TweenQueue::IsBusy() const {
    return std::ranges::any_of(queued, &Tween::IsActive);
}

} // namespace plum
