#pragma once

// Queries about the screen that the player is on.

#include "harness/in_view.h"

#include <string>
#include <vector>

namespace plum {

class SceneObject;

/// That scene is loaded, with no popup, ad or loading screen over it.
bool IsOpenToView(const std::string& sceneName);
bool IsAtHome();
bool IsInLevel();
/// A level is showing with nothing over it, and waits for the player's move.
bool DoesBoardWait();

/// Everything that would receive a touch at its middle, except the pieces on the board.
std::vector<SceneObject*> Controls();

/// The scene, the popup, the board's state and all that can be pressed, for a failure's report.
std::string DescribeScreen();

} // namespace plum
