#pragma once

#include "engine/graphics/sprite.h"

namespace plum {

class SceneObject;

/// The sprite of an object's `SpriteRenderer` or `Image`, whichever it has.
Sprite ShownSprite(const SceneObject* object);
void ShowSprite(const SceneObject* object, Sprite sprite);

} // namespace plum
