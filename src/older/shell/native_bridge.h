#pragma once

#include "engine/scene/binding.h"

#include <string>

namespace plum {

/// The bridge to a native plug-in that is no longer there: the static calls answer without it.
class Native_Brige : public Component {
public:
    static bool isOnline() { return false; }

    static std::string GetLanguage() { return "en"; }

    static std::string GetCountry_ISO_3166_1() { return "US"; }

    static int GetVersionCode() { return 1; }

    static std::string GetPhoneNumber() { return ""; }

    static std::string GetVersionName();
    static std::string GetUUID();
    static void SetUUID(const std::string& uuid);
    static void Application_Quit();
    /// Opens the store's page of the maker's other games.
    static void CallMoreGame();

    static void SaveImageFile(const std::string& /*bytes*/) {}

    static void ShareFuntion() {}

    static void RegisterPushMessaging() {}

    // What the native side calls by name, each with one text.

    void onResume(std::string text);
    void GamePlaychk(std::string text);
    void AlarmSetting(std::string text);
    void releaseAlarm(std::string text);
    void PluginLog(std::string text);

    void CancelMoreGame(std::string /*text*/) {}

    HANDLERS(onResume, GamePlaychk, AlarmSetting, releaseAlarm, PluginLog, CancelMoreGame);
};

} // namespace plum
