#pragma once

#include "engine/scene/binding.h"
#include "ui/popup/popup_type.h"

#include <functional>

namespace plum {

class DirectUIView;
class InputBlocker;
class PopupReward;

/// What greets the player on the home screen: first the tickets and items gathered in levels, then one popup
/// a run. News runs the chain again when it has closed; an offer ends it.
class HomePopupChain : public Component {
public:
    void Begin();
    /// One run. With `showRandomPopup`, chance may pick a popup when no rule does.
    void HandleStartPopups(bool showRandomPopup);

private:
    Routine HandleItemCollected();
    void ShowCollectedItems(int tickets, int items);

    Routine WatchForLateOrders();
    /// Delivers paid orders until one has goods to show, and returns its reward screen; else null.
    PopupReward* ShowWaitingOrder();

    // In the order of their turns. Each says whether it has ended the run.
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
