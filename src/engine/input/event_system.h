#pragma once

#include "engine/scene/component.h"

namespace plum {

/// Once this component is destroyed, all touches are ignored until the next scene is loaded. Only a scene
/// that wants to switch touches off needs one.
class EventSystem : public Component {
public:
    static bool TakesTouches();

private:
    void OnDestroy() override;
};

} // namespace plum
