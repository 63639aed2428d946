#pragma once

#include "engine/base/event.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "engine/tween/ease.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace plum {

/// A value at a time. In data: `[time, value]` or `[time, value, ease]`; the ease applies between the
/// previous key and this one.
template <class T>
struct Keyframe {
    float time = 0;
    T value{};
    Ease ease = Ease::InOutSine;
};

template <class T>
struct Codec<Keyframe<T>> {
    static void Read(Keyframe<T>& key, const Json& json, ReadContext& context) {
        if (json.Items().size() < 2 || json.Items().size() > 3) {
            context.Fail("a key is [time, value] or [time, value, ease]");
            return;
        }
        Codec<float>::Read(key.time, json.Items()[0], context);
        Codec<T>::Read(key.value, json.Items()[1], context);
        if (json.Items().size() == 3) {
            Codec<Ease>::Read(key.ease, json.Items()[2], context);
        }
    }
};

/// What a clip does to one object.
struct AnimationTrack {
    /// A descendant's name or path; empty for the animator's own object.
    std::string path;
    std::vector<Keyframe<Vec2>> position;
    std::vector<Keyframe<Vec2>> scale;
    std::vector<Keyframe<float>> rotation;
    /// The alpha of the object's `CanvasGroup` if it has one, else of its graphic.
    std::vector<Keyframe<float>> alpha;
    std::vector<Keyframe<Color>> color;
    std::vector<Keyframe<float>> brightness;
    std::vector<Keyframe<Sprite>> sprite;
    std::vector<Keyframe<bool>> active;

    FIELDS(AnimationTrack, path, position, scale, rotation, alpha, color, brightness, sprite, active);
};

struct AnimationClip {
    std::vector<AnimationTrack> tracks;
    bool loop = false;
    /// By default the time of the last key.
    std::optional<float> length;
    /// The clip that follows when this one ends.
    std::string next;

    float Length() const;

    FIELDS(AnimationClip, tracks, loop, length, next);
};

/// Plays named keyframe clips on its object and that object's descendants, one clip at a time.
class Animator : public Component {
public:
    /// Plays a clip from the start and applies its first pose at once. Returns false for an unknown name.
    bool Play(std::string_view name);
    /// Leaves the pose as it is.
    void Stop();

    bool HasClip(std::string_view name) const { return clips.contains(name); }

    bool IsPlaying() const { return playing != nullptr; }

    bool IsPlaying(std::string_view name) const { return playing && clipName == name; }

    /// The clip that plays, or played last.
    const std::string& ClipName() const { return clipName; }

    /// In seconds at speed 1; 0 for an unknown name.
    float ClipLength(std::string_view name) const;

    std::map<std::string, AnimationClip, std::less<>> clips;
    /// The clip that starts whenever it is shown.
    std::string autoplay;
    float speed = 1;

    /// A clip that does not loop has reached its end.
    Event<const std::string&> finished;

    FIELDS(Animator, clips, autoplay, speed);

private:
    void OnLoaded() override;
    void OnShow() override;
    void OnUpdate() override;
    void Pose();

    const AnimationClip* playing = nullptr;
    std::string clipName;
    /// The object of each track of the clip that plays.
    std::vector<Ref<SceneObject>> targets;
    float clipLength = 0;
    float time = 0;
};

} // namespace plum
