#include "match3/scene/booster_button.h"

#include "engine/graphics/label.h"
#include "engine/ui/button.h"

namespace plum {

REGISTER_COMPONENT(BoosterButton);

void BoosterButton::SetLocked(bool locked) {
    button->SetInteractable(!locked);
    lockCover->SetActive(locked);
}

bool BoosterButton::IsLocked() const {
    return lockCover->IsActiveSelf();
}

void BoosterButton::ShowCount(int number, bool inStock) {
    plus->SetActive(!IsLocked() && !inStock);
    badge->SetActive(!IsLocked() && inStock);
    count->SetNumber(number);
    if (badge->IsActive()) {
        KillTweens(badge);
        Sequence(badge).Append(TweenScale(badge, 1.5f, 0.2f)).Append(TweenScale(badge, 1, 0.1f));
    }
}

void BoosterButton::ShowUnlockEffect(bool on) {
    unlockEffect->SetActive(on);
}

void BoosterButton::ShowSelected(bool on) {
    selectedEffect->SetActive(on);
    KillTweens(Owner());
    TweenScale(Owner(), on ? 1.12f : 1, 0.25f).SetEase(Ease::OutBack);
}

} // namespace plum
