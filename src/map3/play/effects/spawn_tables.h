#pragma once

// Takes copies from the pools by kind. The caller must return it to its pool. A kind for which the table has
// no name is spawned under its own name; without such a template that is logged, and returns null.

#include "map3/play/effects/spawn_types.h"

#include <string>

namespace plum {

class SceneObject;

/// Copies come as children of the board's cell group, at its origin, so their position is a place on the
/// board.
namespace SpawnStringBlock {

/// The name in the table, or an empty text.
const std::string& Get(SpawnStringBlockType type);
SceneObject* GetSpawnBlockObject(SpawnStringBlockType type);

/// By colour id.
SceneObject* GetSpawnBlockObjectSimpleChip(int chipID);
SceneObject* GetSpawnBlockObjectSimpleBomb(int chipID);
SceneObject* GetSpawnBlockObjectHBomb(int chipID);
SceneObject* GetSpawnBlockObjectVBomb(int chipID);
SceneObject* GetSpawnBlockObjectPlusMoveChip(int chipID);
/// 0 to 2.
SceneObject* GetSpawnBlockObjectBringDown(int blockID);

} // namespace SpawnStringBlock

/// Without a parent, copies come as children of their pool: at the world's origin, with scale 1.
namespace SpawnStringEffect {

const std::string& Get(SpawnStringEffectType type);
SceneObject* GetSpawnEffectObject(SpawnStringEffectType type, SceneObject* parent = nullptr);

} // namespace SpawnStringEffect

namespace SpawnStringGamePlaying {

const std::string& Get(SpawnStringGamePlayingType type);
SceneObject* GetSpawnObject(SpawnStringGamePlayingType type, SceneObject* parent = nullptr);

} // namespace SpawnStringGamePlaying

} // namespace plum
