#include "engine/ui/canvas.h"

#include "engine/graphics/camera.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(Canvas);

void Canvas::Fit() {
    SceneObject* object = Owner();
    const Camera* camera = Camera::For(object);
    if (!camera) {
        object->size = referenceSize;
        return;
    }

    const Rect view = camera->WorldView();
    const Vec2 ratio = view.Size() / referenceSize;
    const float unitsPerPixel =
        match ? std::pow(ratio.x, 1 - *match) * std::pow(ratio.y, *match) : std::min(ratio.x, ratio.y);

    object->size = view.Size() / unitsPerPixel;
    object->scale = unitsPerPixel / (object->Parent() ? object->Parent()->WorldScale() : Vec2(1));
    object->SetWorldPosition(view.Center());
}

} // namespace plum
