#pragma once

// Tweens that are components, so that scene data can set them up, and the decoration that plays them.

#include "engine/tween/ease.h"
#include "older/motion/world_object_animation.h"

#include <vector>

namespace plum {

class Graphic;

/// Scales its object while it is enabled: there and back for ever, or once, after which it disables itself.
class Tweener : public Component {
public:
    void ResetToBeginning();
    /// Resets and enables it.
    void Restart();

    float from = 0;
    float to = 1;
    float duration = 1;
    bool pingPong = false;
    Curve ease;

    FIELDS(Tweener, from, to, duration, pingPong, ease);

private:
    void OnUpdate() override;

    /// Gets a value between `from` and `to`.
    virtual void Apply(float value);

    float time = 0;
};

/// Moves its object from one local position to another.
class PositionTweener : public Tweener {
public:
    Vec2 start{0};
    Vec2 end{0};

    FIELDS_EXTENDING(PositionTweener, Tweener, start, end);

private:
    void Apply(float value) override;
};

/// Fades the graphic beside it.
class AlphaTweener : public Tweener {
    void Apply(float value) override;
};

namespace Older {

/// Sets the alpha tweener beside it to a short fade-in that begins half-way through.
class spriteAlpha : public Component {
    void OnStart() override;

    Ref<AlphaTweener> ta;
};

} // namespace Older

/// A decoration that shows its pictures while it plays its tweeners, once or over and over.
class MyTweenerActor : public WorldObjectAnimation {
public:
    void Actor() override;

    /// It is lent to others, and rests until one of them plays it.
    bool IsPublicObj = false;
    // When left empty, those of the object and its children.
    std::vector<Ref<Tweener>> Tweeners;
    std::vector<Ref<Graphic>> Images;
    /// -1 takes it from the first tweener.
    float RepeatTime = -1;
    float Size = 1;

    FIELDS_EXTENDING(MyTweenerActor, WorldObjectAnimation, IsPublicObj, Tweeners, Images, RepeatTime, Size);

private:
    void OnStart() override;
    Routine Cycle() override;
    void SetPartsEnabled(bool on);
};

} // namespace plum
