#include "events/track/prize_button.h"

#include "engine/effects/particle_system.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"

namespace plum {

REGISTER_COMPONENT(PrizeButton);
REGISTER_COMPONENT(LevelIndicator);

namespace {

constexpr float kClaimedAlpha = 0.55f;
constexpr float kUnlockSeconds = 0.6f;

} // namespace

void PrizeButton::Init(Reward reward, std::string description, std::function<void()> onPressed) {
    icon->sprite = RewardSpriteTable::Instance().Get(reward.type);
    des->SetText(std::move(description));
    button->clicked.Add(this, std::move(onPressed));
}

void PrizeButton::SetState(PrizeState newState, bool celebrate) {
    const bool isReady = newState == PrizeState::Ready;
    if (celebrate && isReady && state == PrizeState::Locked) {
        ThrowOffLock();
    }
    state = newState;

    const Look* shown = isReady ? &ready : state == PrizeState::Locked ? &locked : &claimed;
    for (const Look* look : {&locked, &ready, &claimed}) {
        look->mark->SetActive(look == shown);
    }
    card->sprite = shown->card;
    icon->color.a = state == PrizeState::Claimed ? kClaimedAlpha : 1;
    light->SetActive(isReady);
    button->SetInteractable(isReady);
}

void PrizeButton::ThrowOffLock() {
    SceneObject* lock = fallingLock->Owner();
    lock->SetActive(true);
    TweenScale(lock, 1.8f, kUnlockSeconds).From(1.0f).SetEase(Ease::OutQuad);
    TweenRotate(lock, -35, kUnlockSeconds).From(0.0f).SetEase(Ease::InBack);
    TweenAlpha(fallingLock, 0, kUnlockSeconds).From(1.0f).SetEase(Ease::InQuad).OnComplete([lock] {
        lock->SetActive(false);
    });

    TweenPunchScale(Owner(), Vec2(0.07f), kUnlockSeconds);
    cheer->Play();
}

void LevelIndicator::SetNumber(int number) {
    level->SetNumber(number);
}

void LevelIndicator::SetReached(bool reached, bool celebrate) {
    if (celebrate && reached && icon->sprite != unlockedLevelBoard) {
        TweenPunchScale(Owner(), Vec2(0.4f), kUnlockSeconds);
    }
    icon->sprite = reached ? unlockedLevelBoard : lockedLevelBoard;
}

} // namespace plum
