#pragma once

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/time/routine.h"
#include "engine/tween/ease.h"

#include <functional>
#include <memory>
#include <vector>

namespace plum {

class SceneObject;
struct TweenState;

enum class Loop {
    Restart,
    Yoyo
};
inline constexpr int kForever = -1;

/// A handle to a value that changes over time. It is set up in the statement that starts it:
///
///     TweenScale(panel, 1, 0.25f).From(0.25f).SetEase(Ease::OutBack).OnComplete([this] { Opened(); });
///
/// A tween takes its start value when its delay has passed, and never completes inside the call that starts
/// it. It runs on inactive objects too. When its target is destroyed, or it is killed, it is dropped without
/// its callbacks. Several tweens may drive one value; the one started last writes last.
/// Every call on a handle whose tween is over does nothing.
class Tween {
public:
    using Callback = std::function<void()>;

    Tween() = default;

    explicit Tween(std::weak_ptr<TweenState> tweenState) : state(std::move(tweenState)) {}

    /// With a curve the value ends at start + (target - start) * curve(1), which need not be the target.
    Tween SetEase(Curve ease) const;
    Tween SetDelay(float seconds) const;
    /// `count` passes in all, or `kForever`.
    Tween SetLoops(int count, Loop kind = Loop::Restart) const;
    /// The duration given is a speed, in units a second.
    Tween SetSpeedBased() const;
    /// The target given is added to the start value.
    Tween SetRelative() const;
    /// Also ends with `owner`, and is killed with `KillTweens(owner)`.
    Tween SetOwner(const Object* owner) const;

    /// Starts from this value, which is set at once.
    Tween From(float value) const;
    Tween From(Vec2 value) const;
    Tween From(Vec3 value) const;
    Tween From(Color value) const;

    Tween OnStart(Callback callback) const;
    Tween OnUpdate(Callback callback) const;
    Tween OnComplete(Callback callback) const;

    // For a `Sequence`. A tween that is added to one is played by it, and must not loop forever.

    /// Plays after everything that is in the sequence so far.
    Tween Append(const Tween& part) const;
    /// Starts together with the tween that was appended last.
    Tween Join(const Tween& part) const;
    Tween Insert(float time, const Tween& part) const;
    Tween AppendInterval(float seconds) const;
    Tween AppendCallback(Callback callback) const;
    Tween InsertCallback(float time, Callback callback) const;

    bool IsActive() const;
    void Pause() const;
    void Resume() const;
    /// Leaves the value where it is.
    void Kill() const;
    /// Jumps to the end and runs the callbacks; an endless tween is only killed.
    void Complete() const;
    /// For `co_await`: until the tween has completed or was dropped.
    Wait Finished() const;

private:
    friend class TweenQueue;

    std::weak_ptr<TweenState> state;
};

/// An empty timeline for other tweens, pauses and callbacks; it ends with `target`.
Tween Sequence(const Object* target);

/// To a place in the world.
Tween TweenMove(SceneObject* object, Vec3 to, float seconds);
Tween TweenMoveX(SceneObject* object, float to, float seconds);
Tween TweenMoveY(SceneObject* object, float to, float seconds);
/// To a local position, which for a widget counts from its anchor. The `Vec2` form keeps the depth.
Tween TweenLocalMove(SceneObject* object, Vec3 to, float seconds);
Tween TweenLocalMove(SceneObject* object, Vec2 to, float seconds);
Tween TweenLocalMoveX(SceneObject* object, float to, float seconds);
Tween TweenLocalMoveY(SceneObject* object, float to, float seconds);
/// Moves by a world offset, a little each frame, so that several such moves add up.
Tween TweenMoveBy(SceneObject* object, Vec3 offset, float seconds);
/// Moves from the current position through world points, along a Catmull-Rom spline at constant speed.
Tween TweenPath(SceneObject* object, std::vector<Vec3> points, float seconds);
Tween TweenScale(SceneObject* object, float to, float seconds);
Tween TweenScale(SceneObject* object, Vec2 to, float seconds);
/// To a local angle in degrees, not by the shortest way: 720 is two turns.
Tween TweenRotate(SceneObject* object, float to, float seconds);
Tween TweenSize(SceneObject* object, Vec2 to, float seconds);
/// Swells by `amount`, swings `swings` times with less and less strength, and ends at the scale it began
/// with.
Tween TweenPunchScale(SceneObject* object, Vec2 amount, float seconds, int swings = 3);
/// Trembles around its local position and ends there.
Tween TweenShake(SceneObject* object, Vec2 strength, float seconds, int swings = 10);

/// Animates a number, and passes it to `apply` each frame while `target` lives.
Tween TweenValue(const Object* target, float from, float to, float seconds, std::function<void(float)> apply);
/// A whole number, rounded; exact at both ends however large it is.
Tween TweenInt(const Object* target, int from, int to, float seconds, std::function<void(int)> apply);
/// A member of `target`, from the value it has when the tween starts.
Tween TweenField(const Object* target, float& field, float to, float seconds);
Tween TweenField(const Object* target, Color& field, Color to, float seconds);
/// Only calls `callback`, after a time.
Tween DelayedCall(const Object* target, float seconds, Tween::Callback callback);

/// Kills the tweens of exactly this target. An object and each of its components are separate targets.
void KillTweens(const Object* target);
/// Jumps the target's tweens to their ends and runs their callbacks.
void CompleteTweens(const Object* target);
bool IsTweening(const Object* target);
void KillAllTweens();
/// Affects only the tweens that exist now.
void PauseAllTweens();

/// Plays tweens one after another: an added one starts when the one before it has ended or was killed.
class TweenQueue {
public:
    void Add(const Tween& tween);
    void Clear();
    bool IsBusy() const;

private:
    std::vector<Tween> queued;
};

} // namespace plum
