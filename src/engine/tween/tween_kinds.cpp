// The things that can be tweened: each is a way to read a value and a way to write it.

#include "engine/base/spline.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/tween_state.h"

#include <algorithm>
#include <cmath>

namespace plum {
namespace {

// Unused components are 0 in these overloads, so the length taken in Drive measures only the ones
// in use.
TweenValue4 Widen(float value) {
    return TweenValue4(value, 0, 0, 0);
}

TweenValue4 Widen(Vec2 value) {
    return TweenValue4(value, 0, 0);
}

TweenValue4 Widen(Vec3 value) {
    return TweenValue4(value, 0);
}

TweenValue4 Widen(Color value) {
    return TweenValue4(value.r, value.g, value.b, value.a);
}

template <class T>
T Narrow(TweenValue4 value) {
    if constexpr (std::is_same_v<T, float>) {
        return value.x;
    } else if constexpr (std::is_same_v<T, Color>) {
        return {value.x, value.y, value.z, value.w};
    } else {
        return T(value);
    }
}

template <class T, class Read, class Write>
Tween Drive(const Object* target, T to, float seconds, Read read, Write write) {
    // The empty handle accepts further settings and ignores them, so callers can chain without
    // checking.
    if (!target) {
        return {};
    }

    const auto tween = TweenRunner::Current().Add(target, seconds);
    tween->to = Widen(to);
    // The type comes from the target value, and the read may return a wider one: the Vec2 form of
    // TweenLocalMove reads a Vec3 position, and the depth is dropped here.
    tween->read = [read] { return Widen(T(read())); };
    tween->write = [write](TweenValue4 value) { write(Narrow<T>(value)); };
    // Captures a plain pointer because the function is stored in the state itself; a shared
    // pointer would form a cycle and the state would never be freed.
    tween->wayLength = [state = tween.get()] {
        const T start = Narrow<T>(state->read ? state->read() : state->from);
        // A relative target is already the way to go. Otherwise a start of 2 and a target of 5
        // give 3.
        return glm::length(state->relative ? state->to : state->to - Widen(start));
    };
    return Tween(tween);
}

template <class T>
Tween DriveField(const Object* target, T* field, T to, float seconds) {
    return Drive(target, to, seconds, [field] { return *field; }, [field](T value) { *field = value; });
}

Tween MoveAlongAxis(SceneObject* object, int axis, float to, float seconds) {
    const auto write = [object, axis](float value) {
        // The whole position is read again at each write, so the other axes keep what other tweens
        // did to them, and TweenMoveX and TweenMoveY can run together.
        Vec3 position = object->WorldPosition();
        position[axis] = value;
        object->SetWorldPosition(position);
    };
    return Drive(object, to, seconds, [object, axis] { return object->WorldPosition()[axis]; }, write);
}

/// Swings `field` around the value it starts with; `shape` gives the offset for a progress.
template <class T, class Shape>
Tween Swing(SceneObject* object, T SceneObject::* field, float seconds, Shape shape) {
    // Shared, because begin and write are stored as separate functions: begin notes the resting
    // value when the start is read, and write swings around it.
    const auto rest = std::make_shared<T>();
    const auto begin = [=] {
        *rest = object->*field;
        return 0.0f;
    };
    // The last factor fades the swing to nothing, so at progress 1 the field is back at its
    // resting value whatever the shape gives.
    const auto write = [=](float progress) { object->*field = *rest + shape(progress) * (1 - progress); };
    return Drive(object, 1.0f, seconds, begin, write).SetEase(Ease::Linear);
}

/// A Catmull-Rom spline, flattened into short straight steps so that it can be walked at even speed.
class SplinePath {
public:
    void Lay(Vec3 start, std::vector<Vec3> points) {
        points.insert(points.begin(), start);
        const int last = static_cast<int>(points.size()) - 1;
        // The first and last spans ask for neighbours beyond the ends, and clamping repeats the
        // end point for them.
        const auto at = [&](int index) { return points[std::clamp(index, 0, last)]; };

        // Both lists start afresh, since TweenPath lays the same path more than once. Without
        // points only the start remains and the length is 0.
        steps = {start};
        distances = {0};
        for (int span = 0; span < last; ++span) {
            for (int step = 1; step <= kStepsPerSpan; ++step) {
                const float t = static_cast<float>(step) / kStepsPerSpan;
                // A span ends on the given point itself rather than on a computed one, so rounding
                // cannot make the path miss it.
                Add(step == kStepsPerSpan
                        ? at(span + 1)
                        : CatmullRom(at(span - 1), at(span), at(span + 1), at(span + 2), t));
            }
        }
    }

    float Length() const { return distances.back(); }

    Vec3 At(float progress) const {
        // Clamping stops an overshooting ease at the ends of the path.
        const float distance = Clamp01(progress) * Length();
        // The first distance is 0, so next is at least 1. Repeated points share a distance and are
        // skipped, which keeps the interval below from being empty. With distances 0, 2 and 5,
        // progress 0.7 is 3.5 along, halfway between the last two steps.
        const size_t next = std::ranges::upper_bound(distances, distance) - distances.begin();
        if (next >= steps.size()) {
            return steps.back();
        }
        return Lerp(steps[next - 1], steps[next],
                    InverseLerp(distances[next - 1], distances[next], distance));
    }

private:
    static constexpr int kStepsPerSpan = 12;

    void Add(Vec3 point) {
        // Length still gives the distance to the previous point here, so both lines must run
        // before either list is used again; they grow in step.
        distances.push_back(Length() + glm::distance(steps.back(), point));
        steps.push_back(point);
    }

    std::vector<Vec3> steps;
    std::vector<float> distances;
};

} // namespace

Tween TweenMove(SceneObject* object, Vec3 to, float seconds) {
    return Drive(
        object, to, seconds, [object] { return object->WorldPosition(); },
        [object](Vec3 value) { object->SetWorldPosition(value); });
}

Tween TweenMoveX(SceneObject* object, float to, float seconds) {
    return MoveAlongAxis(object, 0, to, seconds);
}

Tween TweenMoveY(SceneObject* object, float to, float seconds) {
    return MoveAlongAxis(object, 1, to, seconds);
}

Tween TweenLocalMove(SceneObject* object, Vec3 to, float seconds) {
    // The check has to come before the field's address is formed, so the one in Drive would be too
    // late.
    return object ? DriveField(object, &object->position, to, seconds) : Tween();
}

Tween TweenLocalMove(SceneObject* object, Vec2 to, float seconds) {
    return Drive(
        object, to, seconds, [object] { return object->position; },
        [object](Vec2 value) { object->SetLocalPosition(value); });
}

Tween TweenLocalMoveX(SceneObject* object, float to, float seconds) {
    return object ? DriveField(object, &object->position.x, to, seconds) : Tween();
}

Tween TweenLocalMoveY(SceneObject* object, float to, float seconds) {
    return object ? DriveField(object, &object->position.y, to, seconds) : Tween();
}

Tween TweenMoveBy(SceneObject* object, Vec3 offset, float seconds) {
    const auto applied = std::make_shared<Vec3>(0);
    const auto write = [object, applied](Vec3 share) {
        // Adds only what is new since the last write: if the share goes from 3 to 4, the object
        // moves by 1. Movement from elsewhere is therefore kept, and a falling share moves the
        // object back.
        object->SetWorldPosition(object->WorldPosition() + share - std::exchange(*applied, share));
    };
    return Drive(object, offset, seconds, [] { return Vec3(0); }, write);
}

Tween TweenPath(SceneObject* object, std::vector<Vec3> points, float seconds) {
    if (!object) {
        return {};
    }

    const auto path = std::make_shared<SplinePath>();
    // Laid once now, so that the length is known even before the start value is read. The points
    // are copied here and moved away only below.
    path->Lay(object->WorldPosition(), points);

    const auto tween = TweenRunner::Current().Add(object, seconds);
    // Lays the path again from wherever the object is when its start is read, as it may have moved
    // during a delay.
    tween->read = [object, path, points = std::move(points)] {
        path->Lay(object->WorldPosition(), points);
        return TweenValue4(0);
    };
    tween->write = [object, path](TweenValue4 progress) { object->SetWorldPosition(path->At(progress.x)); };
    tween->wayLength = [path] { return path->Length(); };
    return Tween(tween);
}

Tween TweenScale(SceneObject* object, float to, float seconds) {
    return TweenScale(object, Vec2(to), seconds);
}

Tween TweenScale(SceneObject* object, Vec2 to, float seconds) {
    return object ? DriveField(object, &object->scale, to, seconds) : Tween();
}

Tween TweenRotate(SceneObject* object, float to, float seconds) {
    return object ? DriveField(object, &object->rotation, to, seconds) : Tween();
}

Tween TweenSize(SceneObject* object, Vec2 to, float seconds) {
    return object ? DriveField(object, &object->size, to, seconds) : Tween();
}

Tween TweenPunchScale(SceneObject* object, Vec2 amount, float seconds, int swings) {
    const float halfTurns = static_cast<float>(std::max(swings, 1));
    // The swing has already faded a little when it first peaks; this makes that peak the full amount.
    const Vec2 strength = amount / (1 - 0.5f / halfTurns);
    // With three swings the first peak is at progress 1/6, where the fade is 5/6; the strength is
    // 1.2 times the amount, and 1.2 * 5/6 = 1.
    return Swing(object, &SceneObject::scale, seconds,
                 [=](float progress) { return strength * std::sin(progress * halfTurns * kPi); });
}

Tween TweenShake(SceneObject* object, Vec2 strength, float seconds, int swings) {
    return Swing(object, &SceneObject::position, seconds, [=](float progress) {
        // The two axes swing at rates that share no rhythm, which looks random enough.
        const float angle = progress * static_cast<float>(swings) * kPi;
        // Both sines are 0 at progress 0, so the shake begins without a jump, and the zero keeps
        // the depth.
        return Vec3(strength * Vec2(std::sin(angle), std::sin(angle * 1.37f)), 0);
    });
}

Tween TweenValue(const Object* target, float from, float to, float seconds,
                 std::function<void(float)> apply) {
    const auto tween = TweenRunner::Current().Add(target, seconds);
    // The start is fixed here, with no read function to look it up later.
    tween->from = Widen(from);
    tween->to = Widen(to);
    tween->write = [apply = std::move(apply)](TweenValue4 value) { apply(value.x); };
    return Tween(tween);
}

Tween TweenInt(const Object* target, int from, int to, float seconds, std::function<void(int)> apply) {
    // Tweens the progress instead of the number, since a float cannot hold each whole number above
    // 16777216. The step to the number is done in double, and halves round away from zero: 0 to 5
    // at progress 0.5 gives 3.
    return TweenValue(target, 0, 1, seconds, [from, to, apply = std::move(apply)](float progress) {
        apply(static_cast<int>(std::lround(std::lerp(from, to, static_cast<double>(progress)))));
    });
}

// The address of the field is kept for as long as the tween runs, so it must live as long as the
// target; a local variable would not do.
Tween TweenField(const Object* target, float& field, float to, float seconds) {
    return DriveField(target, &field, to, seconds);
}

Tween TweenField(const Object* target, Color& field, Color to, float seconds) {
    return DriveField(target, &field, to, seconds);
}

} // namespace plum
