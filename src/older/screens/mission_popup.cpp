#include "older/screens/mission_popup.h"

#include "engine/base/log.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "match3/engine/match_manager.h"
#include "match3/scene/goal_item.h"
#include "match3/scene/level_screen.h"
#include "match3/scene/text_tables.h"
#include "match3/stage/stage_record.h"

namespace plum {

REGISTER_COMPONENT(MissionPanel);
REGISTER_COMPONENT(PopupMission);

namespace {

constexpr int kTitleText = 42;

void PlayScreenIntro(bool on) {
    if (UI_ThreeMatch* screen = UI_ThreeMatch::Instance()) {
        screen->StartUI_Animation(on);
    }
}

} // namespace

void MissionPanel::MissionListSetting(const std::vector<MissionInfo>& goals) {
    for (size_t index = 0; index < std::min(miconlist.size(), goals.size()); ++index) {
        if (const Sprite icon = GoalSprite(goals[index].kind)) {
            miconlist[index]->sprite = icon;
            miconlist[index]->Owner()->GetComponentInChildren<Label>()->SetNumber(goals[index].count);
        }
    }
}

void PopupMission::Show() {
    title->SetText(TableDataManager::GetLocalizeText(kTitleText));
    PlayStandardOpening();
}

void PopupMission::MissioninfoSetting(const Stage& stage) {
    const std::vector<MissionInfo>& goals = stage.missionInfo;

    missionscore->Owner()->SetActive(false);
    for (MissionPanel* row : missionmenu) {
        row->Owner()->SetActive(false);
    }

    LogError("{}", goals.size());
    if (goals.empty()) {
        LogError("미션이 세팅되어 있지 않습니다.!");
        return;
    }

    if (stage.missionType == MissionType::Score) {
        missionscore->Owner()->SetActive(true);
        missionscore->SetText(fmt::format("{} Score", goals.front().count));
    } else {
        MissionPanel* row = missionmenu[std::min(goals.size(), missionmenu.size()) - 1];
        row->Owner()->SetActive(true);
        row->MissionListSetting(goals);
    }
    PlayScreenIntro(false);
}

void PopupMission::Close(bool forceDestroying) {
    if (MatchManager* match = MatchManager::Instance()) {
        match->TutorialCheck();
    }
    PlayScreenIntro(true);
    TerminateInternal(forceDestroying);
}

} // namespace plum
