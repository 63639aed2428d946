#pragma once

#include "core/records/design_item_data.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

struct UnlockedDesignItemData {
    std::string id;
    int variantIndex = 0;
    int variantUnlockedBits = 0;

    FIELDS(UnlockedDesignItemData, id, variantIndex, variantUnlockedBits);
};

struct UnlockedRoomData {
    int roomId = 0;
    int enterTimeCount = 0;
    std::vector<UnlockedDesignItemData> boughtItemData;
    /// The item counts whose awards have been paid.
    std::vector<int> decorAwards;

    FIELDS(UnlockedRoomData, roomId, enterTimeCount, boughtItemData, decorAwards);
};

/// The saved form of the decoration: the opened rooms and what was bought in them.
struct PlayerHomeDesignData {
    /// Unlocks a room if it is locked. This invalidates pointers into `unlockedRoomData`.
    void SetUnlockRoom(int id);
    /// Null for a room that was never opened.
    UnlockedRoomData* GetUnlockedRoomData(int id);
    UnlockedRoomData* GetCurrentUnlockedRoomData();

    int currentRoomId = 0;
    std::vector<UnlockedRoomData> unlockedRoomData;

    FIELDS(PlayerHomeDesignData, currentRoomId, unlockedRoomData);
};

/// The items of the current room at run time. They are shared with the room's views, because a save in the
/// level scene reads them after the views are destroyed.
class PlayRoomData {
public:
    using Items = std::vector<std::shared_ptr<DesignItemData>>;

    /// Changing the id empties the item table.
    void SetRoomId(int roomId);
    /// Fills the table with the items of room `id`.
    void UpdateData(Items items);
    DesignItemData* GetItemData(std::string_view itemId) const;
    int GetUnlockedItemCount() const;

    /// The items, in the order they were given.
    const Items& GetDictionary() const { return designItemDataDict; }

    /// The room that the items belong to, which differs from `id` while another room is being entered.
    int FilledForRoomId() const { return filledForRoomId; }

    /// 0 until a room is loaded. To switch rooms, set it directly and call
    /// `Model::UpdatePlayerHomeDesignData`.
    int id = 0;

private:
    Items designItemDataDict;
    int filledForRoomId = 0;
};

} // namespace plum
