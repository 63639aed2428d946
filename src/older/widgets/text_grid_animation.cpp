#include "older/widgets/text_grid_animation.h"

namespace plum {

REGISTER_COMPONENT(TextGridAnimationController);

void TextGridAnimationController::OnStart() {
    SetGrid({{0, -height / 2.0f}, {width, height / 2.0f}}, width, height);
    cachedVertices = vertices;
    Animate(t);
}

void TextGridAnimationController::Animate(float wavePlace) {
    for (size_t index = 0; index < cachedVertices.size(); ++index) {
        const Vec2 rest = cachedVertices[index].position;
        const float distance = rest.x / width - wavePlace;

        const float stretched = distance * (distance < 0 ? leftScale : rightScale);
        const float unfolded = translateCurve.Evaluate(Clamp01(delay - distance));
        const float foldedX = (rest.x + width) / 2;

        vertices[index].position = {Lerp(foldedX, rest.x, unfolded),
                                    rest.y * scaleCurve.Evaluate(Clamp01(stretched + 0.5f))};
    }
}

} // namespace plum
