#pragma once

#include "map3/play/effects/spawn_types.h"

namespace plum {

/// Shows a pooled effect on a widget of the display, and gives it back to its pool after `seconds`. Its
/// prefab is measured in design pixels. Null when the pool has none.
SceneObject* ShowEffectOn(SceneObject* widget, SpawnStringEffectType effectType, float seconds);

} // namespace plum
