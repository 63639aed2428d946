/*
 * Opens a map level from a record on a bare prefab, and takes the prefab down again with the
 * object.
 */
#include "tools/bots/map/bare_map_level.h"

#include "app/areas.h"
#include "core/tables/server_data_table.h"
#include "engine/game.h"
#include "engine/scene/prefab.h"
#include "map3/board/level/map_data.h"
#include "map3/play/loop/game_main.h"

namespace plum {

BareMapLevel::BareMapLevel(MapData record) : root(Instantiate("map3/bare_level")) {
    // One frame runs between creating the prefab and `StartProto`, and the destructor runs another
    // after `Destroy`.
    Game::Current().Tick();
    GameMain::Main().StartProto(std::move(record));
}

BareMapLevel::~BareMapLevel() {
    if (root) {
        root->Destroy();
        Game::Current().Tick();
    }
}

void BareMapLevel::LoadShippedLevels() {
    ComposeMap();
    ServerDataTable::Instance().LoadGameLevelDataFromLocalFile();
    ServerDataTable::Instance().LoadGameMapDataFromLocalFile();
}

} // namespace plum
