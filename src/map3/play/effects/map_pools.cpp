#include "map3/play/effects/map_pools.h"

#include "boards/decoration.h"
#include "engine/scene/prefab_pool.h"
#include "map3/play/effects/templates.h"

namespace plum {

REGISTER_COMPONENT(MapPools);

PrefabPool& MapPools::Blocks() {
    return *Instance()->blocks;
}

PrefabPool& MapPools::GameEffect() {
    return *Instance()->gameEffect;
}

PrefabPool& MapPools::GamePlaying() {
    return *Instance()->gamePlaying;
}

void MapPools::OnLoaded() {
    OptionalSingleton::OnLoaded();
    for (PrefabPool* pool : {blocks.Get(), gameEffect.Get(), gamePlaying.Get()}) {
        pool->maker = [this](std::string_view name, SceneObject* parent) {
            const auto replaced = replacements.find(name);
            return BuildTemplate(replaced == replacements.end() ? name : replaced->second, parent);
        };
    }
}

void MapPools::ReplaceTemplate(std::string name, std::string replacement) {
    replacements[std::move(name)] = std::move(replacement);
}

void MapPools::Initialize() {
    for (const TemplateInfo& info : AllTemplates()) {
        for (PrefabPool* pool : {blocks.Get(), gameEffect.Get(), gamePlaying.Get()}) {
            // Chips are prepared even without decoration. A new copy is updated later in a frame than a
            // reused one, so a different number of copies would change a seeded game.
            if (pool->Owner()->name == info.pool && (pool == blocks || ShowsDecoration())) {
                pool->Prepare(info.name, info.prepared);
            }
        }
    }
}

} // namespace plum
