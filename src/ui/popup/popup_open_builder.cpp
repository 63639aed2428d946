#include "ui/popup/popup_open_builder.h"

#include "ui/popup/popup_system.h"

namespace plum {

PopupOpenBuilder::PopupOpenBuilder(PopupSystem& popupSystem)
    : backBlockerEvent(WhileAlive(&popupSystem, [&popupSystem] { popupSystem.ClosePopup(); })) {}

PopupOpenBuilder& PopupOpenBuilder::SetType(PopupType popupType) {
    type = popupType;
    return *this;
}

PopupOpenBuilder& PopupOpenBuilder::SetCurrentPopupBehaviour(CurrentPopupBehaviour behaviour) {
    currentPopupBehaviour = behaviour;
    return *this;
}

PopupOpenBuilder& PopupOpenBuilder::SetBackgroundEffectEnabled(bool enabled) {
    backgroundEffectEnabled = enabled;
    return *this;
}

PopupOpenBuilder& PopupOpenBuilder::SetBackBlockerEvent(std::function<void()> action) {
    backBlockerEvent = std::move(action);
    return *this;
}

PopupOpenBuilder& PopupOpenBuilder::SetDelayTime(float seconds) {
    delayTime = seconds;
    return *this;
}

PopupOpenBuilder& PopupOpenBuilder::SetCancelable(bool canCancel) {
    cancelable = canCancel;
    return *this;
}

PopupBase* PopupOpenBuilder::Open() const {
    return PopupSystem::Instance().Open(*this);
}

} // namespace plum
