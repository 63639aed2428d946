#pragma once

#include "engine/scene/binding.h"

#include <string>
#include <vector>

namespace plum {

/// Names the atlases that a scene or prefab draws from: `"AtlasSet": ["board", "fx"]`. They are loaded when
/// it is created and let go when nothing holds them any more. An atlas that nobody names is loaded in the
/// middle of the frame that first draws from it, which a player may notice.
class AtlasSet : public Component {
public:
    /// Holds these in place of the ones it held.
    void Hold(std::vector<std::string> names);

private:
    void OnCreate() override;
    void OnDestroy() override;

    std::vector<std::string> atlases;
    std::vector<std::string> held;

    FIELDS(AtlasSet, atlases);
};

} // namespace plum
