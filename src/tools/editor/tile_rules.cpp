#include "tools/editor/tile_rules.h"

#include "match3/stage/notation/vocabulary.h"

#include <map>

namespace plum {

namespace {

PanelSort LayerOf(TileLevel level) {
    switch (level) {
    case TileLevel::Ground: return PanelSort::Default;
    case TileLevel::Stele: return PanelSort::Bottom;
    case TileLevel::Floor: return PanelSort::Floor;
    case TileLevel::Block: return PanelSort::Under;
    case TileLevel::Cage: return PanelSort::Upper;
    case TileLevel::Marker: return PanelSort::Top;
    }
    return PanelSort::Under;
}

std::map<PanelType, TileRule> MakeTileRules() {
    using enum PanelType;
    using enum PanelSort;
    const std::vector allButGround{Bottom, Floor, Under, Upper, Top};

    std::map<PanelType, TileRule> rules;
    for (const PanelType type : EnumValues<PanelType>()) {
        if (const TileWord* word = WordOf(type)) {
            rules[type].layer = LayerOf(word->level);
        }
    }

    // Only kinds that do more than fill their layer need a line here.
    rules[Default_Full].leaves = Default_Empty;
    rules[Default_Empty] = rules[Creator_Empty] = {Default, allButGround, Default_Full};
    for (const PanelType cake : {Cake_A, Cake_B, Cake_C, Cake_D}) {
        rules[cake].clears = {Bottom, Floor, Upper, Top};
    }
    for (const PanelType tree : {JewelTree_A, JewelTree_B, JewelTree_C, JewelTree_D}) {
        rules[tree].clears = {Upper, Top};
    }
    for (const PanelType creator :
         {Creator_Food, Creator_Sprial, Creator_TimeBomb, Creator_Food_Sprial, Creator_Food_TimeBomb,
          Creator_Sprial_TimeBomb, Creator_Key, Creator_Key_Food, Creator_Key_TimeBomb}) {
        rules[creator].clears = allButGround;
    }
    return rules;
}

} // namespace

const TileRule* FindTileRule(PanelType type) {
    static const std::map<PanelType, TileRule> kRules = MakeTileRules();

    const auto rule = kRules.find(type);
    return rule == kRules.end() ? nullptr : &rule->second;
}

} // namespace plum
