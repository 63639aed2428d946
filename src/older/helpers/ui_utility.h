#pragma once

#include "engine/base/math.h"

/// For a canvas that is fitted to the screen by its width (`match` 0), its height (1), or in between.
namespace plum::UIUtility {

/// Pixels for each canvas unit.
float GetCanvasScale(Vec2 referenceSize, float match);
/// The screen in canvas units.
Vec2 GetCanvasSize(Vec2 referenceSize, float match);

} // namespace plum::UIUtility
