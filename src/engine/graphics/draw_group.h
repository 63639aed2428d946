#pragma once

#include "engine/graphics/graphic.h"

namespace plum {

/// Makes its object's subtree one unit, which is sorted by this `order` and the object's depth and drawn in
/// tree order. A group inside another is sorted by itself, out of the outer one.
class DrawGroup : public DrawComponent {
public:
    DrawGroup() : DrawComponent(Role::DrawGroup) {}

    int order = 0;

    FIELDS(DrawGroup, order);
};

} // namespace plum
