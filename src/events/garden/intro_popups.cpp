#include "events/garden/intro_popups.h"

#include "ads/tracking/tracker.h"
#include "core/save/model.h"
#include "core/text/localization.h"
#include "core/util/service_utility.h"
#include "engine/data/resources.h"
#include "engine/graphics/label.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "events/players/player_services.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(PopupGardenQuest);
REGISTER_COMPONENT(PopupGardenRace);

bool RequireInternetForGarden() {
    if (ServiceUtility::InternetAvailable()) {
        return true;
    }
    OpenPopup(PopupType::PopupRequiredInternet, CurrentPopupBehaviour::HideTemporary);
    return false;
}

void GardenIntroPopup::HandOverTo(PopupType mapType) {
    Model::Instance().WriteRecord();

    auto onClose = std::exchange(OnCloseEvent, nullptr);
    auto afterHide = std::exchange(PostAnimateHideEvent, nullptr);
    if (PopupBase* map = OpenPopup(mapType)) {
        map->OnCloseEvent = std::move(onClose);
        map->PostAnimateHideEvent = std::move(afterHide);
    }
}

void PopupGardenQuest::OnStart() {
    des->SetText(Localize("garden_quest_intro", GardenQuestUtility::kLevelsToWin));
    prize->SetNumber(Asset<GardenQuestTable>().prize);
}

void PopupGardenQuest::Close(bool forceDestroying) {
    TerminateInternal(forceDestroying);
    Invoke(PostAnimateHideEvent);
}

void PopupGardenQuest::ButtonPressStart() {
    Tracker::LogEvent("garden_quest_start");
    GardenQuestUtility::GenerateGardenQuestData();
    HandOverTo(PopupType::PopupGardenQuestMap);
    Invoke(PostAnimateShowEvent);
}

void PopupGardenRace::Show() {
    StandardPopup::Show();
    SetWaiting(false);
    des->SetText(Localize("garden_race_intro", GardenRaceUtility::RaceLength()));
}

void PopupGardenRace::ButtonPressStart() {
    if (!RequireInternetForGarden()) {
        return;
    }

    GardenRaceUtility::SetTimeResetPack();
    SetWaiting(true);
    PlayerServicesManager::Instance().GetDataLevel(WhileAlive(this, [this] { OnLevelTimes(); }));
}

void PopupGardenRace::SetWaiting(bool waiting) {
    loading->SetActive(waiting);
    buttonPress->SetActive(!waiting);
}

void PopupGardenRace::OnLevelTimes() {
    // This popup is closing, or another one covers it.
    if (PopupSystem::Instance().TopPopup() != this) {
        SetWaiting(false);
        return;
    }

    GardenRaceUtility::GenerateGardenRace(PlayerServicesManager::Instance().listUserId);
    HandOverTo(PopupType::PopupGardenRaceMap);
}

} // namespace plum
