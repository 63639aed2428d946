#include "engine/graphics/draw_rank.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/draw_group.h"

namespace plum {
namespace {

/// The sibling indices from below `top` down to `object`.
std::vector<int> PathBetween(const SceneObject* top, const SceneObject* object) {
    std::vector<int> path;
    for (; object != top; object = object->Parent()) {
        path.push_back(object->SiblingIndex());
    }
    std::ranges::reverse(path);
    return path;
}

/// Summed from the top down, as the draw list does: in another order, rounding could make equal depths
/// differ.
float DepthOf(const SceneObject* object) {
    return object ? DepthOf(object->Parent()) + object->position.z : 0;
}

} // namespace

DrawRank DrawRank::Of(const SceneObject* object) {
    DrawRank rank;
    std::vector<Camera*> cameras;
    Camera::ListActive(cameras);
    const LayerId layer = object->Layer();
    for (int index = 0; index < std::ssize(cameras); ++index) {
        if (cameras[index]->Draws(layer)) {
            rank.camera = index;
        }
    }

    const SceneObject* unit = object;
    while (unit && !EnabledOn<DrawGroup>(unit)) {
        unit = unit->Parent();
    }
    if (unit) {
        rank.order = unit->GetComponent<DrawGroup>()->order;
    } else {
        unit = object;
        const Graphic* graphic = object->GetComponent<Graphic>();
        rank.order = graphic ? graphic->order : 0;
    }

    rank.nearness = -DepthOf(unit);
    rank.unitPath = PathBetween(nullptr, unit);
    rank.innerPath = PathBetween(unit, object);
    return rank;
}

} // namespace plum
