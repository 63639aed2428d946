#include "engine/base/ref.h"

#include <stdexcept>

namespace plum {

Object::~Object() {
    life->alive = false;
    if (--life->holders == 0) {
        FreeLifeMark(life);
    }
}

void FreeLifeMark(LifeMark* life) {
    delete life;
}

void ThrowEmptyRef() {
    throw std::logic_error("used a reference that is unbound, or whose object is gone");
}

} // namespace plum
