#pragma once

#include "engine/scene/binding.h"

#include <string>
#include <vector>

namespace plum {

/// Names the atlases that a scene draws from: `"AtlasSet": ["board", "fx"]`. They are loaded before the next
/// frame is drawn, which for a new scene is behind the cover, and let go when nothing holds them any more.
/// Any other atlas is loaded by the frame that first draws from it, and the player sees the game stall.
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
