#include "tools/driver/script.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

/// `popup NAME` opens a popup by its type, with or without the leading "Popup", and waits for it.
void OpenPopupByName(ScriptCall& call) {
    std::optional<PopupType> type = ParseEnum<PopupType>(call.rest);
    if (!type) {
        type = ParseEnum<PopupType>(fmt::format("Popup{}", call.rest));
    }

    if (!type || !OpenPopup(*type)) {
        throw DriverError(fmt::format("there is no popup \"{}\"", call.rest));
    }
    call.driver.Wait(0.5f);
}

/// `close` closes all popups, whether they allow it or not.
void CloseEveryPopup(ScriptCall& call) {
    PopupSystem& popups = PopupSystem::Instance();
    while (popups.IsShowingPopup()) {
        popups.Dismiss(popups.TopPopup());
    }
    call.driver.Wait(1);
}

} // namespace

REGISTER_SCRIPT_COMMAND("popup", OpenPopupByName);
REGISTER_SCRIPT_COMMAND("close", CloseEveryPopup);

} // namespace plum
