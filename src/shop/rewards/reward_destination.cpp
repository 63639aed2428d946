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
constexpr Vec2 kPlayInset{0, 290};

/// From a screen's side to the middle of its buttons, as a share of the screen's width.
constexpr float kSideInset = 0.07f;

Vec2 UsualPlace(RewardType kind, const Rect& view) {
    const Vec2 top(view.Center().x, view.max.y);
    switch (kind) {
    case RewardType::CurrencyStamina: return top + kLivesInset / kPopupPixelsPerUnit;
    case RewardType::CurrencyCoin: return top + kCoinsInset / kPopupPixelsPerUnit;
    case RewardType::CurrencyGem: return top + kGemsInset / kPopupPixelsPerUnit;
    default: return Vec2(view.Center().x, view.min.y) + kPlayInset / kPopupPixelsPerUnit;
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
            if (widget->type == kind && widget->Place() && (!best || widget->IsInView())) {
                best = widget;
            }
        }
    }

    const PopupSystem& popups = PopupSystem::Instance();
    const Camera& camera = *popups.popupCamera;
    const Vec2 place = best ? camera.ScreenToWorld(*best->Place()) : UsualPlace(kind, camera.WorldView());
    return {place, popups.effectsTransform->WorldPosition().z};
}

bool RewardDestination::IsInView() const {
    return IsActiveAndEnabled() && shownPlace == lastPlace;
}

std::optional<Vec2> RewardDestination::Place() const {
    if (shownPlace || !IsActiveAndEnabled() || !lastPlace) {
        return shownPlace;
    }
    // A side button waits beyond its edge, at the height at which it will slide in.
    const Rect view = Viewport();
    if (lastPlace->y < view.min.y || lastPlace->y > view.max.y) {
        return {};
    }
    const float inset = kSideInset * view.Size().x;
    return Vec2(std::clamp(lastPlace->x, view.min.x + inset, view.max.x - inset), lastPlace->y);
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
