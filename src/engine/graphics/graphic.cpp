#include "engine/graphics/graphic.h"

namespace plum {

Tween TweenColor(Graphic* graphic, Color to, float seconds) {
    return graphic ? TweenField(graphic, graphic->color, to, seconds) : Tween();
}

Tween TweenAlpha(Graphic* graphic, float to, float seconds) {
    return graphic ? TweenField(graphic, graphic->color.a, to, seconds) : Tween();
}

Tween TweenBrightness(Graphic* graphic, float to, float seconds) {
    return graphic ? TweenField(graphic, graphic->brightness, to, seconds) : Tween();
}

} // namespace plum
