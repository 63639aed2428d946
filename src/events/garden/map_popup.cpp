#include "events/garden/map_popup.h"

#include "core/records/player_data.h"
#include "core/text/localization.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/label.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

namespace {

constexpr float kFadeSeconds = 0.2f;

} // namespace

User PlayerAsContestant() {
    return {Localize("you"), PlayerData::Current().userMainData.avId, {}};
}

void GardenMapPopup::Show() {
    if (hasEnded) {
        return;
    }

    Arrange();
    PlayStandardOpening([this] {
        canClose = false;
        if (Owner()->IsActive()) {
            StartRoutine(Play());
        }
    });
    TweenAlpha(canvasGroup, 1, kFadeSeconds).From(0.0f);
}

void GardenMapPopup::Close(bool forceDestroying) {
    StopAllRoutines();
    KillTweens(panel);
    Invoke(PreAnimateHideEvent);

    KillTweens(canvasGroup);
    TweenAlpha(canvasGroup, 0, kFadeSeconds).OnComplete([this, forceDestroying] {
        TerminateInternal(forceDestroying);
        Invoke(PostAnimateHideEvent);
    });
}

void GardenMapPopup::StartCountdown(std::function<double()> secondsLeft) {
    timeIsUp = secondsLeft() <= 0;
    countdown->Start(std::move(secondsLeft), [this] {
        timeIsUp = true;
        countdown->label->SetKey("garden_finished");
    });
}

PopupBase* GardenMapPopup::OpenEnding(PopupType ending, std::function<void()> onClosed) {
    hasEnded = true;
    countdown->Stop();
    countdown->label->SetKey("garden_finished");

    PopupBase* popup = OpenPopup(ending, CurrentPopupBehaviour::KeepShowing);
    if (!popup) {
        canClose = true;
        return nullptr;
    }

    // The result popup has its own title.
    TweenScale(panel, 0, kFadeSeconds).SetEase(Ease::InBack);
    popup->OnCloseEvent = WhileAlive(this, [this, popup, onClosed = std::move(onClosed)] {
        // The result popup may only be hidden for a while; then the map stays.
        if (popup->Owner()->IsDoomed()) {
            Invoke(onClosed);
            Dismiss();
        }
    });
    return popup;
}

} // namespace plum
