#include "ui/widgets/touch_relays.h"

#include "engine/base/event.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(BlockingImage);
REGISTER_COMPONENT(PointerDownTrigger);
REGISTER_COMPONENT(IconTouchHandler);

void BlockingImage::OnPointerDown(const PointerEvent&) {
    Invoke(PointerDownAction);
}

void PointerDownTrigger::OnPointerDown(const PointerEvent&) {
    Invoke(OnPointerDownAction);
}

void IconTouchHandler::OnStart() {
    idlePositionY = Owner()->position.y;
}

void IconTouchHandler::OnUpdate() {
    Vec3& position = Owner()->position;
    position.y = idlePositionY + static_cast<float>(std::sin(position.x + 2 * GameClock().Time())) * bob;
}

void IconTouchHandler::OnPointerClick(const PointerEvent&) {
    Invoke(OnPointerClickAction);
}

} // namespace plum
