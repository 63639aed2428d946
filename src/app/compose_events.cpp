#include "app/areas.h"
#include "core/hooks.h"
#include "core/records/player_data.h"
#include "events/collector/collector.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "events/players/player_services.h"
#include "events/quests/daily_quests.h"
#include "events/season_pass/season_pass.h"
#include "shop/offers/offer_products.h"
#include "shop/store/selling.h"

namespace plum {

namespace {

/// Ends the collector event and the season that are over, and starts the next ones. A player may go from
/// level to level for hours, and what a level brings belongs to the events that run then.
void RenewEvents() {
    // Asking for the collector renews it.
    CollectorUtility::Available();
    SeasonPassUtility::StartDueSeason();
}

} // namespace

void ComposeEvents() {
    Hooks().recordLoaded.Add(nullptr, [](PlayerData& player) {
        CollectorUtility::Repair(player.collectorData);
        SeasonPassUtility::Repair(player.seasonPassData);
        GardenRaceUtility::Repair(player);
        GardenQuestUtility::Repair(player);
        QuestUtility::RestoreQuests(player.questData);
    });
    Hooks().recordSaving.Add(nullptr,
                             [](PlayerData& player) { QuestUtility::StoreQuests(player.questData); });
    Hooks().gameStarted.Add(nullptr, QuestUtility::StartDay);
    Hooks().gameStarted.Add(nullptr, [] { PlayerServicesManager::Instance().InitService(); });
    Hooks().levelSceneStarted.Add(nullptr, [] {
        RenewEvents();
        CollectorUtility::ResetItemCount();
        SeasonPassUtility::ResetItemCountTemp();
    });
    Hooks().gameWon.Add(nullptr, [] {
        RenewEvents();
        CollectorUtility::ApplyItemCount();
        SeasonPassUtility::ApplyItem();
        GardenRaceUtility::ApplyItem();
        GardenQuestUtility::ApplyPassQuest();
    });
    ProductDelivered().Add(nullptr, [](const std::string& productId) {
        if (productId == kSeasonPassProduct) {
            SeasonPassUtility::Activate();
        }
    });
    Hooks().firstPlayPressed.Add(nullptr, [] { GardenQuestUtility::CheckGardenQuestShowWin(); });
}

} // namespace plum
