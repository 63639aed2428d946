#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Label;
class Slider;

/// The base of both start controllers: a loading bar, and buttons that pop up when it is full.
class StartScreen : public Component {
protected:
    void OnCreate() override;

    void SetBar(float value);
    Routine StepBar();
    /// Fills the bar, calls `onFull`, and after a moment shows the buttons in its place.
    Routine LoadForFirstRun(SceneObject* secondButton, std::function<void()> onFull);
    void OpenPolicy();

    Ref<Slider> loading;
    Ref<Label> loadingText;
    Ref<SceneObject> btnPlay;
    Ref<SceneObject> btnPolicy;
    bool isLoading = false;

    FIELDS(StartScreen, loading, loadingText, btnPlay, btnPolicy);
    HANDLERS(OpenPolicy);
};

/// Starts the game and waits for the player's consent to ads. A returning player then goes straight to the
/// home screen; a new one sees the buttons.
class GameStartController : public StartScreen {
private:
    void OnCreate() override;
    void OnStart() override;

    Routine WaitForConsent();
    void DoLoad();
    Routine LoadForReturningPlayer();

    void Play();
    void OpenLanguage();

    Ref<SceneObject> btnLanguage;
    Ref<SceneObject> eventSystem;

    FIELDS_EXTENDING(GameStartController, StartScreen, btnLanguage, eventSystem);
    HANDLERS_EXTENDING(StartScreen, Play, OpenLanguage);
};

namespace KQ {

/// A reduced start screen for trying out the ad SDKs: it loads no data, and its play button does nothing.
class GameStartController : public StartScreen {
private:
    void OnStart() override;

    void Play() {}

    HANDLERS_EXTENDING(StartScreen, Play);
};

} // namespace KQ

} // namespace plum
