#pragma once

#include <functional>
#include <string>

namespace plum {

class Game;
struct PlayerData;

/// Provides the outside services, and connects the areas of the game to each other. Creates no object.
void ComposeAreas();

/// Sets up all areas in an empty `Game` and opens the start scene.
void ComposeGame(Game& game);

/// The same, but skips the start scene and opens `sceneName`, for developers and tests. `prepare` may change
/// the loaded player data first. With an empty name, only the service objects are created.
void ComposeGameInScene(Game& game, const std::string& sceneName,
                        const std::function<void(PlayerData&)>& prepare = {});

} // namespace plum
