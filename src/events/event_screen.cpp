#include "events/event_screen.h"

#include "engine/tween/tween.h"

namespace plum {

namespace {

constexpr float kPopSeconds = 0.25f;
constexpr float kPopStartScale = 0.3f;

} // namespace

void EventScreen::OnLoaded() {
    PopupBase::OnLoaded();
    closeButton->SetActive(false);
}

void EventScreen::OnLateUpdate() {
    const bool appears = canClose && !closeButton->IsActiveSelf();
    closeButton->SetActive(canClose);
    if (appears) {
        TweenScale(closeButton, 1, kPopSeconds).From(kPopStartScale).SetEase(Ease::OutBack);
    }
}

} // namespace plum
