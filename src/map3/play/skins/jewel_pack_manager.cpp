#include "map3/play/skins/jewel_pack_manager.h"

#include "core/records/player_data.h"
#include "engine/base/lists.h"
#include "engine/data/resources.h"
#include "map3/play/effects/map_pools.h"

namespace plum {

REGISTER_COMPONENT(JewelPackManager);

void JewelPackManager::OnCreate() {
    const JewelPackTable& table = Asset<JewelPackTable>();
    const std::string& chosen = PlayerData::Current().match3Data.jewelPackId;
    MapPools& pools = *MapPools::Instance();

    if (const auto* pack = FindBy(table.jewelPacks, chosen, &JewelPackTable::JewelPack::id)) {
        for (const std::string& name : table.templates) {
            pools.ReplaceTemplate(name, name + pack->suffix);
        }
    }
    pools.Initialize();
}

} // namespace plum
