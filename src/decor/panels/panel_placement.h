#pragma once

#include "engine/base/math.h"

namespace plum {

class SceneObject;

/// Places a panel `distance` world units from an item's icon, towards the middle of the screen, and keeps it
/// inside its parent.
void PlaceBesideIcon(SceneObject* panel, Vec2 icon, float distance);

} // namespace plum
