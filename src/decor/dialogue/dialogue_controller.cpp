#include "decor/dialogue/dialogue_controller.h"

#include "ads/advertisement_manager.h"
#include "core/events.h"
#include "core/scenes/scene_loader.h"
#include "decor/dialogue/dialogue_view.h"

namespace plum {

REGISTER_COMPONENT(DialogueController);

void DialogueController::Initialize() {
    view->OnDialogueCloseAction = [this] { ShowNextDialogue(); };
    view->OnSkipAction = [this] { DialogueFinish(); };
}

void DialogueController::ShowDialogues(const std::vector<Dialogue>& lines, float delayTime,
                                       const Rect& subject) {
    Ads().HideBannerAd(view->Owner());
    firstLine.Stop();
    running = true;
    if (lines.empty()) {
        DialogueFinish();
        return;
    }

    currentDialogueList = lines;
    currentDialogueIndex = 0;
    view->AwaitFirstLine();
    view->KeepClearOf(subject);
    StartEvent.Raise();
    UITransitionEvents().NotifyEvent(UITransitionEventId::ShowDialog);
    firstLine = After(delayTime, [this] { ShowNextDialogue(); });
}

void DialogueController::CombineCurrentWithDialogs(const std::vector<Dialogue>& lines) {
    currentDialogueList.insert(currentDialogueList.end(), lines.begin(), lines.end());
}

bool DialogueController::IsShowingDialogue() const {
    return view->IsActiveAndEnabled();
}

void DialogueController::ShowNextDialogue() {
    if (currentDialogueIndex >= currentDialogueList.size()) {
        DialogueFinish();
        return;
    }

    const Dialogue& line = currentDialogueList[currentDialogueIndex++];
    view->ShowDialogue(line, currentDialogueIndex == 1);
    Ads().HideBannerAd(view->Owner());
}

void DialogueController::DialogueFinish() {
    if (!std::exchange(running, false)) {
        return;
    }

    view->Finish();
    UITransitionEvents().NotifyEvent(UITransitionEventId::HideDialog);
    Ads().ShowBannerAd(LoadSceneUtility::CurrentSceneName());
    FinishEvent.Raise();
}

} // namespace plum
