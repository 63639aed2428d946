#include "core/sound/audio.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "shop/rewards/reward_item.h"
#include "ui/effects/collect_particles.h"

namespace plum {

namespace {

constexpr float kSpawnRate = 20;
constexpr float kSecondsToLinger = 3;

} // namespace

/// For coins and gems: the item bursts into particles, and completes when the first one arrives.
class RewardItemParticle : public RewardItemController {
public:
    void CollectWithTarget(Vec3 targetPosition, float delay) override {
        StartRoutine(CollectWithTargetCoroutine(targetPosition, delay));
    }

private:
    Routine CollectWithTargetCoroutine(Vec3 targetPosition, float delay) {
        if (delay > 0) {
            co_await Seconds(delay);
        }

        spriteRenderer->Owner()->SetActive(false);
        impact->Play();
        collectParticles->targetPosition = targetPosition;
        collectParticles->FaceTarget();
        collectParticles->SetSpawnRate(kSpawnRate);
        collectParticles->Play();
        co_await Seconds(collectParticles->lifeTime);

        AudioManager::Play_SFX(arrivalSound);
        Complete(kSecondsToLinger);
    }

    Ref<CollectParticles> collectParticles;
    AudioClipId arrivalSound = AudioClipId::AddCoin;

    FIELDS_EXTENDING(RewardItemParticle, RewardItemController, collectParticles, arrivalSound);
};

REGISTER_COMPONENT(RewardItemParticle);

} // namespace plum
