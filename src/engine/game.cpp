#include "engine/game.h"

#include "engine/base/files.h"
#include "engine/data/preferences.h"
#include "engine/scene/world.h"
#include "engine/time/routine_scheduler.h"
#include "engine/tween/tween_state.h"

#include <stdexcept>

namespace plum {

Game::Game(GameOptions gameOptions)
    : options(std::move(gameOptions)), rulesRandom(options.seed), looksRandom(~options.seed),
      routines(std::make_unique<RoutineScheduler>()), tweens(std::make_unique<TweenRunner>()),
      world(std::make_unique<World>()) {
    if (current) {
        throw std::logic_error("only one game can run at a time");
    }
    current = this;
    GameStore::current = &store;

    if (options.startTime) {
        clock.SetLocalNow(*options.startTime);
    }

    const bool hasFolder = !options.dataFolder.empty();
    preferences = std::make_unique<Preferences>(hasFolder ? options.dataFolder + "/preferences.json" : "");
}

Game::~Game() {
    Quit();

    // Cleared first: destructors of the listeners' captures may still use the game.
    frameBegan.Clear();
    playerReturned.Clear();
    scenes.leaving.Clear();
    scenes.loaded.Clear();
    tweens->Clear();
    store.Clear();
    tweens->Clear();

    GameStore::current = nullptr;
    current = nullptr;
}

void Game::Tick() {
    if (ended) {
        return;
    }

    const bool heldAtFirst = IsHeld();
    clock.Advance(heldAtFirst);
    frameBegan.Raise();

    // A frame that began held stays held, even if the hold has just ended.
    if (heldAtFirst || IsHeld()) {
        TickHeld();
        return;
    }

    world->RunStarts(nullptr);
    world->RunUpdates(nullptr);
    routines->ResumeDue();
    tweens->Advance(clock);
    // What an update or a routine has just made is drawn in this frame, and its start fills it in.
    world->RunStarts(nullptr);
    world->RunLateUpdates(nullptr);
    routines->ResumeEndOfFrame();
    world->DestroyDoomed();
    scenes.FinishFrame();
}

void Game::TickHeld() {
    if (const SceneObject* exempt = holdExempt) {
        world->RunStarts(exempt);
        world->RunUpdates(exempt);
        world->RunLateUpdates(exempt);
    }
    if (!IsHeld()) {
        // The hold has just ended, and what opened on its end is drawn in this frame.
        world->RunStarts(nullptr);
        world->RunLateUpdates(nullptr);
    }
    world->DestroyDoomed();
}

void Game::SetPaused(bool on) {
    if (ended || std::exchange(paused, on) == on) {
        return;
    }

    if (!on) {
        playerReturned.Raise();
    }
    world->TellPause(on);
    if (on) {
        preferences->Save();
        files::FinishAllWriting();
    }
}

void Game::SetFocused(bool on) {
    if (!ended && std::exchange(focused, on) != on) {
        world->TellFocus(on);
    }
}

void Game::Quit() {
    if (std::exchange(ended, true)) {
        return;
    }

    world->TellQuit();
    tweens->KillAll();
    world->DestroyAll();
    world->FreeAll();
    preferences->Save();
    files::FinishAllWriting();
}

void Game::Kill() {
    ended = true;
    routines->StopAll();
    tweens->KillAll();
    world->FreeAll();
}

void Game::ExemptFromHolds(SceneObject* object) {
    holdExempt = object;
}

void Game::SetScreenSize(Vec2 pixels) {
    if (std::exchange(options.screenSize, pixels) != pixels) {
        world->TellResize();
    }
}

Clock& GameClock() {
    return Game::Current().clock;
}

Scenes& GameScenes() {
    return Game::Current().scenes;
}

Random& RulesRandom() {
    return Game::Current().rulesRandom;
}

Random& LooksRandom() {
    return Game::Current().looksRandom;
}

Preferences& PlayerPreferences() {
    return *Game::Current().preferences;
}

} // namespace plum
