#pragma once

#include "core/records/player_data.h"
#include "engine/base/per_game.h"

#include <string>

namespace plum {

/// Owns the player data: loads it once at start-up, and is the only writer of the save file.
class Model {
public:
    /// A room with fewer items looks like one that has not been loaded yet.
    static constexpr size_t kMinRoomItems = 15;

    static Model& Instance() { return PerGame<Model>(); }

    /// Starts a new player if there is no usable save. A damaged file is kept under another name.
    void Load();

    /// The save on pause, on quit and on the home screen: calls `WriteRecord`, but only once a room is
    /// loaded.
    bool Save();
    /// Brings the quest texts and the room's bought items up to date, then replaces the file in one step.
    /// False, and logged, when that failed.
    bool WriteRecord();
    /// The text of the save file.
    std::string RecordText() const;

    /// Call it when the current room's items are ready: stores them in `playRoomData` and marks those bought.
    void UpdateCurrentRoomItemData(PlayRoomData::Items items);
    /// Copies `playRoomData` into its room's saved entry, then makes `playRoomData.id` the current room.
    /// False when no room is loaded.
    bool UpdatePlayerHomeDesignData();
    /// Gives the player one look of an item, and with it the item, in a loaded room or a saved one. True when
    /// the item is new.
    bool GiveLook(int roomId, const std::string& itemId, int look);

    /// Both wipe the save: `Reset` writes blank player data, `ClearData` an empty file.
    void Reset();
    void ClearData();

    bool isLoaded = false;
    PlayRoomData playRoomData;

private:
    friend struct PlayerData;

    PlayerData playerData;
};

} // namespace plum
