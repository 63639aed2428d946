#pragma once

#include "engine/graphics/device/bitmap.h"

#include <string>

namespace plum {

/// Draws the running game as it stands and gives the whole screen. The first picture of a run without a
/// window opens the renderer; when that fails, it is logged and the picture is empty.
Bitmap CaptureScreen();

/// Writes the screen to a PNG file, and says whether that worked.
bool Screenshot(const std::string& path);

struct DrawStatistics {
    /// Of the last frame drawn.
    int drawCalls = 0;
    float textureMegabytes = 0;
};

/// All zero while nothing has been drawn.
DrawStatistics CurrentDrawStatistics();

} // namespace plum
