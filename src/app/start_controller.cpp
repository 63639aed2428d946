#include "app/start_controller.h"

#include "app/read_ahead.h"
#include "app/startup.h"
#include "core/analytics/analytics.h"
#include "core/build_settings.h"
#include "core/events.h"
#include "core/hooks.h"
#include "core/platform/notifications.h"
#include "core/scenes/scene_loader.h"
#include "core/text/localization.h"
#include "core/util/service_utility.h"
#include "engine/graphics/label.h"
#include "engine/scene/scenes.h"
#include "engine/ui/slider.h"

#include <cmath>

namespace plum {

namespace {

constexpr float kBarStart = 0.1f;
constexpr float kBarStep = 1.0f / 110;
constexpr float kBarStepSeconds = 0.02f;
/// The loading bar and the loading scene both stop at this value until the other has reached it.
constexpr float kNearlyLoaded = 0.9f;
constexpr float kFullBarSeconds = 1;

constexpr float kPlayButtonScale = 1.1f;
constexpr float kSecondButtonScale = 0.9f;
constexpr float kButtonSeconds = 0.5f;

/// Without remote configuration, or on a weak device, the ad SDK never reports consent.
constexpr int kConsentPatienceFrames = 10 * kTicksPerSecond;

void SpringUp(SceneObject* button, float scale) {
    button->SetActive(true);
    TweenScale(button, scale, kButtonSeconds).From(Vec2(0)).SetEase(Ease::OutBack);
}

/// Tells the scene loader where the game begins.
class Splash : public Component {
    void OnStart() override { LoadSceneUtility::LoadSceneNew(LoadSceneUtility::StartSceneName); }
};

} // namespace

void StartScreen::OnCreate() {
    CrashReport::SetCurrentScene("Splash");
    CrashReport::Log("Init and Load Data");
}

void StartScreen::SetBar(float value) {
    loading->SetValue(value);
    if (loadingText) {
        loadingText->SetText(Localize("start_loading", std::lround(loading->Value() * 100)));
    }
}

Routine StartScreen::StepBar() {
    SetBar(loading->Value() + kBarStep);
    co_await RealSeconds(kBarStepSeconds);
}

Routine StartScreen::LoadForFirstRun(SceneObject* secondButton, std::function<void()> onFull) {
    while (loading->Value() < 1) {
        co_await StepBar();
    }
    Invoke(onFull);
    co_await RealSeconds(kFullBarSeconds);

    loading->Owner()->SetActive(false);
    btnPolicy->SetActive(true);
    SpringUp(btnPlay, kPlayButtonScale);
    SpringUp(secondButton, kSecondButtonScale);
}

void StartScreen::OpenPolicy() {
    ServiceUtility::OpenUrl(BuildSettings::Instance().privacyPolicyUrl);
}

void GameStartController::OnCreate() {
    LoadGameData();
    StartScreen::OnCreate();
}

void GameStartController::OnStart() {
    BeginSession();
    SetBar(kBarStart);

    StartupAds* ads = FindService<StartupAds>();
    if (!ads) {
        DoLoad();
        return;
    }

    if (ads->UseUMPFromMax()) {
        KQEventDispatcher::Register(KQEventId::UMPAgree, this, [this](const EventArg&) { DoLoad(); });
    } else {
        ads->AskForConsent(WhileAlive(this, [this](bool) { DoLoad(); }));
    }
    StartRoutine(WaitForConsent());
}

Routine GameStartController::WaitForConsent() {
    for (int waited = 0; !isLoading && waited < kConsentPatienceFrames;) {
        co_await NextFrame();
        if (!Service<StartupAds>().IsConsentFormOpen()) {
            ++waited;
        }
    }
    DoLoad();
}

void GameStartController::DoLoad() {
    if (std::exchange(isLoading, true)) {
        return;
    }

    ReadAhead();
    GameNotificationManager::Instance().Initialize();
    StartRoutine(IsReturningPlayer() ? LoadForReturningPlayer() : LoadForFirstRun(btnLanguage, {}));
}

Routine GameStartController::LoadForReturningPlayer() {
    while (loading->Value() < kNearlyLoaded) {
        co_await StepBar();
    }

    GameScenes().Load(LoadSceneUtility::HomeDesignSceneName, true);
    while (GameScenes().Progress() < kNearlyLoaded) {
        co_await StepBar();
    }

    StartupAds* ads = FindService<StartupAds>();
    if (ads && ads->ShowOpenAdAtStart()) {
        Guarded("app-open ad",
                [ads] { ads->ShowAppOpenAd([] { AppEventTracker::LogEvent("app_open_atstart"); }); });
    }
    SetBar(1);
    GameScenes().AllowActivation();
}

void GameStartController::Play() {
    MarkAsReturningPlayer();
    Hooks().firstPlayPressed.Raise();
    LoadSceneUtility::LoadScene(LoadSceneUtility::HomeDesignSceneName);
    if (eventSystem) {
        eventSystem->Destroy();
    }
}

void GameStartController::OpenLanguage() {
    Hooks().languagePopupWanted.Raise();
}

void KQ::GameStartController::OnStart() {
    SetBar(kBarStart);
    Service<StartupAds>().AskForConsent(WhileAlive(this, [this](bool consented) {
        if (consented) {
            KQEventDispatcher::Notify(KQEventId::UMPAgree);
        }
        StartRoutine(LoadForFirstRun(btnPolicy, [] { Service<StartupAds>().ShowAppOpenAd({}); }));
    }));
}

REGISTER_COMPONENT(Splash);
REGISTER_COMPONENT(GameStartController);
REGISTER_COMPONENT(KQ::GameStartController);

} // namespace plum
