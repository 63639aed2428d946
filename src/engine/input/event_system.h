#pragma once

#include "engine/scene/component.h"

namespace plum {

/// Stands for the touches of its scene: once it is destroyed, nothing is touched until the next scene is up.
/// A scene that never gives up its touches needs none.
class EventSystem : public Component {
public:
    static bool TakesTouches();

private:
    void OnDestroy() override;
};

} // namespace plum
