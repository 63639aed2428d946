#pragma once

#include "engine/scene/scene_object.h"

#include <optional>

namespace plum {

enum class SpawnStringEffectType;

/// Bought moves or boosters on their way to their counter.
struct PurchaseFlight {
    SpawnStringEffectType effectType{};
    /// The widget of the display that it lands on.
    Ref<SceneObject> target;
    int count = 0;
    /// Where dug-up moves start. All else starts in the middle of the screen.
    std::optional<Vec3> startPosition{};
};

/// Shows the item, flies it to its counter and, 2 s after the start, adds the moves or shows the new stock.
/// The board is not at rest meanwhile.
Routine FlyPurchase(PurchaseFlight flight);

} // namespace plum
