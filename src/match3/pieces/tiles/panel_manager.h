#pragma once

#include "core/singleton.h"
#include "match3/engine/level_member.h"
#include "match3/stage/tile_flags.h"

namespace plum {

class Panel;

/// Creates tiles. To learn what a kind allows, call `GetPanelInfo`, which works without a scene.
class PanelManager : public OptionalSingleton<PanelManager>, public LevelMember {
public:
    /// An active tile under `parent`, which the caller must place and `Init`. Null for an unknown kind.
    Panel* CreatePanel(PanelType type, SceneObject* parent);
};

} // namespace plum
