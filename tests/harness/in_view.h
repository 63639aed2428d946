#pragma once

// What the player sees at this moment, for fixtures and scripted players alike.

#include "ui/popup/popup_type.h"

#include <iosfwd>

namespace plum {

/// `None` when no popup is open.
PopupType TopPopupType();
/// Of the running level.
int MovesLeft();

/// Lets a failed expectation name the popup.
void PrintTo(PopupType type, std::ostream* out);

} // namespace plum
