#include "shop/rewards/reward_destination.h"

#include "engine/graphics/camera.h"
#include "ui/popup_system.h"

namespace plum {

REGISTER_COMPONENT(RewardDestination);

namespace {

/// In canvas pixels: how far from the upper left corner the counters stand on the home screen, and how far
/// from the lower right one its play button does.
constexpr Vec2 kLivesInset{80, -86};
constexpr Vec2 kCoinsInset{434, -86};
constexpr Vec2 kGemsInset{788, -86};
constexpr Vec2 kPlayInset{-140, 290};

Vec2 UsualPlace(RewardType kind, const Rect& view) {
    const Vec2 upperLeft(view.min.x, view.max.y);
    switch (kind) {
    case RewardType::CurrencyStamina:
        return upperLeft + kLivesInset / kPopupPixelsPerUnit;
    case RewardType::CurrencyCoin:
        return upperLeft + kCoinsInset / kPopupPixelsPerUnit;
    case RewardType::CurrencyGem:
        return upperLeft + kGemsInset / kPopupPixelsPerUnit;
    default:
        return Vec2(view.max.x, view.min.y) + kPlayInset / kPopupPixelsPerUnit;
    }
}

} // namespace

Vec3 RewardDestination::Of(RewardType kind) {
    if (kind == RewardType::CurrencyStaminaInf) {
        kind = RewardType::CurrencyStamina;
    }

    const PopupSystem& popups = PopupSystem::Instance();
    const float depth = popups.effectsTransform->WorldPosition().z;
    for (const GameObject* root : RootObjects()) {
        for (const RewardDestination* widget : root->GetComponentsInChildren<RewardDestination>()) {
            if (widget->type == kind && widget->shownPlace) {
                return {popups.popupCamera->ScreenToWorld(*widget->shownPlace), depth};
            }
        }
    }
    return {UsualPlace(kind, popups.popupCamera->WorldView()), depth};
}

void RewardDestination::OnLateUpdate() {
    const Camera* camera = Camera::For(Owner());
    if (!camera) {
        return;
    }

    const Vec2 place = camera->WorldToScreen(Owner()->WorldPosition());
    if (place == std::exchange(lastPlace, place) && Viewport().Contains(place)) {
        shownPlace = place;
    }
}

} // namespace plum
