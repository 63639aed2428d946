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

/// The root of the home screen. It loads the current room and ties the scene's parts together, and tells the
/// room's story: what is said on the first visit and after a purchase, and what happens when all is done.
class GameDecorController : public Component {
public:
    /// What Play does: the level's start popup, or the lives shop for a player who has none.
    void ShowPopupMatch3Preparing();
    /// Takes the picture of the room for `DecorBlurImageManager`; outside the home screen it does nothing.
    static void PrepareBgTexture();
    /// For a developer's button: goes straight to a scratch scene, which the game does not ship.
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
    /// Purchases that pass in silence before the next random line.
    int randomUnlockDialogsCount = 0;
};

} // namespace plum
