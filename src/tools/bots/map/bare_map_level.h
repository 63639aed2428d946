#pragma once

#include "engine/base/ref.h"

namespace plum {

class SceneObject;
struct MapData;

/// The map engine's board without any screen around it. It opens like a real level. It is destroyed with this
/// object; create and destroy it only between frames.
class BareMapLevel {
public:
    explicit BareMapLevel(MapData record);
    BareMapLevel(const BareMapLevel&) = delete;
    ~BareMapLevel();

    /// Fills the level tables in a game that has had no start-up, so that `MapData(level)` finds them.
    static void LoadShippedLevels();

private:
    Ref<SceneObject> root;
};

} // namespace plum
