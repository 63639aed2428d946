#pragma once

#include "engine/base/math.h"

namespace plum {

class SceneObject;

/// Puts a panel `distance` world units from an item's icon, on the side of the screen's middle, and keeps it
/// between the edges of its parent.
void PlaceBesideIcon(SceneObject* panel, Vec2 icon, float distance);

} // namespace plum
