#pragma once

#include "engine/scene/binding.h"
#include "ui/popup/popup_type.h"

#include <functional>

namespace plum {

class DirectUIView;
class InputBlocker;
class PopupReward;

/// Opens the popups that greet the player at home: first the tickets and items collected in levels, then one
/// popup for each run of the chain. After a news popup closes the chain runs again; after an offer it stops.
class HomePopupChain : public Component {
public:
    void Begin();
    /// One run of the chain. With `showRandomPopup`, a random popup may open when no rule applies.
    void HandleStartPopups(bool showRandomPopup);

private:
    Routine HandleItemCollected();
    void ShowCollectedItems(int tickets, int items);

    Routine WatchForLateOrders();
    /// Delivers paid orders until one has goods to show, and returns its reward screen; else null.
    PopupReward* ShowWaitingOrder();

    // In order of priority. Each returns true if it has ended the run.
    bool ShowItemUnlocked();
    bool ShowWelcomeBack();
    bool ShowIntroduction();
    bool ShowGardenResult();
    bool ShowOffer();
    void ShowRandomPopup();

    /// Opens a popup after which the chain goes on.
    void OpenNews(PopupType type, float delay, std::function<void()> onClose = {});
    void RunAgain();
    Routine RunWhenClear();

    Ref<InputBlocker> blockUI;
    Ref<DirectUIView> directView;

    FIELDS(HomePopupChain, blockUI, directView);

    RoutineHandle nextRun;
};

} // namespace plum
