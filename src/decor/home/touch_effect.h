#pragma once

#include "core/singleton.h"

namespace plum {

class Camera;
class ParticleSystem;

/// The sparkle under the finger. It has its own camera, and survives scene changes.
class TouchEffect : public FlaggedComponentSingleton<TouchEffect> {
public:
    static constexpr auto kPrefab = "decor/touch_effect";

    void MoveParticlePosition();
    /// Sparkles over an object, whichever camera draws it.
    void Play(const SceneObject* target);
    void Clear();

private:
    void OnUpdate() override;

    Ref<Camera> camera;
    Ref<ParticleSystem> particles;

    FIELDS(TouchEffect, camera, particles);
};

} // namespace plum
