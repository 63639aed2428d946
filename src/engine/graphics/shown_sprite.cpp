#include "engine/graphics/shown_sprite.h"

#include "engine/graphics/image.h"
#include "engine/graphics/sprite_renderer.h"

namespace plum {

Sprite ShownSprite(const GameObject* object) {
    if (const SpriteRenderer* renderer = object->GetComponent<SpriteRenderer>()) {
        return renderer->sprite;
    }
    const Image* image = object->GetComponent<Image>();
    return image ? image->sprite : Sprite();
}

void ShowSprite(const GameObject* object, Sprite sprite) {
    if (SpriteRenderer* renderer = object->GetComponent<SpriteRenderer>()) {
        renderer->sprite = sprite;
    } else if (Image* image = object->GetComponent<Image>()) {
        image->SetSprite(sprite);
    }
}

} // namespace plum
