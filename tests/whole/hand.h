#pragma once

#include "tools/driver/driver.h"

#include <initializer_list>

namespace plum {

/// A driver for those who cannot know what comes next. It logs what it does, so that a failure's report shows
/// the way there.
class Hand : public Driver {
public:
    /// Taps it if it can be pressed at this moment, and says whether it did.
    bool Try(std::string_view name);
    /// The same for the first of these that can be pressed.
    bool TryAny(std::initializer_list<std::string_view> names);
    /// Taps a point given in parts of the screen's width and height, from the lower left.
    void TapAt(Vec2 share);
};

} // namespace plum
