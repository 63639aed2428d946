#pragma once

#include "engine/base/math.h"

#include <functional>
#include <string>

namespace plum {

class Game;

/// Opens a resizable portrait window, calls `start` once the game knows the window's size, and plays in real
/// time until the player, the system or the game itself asks to quit; then it quits the game. Logs the reason
/// and returns false when no window can be opened.
bool RunInWindow(Game& game, const std::string& title, const std::function<void()>& start = {});

/// Asks for a window of this many pixels, from the next frame on. A game without a window gets that screen
/// at once.
void RequestWindowSize(Vec2 pixels);

} // namespace plum
