#include "boards/particle_manager.h"

#include "boards/decoration.h"
#include "engine/base/log.h"
#include "engine/effects/particle_system.h"
#include "engine/scene/prefab_pool.h"

namespace plum {

REGISTER_COMPONENT(ParticleManager);

void ParticleManager::OnLoaded() {
    m_ListParticle = Owner()->GetComponentsInChildren<ParticleSystem>();
    DestroyItem = ParticlesDuration(Owner());
    if (m_ListParticle.empty()) {
        LogError("The effect {} has no particles", Owner()->name);
    }
}

void ParticleManager::Play(Vec3 position, Sprite picture, std::optional<Color> tint) {
    Owner()->SetWorldPosition(position);
    for (ParticleSystem* system : pictured) {
        system->sprite = picture ? picture : system->sprite;
    }
    for (Graphic* graphic : tinted) {
        graphic->color = tint.value_or(graphic->color).WithAlpha(graphic->color.a);
    }
    for (ParticleSystem* system : m_ListParticle) {
        system->Clear();
        system->Play();
    }
    if (PrefabPool* pool = PrefabPool::HomeOf(Owner())) {
        pool->RestoreAfter(Owner(), DestroyItem);
    }
}

void ParticleManager::Follow(SceneObject* leader) {
    StartRoutine(Trail(leader));
}

Routine ParticleManager::Trail(Ref<SceneObject> leader) {
    while (leader && leader->IsActive()) {
        Owner()->SetWorldPosition(InFront(leader->WorldPosition(), -0.1f));
        co_await EndOfFrame();
    }
    StopParticles(Owner());
}

void ParticleManager::SetShapeBox(Vec2 size) {
    for (ParticleSystem* system : m_ListParticle) {
        system->area = size;
    }
}

void ParticleManager::Restore() {
    if (PrefabPool* pool = PrefabPool::HomeOf(Owner())) {
        pool->Restore(Owner());
    }
}

} // namespace plum
