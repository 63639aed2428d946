#pragma once

#include "decor/tutorial/tutorial_view.h"

#include <functional>
#include <map>

namespace plum {

class IconTouchHandler;
class PopupBase;
class PressButtonTask;
class RoomScrollPageView;
class SelectedItemInfoUIView;

namespace Decor {

/// Queues the home screen's tutorials: the first purchase, the way to the first level, the way to the second
/// room, and the head-start boosters.
class TutorialController : public Component {
public:
    /// Begins when the first dialogue has finished.
    void ScheduleFirstTime_EnterLivingRoom(IconTouchHandler* targetIcon);
    /// After the second dialogue, the tutorial points to the coins and then to Play.
    void OnDialogFinish();
    void ScheduleFirstTime_CompleteLivingRoom();
    /// For the level-start popup, in whichever scene it opens. False unless the level unlocks a booster.
    static bool ScheduleHeadStartBooster(PopupBase* popup);
    void SkipTutorial();

private:
    void OnDestroy() override;

    /// Queues a step that points at a target with the guidance of that name, and waits for a press on it.
    PressButtonTask& QueuePress(const std::string& step, std::function<SceneObject*()> target);
    /// The same for a button: the step waits until it is shown, and clicks it.
    PressButtonTask& QueueClick(const std::string& step, std::function<Button*()> button, bool last = false);
    void ScheduleFirstLevel();

    Ref<TutorialView> view;
    Ref<SelectedItemInfoUIView> selectItemInfo;
    Ref<Button> variantButton;
    Ref<Button> applyButton;
    Ref<SceneObject> coinCounter;
    Ref<Button> playButton;
    Ref<Button> enterRoomPageButton;
    Ref<RoomScrollPageView> roomScrollPageView;
    std::map<std::string, TutorialGuidance> steps;

    FIELDS(TutorialController, view, selectItemInfo, variantButton, applyButton, coinCounter, playButton,
           enterRoomPageButton, roomScrollPageView, steps);

    int dialogFinishCount = 0;
};

} // namespace Decor

} // namespace plum
