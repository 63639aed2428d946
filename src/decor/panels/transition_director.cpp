#include "decor/panels/transition_director.h"

#include "core/events.h"
#include "decor/home/home_hud.h"
#include "decor/panels/edit_room_view.h"
#include "decor/panels/price_panel.h"
#include "decor/panels/room_pages.h"
#include "decor/panels/variant_picker.h"

namespace plum {

REGISTER_COMPONENT(GameUITransitionDirector);

void GameUITransitionDirector::OnCreate() {
    variantSelectView->Owner()->SetActive(false);
    selectedItemInfoView->Owner()->SetActive(false);

    for (const UITransitionEventId event : EnumValues<UITransitionEventId>()) {
        UITransitionEvents().RegisterEvent(event, this, [this, event](const EventArg&) { Answer(event); });
    }
}

void GameUITransitionDirector::Answer(UITransitionEventId event) {
    using enum UITransitionEventId;
    const bool editing = editRoomView->IsActiveAndEnabled();

    switch (event) {
    case ItemInfoOpen:
        directView->Hide(false);
        selectedItemInfoView->Show();
        break;
    case ItemInfoClose:
        directView->Show();
        selectedItemInfoView->Hide(true);
        break;
    case ItemInfoUnlockConfirmed: selectedItemInfoView->Hide(false); break;
    case ItemInfoUnlockFailed: break;
    case ShowVariant:
        editing ? editRoomView->HideAllIconButtons() : HideHome(false);
        variantSelectView->Show();
        break;
    case ApplyOrExitVariant:
        editing ? editRoomView->ShowAllIconButtons() : ShowHome();
        variantSelectView->Hide(true);
        break;
    case ShowEdit:
        // First, because the edit mode checks which offer icons are visible.
        editRoomView->Show();
        HideHome(true);
        break;
    case HideEdit:
        editRoomView->Hide();
        ShowHome();
        break;
    case ShowRoomView:
        roomPageView->Owner()->SetActive(true);
        HideHome(true);
        break;
    case HideRoomView:
        roomPageView->Owner()->SetActive(false);
        ShowHome();
        break;
    case ShowDialog: HideHome(true); break;
    case HideDialog: ShowHome(); break;
    }
}

void GameUITransitionDirector::ShowHome() {
    directView->Show();
    Invoke(SetActiveIconsVisible, true);
}

void GameUITransitionDirector::HideHome(bool withCurrencyPanel) {
    directView->Hide(withCurrencyPanel);
    Invoke(SetActiveIconsVisible, false);
}

void GameUITransitionDirector::ForceCloseAllView(bool showHome) {
    showHome ? directView->Show() : directView->Hide(true);
    if (selectedItemInfoView->Owner()->IsActiveSelf()) {
        selectedItemInfoView->Hide(true);
    }
}

} // namespace plum
