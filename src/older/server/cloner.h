#pragma once

#include <stdexcept>

namespace plum {

namespace Cloner {

/// Records are values, so a copy is a deep one.
template <class T>
T DeepCopy(const T* record) {
    if (!record) {
        throw std::invalid_argument("Object cannot be null");
    }
    return *record;
}

} // namespace Cloner

} // namespace plum
