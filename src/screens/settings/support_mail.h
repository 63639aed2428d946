#pragma once

#include <string>
#include <string_view>

namespace plum {

/// Escapes a text for a link. A space becomes "%20": mail programs would show a "+" as it is.
std::string MyEscapeURL(std::string_view text);

/// A mailto link to the game's support, with the player's version, progress and device.
std::string SupportMailLink();

} // namespace plum
