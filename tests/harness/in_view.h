#pragma once

// What the player sees at this moment, for fixtures and scripted players.

#include "ui/popup/popup_type.h"

#include <iosfwd>

namespace plum {

/// `None` when no popup is open.
PopupType TopPopupType();
/// The moves left in the running level.
int MovesLeft();

/// Lets a failed expectation name the popup.
void PrintTo(PopupType type, std::ostream* out);

} // namespace plum
