#pragma once

#include "engine/scene/binding.h"

#include <string>
#include <vector>

namespace plum {

/// The skins, or "jewel packs", of the six plain chips.
struct JewelPackTable {
    static constexpr auto kResource = "data/map3/skins";

    /// A skin's templates are named like those they replace, with its suffix: "EffSimpleR_bears".
    struct JewelPack {
        std::string id;
        std::string suffix;

        FIELDS(JewelPack, id, suffix);
    };

    /// The templates that every skin replaces: six chips, their bursts, and the pieces that fly to a goal.
    std::vector<std::string> templates;
    std::vector<JewelPack> jewelPacks;

    FIELDS(JewelPackTable, templates, jewelPacks);
};

/// Puts the player's skin into the pools of a map level and then fills them, before anything is spawned. An
/// unknown skin leaves the plain templates in place.
class JewelPackManager : public Component {
    void OnCreate() override;
};

} // namespace plum
