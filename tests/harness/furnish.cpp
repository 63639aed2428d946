#include "harness/furnish.h"

#include "core/player_data.h"
#include "engine/data/resources.h"

namespace plum {

void Furnish(PlayerData& player, int roomId, int bought) {
    PlayerHomeDesignData& home = player.homeDesignData;
    for (int id = 1; id <= roomId; ++id) {
        home.SetUnlockRoom(id);
        home.GetUnlockedRoomData(id)->enterTimeCount = 1;
    }
    home.currentRoomId = roomId;

    const Json& items = resources::LoadJson(fmt::format("data/rooms/room_{}", roomId))["items"];
    for (int index = 0; index < bought; ++index) {
        home.GetCurrentUnlockedRoomData()->boughtItemData.push_back({items[index]["id"].AsText(), 0, 0b011});
    }
}

} // namespace plum
