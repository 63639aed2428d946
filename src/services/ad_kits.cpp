#include "services/ad_kits.h"

#include "engine/base/per_game.h"
#include "engine/graphics/camera.h"
#include "services/device.h"

#include <algorithm>

namespace plum {

float PixelsPerScreenUnit() {
    const DeviceService& device = Service<DeviceService>();
    const float unitsPerInch = device.ModelName().starts_with("iPad") ? 132 : 160;
    return device.ScreenDensity() / unitsPerInch;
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
    const float widthOfPhone = std::min(screen.x, screen.y * 9 / 16);
    return {screen.x, std::clamp(widthOfPhone * kSmallest.y / kSmallest.x, kSmallest.y, kHighest)};
}

} // namespace plum
