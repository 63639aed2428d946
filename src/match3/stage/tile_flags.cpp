#include "match3/stage/tile_flags.h"

#include "engine/base/per_game.h"
#include "engine/data/resources.h"

#include <map>

namespace plum {

namespace {

/// Kinds of tiles that have the same flags.
struct FlagGroup {
    std::vector<PanelType> tiles;
    TileFlags flags;

    FIELDS(FlagGroup, tiles, flags);
};

struct FlagTable {
    std::vector<FlagGroup> groups;

    FIELDS(FlagTable, groups);
};

struct FlagsByTile {
    FlagsByTile() {
        for (const FlagGroup& group : resources::Load<FlagTable>("data/match3/tile_flags").groups) {
            for (const PanelType tile : group.tiles) {
                flags[tile] = group.flags;
            }
        }
    }

    std::map<PanelType, TileFlags> flags;
};

} // namespace

const TileFlags* GetPanelInfo(PanelType type) {
    const std::map<PanelType, TileFlags>& flags = PerGame<FlagsByTile>().flags;
    const auto found = flags.find(type);
    return found == flags.end() ? nullptr : &found->second;
}

} // namespace plum
