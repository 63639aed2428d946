#pragma once

#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/base/per_game.h"
#include "engine/base/random.h"
#include "engine/scene/scenes.h"
#include "engine/time/clock.h"

#include <memory>
#include <optional>
#include <string>

namespace plum {

class SceneObject;
class Preferences;
class RoutineScheduler;
class TweenRunner;
class World;

struct GameOptions {
    /// The persistent data path, without a separator at its end.
    std::string dataFolder;
    /// In pixels.
    Vec2 screenSize{1080, 1920};
    uint64_t seed = 1;
    /// When set, the wall clocks start at this local time and advance with the frames.
    std::optional<WallTicks> startTime;
    /// No window and no sound device.
    bool headless = true;
};

/// One run of the game: its clock, its scene, and all state that would otherwise be static.
///
/// There is one at a time. Whoever owns it (the window, the script driver, a test) calls `Tick` sixty times a
/// game second, and draws as often as it wants.
class Game {
public:
    explicit Game(GameOptions gameOptions);
    /// Calls `Quit`, unless the game has already ended.
    ~Game();

    static Game& Current() { return *current; }

    static bool Exists() { return current != nullptr; }

    /// One frame: input, starts, updates, routines, tweens, starts of what is new, late updates, end-of-frame
    /// waits, destruction, a scene change that is due.
    void Tick();

    /// When the state changes, notifies all active components. Pausing then saves the preferences.
    void SetPaused(bool on);
    void SetFocused(bool on);

    bool IsPaused() const { return paused; }

    /// Asks the owner to end the game after this frame.
    void RequestQuit() { quitRequested = true; }

    bool IsQuitRequested() const { return quitRequested; }

    /// Runs the quit hooks, destroys the scene and saves the preferences. Call it only between frames.
    void Quit();
    /// Ends as a killed process would: no hook runs and nothing more is written. Only between frames.
    void Kill();

    /// Whether a `GameHold` exists: routines, tweens and components then stand still.
    bool IsHeld() const { return *holds > 0; }

    /// Components under this object start, update and take touches even while the game is held.
    void ExemptFromHolds(SceneObject* object);

    SceneObject* HoldExempt() const { return holdExempt; }

    Vec2 ScreenSize() const { return options.screenSize; }

    void SetScreenSize(Vec2 pixels);

    const GameOptions& Options() const { return options; }

    /// The first phase of every frame, held or not: input is handled here, and outside services answer.
    Event<> frameBegan;
    /// The game comes back from the background, or is pressed although an ad holds it. Either way the player
    /// sees the game again.
    Event<> playerReturned;

private:
    friend class RoutineScheduler;
    friend class TweenRunner;
    friend class World;
    friend Clock& GameClock();
    friend Scenes& GameScenes();
    friend Random& RulesRandom();
    friend Random& LooksRandom();
    friend Preferences& PlayerPreferences();
    friend class GameHold;

    void TickHeld();

    static inline Game* current = nullptr;

    GameOptions options;
    Clock clock;
    Random rulesRandom;
    Random looksRandom;
    Scenes scenes;
    std::unique_ptr<Preferences> preferences;
    std::unique_ptr<RoutineScheduler> routines;
    std::unique_ptr<TweenRunner> tweens;
    std::unique_ptr<World> world;
    GameStore store;
    Ref<SceneObject> holdExempt;
    std::shared_ptr<int> holds = std::make_shared<int>(0);
    bool paused = false;
    bool focused = true;
    bool quitRequested = false;
    bool ended = false;
};

/// Holds the running game for as long as it exists, as during a full-screen ad.
class [[nodiscard]] GameHold {
public:
    GameHold() : holds(Game::Current().holds) { ++*holds; }

    GameHold(const GameHold&) = delete;
    GameHold& operator=(const GameHold&) = delete;

    ~GameHold() { --*holds; }

private:
    std::shared_ptr<int> holds;
};

} // namespace plum
