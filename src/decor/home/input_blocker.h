#pragma once

#include "engine/input/touch_area.h"

namespace plum {

/// Keeps taps from the home screen while something is about to open. Popups lie above it.
class InputBlocker : public TouchArea {
public:
    void BlockUI() { SetEnabled(true); }

    void UnblockUI() { SetEnabled(false); }

    void BlockUIDelay(float seconds);
    void UnblockUIDelay(float seconds);

    FIELDS_EXTENDING(InputBlocker, TouchArea);
};

} // namespace plum
