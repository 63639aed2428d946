#pragma once

#include "core/records/player_data.h"
#include "engine/base/per_game.h"

#include <string>

namespace plum {

/// Keeps the player record: reads it once at start-up, and is the only writer of its file.
class Model {
public:
    /// A room with fewer items looks like one that has not been loaded yet.
    static constexpr size_t kMinRoomItems = 15;

    static Model& Instance() { return PerGame<Model>(); }

    /// Without a save file the player is a new one. So they are with a damaged file, which is kept beside it.
    void Load();

    /// The save of pause, quit and the home screen: `WriteRecord`, but only once a room has been loaded.
    bool Save();
    /// Brings the quest texts and the room's bought items up to date, then replaces the file in one step.
    /// False, and logged, when that failed.
    bool WriteRecord();
    /// The text of the save file.
    std::string RecordText() const;

    /// The current room's items are ready: takes them as the live table and marks those already bought.
    void UpdateCurrentRoomItemData(PlayRoomData::Items items);
    /// Writes the live table back into its room's entry, then makes `playRoomData.id` the current room.
    /// False when no room is loaded.
    bool UpdatePlayerHomeDesignData();

    /// Both wipe the save: with a blank record, and with an empty file.
    void Reset();
    void ClearData();

    bool isLoaded = false;
    PlayRoomData playRoomData;

private:
    friend struct PlayerData;

    PlayerData playerData;
};

} // namespace plum
