#include "map3/play/effects/map_pools.h"

#include "boards/decoration.h"
#include "engine/base/per_game.h"
#include "engine/scene/prefab_pool.h"
#include "map3/play/effects/templates.h"

namespace plum {

REGISTER_COMPONENT(MapPools);

MapPools* MapPools::Current() {
    return PerGame<Ref<MapPools>>();
}

PrefabPool& MapPools::Blocks() {
    return *PerGame<Ref<MapPools>>()->blocks;
}

PrefabPool& MapPools::GameEffect() {
    return *PerGame<Ref<MapPools>>()->gameEffect;
}

PrefabPool& MapPools::GamePlaying() {
    return *PerGame<Ref<MapPools>>()->gamePlaying;
}

void MapPools::OnLoaded() {
    PerGame<Ref<MapPools>>() = this;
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
            // Chips are prepared even when nobody watches. A new copy takes its steps later in a frame than a
            // used one, so the same game needs the same stock.
            if (pool->Owner()->name == info.pool && (pool == blocks || ShowsDecoration())) {
                pool->Prepare(info.name, info.prepared);
            }
        }
    }
}

} // namespace plum
