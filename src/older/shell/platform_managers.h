#pragma once

// One thin manager for each outside service of the older shell. Their kits are gone; only the two
// game-service managers still reach something, the platform's `GameServices`.

#include "core/singleton.h"
#include "engine/graphics/sprite.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace plum {

class SocialLoginManager : public OptionalSingleton<SocialLoginManager> {
public:
    static bool isLoggedIn() { return false; }

    void InitCallback();
    /// Time stands still while the game is hidden.
    void OnHideGame(bool isGameShown);
    /// Only lists the permissions that it would ask for; `done` is never called.
    void Login(std::function<void(bool succeeded, const std::string& text)> done = {});

    void Logout() {}

    void ShareLink() {}

    std::vector<std::string> permissions;
};

class SocialAdsManager : public Component {};

class PushMessagingManager : public Component {};

class IosGameServiceManager : public OptionalSingleton<IosGameServiceManager> {
public:
    bool isLogin() const;
    void Login();
    /// A failure counts as success if the player is signed in all the same.
    void LoginCallback(bool success);

    void Logout() {}

    void ShowAchievementsUI();
    void ShowLeaderboardUI();
    void ReportProgress(const std::string& id, float value);
    void ReportScore(const std::string& id, int64_t value);
    /// Only brings up the loading overlay, and leaves it there.
    void OpenSavedGame(int type, bool loading);

    bool m_SaveGameChk = false;

    HANDLERS(Login, ShowAchievementsUI, ShowLeaderboardUI);
};

class AndroidGameServiceManager : public OptionalSingleton<AndroidGameServiceManager> {
public:
    void Initialize() { bLogin = false; }

    void Login();
    void LoginCallback(bool success, const std::string& error);
    /// The platform's own sign-in goes on.
    void Logout();

    // Nothing while nobody is signed in.

    std::optional<std::string> GetPlayerId() const;
    std::optional<std::string> GetPlayerName() const;
    Sprite GetPlayerImage() const;

    void loadLeaderboards() {}

    void ShowAchievementsUI() {}

    void ShowLeaderboardUI() {}

    void ShowLeaderBoardUI_One(const std::string& /*id*/) {}

    void OpenSavedGame(const std::string& /*filename*/, int /*type*/, bool /*login*/, bool /*loading*/) {}

    void ReportProgress(const std::string& /*id*/, float /*value*/) {}

    void IncrementAchievement(const std::string& /*id*/, int /*step*/) {}

    void ReportScore(const std::string& /*id*/, int64_t /*value*/) {}

    void getHighScoreFromLeaderboard() {}

    bool bLogin = false;
    bool m_SaveGameChk = false;

    HANDLERS(Login, Logout);
};

class MarketingKitManager : public OptionalSingleton<MarketingKitManager> {
public:
    void FirstRunEvent(const std::string& /*name*/) {}

    void RetentionEvent(const std::string& /*name*/) {}

    void PurchaseEvent(const std::string& /*orderId*/, const std::string& /*productId*/,
                       const std::string& /*productName*/, double /*price*/) {}

    void SetNotificationIcon(int /*icon*/) {}

    void ShowPopup() {}

    void OnPopupListResponse() {}

    void mOnRequestPopupResource(bool success);
    void mOnReceiveDeferredLink(const std::string& link);
};

} // namespace plum
