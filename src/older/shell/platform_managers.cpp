/*
 * Connects the older managers for sign-in, achievements, scores and saved games to the game
 * services. On both phone platforms, Login asks the service only when no player is signed in, and
 * the outcome arrives later in LoginCallback. A success is recorded in the game data and in the
 * secure preferences. The remaining managers mostly log what they are told.
 */
#include "older/shell/platform_managers.h"

#include "core/save/secure_prefs.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "match3/engine/root/game_manager.h"
#include "older/shell/loading_overlay.h"
#include "older/shell/platform_services.h"
#include "older/shell/popup_manager.h"

namespace plum {

REGISTER_COMPONENT(SocialLoginManager);
REGISTER_COMPONENT(SocialAdsManager);
REGISTER_COMPONENT(PushMessagingManager);
REGISTER_COMPONENT(IosGameServiceManager);
REGISTER_COMPONENT(AndroidGameServiceManager);
REGISTER_COMPONENT(MarketingKitManager);

namespace {

/// The values of `Popup_Manager::popup_index` under which a saved game opens without the overlay.
constexpr std::array kPopupsWithoutOverlay{2, 35, 7};

// Records a sign-in twice: in the running game's data, if there is a game manager, and in the
// preferences, which are written either way.
void RememberSignIn() {
    // In English: "Signed in!"
    LogInfo("로그인!");
    if (GameManager* root = GameManager::Instance()) {
        root->m_GameData.LoginChk = true;
    }
    SecurityPlayerPrefs::SetBool("Login", true);
}

} // namespace

void SocialLoginManager::InitCallback() {
    LogInfo("The social kit has failed to initialise");
}

void SocialLoginManager::OnHideGame(bool isGameShown) {
    // A time scale of 0 halts the game clock while the game is hidden, and 1 lets it run at normal
    // speed again.
    GameClock().timeScale = isGameShown ? 1 : 0;
}

// Only fills in the permissions. The callback has no name and is never called, so a caller must
// not wait for it.
void SocialLoginManager::Login(std::function<void(bool, const std::string&)>) {
    permissions = {"basic profile", "e-mail address", "friend list"};
}

// Asks the service each time instead of keeping a flag, as the Android manager does with bLogin.
bool IosGameServiceManager::isLogin() const {
    return TheGameServices().SignedInPlayer().has_value();
}

void IosGameServiceManager::Login() {
    // A player who is already signed in causes no callback, so nothing is recorded again and no
    // achievements open.
    if (!isLogin()) {
        TheGameServices().SignIn(
            WhileAlive(this, [this](bool success, const std::string&) { LoginCallback(success); }));
    }
}

void IosGameServiceManager::LoginCallback(bool success) {
    // A reported failure counts only if the service has no player either; otherwise it is handled
    // as a success.
    if (!success && !isLogin()) {
        // In English: "Sign-in failed!"
        LogInfo("로그인 실패!!!!");
        return;
    }

    RememberSignIn();
    // The flag means that achievements were waiting for the sign-in, so they open now. It is read
    // here but not cleared.
    if (const GameManager* root = GameManager::Instance(); root && root->m_Achivementloginchk) {
        ShowAchievementsUI();
    }
}

void IosGameServiceManager::ShowAchievementsUI() {
    TheGameServices().ShowAchievements();
}

void IosGameServiceManager::ShowLeaderboardUI() {
    TheGameServices().ShowLeaderboards();
}

void IosGameServiceManager::ReportProgress(const std::string& id, float value) {
    TheGameServices().ReportProgress(
        id, value, [](bool success) { LogInfo("AchieveProgress {}", success ? "Success" : "Fail"); });
}

void IosGameServiceManager::ReportScore(const std::string& id, int64_t value) {
    // The id is captured by copy, because the answer may come after the caller's string is gone.
    TheGameServices().ReportScore(
        id, value, [id](bool success) { LogInfo("ReportScore {} : {}", success ? "Success" : "Fail", id); });
}

// Ignores both arguments and only raises the overlay, which this method does not lower again. With
// popup_index 35 nothing is shown; with 5 the icon appears, provided an overlay exists.
void IosGameServiceManager::OpenSavedGame(int, bool) {
    const bool wantsOverlay = !Contains(kPopupsWithoutOverlay, Popup_Manager::Instance().popup_index);
    if (Older::Loading* overlay = Older::Loading::Instance(); overlay && wantsOverlay) {
        overlay->SetShow(true, LoadingType::Icon);
    }
}

void AndroidGameServiceManager::Login() {
    if (!TheGameServices().SignedInPlayer()) {
        TheGameServices().SignIn(WhileAlive(
            this, [this](bool success, const std::string& error) { LoginCallback(success, error); }));
    }
}

// Here the reported result alone decides, without asking the service again.
void AndroidGameServiceManager::LoginCallback(bool success, const std::string& error) {
    bLogin = success;
    if (success) {
        RememberSignIn();
    } else {
        // In English: "Sign-in failed!"
        LogInfo("로그인 실패!!!! : {}", error);
    }

    // Both outcomes drop the pending requests for achievements, leaderboard and saved game, so a
    // failed attempt leaves none to act on later.
    if (GameManager* root = GameManager::Instance()) {
        root->m_Achivementloginchk = false;
        root->m_LeadBoardloginchk = false;
    }
    m_SaveGameChk = false;
}

void AndroidGameServiceManager::Logout() {
    if (TheGameServices().SignedInPlayer()) {
        // In English: "Signed out!"
        LogInfo("로그 아웃!!!");
        bLogin = false;
    }
}

// Holds no value while nobody is signed in, which keeps that case apart from an empty id.
std::optional<std::string> AndroidGameServiceManager::GetPlayerId() const {
    const std::optional<LocalPlayer> player = TheGameServices().SignedInPlayer();
    return player ? std::optional(player->id) : std::nullopt;
}

std::optional<std::string> AndroidGameServiceManager::GetPlayerName() const {
    const std::optional<LocalPlayer> player = TheGameServices().SignedInPlayer();
    return player ? std::optional(player->userName) : std::nullopt;
}

Sprite AndroidGameServiceManager::GetPlayerImage() const {
    // Without a player, a default LocalPlayer supplies the image, so callers need no separate
    // check.
    return TheGameServices().SignedInPlayer().value_or(LocalPlayer()).image;
}

void MarketingKitManager::mOnRequestPopupResource(bool success) {
    LogInfo("mOnRequestPopupResource :::::::::::: {}", success ? "True" : "False");
}

void MarketingKitManager::mOnReceiveDeferredLink(const std::string& link) {
    LogInfo("mOnReceiveDeferredLink deeplink: {}", link);
}

} // namespace plum
