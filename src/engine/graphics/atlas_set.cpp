#include "engine/graphics/atlas_set.h"

#include "engine/base/per_game.h"
#include "engine/graphics/atlases.h"

namespace plum {

REGISTER_COMPONENT(AtlasSet);

void AtlasSet::Hold(std::vector<std::string> names) {
    Atlases& all = PerGame<Atlases>();
    for (const std::string& name : names) {
        all.Hold(name, !late);
    }
    for (const std::string& name : held) {
        all.Release(name);
    }
    held = std::move(names);
}

void AtlasSet::OnCreate() {
    if (held.empty()) {
        Hold(atlases);
    }
}

void AtlasSet::OnDestroy() {
    Hold({});
}

} // namespace plum
