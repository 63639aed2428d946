#pragma once

#include "engine/game.h"
#include "engine/graphics/device/bitmap.h"
#include "engine/scene/binding.h"

#include <string>

namespace plum {

/// Takes a picture of the screen at the end of the frame.
class ScreenCapture : public Component {
public:
    /// Into `captureTexture`.
    Routine screenCapture();
    /// Also into a PNG file.
    Routine screenCapture2();
    /// A file named after the local time, in a folder that this call makes.
    std::string getCaptureName() const;

    /// Of the screen when the component was made.
    int width = static_cast<int>(Game::Current().ScreenSize().x);
    int height = static_cast<int>(Game::Current().ScreenSize().y);
    Bitmap captureTexture;
    /// Inside the game's data folder.
    std::string saveDir = "ScreenShot";

    FIELDS(ScreenCapture, saveDir);
};

} // namespace plum
