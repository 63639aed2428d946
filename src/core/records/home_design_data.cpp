/*
 * Looks up and opens rooms in the saved decoration, and holds the current room's items at run
 * time.
 */
#include "core/records/home_design_data.h"

#include "engine/base/lists.h"

#include <algorithm>

namespace plum {

void PlayerHomeDesignData::SetUnlockRoom(int id) {
    if (!GetUnlockedRoomData(id)) {
        unlockedRoomData.push_back({.roomId = id});
    }
}

UnlockedRoomData* PlayerHomeDesignData::GetUnlockedRoomData(int id) {
    return FindBy(unlockedRoomData, id, &UnlockedRoomData::roomId);
}

UnlockedRoomData* PlayerHomeDesignData::GetCurrentUnlockedRoomData() {
    return GetUnlockedRoomData(currentRoomId);
}

void PlayRoomData::SetRoomId(int roomId) {
    if (roomId != id) {
        id = roomId;
        designItemDataDict.clear();
        // 0 marks the table as belonging to no room until `UpdateData` fills it.
        filledForRoomId = 0;
    }
}

void PlayRoomData::UpdateData(Items items) {
    designItemDataDict = std::move(items);
    // The items are credited to the current `id`, so it must be set to their room before this
    // call.
    filledForRoomId = id;
}

DesignItemData* PlayRoomData::GetItemData(std::string_view itemId) const {
    const auto entry = std::ranges::find(designItemDataDict, itemId, &DesignItemData::id);
    return entry == designItemDataDict.end() ? nullptr : entry->get();
}

int PlayRoomData::GetUnlockedItemCount() const {
    // Counts the `unlocked` flag only, not `paid`.
    return static_cast<int>(std::ranges::count_if(designItemDataDict, &DesignItemData::unlocked));
}

} // namespace plum
