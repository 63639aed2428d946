#pragma once

#include "engine/input/touch_area.h"

namespace plum {

/// Blocks taps on the home screen while a popup is about to open. Popups are above it.
class InputBlocker : public TouchArea {
public:
    void BlockUI() { SetEnabled(true); }

    void UnblockUI() { SetEnabled(false); }

    void BlockUIDelay(float seconds);
    void UnblockUIDelay(float seconds);

    FIELDS_EXTENDING(InputBlocker, TouchArea);
};

} // namespace plum
