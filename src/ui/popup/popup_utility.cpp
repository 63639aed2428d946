#include "ui/popup/popup_utility.h"

#include "ui/popup/lite_popups.h"
#include "ui/popup/popup_system.h"

namespace plum::PopupUtility {

bool IsAvailable() {
    return PopupSystem::IsInstanceExisting();
}

void OpenPopupLiteMessage(std::string text) {
    if (PopupLiteMessage* toast = GetPopupLiteMessage()) {
        toast->SetText(std::move(text));
    }
}

void ForceClosePopupLiteMessage() {
    if (PopupLiteMessage* toast = GetPopupLiteMessage()) {
        toast->ForceClose();
    }
}

PopupLiteMessage* GetPopupLiteMessage() {
    return IsAvailable() ? PopupSystem::Instance().addOnTransform->GetComponentInChildren<PopupLiteMessage>()
                         : nullptr;
}

void ShowPopupNoConnection() {
    PopupSystem::Instance().ShowPopup(PopupType::PopupNoConnection, CurrentPopupBehaviour::HideTemporary,
                                      true);
}

} // namespace plum::PopupUtility
