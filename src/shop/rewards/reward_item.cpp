#include "shop/rewards/reward_item.h"

#include "engine/data/resources.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "ui/effects/collect_flight.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(RewardItemController);

namespace {

constexpr auto kPlainItem = "shop/reward_item";
constexpr float kPopInSeconds = 0.5f;
constexpr float kShrinkSeconds = 0.35f;
constexpr float kTrailFadeSeconds = 5;

} // namespace

void RewardItemController::SetCount(std::string count) {
    textMesh->SetText(std::move(count));
}

void RewardItemController::SetSprite(Sprite sprite) {
    spriteRenderer->sprite = sprite;
}

void RewardItemController::SetAsCollectedMode() {
    textMesh->Owner()->SetActive(false);
    glow->SetActive(false);
    CompleteTweens(Owner());
    CompleteTweens(look);
    TweenScale(look, 1, kShrinkSeconds);
}

void RewardItemController::PopIn(Vec2 source, float magnification) {
    const Vec2 offset = look->Parent()->WorldToLocal(source);
    look->SetScale(magnification);
    TweenLocalMove(look, Vec2(0), kPopInSeconds).From(Vec3(offset, 0)).SetEase(Ease::OutBack);
    TweenScale(Owner(), Owner()->scale.x, kPopInSeconds).From(0).SetEase(Ease::OutCubic);
}

void RewardItemController::CollectWithTarget(Vec3 targetPosition, float delay) {
    After(delay, [this] { trail->Play(); });
    FlyToCollect(
        Owner(), targetPosition,
        [this] {
            trail->Stop();
            PlayParticles(impact->Owner());
            Complete(kTrailFadeSeconds);
        },
        delay);
}

void RewardItemController::ShrinkAway() {
    SetAsCollectedMode();
    TweenScale(Owner(), 0, kShrinkSeconds).OnComplete([this] { Complete(0); });
}

void RewardItemController::Complete(float secondsToLinger) {
    spriteRenderer->Owner()->SetActive(false);
    After(secondsToLinger, [this] { Owner()->Destroy(); });
    Invoke(std::exchange(CompleteAction, nullptr));
}

const RewardItemTable& RewardItemTable::Instance() {
    return Asset<RewardItemTable>();
}

RewardItemController* RewardItemTable::Get(RewardType key) const {
    SceneObject* parent = PopupSystem::Instance().effectsTransform;
    const auto row = data.find(key);
    auto* item = row == data.end() ? nullptr : Instantiate<RewardItemController>(row->second, parent);
    if (!item) {
        LogError("{} has no item for {}", kResource, EnumName(key));
        item = Instantiate<RewardItemController>(kPlainItem, parent);
    }

    item->type = key;
    item->SetSprite(RewardSpriteTable::Instance().Get(key));
    return item;
}

} // namespace plum
