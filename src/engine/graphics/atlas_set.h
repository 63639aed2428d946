#pragma once

#include "engine/scene/binding.h"

#include <string>
#include <vector>

namespace plum {

/// Names the atlases that a scene uses: `"AtlasSet": ["board", "fx"]`. They are loaded before the next frame
/// is drawn (for a new scene, behind the loading screen), and unloaded when nothing holds them any more. Any
/// other atlas is loaded by the first frame that draws from it, which causes a visible stall.
class AtlasSet : public Component {
public:
    /// Holds these atlases and releases the previous ones.
    void Hold(std::vector<std::string> names);

private:
    void OnCreate() override;
    void OnDestroy() override;

    std::vector<std::string> atlases;
    std::vector<std::string> held;

    FIELDS(AtlasSet, atlases);
};

} // namespace plum
