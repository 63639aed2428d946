#include "shop/rewards/reward_destination.h"

#include "engine/graphics/camera.h"
#include "shop/rewards/rewards.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(RewardDestination);

namespace {

/// Targets in canvas pixels for a screen that lacks the widget. The counters are measured from the middle of
/// the top edge, all else from that of the lower one.
constexpr Vec2 kLivesInset{-460, -86};
constexpr Vec2 kCoinsInset{-106, -86};
constexpr Vec2 kGemsInset{248, -86};
constexpr Vec2 kOthersInset{0, 290};

Vec2 UsualPlace(RewardType kind, const Rect& view) {
    const Vec2 top(view.Center().x, view.max.y);
    switch (kind) {
    case RewardType::CurrencyStamina: return top + kLivesInset / kPopupPixelsPerUnit;
    case RewardType::CurrencyCoin: return top + kCoinsInset / kPopupPixelsPerUnit;
    case RewardType::CurrencyGem: return top + kGemsInset / kPopupPixelsPerUnit;
    default: return Vec2(view.Center().x, view.min.y) + kOthersInset / kPopupPixelsPerUnit;
    }
}

} // namespace

Vec3 RewardDestination::Of(RewardType kind) {
    if (kind == RewardType::CurrencyStaminaInf) {
        kind = RewardType::CurrencyStamina;
    }

    const RewardDestination* widget = Find(kind);
    if (!widget && !IsCurrencyReward(kind)) {
        widget = Find(std::nullopt);
    }

    const PopupSystem& popups = PopupSystem::Instance();
    const Camera& camera = *popups.popupCamera;
    const Vec2 place =
        widget ? camera.ScreenToWorld(*widget->shownPlace) : UsualPlace(kind, camera.WorldView());
    return {place, popups.effectsTransform->WorldPosition().z};
}

const RewardDestination* RewardDestination::Find(std::optional<RewardType> kind) {
    // A widget that is visible now is preferred to one that was visible earlier.
    const RewardDestination* best = nullptr;
    for (const SceneObject* root : RootObjects()) {
        for (const RewardDestination* widget : root->GetComponentsInChildren<RewardDestination>()) {
            if (widget->type == kind && widget->shownPlace && (!best || widget->IsInView())) {
                best = widget;
            }
        }
    }
    return best;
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
    // Its first place counts too, because a popup that greets the player slides it away at once.
    const bool atRest = std::exchange(lastPlace, place).value_or(place) == place;
    if (atRest && Viewport().Contains(place)) {
        shownPlace = place;
    }
}

} // namespace plum
