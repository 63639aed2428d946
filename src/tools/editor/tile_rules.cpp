#include "tools/editor/tile_rules.h"

#include "engine/base/lists.h"

namespace plum {

namespace {

std::vector<TileRule> MakeTileRules() {
    using enum PanelType;
    using enum PanelSort;
    const std::vector allButGround{Bottom, Floor, Under, Upper, Top};

    return {
        {{Default_Full}, Default, {}, Default_Empty},
        {{Default_Empty, Creator_Empty}, Default, allButGround, Default_Full},

        {{Stele}, Bottom},
        {{Jam, Wafer_floor, Stele_Hide}, Floor},

        {{Fixed_Block, Bread_Block, IceCream_Creator, IceCream_Block, Cracker, S_Tree, Ring}, Under},
        {{ConveyerBelt, MagicColor}, Under},
        {{Cake_A, Cake_B, Cake_C, Cake_D}, Under, {Bottom, Floor, Upper, Top}},
        {{JewelTree_A, JewelTree_B, JewelTree_C, JewelTree_D}, Under, {Upper, Top}},

        {{Lolly_Cage, Ice_Cage, Bottle_Cage}, Upper},
        {{Creator_Food, Creator_Sprial, Creator_TimeBomb, Creator_Food_Sprial, Creator_Food_TimeBomb,
          Creator_Sprial_TimeBomb, Creator_Key, Creator_Key_Food, Creator_Key_TimeBomb},
         Upper,
         allButGround},

        {{Warp_In, Warp_Out, FoodArrive, JellyBearStart}, Top},
    };
}

} // namespace

const TileRule* FindTileRule(PanelType type) {
    static const std::vector<TileRule> kRules = MakeTileRules();

    for (const TileRule& rule : kRules) {
        if (Contains(rule.kinds, type)) {
            return &rule;
        }
    }
    return nullptr;
}

bool IsQuarterTile(PanelType type) {
    return (type >= PanelType::Cake_A && type <= PanelType::Cake_D) ||
           (type >= PanelType::JewelTree_A && type <= PanelType::JewelTree_D);
}

bool IsWarpTile(PanelType type) {
    return type == PanelType::Warp_In || type == PanelType::Warp_Out;
}

} // namespace plum
