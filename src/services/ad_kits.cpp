#include "services/ad_kits.h"

#include "engine/base/per_game.h"
#include "services/device.h"

namespace plum {

float PixelsPerScreenUnit() {
    const DeviceService& device = Service<DeviceService>();
    const float unitsPerInch = device.ModelName().starts_with("iPad") ? 132 : 160;
    return device.ScreenDensity() / unitsPerInch;
}

Vec2 AdViewSize(AdFormat format) {
    return format == AdFormat::MREC ? Vec2(300, 250) : Vec2(320, 50);
}

} // namespace plum
