#include "match3/pieces/catalogue.h"

#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"

#include <algorithm>

namespace plum {

namespace {

struct PieceTable {
    static constexpr auto kResource = "data/match3/pieces";

    std::vector<PieceKind> kinds;

    FIELDS(PieceTable, kinds);
};

struct TileTable {
    std::map<std::string, TileFlags> rules;
    std::vector<TileKind> kinds;

    FIELDS(TileTable, rules, kinds);
};

/// The tile kinds with the flags of their rules filled in.
struct TileKinds {
    TileKinds() {
        for (TileKind& kind : table.kinds) {
            if (const auto rule = table.rules.find(kind.rule); rule != table.rules.end()) {
                kind.flags = rule->second;
            } else {
                LogError("The tile {} follows the unknown rule '{}'", EnumName(kind.type), kind.rule);
            }
        }
    }

    TileTable table = resources::Load<TileTable>("data/match3/tiles");
};

template <class Kind, class Type>
const Kind* FindRow(const std::vector<Kind>& kinds, Type type) {
    return FindBy(kinds, type, &Kind::type);
}

} // namespace

const Combination* PieceKind::CombinationWith(ItemType partner) const {
    for (const Combination& combination : combinations) {
        if (Contains(combination.with, partner)) {
            return &combination;
        }
    }
    return nullptr;
}

const TileHit* TileKind::HitLeaving(int stage) const {
    for (const TileHit& hit : hits) {
        if (hit.leaving.empty() || Contains(hit.leaving, stage)) {
            return &hit;
        }
    }
    return nullptr;
}

const PieceKind* FindPieceKind(ItemType type) {
    return FindRow(Asset<PieceTable>().kinds, type);
}

const TileKind* FindTileKind(PanelType type) {
    return FindRow(PerGame<TileKinds>().table.kinds, type);
}

const TileFlags* GetPanelInfo(PanelType type) {
    const TileKind* kind = FindTileKind(type);
    return kind ? &kind->flags : nullptr;
}

} // namespace plum
