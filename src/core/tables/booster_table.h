#pragma once

#include "core/enums.h"
#include "engine/data/fields.h"

#include <string>
#include <vector>

namespace plum {

/// The picture and the guide text of each in-level booster.
struct BoosterTable {
    static constexpr auto kResource = "data/boosters";

    struct BoosterInfo {
        CashItem type = CashItem::None;
        std::string sprite;
        /// A text key.
        std::string guide;

        FIELDS(BoosterInfo, type, sprite, guide);
    };

    static const BoosterTable& Instance();
    const BoosterInfo* Find(CashItem type) const;
    /// The picture's name. A missing entry is logged and gives an empty name.
    std::string SpriteOf(CashItem type) const;

    std::vector<BoosterInfo> data;

    FIELDS(BoosterTable, data);
};

/// The level from which a booster is offered; 0 for an unknown one.
namespace BoosterUtility {

int GetHeadStartUnlockLevel(int index);
int GetIngameUnlockLevel(BoosterType type);

} // namespace BoosterUtility

} // namespace plum
