#include "app/areas.h"

#include "core/hooks.h"
#include "core/player_data.h"
#include "events/collector/collector.h"
#include "events/players/player_services.h"
#include "events/season_pass/season_pass.h"
#include "services/local/local_accounts.h"

namespace plum {

void ComposeEvents() {
    Provide<PlayerAccounts>(std::make_shared<LocalAccounts>());

    Hooks().recordLoaded.Add(nullptr, [](PlayerData& player) {
        CollectorUtility::Repair(player.collectorData);
        SeasonPassUtility::Repair(player.seasonPassData);
    });
    Hooks().gameStarted.Add(nullptr, [] { PlayerServicesManager::Instance().InitService(); });
    Hooks().gameWon.Add(nullptr, [] {
        CollectorUtility::ApplyItemCount();
        SeasonPassUtility::ApplyItem();
    });
}

} // namespace plum
