// The older way into the game: a movie, a logo, and then the player's level.

#include "core/scenes/scene_loader.h"
#include "engine/game.h"
#include "engine/platform/window.h"
#include "engine/scene/binding.h"
#include "older/shell/platform_services.h"

namespace plum {

namespace Older {

/// Gives the screen the shape 9:16, shows the company's logo for a frame, and goes on to the level.
class Splash : public Component {
    void OnStart() override {
        const int width = static_cast<int>(Game::Current().ScreenSize().x);
        RequestWindowSize(Vec2(width, width * 16 / 9));

        partnerLogo->SetActive(false);
        companyLogo->SetActive(true);
        StartRoutine(LoadLevelNextFrame());
    }

    Routine LoadLevelNextFrame() {
        co_await NextFrame();
        LoadLevel();
    }

    /// Another way to go on, which the splash itself does not take.
    void IOSStart() { After(0.1f, &LoadLevel); }

    static void LoadLevel() {
        LoadSceneUtility::LoadSceneNew(LoadSceneUtility::Match3SceneName);
        GameScenes().Load(LoadSceneUtility::Match3SceneName);
    }

    Ref<SceneObject> partnerLogo;
    Ref<SceneObject> companyLogo;
    Ref<SceneObject> timer;

    FIELDS(Splash, partnerLogo, companyLogo, timer);
    HANDLERS(IOSStart);
};

} // namespace Older

/// Starts the opening movie, and goes on to the logo two real seconds later.
class LogoMovie : public Component {
    static constexpr double kMovieSeconds = 2;

    void OnStart() override {
        Starttime = GameClock().RealTime();
        TheMoviePlayer().PlayFullScreen("play.mp4", kWhite, /*showControls=*/false);
    }

    void OnUpdate() override {
        if (GameClock().RealTime() - Starttime > kMovieSeconds) {
            GameScenes().Load("logo");
        }
    }

    double Starttime = 0;
};

REGISTER_COMPONENT(Older::Splash);
REGISTER_COMPONENT(LogoMovie);

} // namespace plum
