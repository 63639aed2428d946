#pragma once

#include "decor/dialogue/dialogue.h"
#include "engine/base/event.h"

namespace plum {

class DialogueView;

/// Plays dialogue lines in order, and notifies the screen at the start and the end. The ad banner is hidden
/// meanwhile.
class DialogueController : public Component {
public:
    void Initialize();
    /// `subject` is the part of the room that the lines are about, and that must stay in view.
    void ShowDialogues(const std::vector<Dialogue>& lines, float delayTime, const Rect& subject = {});
    /// Adds to the lines that are being shown.
    void CombineCurrentWithDialogs(const std::vector<Dialogue>& lines);
    bool IsShowingDialogue() const;

    Event<> StartEvent;
    /// Raised once for each call of `ShowDialogues`.
    Event<> FinishEvent;

private:
    void ShowNextDialogue();
    void DialogueFinish();

    Ref<DialogueView> view;

    FIELDS(DialogueController, view);

    std::vector<Dialogue> currentDialogueList;
    /// How many have been shown.
    size_t currentDialogueIndex = 0;
    bool running = false;
    RoutineHandle firstLine;
};

} // namespace plum
