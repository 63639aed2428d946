#pragma once

#include "engine/scene/component.h"
#include "match3/stage/tile_flags.h"

namespace plum {

class Panel;

/// Makes tiles. What a kind allows is `GetPanelInfo`, which needs no scene.
class PanelManager : public Component {
public:
    static PanelManager* Instance();

    /// An active tile under `parent`, for the caller to place and `Init`; null for a number that is no kind.
    Panel* CreatePanel(PanelType type, SceneObject* parent);

private:
    void OnLoaded() override;
};

} // namespace plum
