/*
 * Turns a kind into a pooled copy. The kind is looked up in the map for its pool, the name goes to
 * that pool together with a parent, and the copy is moved to the parent's origin. The helpers for
 * colours count on from the red kind, so they rely on the order of the enum.
 */
#include "map3/play/effects/spawn_tables.h"

#include "engine/data/resources.h"
#include "engine/scene/prefab_pool.h"
#include "map3/board/board/board_manager.h"
#include "map3/play/effects/map_pools.h"

namespace plum {

namespace {

struct SpawnNames {
    static constexpr auto kResource = "data/map3/spawn_names";

    std::map<SpawnStringBlockType, std::string> Blocks;
    std::map<SpawnStringEffectType, std::string> GameEffect;
    std::map<SpawnStringGamePlayingType, std::string> GamePlaying;

    FIELDS(SpawnNames, Blocks, GameEffect, GamePlaying);
};

template <class Kind>
const std::string& SpawnNameIn(const std::map<Kind, std::string>& names, Kind kind) {
    // Static, because the function returns a reference, which must outlive the call when the kind
    // has no entry.
    static const std::string none;
    const auto entry = names.find(kind);
    return entry == names.end() ? none : entry->second;
}

template <class Kind>
SceneObject* TakeKind(PrefabPool& pool, const std::string& name, Kind kind, SceneObject* parent) {
    SceneObject* copy = name.empty() ? pool.Take(EnumName(kind), parent) : pool.Take(name, parent);
    // A reused copy could still stand where its last use left it. Only the position is reset here,
    // so callers set any scale or rotation they need.
    if (copy) {
        copy->position = Vec3(0);
    }
    return copy;
}

} // namespace

namespace SpawnStringBlock {

const std::string& Get(SpawnStringBlockType type) {
    return SpawnNameIn(Asset<SpawnNames>().Blocks, type);
}

// Needs a live board, since the copy is hung under its cell group.
SceneObject* GetSpawnBlockObject(SpawnStringBlockType type) {
    return TakeKind(MapPools::Blocks(), Get(type), type, BoardManager::Main()->slotGroup);
}

// Id 0 gives red and id 3 green.
SceneObject* GetSpawnBlockObjectSimpleChip(int chipID) {
    return GetSpawnBlockObject(NthOf(SpawnStringBlockType::SimpleBlockRed, chipID));
}

SceneObject* GetSpawnBlockObjectSimpleBomb(int chipID) {
    return GetSpawnBlockObject(NthOf(SpawnStringBlockType::BombRed, chipID));
}

SceneObject* GetSpawnBlockObjectHBomb(int chipID) {
    return GetSpawnBlockObject(NthOf(SpawnStringBlockType::HBombRed, chipID));
}

SceneObject* GetSpawnBlockObjectVBomb(int chipID) {
    return GetSpawnBlockObject(NthOf(SpawnStringBlockType::VBombRed, chipID));
}

SceneObject* GetSpawnBlockObjectPlusMoveChip(int chipID) {
    return GetSpawnBlockObject(NthOf(SpawnStringBlockType::PlusMoveChipRed, chipID));
}

// Id 0 is the hat, 1 the bag and 2 the shoes. The enum goes on with mix effects, so a higher id
// names no such object.
SceneObject* GetSpawnBlockObjectBringDown(int blockID) {
    return GetSpawnBlockObject(NthOf(SpawnStringBlockType::BringDownObjectHat, blockID));
}

} // namespace SpawnStringBlock

namespace SpawnStringEffect {

const std::string& Get(SpawnStringEffectType type) {
    return SpawnNameIn(Asset<SpawnNames>().GameEffect, type);
}

SceneObject* GetSpawnEffectObject(SpawnStringEffectType type, SceneObject* parent) {
    return TakeKind(MapPools::GameEffect(), Get(type), type, parent);
}

} // namespace SpawnStringEffect

namespace SpawnStringGamePlaying {

const std::string& Get(SpawnStringGamePlayingType type) {
    return SpawnNameIn(Asset<SpawnNames>().GamePlaying, type);
}

SceneObject* GetSpawnObject(SpawnStringGamePlayingType type, SceneObject* parent) {
    return TakeKind(MapPools::GamePlaying(), Get(type), type, parent);
}

} // namespace SpawnStringGamePlaying

} // namespace plum
