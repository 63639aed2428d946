/*
 * Lists the racers of a running race, best rank first, as clones of two templates. Init fills the
 * panel once, so later calls only show or hide it and keep the first order.
 */
#include "events/garden/race_panel.h"

#include "core/records/player_data.h"
#include "engine/scene/prefab.h"
#include "events/garden/map_popup.h"
#include "events/garden/race_rules.h"
#include "ui/widgets/avatars.h"

namespace plum {

REGISTER_COMPONENT(UIGardenRacePlayerPanel);

void UIGardenRacePlayerPanel::Init() {
    const bool isRacing = PlayerData::Current().gardenRaceData.isStartedRace;
    Owner()->SetActive(isRacing);
    if (isRacing && !std::exchange(isFilled, true)) {
        GetData();
    }
}

void UIGardenRacePlayerPanel::GetData() {
    const GardenRaceData& race = PlayerData::Current().gardenRaceData;
    bool leads = true;
    for (const int racer : GardenRaceUtility::Standings(race)) {
        // Only the first clone is marked as leading, even if several racers share rank 1.
        Clone(racer == 0 ? playerPack : pack, parentPack)
            ->Init(racer == 0 ? PlayerAsContestant() : race.infUser.at(racer), std::exchange(leads, false));
    }
}

} // namespace plum
