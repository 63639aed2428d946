/*
 * Manages the animations of map objects. On creation it registers the shared effects by name and,
 * if RandomLoop is set, picks some animations to loop. OnPlay then starts an endless routine that
 * waits, collects the idle candidates near the camera's height and plays one of them. Looping
 * animations and public effect actors are left out of that choice.
 */
#include "older/motion/animation_manager.h"

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/graphics/camera.h"
#include "match3/engine/root/game_manager.h"
#include "older/motion/tweeners.h"

namespace plum {

REGISTER_COMPONENT(AnimationManager);

namespace {

constexpr int kLoopDraws = 9;
/// Up or down from the camera, in world units.
constexpr float kNearDistance = 1.3f;

/// Of several animations on one object only one may loop, or they would fight over it.
void LoopOneAnimationOf(WorldObjectAnimation* entry) {
    std::vector<WorldObjectAnimation*> animations;
    for (const auto& component : entry->Owner()->Components()) {
        if (auto* animation = dynamic_cast<WorldObjectAnimation*>(component.get())) {
            animations.push_back(animation);
        }
    }
    // Set when an earlier entry on the same object was drawn and another animation was chosen to
    // loop.
    if (entry->IsCantLoop) {
        return;
    }

    // The pick is among all animations of the object, so it need not be the entry that was drawn.
    const WorldObjectAnimation* chosen = LooksRandom().Pick(animations);
    for (WorldObjectAnimation* animation : animations) {
        if (animation == chosen) {
            animation->SetLoop(true);
        } else {
            animation->IsCantLoop = true;
        }
    }
}

} // namespace

void AnimationManager::OnCreate() {
    Init();
}

void AnimationManager::Init() {
    for (MyTweenerActor* actor : EarlyEffectActors) {
        // The owner's name is the key, and an actor already registered under it is kept.
        if (actor && !FindEffectActor(actor->Owner()->name)) {
            EffectActors()[actor->Owner()->name] = actor;
        }
    }
    if (!RandomLoop) {
        return;
    }

    for (WorldObjectAnimation* entry : AnimationObjs) {
        // With LoopPercent at 3 the draws 0, 1 and 2 pass, about one entry in three.
        if (LooksRandom().Range(0, kLoopDraws) < LoopPercent && entry && entry->Active()) {
            LoopOneAnimationOf(entry);
        }
    }
}

void AnimationManager::OnPlay() {
    // The routine has no end of its own, so a second call would add a second one beside it.
    StartRoutine(RandomActor());
}

Routine AnimationManager::RandomActor() {
    while (true) {
        co_await Seconds(NestActorDelayTime);

        const std::vector<WorldObjectAnimation*> candidates = FIndNearObject();
        WorldObjectAnimation* chosen = candidates.empty() ? nullptr : LooksRandom().Pick(candidates);
        // If the chosen one is already playing or inactive, nothing is played until the next
        // round.
        if (chosen && !chosen->IsPlay() && chosen->Owner()->IsActive()) {
            chosen->Actor();
        }
    }
}

std::vector<WorldObjectAnimation*> AnimationManager::FIndNearObject() const {
    const GameManager* root = GameManager::Instance();
    // Without a game manager, the camera that serves this object is used.
    const Ref<Camera> camera = root ? root->WorldCamera.Get() : Camera::For(Owner());
    const float cameraHeight = camera->Owner()->WorldPosition().y;

    std::vector<WorldObjectAnimation*> found;
    for (int index = 0; index < std::ssize(AnimationObjs); ++index) {
        WorldObjectAnimation* entry = AnimationObjs[index];
        if (!entry) {
            LogError("Click to \"Init Animation Objects\" Butten");
            continue;
        }

        // Only height counts, whatever the sideways distance: with the camera at 10, an object at
        // 11 is near and one at 12 is not.
        const bool isNear = std::abs(entry->Owner()->WorldPosition().y - cameraHeight) < kNearDistance;
        if (isNear && !IsObjectPool(index) && !entry->IsLoop) {
            found.push_back(entry);
        }
    }
    return found;
}

bool AnimationManager::IsObjectPool(int index) const {
    // The cast gives null for other kinds of animation, which therefore count as not shared. The
    // index must be in range, since at() throws otherwise.
    const auto* actor = dynamic_cast<const MyTweenerActor*>(AnimationObjs.at(index).Get());
    return actor && actor->IsPublicObj;
}

} // namespace plum
