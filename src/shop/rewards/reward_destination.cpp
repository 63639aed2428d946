#include "shop/rewards/reward_destination.h"

#include "engine/graphics/camera.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(RewardDestination);

namespace {

/// Fallback targets in canvas pixels. The counters are measured from the middle of the top edge, the corner
/// near Play from the lower right.
constexpr Vec2 kLivesInset{-460, -86};
constexpr Vec2 kCoinsInset{-106, -86};
constexpr Vec2 kGemsInset{248, -86};
constexpr Vec2 kPlayInset{-140, 290};

Vec2 UsualPlace(RewardType kind, const Rect& view) {
    const Vec2 top(view.Center().x, view.max.y);
    switch (kind) {
    case RewardType::CurrencyStamina: return top + kLivesInset / kPopupPixelsPerUnit;
    case RewardType::CurrencyCoin: return top + kCoinsInset / kPopupPixelsPerUnit;
    case RewardType::CurrencyGem: return top + kGemsInset / kPopupPixelsPerUnit;
    default: return Vec2(view.max.x, view.min.y) + kPlayInset / kPopupPixelsPerUnit;
    }
}

} // namespace

Vec3 RewardDestination::Of(RewardType kind) {
    if (kind == RewardType::CurrencyStaminaInf) {
        kind = RewardType::CurrencyStamina;
    }

    // A widget that is visible now is preferred to one that was visible earlier.
    const RewardDestination* best = nullptr;
    for (const SceneObject* root : RootObjects()) {
        for (const RewardDestination* widget : root->GetComponentsInChildren<RewardDestination>()) {
            if (widget->type == kind && widget->shownPlace && (!best || widget->IsInView())) {
                best = widget;
            }
        }
    }

    const PopupSystem& popups = PopupSystem::Instance();
    const Camera& camera = *popups.popupCamera;
    const Vec2 place = best ? camera.ScreenToWorld(*best->shownPlace) : UsualPlace(kind, camera.WorldView());
    return {place, popups.effectsTransform->WorldPosition().z};
}

bool RewardDestination::IsInView() const {
    return IsActiveAndEnabled() && shownPlace == lastPlace;
}

void RewardDestination::OnLateUpdate() {
    const Camera* camera = Camera::For(Owner());
    if (!camera) {
        return;
    }

    const Vec2 place = camera->WorldToScreen(Owner()->WorldPosition());
    const bool atRest = std::exchange(lastPlace, place) == place;
    if (atRest && Viewport().Contains(place)) {
        shownPlace = place;
    }
}

} // namespace plum
