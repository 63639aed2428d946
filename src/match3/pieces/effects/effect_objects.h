#pragma once

// The pooled objects that carry the board's effects. Each returns to the pool by itself.

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "match3/engine/level_member.h"
#include "match3/stage/stage_enums.h"

namespace plum {

class FrameAnimation;
class ParticleSystem;

/// The shine of a swap, the ring of a touch and the coloured powder of a burst.
class ItemEffect : public Component, public LevelMember {
public:
    void SwitchEffect(Vec3 position);
    void TouchEffect(const SceneObject* target);
    /// Without a colour the powder takes one at random.
    void BrustEffect(Vec3 position, ColorType color);
    /// Without a colour the powder is white.
    void BrustEffect_NotPiece(Vec3 position, ColorType color);

private:
    void Play(ParticleSystem* system, Vec3 position, float seconds);

    Ref<ParticleSystem> touch;
    Ref<ParticleSystem> Switching_Shine;
    Ref<ParticleSystem> Powder;

    FIELDS(ItemEffect, touch, Switching_Shine, Powder);
};

/// A strip of frames that plays once.
class SprAnimManager : public Component, public LevelMember {
public:
    void Play(Vec3 position);

private:
    Ref<FrameAnimation> spranim;

    FIELDS(SprAnimManager, spranim);
};

/// The end point of a beam, which stays on its target.
class RainbowEffect : public Component, public LevelMember {
public:
    void SetInfo(SceneObject* start, SceneObject* end, float time);

private:
    void OnUpdate() override;

    Ref<SceneObject> m_Point;
    Ref<SceneObject> m_Start;
    Ref<SceneObject> m_End;

    FIELDS(RainbowEffect, m_Point);
};

} // namespace plum
