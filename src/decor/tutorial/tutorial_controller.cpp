#include "decor/tutorial/tutorial_controller.h"

#include "core/sound/audio.h"
#include "decor/panels/price_panel.h"
#include "decor/panels/room_pages.h"
#include "engine/input/event_trigger.h"
#include "engine/ui/button.h"
#include "ui/tutorial/tutorial_queue.h"
#include "ui/widgets/touch_relays.h"

namespace plum {

REGISTER_COMPONENT(Decor::TutorialController);

namespace Decor {

namespace {

/// Time for the previous step's animations to end.
constexpr float kStepDelay = 0.5f;

} // namespace

PressButtonTask& TutorialController::QueuePress(const std::string& step,
                                                std::function<SceneObject*()> target) {
    auto& task = TutorialManager::Queue<PressButtonTask>();
    task.triggerButton = view->triggerButton;
    task.startTime = kStepDelay;
    task.OnStart = [this, step, target] { view->Show(target(), steps.at(step)); };
    return task;
}

PressButtonTask& TutorialController::QueueClick(const std::string& step, std::function<Button*()> button,
                                                bool last) {
    PressButtonTask& task = QueuePress(step, [button] { return button()->Owner(); });
    task.Predicate = [button] { return button() && button()->IsActiveAndEnabled(); };
    task.OnTrigger = [this, button, last] {
        button()->Click();
        view->Hide(!last);
    };
    return task;
}

void TutorialController::ScheduleFirstTime_EnterLivingRoom(IconTouchHandler* targetIcon) {
    PressButtonTask& icon = QueuePress("icon", [targetIcon] { return targetIcon->Owner(); });
    icon.Predicate = [this] { return dialogFinishCount == 1; };
    icon.OnPredicateTrue = [this] { view->SetInvisibleActive(); };
    icon.OnTrigger = [this, targetIcon] {
        Invoke(targetIcon->OnPointerClickAction);
        view->Hide(true);
    };

    PressButtonTask& buy = QueuePress("buy", [this] { return selectItemInfo->Owner(); });
    buy.Predicate = [this] { return selectItemInfo->IsActiveAndEnabled(); };
    buy.OnTrigger = [this] {
        selectItemInfo->OnPointerClick();
        view->Hide(true);
    };

    QueueClick("variant", [this] { return variantButton; }).OnTrigger = [this] { variantButton->Click(); };
    QueueClick("apply", [this] { return applyButton; }, true).startTime = 0;
}

void TutorialController::OnDialogFinish() {
    if (++dialogFinishCount == 2) {
        ScheduleFirstLevel();
    }
}

void TutorialController::ScheduleFirstLevel() {
    auto& coins = TutorialManager::Queue<TouchTask>();
    coins.touchedPanel = view->blockingPanel;
    coins.startTime = 0.35f;
    coins.OnPredicateTrue = [this] { view->SetInvisibleActive(); };
    coins.OnStart = [this] {
        view->Show(coinCounter, steps.at("coins"));
        // Any tap ends this step, also one on the coins under the trigger.
        view->triggerButton->SetEnabled(false);
    };
    coins.OnTrigger = [] { AudioManager::Play_SFX(AudioClipId::ButtonClick); };

    QueueClick("play", [this] { return playButton; }, true).startTime = 0.2f;
}

void TutorialController::ScheduleFirstTime_CompleteLivingRoom() {
    QueueClick("rooms", [this] { return enterRoomPageButton; }).OnPredicateTrue = [this] {
        view->SetInvisibleActive();
    };
    QueueClick("nextRoom", [this] {
        const RoomPageElement* page = roomScrollPageView->GetRoomPageElement(1);
        return page ? page->button.Get() : nullptr;
    });
    QueueClick("enter", [this] { return roomScrollPageView->enterButton; }, true);
}

void TutorialController::SkipTutorial() {
    TutorialManager::Instance().ClearTask();
    view->Hide(false);
}

// The queue survives the scene, so this scene's tasks must be removed.
void TutorialController::OnDestroy() {
    if (TutorialManager* queue = TutorialManager::Existing()) {
        queue->ClearTask();
    }
}

} // namespace Decor

} // namespace plum
