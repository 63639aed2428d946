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
    using enum HomeCover;
    const bool editing = covers.contains(EditMode);

    switch (event) {
    case ItemInfoOpen:
        selectedItemInfoView->Show();
        Cover(PricePanel);
        break;
    case ItemInfoClose:
        selectedItemInfoView->Hide(true);
        Uncover(PricePanel);
        Uncover(Payment);
        break;
    case ItemInfoUnlockConfirmed:
        selectedItemInfoView->Hide(false);
        Cover(Payment);
        Uncover(PricePanel);
        break;
    case ItemInfoUnlockFailed: break;
    case ShowVariant:
        if (editing) {
            editRoomView->HideAllIconButtons();
        }
        variantSelectView->Show();
        Cover(Picker);
        Uncover(Payment);
        break;
    case ApplyOrExitVariant:
        if (editing) {
            editRoomView->ShowAllIconButtons();
        }
        variantSelectView->Hide();
        Uncover(Picker);
        break;
    case ShowEdit:
        // First, because the edit mode checks which offer icons are visible.
        editRoomView->Show();
        Cover(EditMode);
        break;
    case HideEdit:
        if (editing) {
            editRoomView->Hide();
            Uncover(EditMode);
        }
        break;
    case ShowRoomView:
        roomPageView->Owner()->SetActive(true);
        Cover(RoomPages);
        break;
    case HideRoomView:
        roomPageView->Owner()->SetActive(false);
        Uncover(RoomPages);
        break;
    case ShowDialog: Cover(Dialogue); break;
    case HideDialog: Uncover(Dialogue); break;
    }
}

void GameUITransitionDirector::Cover(HomeCover cover) {
    covers.insert(cover);
    if (cover == HomeCover::Popup && covers.erase(HomeCover::PricePanel) > 0) {
        selectedItemInfoView->Hide(true);
    }
    ArrangeHome();
}

void GameUITransitionDirector::Uncover(HomeCover cover) {
    if (covers.erase(cover) > 0) {
        ArrangeHome();
    }
}

void GameUITransitionDirector::ArrangeHome() {
    if (covers.empty()) {
        directView->Show();
    } else {
        directView->Hide(*covers.rbegin() > HomeCover::Picker);
    }

    const bool icons = covers.empty() || *covers.rbegin() <= HomeCover::Payment;
    if (std::exchange(showsIcons, icons) != icons) {
        Invoke(SetActiveIconsVisible, icons);
    }
}

} // namespace plum
