#include "services/ad_kits.h"

#include "engine/base/per_game.h"
#include "engine/graphics/camera.h"
#include "services/device.h"

#include <algorithm>

namespace plum {

namespace {

/// The width of a phone as high as this screen: a tablet is wider.
float WidthAsPhone(Vec2 screen) {
    return std::min(screen.x, screen.y * 9 / 16);
}

} // namespace

float PixelsPerScreenUnit() {
    // Widths of phones in screen units. Beyond the first two, the density must be wrong. A third of a phone's
    // screen is only as high as a phone that is 150 wide.
    constexpr float kNarrowest = 100;
    constexpr float kWidest = 4000;
    constexpr float kUsual = 360;

    const DeviceService& device = Service<DeviceService>();
    const float unitsPerInch = device.ModelName().starts_with("iPad") ? 132 : 160;
    const float pixels = device.ScreenDensity() / unitsPerInch;

    // Some phones do not know it. The home screen's buttons would leave the screen, or lie under the banner.
    const float width = WidthAsPhone(Viewport().Size());
    const bool isKnown = pixels > width / kWidest && pixels < width / kNarrowest;
    return isKnown ? pixels : width / kUsual;
}

Vec2 AdViewSize(AdFormat format) {
    if (format == AdFormat::MREC) {
        return {300, 250};
    }

    // A banner is as wide as the screen, and the wider the phone, the higher it is. A tablet's takes no
    // larger share of the height than a phone's.
    constexpr Vec2 kSmallest{320, 50};
    constexpr float kHighest = 90;
    const Vec2 screen = Viewport().Size() / PixelsPerScreenUnit();
    return {screen.x, std::clamp(WidthAsPhone(screen) * kSmallest.y / kSmallest.x, kSmallest.y, kHighest)};
}

} // namespace plum
