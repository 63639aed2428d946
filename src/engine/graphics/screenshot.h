#pragma once

#include "engine/graphics/device/bitmap.h"

#include <string>

namespace plum {

/// Draws the running game and returns the whole screen. In a headless run the first call opens the renderer;
/// if that fails, it is logged and the picture is empty.
Bitmap CaptureScreen();

/// Writes the screen to a PNG file, and returns whether that worked.
bool Screenshot(const std::string& path);

struct DrawStatistics {
    /// Of the last frame drawn.
    int drawCalls = 0;
    float textureMegabytes = 0;
};

/// All zero while nothing has been drawn.
DrawStatistics CurrentDrawStatistics();

} // namespace plum
