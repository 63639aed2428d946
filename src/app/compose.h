#pragma once

#include <functional>
#include <string>

namespace plum {

class Game;
struct PlayerData;

/// Provides the outside services, and connects the areas of the game to each other. Creates no object.
void ComposeAreas();

/// Makes an empty game into this game, at its start scene.
void ComposeGame(Game& game);

/// The same, but past the start scene and straight into another, for developers and tests. `prepare` may
/// change the loaded record first. An empty name leaves the lasting services alone on the stage.
void ComposeGameInScene(Game& game, const std::string& sceneName,
                        const std::function<void(PlayerData&)>& prepare = {});

} // namespace plum
