#pragma once

#include "engine/scene/binding.h"

namespace plum {

class PackUser;

/// The racers in rank order, on the level-start popup: the prefab "events/garden_race_panel".
class UIGardenRacePlayerPanel : public Component {
public:
    /// Shows and fills itself while a race runs, and hides otherwise.
    void Init();

private:
    void GetData();

    Ref<SceneObject> parentPack;
    Ref<PackUser> pack;
    Ref<PackUser> playerPack;

    FIELDS(UIGardenRacePlayerPanel, parentPack, pack, playerPack);

    bool isFilled = false;
};

} // namespace plum
