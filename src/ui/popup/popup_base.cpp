/*
 * Carries a popup from opening to its end. The standard opening locks closing until its tween
 * completes, and the standard closing ends in TerminateInternal, which takes the popup off the
 * screen, tells the popup system and raises the close event. Requests to close go through the
 * popup system, which decides and then calls Close. The delayed calls run as routines on the popup
 * itself.
 */
#include "ui/popup/popup_base.h"

#include "ads/advertisement_manager.h"
#include "core/util/execute_utility.h"
#include "engine/graphics/canvas_group.h"
#include "ui/popup/popup_animation.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(PopupBase);
REGISTER_COMPONENT(StandardPopup);

namespace {

constexpr float kOpeningScale = 0.25f;
constexpr float kOpeningSeconds = 0.25f;
constexpr float kClosingScale = 0.8f;
constexpr float kClosingSeconds = 0.1f;

// The condition is tested before the first wait, so the action may run at once. Both functions are
// taken by value because the coroutine outlives the call that started it.
Routine DoOnceFalse(std::function<bool()> condition, std::function<void()> action) {
    while (condition()) {
        co_await EndOfFrame();
    }
    Invoke(action);
}

} // namespace

void PopupBase::Show() {
    if (AdvertisementManager* ads = AdvertisementManager::Existing()) {
        ads->OnPopupShow();
    }
}

void PopupBase::Close(bool forceDestroying) {
    TerminateInternal(forceDestroying);
}

void PopupBase::CloseInternal() {
    PopupSystem::Instance().ClosePopup();
}

void PopupBase::Dismiss() {
    PopupSystem::Instance().Dismiss(this);
}

void PopupBase::TerminateInternal(bool forceDestroying) {
    // A popup that is already being destroyed is not terminated again, so its close event is not
    // raised a second time.
    if (Owner()->IsDoomed()) {
        return;
    }

    if (forceDestroying) {
        Owner()->Destroy();
    } else {
        Owner()->SetActive(false);
    }

    // The system is told before the event is raised, so a handler that opens another popup finds
    // it up to date.
    PopupSystem::Instance().OnPopupTerminate();
    Guarded("closing a popup", [this] { Invoke(OnCloseEvent); });
    if (AdvertisementManager* ads = AdvertisementManager::Existing()) {
        ads->OnPopupHide();
    }
}

void PopupBase::OnLoaded() {
    // The fades use the group without checking it, so one is added when the prefab has none.
    canvasGroup = Owner()->GetComponent<CanvasGroup>();
    if (!canvasGroup) {
        canvasGroup = Owner()->AddComponent<CanvasGroup>();
    }
    if (!panel) {
        panel = Owner();
    }
}

void PopupBase::PlayStandardOpening(std::function<void()> onOpened) {
    canClose = false;
    // A popup that was hidden by the standard closing still has an alpha of 0 when it is shown
    // again.
    canvasGroup->alpha = 1;

    PopupAnimationUtility::AnimateScale(panel, Ease::OutBack, kOpeningScale, 1, kOpeningSeconds)
        .OnComplete([this, onOpened = std::move(onOpened)] {
            // Set before the callback, so that the callback can take it back, as UIPopupMessage
            // does. If the tween is killed, neither happens.
            canClose = true;
            Invoke(onOpened);
        });
}

void PopupBase::PlayStandardClosing(bool forceDestroying, std::function<void()> beforeEnding) {
    PopupAnimationUtility::AnimateAlpha(canvasGroup, Ease::Linear, 1, 0, kClosingSeconds, 0, false);
    // The ending hangs on this tween and not on the fade, which takes equally long. Starting it
    // also kills an unfinished opening, whose completion would allow closing again.
    PopupAnimationUtility::AnimateScale(panel, Ease::OutQuart, 1, kClosingScale, kClosingSeconds)
        .OnComplete([this, forceDestroying, beforeEnding = std::move(beforeEnding)] {
            Guarded("closing a popup", [&] { Invoke(beforeEnding); });
            TerminateInternal(forceDestroying);
        });
}

void PopupBase::Accept(PopupValue value) const {
    Invoke(AcceptEvent, value);
}

void PopupBase::Deny(PopupValue value) const {
    Invoke(DenyEvent, value);
}

void PopupBase::DelayDo(std::function<void()> action) {
    DelayDo(EndOfFrame(), std::move(action));
}

void PopupBase::DelayDo(Wait wait, std::function<void()> action) {
    if (Owner()->IsActive()) {
        StartRoutine(ExecuteUtility::CallAfter(std::move(wait), std::move(action)));
    }
}

void PopupBase::LoopDelayDo(std::function<bool()> condition, std::function<void()> action) {
    if (Owner()->IsActive()) {
        StartRoutine(DoOnceFalse(std::move(condition), std::move(action)));
    }
}

void PopupBase::CancelClosing() {
    // Termination waits for the panel's tween to complete, so killing it keeps the popup alive.
    // Scale and alpha may have stopped halfway and are reset below.
    KillTweens(panel);
    KillTweens(canvasGroup);
    panel->SetScale(1);
    canvasGroup->alpha = 1;
    canvasGroup->interactable = true;
}

void StandardPopup::Show() {
    PlayStandardOpening();
}

void StandardPopup::Close(bool forceDestroying) {
    PlayStandardClosing(forceDestroying);
}

} // namespace plum
