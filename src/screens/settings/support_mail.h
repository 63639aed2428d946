#pragma once

#include <string>
#include <string_view>

namespace plum {

/// Escapes a text for a link. A space becomes "%20": mail programs would show a "+" as it is.
std::string MyEscapeURL(std::string_view text);

/// The link that begins a mail to the game's support, with what they need to know about this player.
std::string SupportMailLink();

} // namespace plum
