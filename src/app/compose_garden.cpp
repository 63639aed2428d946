#include "app/areas.h"
#include "core/hooks.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"

namespace plum {

void ComposeGarden() {
    Hooks().recordLoaded.Add(nullptr, [](PlayerData& player) {
        GardenQuestUtility::Repair(player);
        GardenRaceUtility::Repair(player);
    });
    Hooks().gameWon.Add(nullptr, [] {
        GardenRaceUtility::ApplyItem();
        GardenQuestUtility::ApplyPassQuest();
    });
    Hooks().firstPlayPressed.Add(nullptr, [] { GardenQuestUtility::CheckGardenQuestShowWin(); });
}

} // namespace plum
