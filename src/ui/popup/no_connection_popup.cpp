/*
 * Polls for a connection while the popup is open, and dismisses it when one is found. Polling
 * starts only after the opening animation, and both the routine and the button handler end in
 * StopAndClose.
 */
#include "ui/popup/no_connection_popup.h"

#include "core/util/service_utility.h"
#include "engine/base/log.h"
#include "engine/base/per_game.h"
#include "services/device.h"

namespace plum {

REGISTER_COMPONENT(PopupNoConnection);

namespace {

constexpr float kCheckInterval = 0.5f;
constexpr auto kNetworkSettings = "android.settings.WIFI_SETTINGS";

} // namespace

void PopupNoConnection::Show() {
    PlayStandardOpening([this] { internetCheckRoutine = StartRoutine(CheckInternet()); });
}

void PopupNoConnection::StopAndClose() {
    internetCheckRoutine.Stop();
    canClose = cancelable = true;
    Dismiss();
}

// Leaves the popup open; the running check closes it once the connection is back.
void PopupNoConnection::BtnOk() {
    if (!Service<DeviceService>().OpenSystemSettings(kNetworkSettings)) {
        LogWarning("The network settings cannot be opened on this device");
    }
}

Routine PopupNoConnection::CheckInternet() {
    // Checks before the first wait, so a connection that has already returned closes the popup
    // without delay.
    while (!ServiceUtility::InternetAvailable()) {
        co_await Seconds(kCheckInterval);
    }
    StopAndClose();
}

} // namespace plum
