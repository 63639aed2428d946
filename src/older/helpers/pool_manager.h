#pragma once

namespace plum {

class PrefabPool;

/// Finds the map engine's three pools by name; null in any other scene. Each call searches the whole scene,
/// so the map engine itself uses `MapPools`.
namespace PoolManager {

PrefabPool* PoolGameBlocks();
PrefabPool* PoolGameEffect();
PrefabPool* PoolGamePlaying();
bool IsEnablePoolGameBlocks();
bool IsEnablePoolGameEffect();

} // namespace PoolManager

} // namespace plum
