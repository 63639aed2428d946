#include "app/areas.h"
#include "core/hooks.h"
#include "services/local/local_store.h"
#include "shop/gifts/gift_rules.h"

namespace plum {

void ComposeShop() {
    Provide<AppStore>(std::make_shared<LocalStore>());
    Hooks().recordLoaded.Add(nullptr, RepairGiftCounters);
}

} // namespace plum
