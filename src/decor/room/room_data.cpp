#include "decor/room/room_data.h"

#include "decor/room/room_bundle.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"

namespace plum {

RoomBundle* RoomData::GetAssetBundle() const {
    return RoomAssetBundleManager::Instance().GetRoomAssetBundle(assetBundleName);
}

void RoomData::UnloadAssetBundle(bool unloadAllObjects) const {
    RoomAssetBundleManager::Instance().UnloadRoomAssetBundle(assetBundleName, unloadAllObjects);
}

RoomDataTable& RoomDataTable::Instance() {
    // A writable copy, because the scene corrects the item counts.
    struct Loaded {
        RoomDataTable table = resources::Load<RoomDataTable>(kResource);
    };

    return PerGame<Loaded>().table;
}

RoomData* RoomDataTable::GetRoomDataWithId(int id) {
    return FindBy(data, id, &RoomData::id);
}

RoomBundle* RoomAssetBundleManager::GetRoomAssetBundle(const std::string& name) {
    if (const auto loaded = assetBundleDict.find(name); loaded != assetBundleDict.end()) {
        return loaded->second.get();
    }

    const std::shared_ptr<RoomBundle> bundle = RoomBundle::Load(name);
    if (!bundle) {
        LogError("Load assetbundle failed : {}", name);
        return nullptr;
    }

    assetBundleDict[name] = bundle;
    LogInfo("Load assetbundle sucessful : {}", name);
    return bundle.get();
}

void RoomAssetBundleManager::UnloadRoomAssetBundle(const std::string& name, bool unloadAllObjects) {
    const auto loaded = assetBundleDict.find(name);
    if (loaded == assetBundleDict.end()) {
        LogError("Assetbundle not been loaded before : {}", name);
        return;
    }

    if (unloadAllObjects) {
        loaded->second->DestroyInstances();
    }
    assetBundleDict.erase(loaded);
    LogInfo("Assetbundle has been unloaded : {}", name);
}

} // namespace plum
