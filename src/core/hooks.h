#pragma once

#include "engine/base/event.h"
#include "engine/base/per_game.h"

#include <string>

namespace plum {

struct PlayerData;

/// The moments at which the core needs something of the areas above it. Each area adds its listeners in its
/// own composition function in `src/app`; the core works just as well when nobody listens.
struct CoreHooks {
    /// The record has been read and repaired: rebuild what is not saved, bring values into range.
    Event<PlayerData&> recordLoaded;
    /// The record is about to be written: put live state, such as the quests, back into it.
    Event<PlayerData&> recordSaving;
    /// `PlayerData::OnGameWin`: apply the win to the live events.
    Event<> gameWon;

    /// Tables and record are there: the map engine builds the level record of this level.
    Event<int> levelRecordWanted;
    /// The start scene has started and the music plays: hook the popup sounds, check the quests' day.
    Event<> gameStarted;
    /// A first-time player has pressed Play.
    Event<> firstPlayPressed;
    /// The start screen's language button.
    Event<> languagePopupWanted;

    /// The level scene has started its level: the live events count from zero.
    Event<> levelSceneStarted;
    /// The player is done with the running level, although its scene may stay up a while.
    Event<> levelLeft;

    /// The loading screen comes up: hide the banner.
    Event<> loadingScreenShown;
    /// The loading screen goes, over the named scene: show that scene's banner.
    Event<const std::string&> loadingScreenHidden;

    /// The player's music or effects switch has been applied, for whoever keeps a switch of their own.
    Event<bool> musicSwitched;
    Event<bool> effectsSwitched;
};

inline CoreHooks& Hooks() {
    return PerGame<CoreHooks>();
}

} // namespace plum
