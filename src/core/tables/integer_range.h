#pragma once

#include "engine/data/fields.h"

namespace plum {

struct IntegerRange {
    int min = 0;
    int max = 0;

    /// Both ends included.
    int GetRandom() const;

    FIELDS(IntegerRange, min, max);
};

} // namespace plum
