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
    const std::vector<User>& racers = PlayerData::Current().gardenRaceData.infUser;
    bool leads = true;
    for (const int racer : GardenRaceUtility::Standings()) {
        Clone(racer == 0 ? playerPack : pack, parentPack)
            ->Init(racer == 0 ? PlayerAsContestant() : racers.at(racer), std::exchange(leads, false));
    }
}

} // namespace plum
