#pragma once

#include "engine/base/event.h"
#include "engine/base/per_game.h"

#include <string>

namespace plum {

struct PlayerData;

/// Events through which the core calls the layers above it. Each area adds its listeners in its compose
/// function in `src/app`. The core also works without any listeners.
struct CoreHooks {
    /// The player data has been loaded and repaired: rebuild unsaved state and clamp values.
    Event<PlayerData&> recordLoaded;
    /// The player data is about to be saved: copy run-time state, such as the quests, into it.
    Event<PlayerData&> recordSaving;
    /// `PlayerData::OnGameWin`: apply the win to the live events.
    Event<> gameWon;

    /// Tables and player data are loaded: the map engine builds the `MapData` of this level.
    Event<int> levelRecordWanted;
    /// The start scene has started and the music plays: connect the popup sounds, check for a new quest day.
    Event<> gameStarted;
    /// A first-time player has pressed Play.
    Event<> firstPlayPressed;
    /// The language button of the start screen was pressed.
    Event<> languagePopupWanted;

    /// The level scene has started its level: the live events reset their counters for it.
    Event<> levelSceneStarted;
    /// The player has left the level, although its scene may stay loaded for a while.
    Event<> levelLeft;

    /// The loading screen appears: hide the ads, which would lie above it.
    Event<> loadingScreenShown;
    /// The loading screen has closed over the old scene, which is about to be left.
    Event<> loadingScreenClosed;
    /// The loading screen disappears and reveals the named scene: show that scene's banner.
    Event<const std::string&> loadingScreenHidden;

    /// The phone's store is about to cover the game with a card for a payment or a rating.
    Event<> storeCardComing;

    /// The player's music or effects setting has been applied. For code that keeps a copy of it.
    Event<bool> musicSwitched;
    Event<bool> effectsSwitched;
};

inline CoreHooks& Hooks() {
    return PerGame<CoreHooks>();
}

} // namespace plum
