#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <optional>
#include <vector>

namespace plum {

class Graphic;
class ParticleSystem;

/// Particle systems that play once together, and then return to the pool that they came from.
class ParticleManager : public Component {
public:
    /// `picture` and `tint`, if given, replace those of the prefab.
    void Play(Vec3 position, Sprite picture = {}, std::optional<Color> tint = {});
    /// Stays just behind `leader` while that is active, and then stops emitting.
    void Follow(SceneObject* leader);
    /// Sets the area in which its particles are spawned.
    void SetShapeBox(Vec2 size);
    void Restore();

private:
    void OnLoaded() override;
    Routine Trail(Ref<SceneObject> leader);

    /// The systems that take the picture, and the graphics that take the tint.
    std::vector<Ref<ParticleSystem>> pictured;
    std::vector<Ref<Graphic>> tinted;

    std::vector<ParticleSystem*> m_ListParticle;
    /// The lifetime: seconds until the last particle is gone.
    float DestroyItem = 0;

    FIELDS(ParticleManager, pictured, tinted);
};

} // namespace plum
