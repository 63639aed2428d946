#pragma once

// Where a player finds himself.

#include "harness/in_view.h"

#include <string>
#include <vector>

namespace plum {

class SceneObject;

/// That scene is up, with no popup, ad or loading screen over it.
bool IsOpenToView(const std::string& sceneName);
bool IsAtHome();
bool IsInLevel();
/// A level is up and uncovered, and the next move is the player's.
bool DoesBoardWait();

/// All that would hear a touch at its middle, but for the pieces on the board.
std::vector<SceneObject*> Controls();

/// The scene, the popup, the board's state and all that can be pressed, for a failure's report.
std::string DescribeScreen();

} // namespace plum
