#pragma once

#include "engine/graphics/sprite.h"

namespace plum {

class GameObject;

/// The sprite of an object's `SpriteRenderer` or `Image`, whichever it has.
Sprite ShownSprite(const GameObject* object);
void ShowSprite(const GameObject* object, Sprite sprite);

} // namespace plum
