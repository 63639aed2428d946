#pragma once

#include <optional>

namespace plum {

/// Plays a stage in the level scene. From then on a small button, over whatever screen, leads back.
void BeginTestPlay(int stage);

/// Takes the button away, and gives the stage that was played; nothing when there was no test play.
std::optional<int> EndTestPlay();

} // namespace plum
