#include "app/areas.h"
#include "core/hooks.h"
#include "core/tables/server_data_table.h"
#include "map3/board/input/animation_controller.h"
#include "map3/board/level/map_data.h"

namespace plum {

void ComposeMap() {
    ServerDataTable& tables = ServerDataTable::Instance();
    tables.levelsReceived.Add(nullptr, MapData::ReceiveServerGameData);
    tables.boardsReceived.Add(nullptr, MapData::ReceiveServerMapData);

    Hooks().levelRecordWanted.Add(nullptr, [](int level) { MapData::SetMain(MapData(level)); });
    Hooks().levelLeft.Add(nullptr, [] {
        if (AnimationController* idleAnimations = AnimationController::Existing()) {
            idleAnimations->ClearAnimationQueueGoalAndStopAllCoroutines();
        }
    });
}

} // namespace plum
