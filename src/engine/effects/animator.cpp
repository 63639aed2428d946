/*
 * Plays keyframe clips on an object and its descendants. Play looks the clip up, finds each
 * track's object once and poses everything at time 0; OnUpdate then moves `time` on and poses
 * again until the clip loops, hands over to `next` or stops. `targets` runs parallel to the clip's
 * tracks, and `playing` points into `clips`, so that entry must stay in place while it plays.
 */
#include "engine/effects/animator.h"

#include "engine/graphics/canvas_group.h"
#include "engine/graphics/shown_sprite.h"
#include "engine/time/clock.h"

#include <cmath>

namespace plum {
namespace {

/// A key that falls on a frame must not be missed by a rounding error.
constexpr float kTolerance = 1e-4f;

/// The last key at or before `time`, or else the first key.
template <class T>
size_t KeyIndexAt(const std::vector<Keyframe<T>>& keys, float time) {
    // Keys must be in ascending time, and callers check for an empty list first, since 0 would not
    // be a valid index there. With keys at 0, 0.5 and 1, the time 0.49995 already gives index 1.
    size_t index = 0;
    while (index + 1 < keys.size() && keys[index + 1].time <= time + kTolerance) {
        ++index;
    }
    return index;
}

template <class T>
T Blended(const std::vector<Keyframe<T>>& keys, float time) {
    const size_t index = KeyIndexAt(keys, time);
    if (index + 1 == keys.size()) {
        return keys.back().value;
    }
    const Keyframe<T>& from = keys[index];
    const Keyframe<T>& to = keys[index + 1];
    return Lerp(from.value, to.value, ApplyEase(to.ease, InverseLerp(from.time, to.time, time)));
}

void PoseLook(const AnimationTrack& track, SceneObject& object, float time) {
    if (!track.sprite.empty()) {
        ShowSprite(&object, track.sprite[KeyIndexAt(track.sprite, time)].value);
    }
    if (track.color.empty() && track.alpha.empty() && track.brightness.empty()) {
        return;
    }

    Graphic* graphic = object.GetComponent<Graphic>();
    if (graphic && !track.color.empty()) {
        graphic->color = Blended(track.color, time);
    }
    if (graphic && !track.brightness.empty()) {
        graphic->brightness = Blended(track.brightness, time);
    }
    // Comes after the colour track, which writes alpha too, so without a `CanvasGroup` an alpha
    // track wins over the alpha in the colour keys.
    if (track.alpha.empty()) {
        return;
    }
    if (CanvasGroup* group = object.GetComponent<CanvasGroup>()) {
        group->alpha = Blended(track.alpha, time);
    } else if (graphic) {
        graphic->color.a = Blended(track.alpha, time);
    }
}

void PoseObject(const AnimationTrack& track, SceneObject& object, float time) {
    if (!track.position.empty()) {
        object.SetLocalPosition(Blended(track.position, time));
    }
    if (!track.scale.empty()) {
        object.scale = Blended(track.scale, time);
    }
    if (!track.rotation.empty()) {
        object.rotation = Blended(track.rotation, time);
    }
    PoseLook(track, object, time);
    // Last, because switching the object can run hooks: they find it fully posed, and nothing of
    // the track is read afterwards.
    if (!track.active.empty()) {
        object.SetActive(track.active[KeyIndexAt(track.active, time)].value);
    }
}

} // namespace

REGISTER_COMPONENT(Animator);

// Takes the latest of the final keys, but an explicit `length` wins even when it is shorter.
float AnimationClip::Length() const {
    const auto end = [](const auto& keys) { return keys.empty() ? 0 : keys.back().time; };
    float last = 0;
    for (const AnimationTrack& track : tracks) {
        last = std::max({last, end(track.position), end(track.scale), end(track.rotation), end(track.alpha),
                         end(track.color), end(track.brightness), end(track.sprite), end(track.active)});
    }
    return length.value_or(last);
}

bool Animator::Play(std::string_view name) {
    const auto clip = clips.find(name);
    if (clip == clips.end()) {
        return false;
    }

    // Set up completely before Pose, whose hooks may call Play again.
    playing = &clip->second;
    clipName = clip->first;
    clipLength = playing->Length();
    time = 0;
    targets.clear();
    for (const AnimationTrack& track : playing->tracks) {
        // A track whose object is not found still takes its slot, so that indices match; Pose
        // skips it.
        targets.emplace_back(track.path.empty() ? Owner() : Owner()->Find(track.path));
    }
    Pose();
    return true;
}

void Animator::Stop() {
    playing = nullptr;
}

float Animator::ClipLength(std::string_view name) const {
    const auto clip = clips.find(name);
    return clip == clips.end() ? 0 : clip->second.Length();
}

void Animator::OnLoaded() {
    const auto checkClip = [&](const std::string& name) {
        if (!name.empty() && !HasClip(name)) {
            LogError("{}: the animator has no clip \"{}\"", Owner()->Path(), name);
        }
    };

    checkClip(autoplay);
    for (const auto& [name, clip] : clips) {
        checkClip(clip.next);
        for (const AnimationTrack& track : clip.tracks) {
            if (!track.path.empty() && !Owner()->Find(track.path)) {
                LogError("{}: the clip \"{}\" moves \"{}\", which is not there", Owner()->Path(), name,
                         track.path);
            }
        }
    }
}

void Animator::OnShow() {
    Play(autoplay);
}

void Animator::OnUpdate() {
    if (!playing) {
        return;
    }

    // With a negative speed the time halts at 0 and does not wrap round to the end.
    time = std::max(0.0f, time + speed * GameClock().DeltaTime());
    const bool isAtEnd = time + kTolerance >= clipLength;
    if (!isAtEnd || playing->loop) {
        // Keeps the overshoot, so loops do not drift: at length 2, a time of 2.1 becomes 0.1. A
        // length of 0 must not reach `fmod`, which would give NaN.
        time = clipLength > 0 ? std::fmod(time, clipLength) : 0;
        Pose();
        return;
    }

    const AnimationClip* ended = playing;
    // A copy, because Play overwrites `clipName` before the event is raised.
    const std::string endedName = clipName;
    time = clipLength;
    Pose();
    // If a hook in the last pose has switched to another clip or stopped, that choice stands and
    // `next` is ignored.
    if (playing == ended && !Play(ended->next)) {
        Stop();
    }
    // Raised after `next` has started, so a listener that calls Play replaces it.
    finished.Raise(endedName);
}

void Animator::Pose() {
    // Switching an object on or off runs its hooks, which may play another clip.
    const AnimationClip* clip = playing;
    // Another clip brings its own `targets`, which these indices would no longer fit.
    for (size_t index = 0; index < clip->tracks.size() && playing == clip; ++index) {
        if (SceneObject* target = targets[index]) {
            PoseObject(clip->tracks[index], *target, time);
        }
    }
}

} // namespace plum
