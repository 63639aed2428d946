#pragma once

#include "core/singleton.h"
#include "decor/dialogue/dialogue.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace plum {

class RoomBundle;

/// One row of the room table. The room's items are in its bundle, which is loaded only while the room is
/// shown.
struct RoomData {
    static constexpr auto RoomTemplateName = "room";
    static constexpr auto ItemsOfRoomName = "items";

    /// Null when the bundle cannot be read.
    RoomBundle* GetAssetBundle() const;
    void UnloadAssetBundle(bool unloadAllObjects) const;

    std::string assetBundleName;
    int id = 0;
    /// The room that unlocks when this one is complete; 0 for none.
    int nextRoomId = 0;
    int amountOfItemToUnlockNextRoom = 0;
    /// Text keys.
    std::string name;
    std::string description;
    int maxItemCount = 0;
    std::string circleSprite;
    /// Said only in the first room.
    std::vector<Dialogue> startDialogs;
    std::vector<Dialogue> completeDialogs;

    FIELDS(RoomData, assetBundleName, id, nextRoomId, amountOfItemToUnlockNextRoom, name, description,
           maxItemCount, circleSprite, startDialogs, completeDialogs);
};

/// All rooms, in the order of the room pages.
struct RoomDataTable {
    static constexpr auto kResource = "data/room_table";
    static constexpr int kFirstRoomId = 1;

    static RoomDataTable& Instance();
    /// Null for an unknown id.
    RoomData* GetRoomDataWithId(int id);

    std::vector<RoomData> data;

    FIELDS(RoomDataTable, data);
};

/// Holds the bundles that are loaded.
class RoomAssetBundleManager : public Singleton<RoomAssetBundleManager> {
public:
    /// Null, and logged, when the bundle cannot be read; the next call tries again.
    RoomBundle* GetRoomAssetBundle(const std::string& name);
    void UnloadRoomAssetBundle(const std::string& name, bool unloadAllObjects);

private:
    std::map<std::string, std::shared_ptr<RoomBundle>> assetBundleDict;
};

} // namespace plum
