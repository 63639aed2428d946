// The popups that lead out of the game: quitting, rating it, and another game's page in the store.

#include "core/build_settings.h"
#include "core/records/player_data.h"
#include "core/util/service_utility.h"
#include "engine/game.h"
#include "ui/popup/popup_base.h"

namespace plum {

class PopupMoreGame : public StandardPopup {
protected:
    void Close(bool forceDestroying) override {
        Invoke(PreAnimateHideEvent);
        TerminateInternal(forceDestroying);
    }

    void TryNewGame() { ServiceUtility::OpenUrl(BuildSettings::Instance().promotedGameUrl); }

    HANDLERS_EXTENDING(StandardPopup, TryNewGame);
};

/// Opened by the back key on the home screen.
class PopupQuitGame : public PopupMoreGame {
    void QuitButtonPress() { Game::Current().RequestQuit(); }

    void ResumeButtonPress() { CloseInternal(); }

    HANDLERS_EXTENDING(PopupMoreGame, QuitButtonPress, ResumeButtonPress);
};

/// Comes back now and then, until the player has given five stars.
class PopupRating : public PopupBase {
    void Show() override { PlayStandardOpening(); }

    void Rate14Stars() { CloseInternal(); }

    void Rate5Stars() {
        const BuildSettings& build = BuildSettings::Instance();
        PlayerData::Current().appRated = true;
        ServiceUtility::OpenUrl(build.storePageUrl + build.applicationId);
        CloseInternal();
    }

    HANDLERS_EXTENDING(PopupBase, Rate14Stars, Rate5Stars);
};

REGISTER_COMPONENT(PopupMoreGame);
REGISTER_COMPONENT(PopupQuitGame);
REGISTER_COMPONENT(PopupRating);

} // namespace plum
