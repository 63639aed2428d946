#pragma once

#include "core/singleton.h"
#include "engine/scene/binding.h"

#include <map>
#include <string>

namespace plum {

class PrefabPool;

/// The three pools of a map level, which hand out copies of templates by name. Its prefab is "map3/pools".
class MapPools : public OptionalSingleton<MapPools> {
public:
    /// Chips, combinations and the effects of their making.
    static PrefabPool& Blocks();
    static PrefabPool& GameEffect();
    /// Crows in flight, dug pieces, and the effects of blocks.
    static PrefabPool& GamePlaying();

    /// From now on new copies of `name` are made from `replacement`.
    void ReplaceTemplate(std::string name, std::string replacement);
    /// Makes the copies that the templates ask for in advance.
    void Initialize();

private:
    void OnLoaded() override;

    Ref<PrefabPool> blocks;
    Ref<PrefabPool> gameEffect;
    Ref<PrefabPool> gamePlaying;
    std::map<std::string, std::string, std::less<>> replacements;

    FIELDS(MapPools, blocks, gameEffect, gamePlaying);
};

} // namespace plum
