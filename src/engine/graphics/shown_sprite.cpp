#include "engine/graphics/shown_sprite.h"

#include "engine/graphics/image.h"
#include "engine/graphics/sprite_renderer.h"

namespace plum {

Sprite ShownSprite(const SceneObject* object) {
    if (const SpriteRenderer* renderer = object->GetComponent<SpriteRenderer>()) {
        return renderer->sprite;
    }
    const Image* image = object->GetComponent<Image>();
    return image ? image->sprite : Sprite();
}

void ShowSprite(const SceneObject* object, Sprite sprite) {
    if (SpriteRenderer* renderer = object->GetComponent<SpriteRenderer>()) {
        renderer->sprite = sprite;
    } else if (Image* image = object->GetComponent<Image>()) {
        image->SetSprite(sprite);
    }
}

} // namespace plum
