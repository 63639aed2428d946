/*
 * Takes an effect from its pool, centres it on a widget and books its return.
 */
#include "map3/play/hud/hud_effect.h"

#include "engine/scene/prefab_pool.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/spawn_tables.h"

namespace plum {

SceneObject* ShowEffectOn(SceneObject* widget, SpawnStringEffectType effectType, float seconds) {
    SceneObject* effect = SpawnStringEffect::GetSpawnEffectObject(effectType, widget);
    if (effect) {
        // A pooled object can still have the position of its last use.
        effect->position = Vec3(0);
        MapPools::GameEffect().RestoreAfter(effect, seconds);
    }
    return effect;
}

} // namespace plum
