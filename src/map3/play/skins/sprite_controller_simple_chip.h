#pragma once

#include "engine/graphics/sprite_renderer.h"

namespace plum {

/// Names the two pictures of a chip's template. It does nothing, and no rule reads it.
class SpriteControllerSimpleChip : public Component {
public:
    Ref<SpriteRenderer> normalRenderer;
    Ref<SpriteRenderer> glowRenderer;

    FIELDS(SpriteControllerSimpleChip, normalRenderer, glowRenderer);
};

} // namespace plum
