#pragma once

// What the player's program and the developer's have in common.

#include "engine/game.h"

#include <functional>
#include <string>

namespace plum {

inline constexpr auto kGameTitle = "Plumtarrow";

/// The folder of the player's files, without a slash at its end: `chosen`, or else the user's folder for an
/// application of this name.
std::string DataFolder(std::string chosen, const std::string& applicationName);

/// Makes a game and hands it to `play`, with its data folder locked. A second copy on the same folder would
/// overwrite the first one's progress: it gets one error line and false, and writes nothing.
bool PlayAlone(const GameOptions& options, const std::function<bool(Game&)>& play);

/// Runs the body of a program and gives its exit code. An error thrown in it is logged, and is a failure.
int RunProgram(bool verbose, const std::function<bool()>& body);

} // namespace plum
