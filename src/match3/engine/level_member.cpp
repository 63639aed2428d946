/*
 * Collects the level's managers into one table, so that users of LevelMember need only forward
 * declarations.
 */
#include "match3/engine/level_member.h"

#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/root/game_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item_manager.h"
#include "match3/pieces/object_pool.h"
#include "match3/pieces/tiles/panel_manager.h"

namespace plum {

// Level() repeats this call while match is null. Once match is set the table stays, including any
// other pointer that was null then.
LevelManagers LevelMember::FindManagers() {
    return {
        .root = GameManager::Instance(),
        .match = MatchManager::Instance(),
        .missions = MissionManager::Instance(),
        .items = ItemManager::Instance(),
        .panels = PanelManager::Instance(),
        .abilities = AbilityManager::Instance(),
        .effects = EffectManager::Instance(),
        .pool = ObjectPool::Instance(),
    };
}

} // namespace plum
