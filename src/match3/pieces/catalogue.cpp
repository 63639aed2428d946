/*
 * Looks up piece and tile kinds by type in two loaded tables, and picks from a kind's row the
 * entry that suits a swap partner or a remaining stage. Results point into the rows themselves,
 * and null stands for no match.
 */
#include "match3/pieces/catalogue.h"

#include "engine/base/lists.h"
#include "engine/data/resources.h"

namespace plum {

namespace {

struct PieceTable {
    static constexpr auto kResource = "data/match3/pieces";

    std::vector<PieceKind> kinds;

    FIELDS(PieceTable, kinds);
};

struct TileTable {
    static constexpr auto kResource = "data/match3/tiles";

    std::vector<TileKind> kinds;

    FIELDS(TileTable, kinds);
};

} // namespace

const Combination* PieceKind::CombinationWith(ItemType partner) const {
    for (const Combination& combination : combinations) {
        if (Contains(combination.with, partner)) {
            return &combination;
        }
    }
    return nullptr;
}

// The order in the data decides: an entry with an empty `leaving` fits any stage, so entries
// placed after it are never reached.
const TileHit* TileKind::HitLeaving(int stage) const {
    for (const TileHit& hit : hits) {
        if (hit.leaving.empty() || Contains(hit.leaving, stage)) {
            return &hit;
        }
    }
    return nullptr;
}

const PieceKind* FindPieceKind(ItemType type) {
    return FindBy(Asset<PieceTable>().kinds, type, &PieceKind::type);
}

const TileKind* FindTileKind(PanelType type) {
    return FindBy(Asset<TileTable>().kinds, type, &TileKind::type);
}

} // namespace plum
