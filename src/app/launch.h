#pragma once

// What the player's program and the developer's have in common.

#include "engine/game.h"

#include <functional>
#include <string>

namespace plum {

inline constexpr auto kGameTitle = "Plumtarrow";

/// The folder of the player's files, without a trailing slash: `chosen`, or if that is empty the system's
/// user folder for this application name.
std::string DataFolder(std::string chosen, const std::string& applicationName);

/// Locks the data folder, creates a game and passes it to `play`. If another process holds the lock, it logs
/// an error and returns false without writing anything: two copies would overwrite each other's progress.
bool PlayAlone(const GameOptions& options, const std::function<bool(Game&)>& play);

/// Runs the body of a program and returns its exit code. An exception is logged and counts as a failure.
int RunProgram(bool verbose, const std::function<bool()>& body);

} // namespace plum
