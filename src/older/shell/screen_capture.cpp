/*
 * Copies the finished frame into a bitmap and, if asked, saves it as a PNG file under a name made
 * from the time. The saving routine waits for the capturing one, because `captureTexture` is only
 * filled after the end of the frame.
 */
#include "older/shell/screen_capture.h"

#include "core/text/date_time.h"
#include "engine/base/text.h"
#include "engine/graphics/screenshot.h"

#include <filesystem>

namespace plum {

REGISTER_COMPONENT(ScreenCapture);

namespace {

// The size is cut down to the picture's own, so no row or column outside it is read. For a picture
// 720 high and a wanted height of 600, copying starts at row 120.
Bitmap LowerLeftCorner(const Bitmap& picture, int width, int height) {
    Bitmap corner(std::min(width, picture.width), std::min(height, picture.height));
    const int top = picture.height - corner.height;
    for (int row = 0; row < corner.height; ++row) {
        std::copy_n(&picture.At(0, top + row), corner.width, &corner.At(0, row));
    }
    return corner;
}

} // namespace

Routine ScreenCapture::screenCapture() {
    co_await EndOfFrame();
    captureTexture = LowerLeftCorner(CaptureScreen(), width, height);
}

Routine ScreenCapture::screenCapture2() {
    co_await screenCapture();

    const std::string file = getCaptureName();
    if (!captureTexture.pixels.empty() && captureTexture.SavePng(file)) {
        LogInfo("Capture Success: {}", file);
    }
}

std::string ScreenCapture::getCaptureName() const {
    const std::string folder = Game::Current().Options().dataFolder + "/" + saveDir;
    std::filesystem::create_directories(folder);

    // Windows does not allow colons in file names, so they become hyphens.
    const std::string time = ReplaceAll(ReplaceAll(DateTimeUtility::GetNow().ToString(), " ", "_"), ":", "-");
    return fmt::format("{}/capture_{}.png", folder, time);
}

} // namespace plum
