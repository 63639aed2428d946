#include "decor/home/input_blocker.h"

namespace plum {

REGISTER_COMPONENT(InputBlocker);

void InputBlocker::BlockUIDelay(float seconds) {
    After(seconds, [this] { BlockUI(); });
}

void InputBlocker::UnblockUIDelay(float seconds) {
    After(seconds, [this] { UnblockUI(); });
}

} // namespace plum
