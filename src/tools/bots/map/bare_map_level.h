#pragma once

#include "engine/base/ref.h"

namespace plum {

class SceneObject;
struct MapData;

/// The map engine's board alone in the running game, without any screen around it. It opens as a level does
/// for a player, and goes with this object. Make and end it between frames.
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
