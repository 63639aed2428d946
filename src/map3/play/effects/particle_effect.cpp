// Components that set where particles are drawn. No template uses them yet.

#include "engine/effects/particle_system.h"

namespace plum {

namespace {

/// Sorts the particle systems of its object and of all descendants.
class ParticleEffectIncChildren : public Component {
protected:
    void Sort(ParticleSystem& system) const {
        system.order = sortingOrder;
        if (!sortingLayer.empty()) {
            system.Owner()->ownLayer = LayerNamed(sortingLayer);
        }
    }

    std::string sortingLayer;
    int sortingOrder = 0;

    FIELDS(ParticleEffectIncChildren, sortingLayer, sortingOrder);

private:
    void OnStart() override {
        for (ParticleSystem* system : Owner()->GetComponentsInChildren<ParticleSystem>()) {
            Sort(*system);
        }
    }
};

/// Sorts the particle system of its own object, and may destroy the object when the particles are gone.
class ParticleEffect : public ParticleEffectIncChildren {
    void OnStart() override {
        ParticleSystem* system = Owner()->GetComponent<ParticleSystem>();
        if (!system) {
            return;
        }

        Sort(*system);
        if (killAfterLifetime) {
            After(system->duration + system->lifetime.max, [this] { Owner()->Destroy(); });
        }
    }

    bool killAfterLifetime = true;

    FIELDS_EXTENDING(ParticleEffect, ParticleEffectIncChildren, killAfterLifetime);
};

} // namespace

REGISTER_COMPONENT(ParticleEffectIncChildren);
REGISTER_COMPONENT(ParticleEffect);

} // namespace plum
