#pragma once

#include "core/enums.h"
#include "engine/base/lists.h"
#include "engine/data/resources.h"
#include "engine/graphics/sprite.h"

#include <string>
#include <vector>

namespace plum {

/// The look, the texts and the price of each booster of a map level.
struct BoosterInfoTable {
    static constexpr auto kResource = "data/map3/boosters";

    struct BoosterInfo {
        BoosterType type = BoosterType::Hammer;
        Sprite sprite;
        /// The style that gives its button a colour.
        std::string buttonStyle;
        /// Text keys.
        std::string title;
        std::string guide;
        /// The offer to a player who has none: so many for so many gems.
        int amount = 0;
        int gems = 0;

        FIELDS(BoosterInfo, type, sprite, buttonStyle, title, guide, amount, gems);
    };

    static const BoosterInfoTable& Instance() { return Asset<BoosterInfoTable>(); }

    const BoosterInfo* Find(BoosterType type) const { return FindBy(data, type, &BoosterInfo::type); }

    std::vector<BoosterInfo> data;

    FIELDS(BoosterInfoTable, data);
};

} // namespace plum
