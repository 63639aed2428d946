/*
 * Answers the static calls from the build settings, the device service and the running game, and
 * logs what the native side reports. Of those reports, only onResume leads to anything further.
 */
#include "older/shell/native_bridge.h"

#include "core/build_settings.h"
#include "core/save/secure_prefs.h"
#include "engine/game.h"
#include "older/shell/popup_manager.h"
#include "services/device.h"

namespace plum {

REGISTER_COMPONENT(Native_Brige);

std::string Native_Brige::GetVersionName() {
    return BuildSettings::Instance().version;
}

std::string Native_Brige::GetUUID() {
    return Service<DeviceService>().UniqueIdentifier();
}

// Stored in the secure preferences under "uuid". GetUUID asks the device and does not read this
// entry.
void Native_Brige::SetUUID(const std::string& uuid) {
    SecurityPlayerPrefs::SetString("uuid", uuid);
}

void Native_Brige::Application_Quit() {
    Game::Current().RequestQuit();
}

void Native_Brige::CallMoreGame() {
    Service<DeviceService>().OpenUrl(BuildSettings::Instance().moreGamesUrl);
}

// The text is ignored; the popup manager does its check for a return from pause.
void Native_Brige::onResume(std::string) {
    LogInfo("onResume : ");
    Popup_Manager::Instance().OnResumePauseChk();
}

void Native_Brige::GamePlaychk(std::string) {
    LogInfo("GamePlaychk:::::::::::::::::::::");
}

void Native_Brige::AlarmSetting(std::string) {
    LogInfo("AlarmSetting:::::::::::::::::::::");
}

void Native_Brige::releaseAlarm(std::string) {
    LogInfo("releaseAlarm:::::::::::::::::::::");
}

void Native_Brige::PluginLog(std::string text) {
    LogInfo("Plugin : {}", text);
}

} // namespace plum
