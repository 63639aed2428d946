/*
 * Writes progress straight into the player's data, without playing through the steps that lead
 * there.
 */
#include "tools/staging/staging.h"

#include "core/records/player_data.h"
#include "engine/data/resources.h"

namespace plum {

void Furnish(PlayerData& player, int roomId, int bought) {
    constexpr int kFirstTwoLooks = 0b011;

    PlayerHomeDesignData& home = player.homeDesignData;
    // The rooms before it are unlocked and visited too: room 3 also opens 1 and 2.
    for (int id = 1; id <= roomId; ++id) {
        home.SetUnlockRoom(id);
        home.GetUnlockedRoomData(id)->enterTimeCount = 1;
    }
    // Must come before GetCurrentUnlockedRoomData, which looks up the room by this number.
    home.currentRoomId = roomId;

    const auto& items = resources::LoadJson(fmt::format("data/rooms/room_{}", roomId))["items"].Items();
    std::vector<UnlockedDesignItemData>& saved = home.GetCurrentUnlockedRoomData()->boughtItemData;
    // Replaces earlier purchases instead of adding to them. Asking for 10 items in a room of 6
    // buys 6.
    saved.clear();
    for (int index = 0; index < bought && index < std::ssize(items); ++index) {
        saved.push_back({items[index]["id"].AsText(), 0, kFirstTwoLooks});
    }
}

void IntroduceAllEvents(PlayerData& player) {
    player.seasonPassData.isIntroduce = true;
    player.collectorData.isIntroduce = true;
    player.gardenRaceData.isIntroduced = true;
    player.gardenQuestData.isIntroduced = true;
}

} // namespace plum
