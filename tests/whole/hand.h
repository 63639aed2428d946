#pragma once

#include "tools/driver/driver.h"

#include <initializer_list>

namespace plum {

/// A driver for players that cannot know which screen comes next. It logs its actions, so that a failure
/// report shows how the game got there.
class Hand : public Driver {
public:
    /// Taps it if it can be pressed now, and returns whether it did.
    bool Try(std::string_view name);
    /// The same for the first of these that can be pressed.
    bool TryAny(std::initializer_list<std::string_view> names);
    /// Taps a point given as fractions of the screen's width and height, from the lower left.
    void TapAt(Vec2 share);
};

} // namespace plum
