#pragma once

#include "engine/graphics/graphic.h"

namespace plum {

/// Draws its object's subtree as one unit, in tree order. The unit is sorted by `order` and the object's
/// depth. A nested group is sorted on its own, independently of the outer one.
class DrawGroup : public DrawComponent {
public:
    DrawGroup() : DrawComponent(Role::DrawGroup) {}

    int order = 0;

    FIELDS(DrawGroup, order);
};

} // namespace plum
