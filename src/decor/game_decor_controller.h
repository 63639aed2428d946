#pragma once

#include "decor/dialogue/dialogue.h"

#include <vector>

namespace plum {

class CameraSetup;
class DesignController;
class DesignItemView;
class DialogueController;
class GameUITransitionDirector;
class HomePopupChain;
class InputBlocker;
class PopupBase;
class PostDecorCompleteEffect;
struct RoomData;

namespace Decor {
class TutorialController;
}

/// The root of the home screen. It loads the current room, connects the scene's components, starts the
/// dialogues on the first visit and after purchases, and runs the ending of a finished room.
class GameDecorController : public Component {
public:
    /// The Play button: opens the level-start popup, or the lives shop if no life is left.
    void ShowPopupMatch3Preparing();
    /// Takes the picture of the room for `DecorBlurImageManager`; outside the home screen it does nothing.
    static void PrepareBgTexture();
    /// For developers: loads a test scene that is not part of the game.
    static void Shownewscene();

private:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    // Setting up
    SceneObject* LoadCurrentRoom();
    SceneObject* LoadRoom(int roomId);
    void TakeItems(const SceneObject& room);
    void ConnectParts();
    bool IsFirstVisit() const;
    void BeginFirstVisit();

    // Popups
    void OnBackKey();
    void OnPopupShow(PopupBase* popup);
    void OnPopupClear();
    void OfferToPlay();

    // After a purchase
    void OnItemUnlocked(DesignItemView* item);
    void CheckCanUnlockNextRoom();
    bool ShowUnlockItemDialogs(const DesignItemView& item);
    bool ShowRandomUnlockDialogs(const DesignItemView& item);
    void FinishRoom(bool speaking);
    void PlayPostDecorCompleteEffect();
    void OnShowEnded();
    void OpenRoomReward(std::function<void()> afterwards);

    Ref<CameraSetup> cameraSetup;
    Ref<DesignController> designController;
    Ref<Decor::TutorialController> tutorialController;
    Ref<DialogueController> dialogueController;
    Ref<PostDecorCompleteEffect> postDecorCompleteEffect;
    Ref<GameUITransitionDirector> uiTransitionDirector;
    Ref<HomePopupChain> popupChain;
    Ref<InputBlocker> blockUI;
    DialogueData randomUnlockDialogs;

    FIELDS(GameDecorController, cameraSetup, designController, tutorialController, dialogueController,
           postDecorCompleteEffect, uiTransitionDirector, popupChain, blockUI, randomUnlockDialogs);
    HANDLERS(ShowPopupMatch3Preparing);

    /// Null when not even the first room could be loaded.
    RoomData* roomData = nullptr;
    std::vector<Ref<DesignItemView>> items;
    /// Purchases without a dialogue before the next random line.
    int randomUnlockDialogsCount = 0;
};

} // namespace plum
