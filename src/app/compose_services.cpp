// The one place where outside services are plugged in. To use a real one, provide it here in place of its
// stand-in: see "Using a real service" in docs/services.md.

#include "app/areas.h"
#include "match3/stage/stage_data.h"
#include "services/local/ads/local_ad_kits.h"
#include "services/local/local_accounts.h"
#include "services/local/local_services.h"
#include "services/local/local_store.h"

namespace plum {

namespace {

int MovesOfLevel(int level) {
    return DataManager::LoadStageOfLevel(level).limit_Move - MoveReductionOf(level);
}

} // namespace

void ComposeServices() {
    ProvideLocalServices();
    ProvideLocalAdKits();
    Provide<AppStore>(std::make_shared<LocalStore>());
    Provide<PlayerAccounts>(std::make_shared<LocalAccounts>(MovesOfLevel));
}

} // namespace plum
