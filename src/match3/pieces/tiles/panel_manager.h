#pragma once

#include "core/singleton.h"
#include "match3/engine/level_member.h"
#include "match3/stage/tile_flags.h"

namespace plum {

class Panel;

/// Makes tiles. What a kind allows is `GetPanelInfo`, which needs no scene.
class PanelManager : public OptionalSingleton<PanelManager>, public LevelMember {
public:
    /// An active tile under `parent`, for the caller to place and `Init`; null for a number that is no kind.
    Panel* CreatePanel(PanelType type, SceneObject* parent);
};

} // namespace plum
