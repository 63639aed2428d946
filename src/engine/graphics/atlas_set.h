#pragma once

#include "engine/scene/binding.h"

#include <string>
#include <vector>

namespace plum {

/// Names what a scene draws from: atlases, or with "room_1/sofa_2" a single picture's page. For a new scene
/// they are loaded behind the loading screen, otherwise by other threads, and unloaded when nothing holds
/// them any more. Anything else is loaded by the first frame that draws from it, which causes a visible
/// stall.
class AtlasSet : public Component {
public:
    /// Holds these atlases and pictures, and releases the previous ones.
    void Hold(std::vector<std::string> names);

private:
    void OnCreate() override;
    void OnDestroy() override;

    std::vector<std::string> atlases;
    /// The first frame of a scene does not wait for them.
    bool late = false;
    std::vector<std::string> held;

    FIELDS(AtlasSet, atlases, late);
};

} // namespace plum
