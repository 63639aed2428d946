/*
 * Covers a scene change, or the wait for an ad, with a loading screen. StartAnimating runs one
 * Change routine, which closes the screen, loads the scene behind it, opens again and hides the
 * object. LoadAds shows an overlay instead, which goes away on the ShowingAds event or after a
 * timeout. Both call Show first, because the object is inactive between uses and its routines end
 * when it is deactivated.
 */
#include "core/scenes/loading_screen.h"

#include "core/analytics/analytics.h"
#include "core/hooks.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "engine/effects/animator.h"
#include "engine/platform/system.h"
#include "engine/scene/scenes.h"

namespace plum {

namespace {

constexpr float kCloseSeconds = 0.75f;
constexpr float kOpenSeconds = 0.5f;
constexpr float kAdWaitSeconds = 4;

} // namespace

void LoadingScreenController::StartAnimating(std::string sceneName, std::function<void()> preLoad,
                                             std::function<void()> postLoad) {
    Show();
    StartRoutine(Change(std::move(sceneName), std::move(preLoad), std::move(postLoad)));
}

Routine LoadingScreenController::Change(std::string sceneName, std::function<void()> preLoad,
                                        std::function<void()> postLoad) {
    // Each change keeps its own number. If change 2 begins while change 1 is waiting, the counter
    // is 2, so change 1 neither opens nor hides the screen and leaves both to change 2.
    const int thisChange = ++changesBegun;

    CrashReport::SetCurrentScene("M3 Loading Scene");
    AudioManager::Play_SFX(AudioClipId::LoadingPaper);
    loadingAnimation->Owner()->SetActive(true);
    loadingAnimation->Play("in");
    // An exception in the action must not leave the player stuck behind the loading screen.
    Guarded("before a scene change", [&] { Invoke(preLoad); });
    // Loading waits for the closing time, so that the old scene is covered when it goes.
    co_await Seconds(kCloseSeconds);

    Hooks().loadingScreenClosed.Raise();
    GameScenes().Load(sceneName);
    co_await Until([] { return !GameScenes().IsLoading(); });

    if (thisChange == changesBegun) {
        loadingAnimation->Play("out");
    }
    if (triggerGarbageCollector) {
        ReleaseUnusedMemory();
    }
    co_await Seconds(kOpenSeconds);

    Hooks().loadingScreenHidden.Raise(sceneName);
    Guarded("after a scene change", [&] { Invoke(postLoad); });

    // Deactivating stops this object's routines, which would also stop a newer scene change.
    if (thisChange == changesBegun) {
        loadingAnimation->Owner()->SetActive(false);
        Owner()->SetActive(false);
    }
}

void LoadingScreenController::LoadAds() {
    Show();
    StartRoutine(WaitForAd());
    KQEventDispatcher::Register(KQEventId::ShowingAds, this, &LoadingScreenController::HideLoadingAds);
}

Routine LoadingScreenController::WaitForAd() {
    LoadingAds->SetActive(true);
    co_await RealSeconds(kAdWaitSeconds);
    HideLoadingAds({});
}

void LoadingScreenController::HideLoadingAds(const EventArg&) {
    LoadingAds->SetActive(false);
    Hooks().loadingScreenHidden.Raise(LoadSceneUtility::CurrentSceneName());
    // If an ad shows after one second, this also stops the four-second wait, so the overlay is not
    // hidden a second time.
    Owner()->SetActive(false);
    // Without this, an ad shown later would raise the hidden hook again.
    KQEventDispatcher::Remove(KQEventId::ShowingAds, this, &LoadingScreenController::HideLoadingAds);
}

void LoadingScreenController::Show() {
    Owner()->SetActive(true);
    Hooks().loadingScreenShown.Raise();
}

REGISTER_COMPONENT(LoadingScreenController);
REGISTER_COMPONENT(LoadSceneManager);

} // namespace plum
