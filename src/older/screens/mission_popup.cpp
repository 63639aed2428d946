#include "older/screens/mission_popup.h"

#include "engine/base/log.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/button.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/scene/goal_item.h"
#include "match3/scene/level_screen.h"
#include "match3/scene/text_tables.h"
#include "match3/stage/stage_record.h"
#include "older/shell/widgets.h"
#include "screens/level/level_passage.h"

namespace plum {

REGISTER_COMPONENT(MissionPanel);
REGISTER_COMPONENT(PopupMission);
REGISTER_COMPONENT(MissionPop);

namespace {

// Numbers in the older text table.
constexpr int kGoalsTitleText = 42;
constexpr int kGoalsHintText = 43;

constexpr int kOfferedMoves = 3;
constexpr int kOfferButtonChild = 2;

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

void GoalCard::Show() {
    title->SetText(TableDataManager::GetLocalizeText(kGoalsTitleText));
    PlayStandardOpening();
}

bool GoalCard::ShowGoals(const Stage& stage) {
    const std::vector<MissionInfo>& goals = stage.missionInfo;

    missionscore->Owner()->SetActive(false);
    for (MissionPanel* row : missionmenu) {
        row->Owner()->SetActive(false);
    }
    if (goals.empty()) {
        // In English: "No goals are set!"
        LogError("미션이 세팅되어 있지 않습니다.!");
        return false;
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
    return true;
}

void GoalCard::BeginPlay() {
    if (MatchManager* match = MatchManager::Instance()) {
        match->TutorialCheck();
    }
    PlayScreenIntro(true);
}

void GoalCard::Close(bool forceDestroying) {
    BeginPlay();
    TerminateInternal(forceDestroying);
}

void PopupMission::MissioninfoSetting(const Stage& stage) {
    LogError("{}", stage.missionInfo.size());
    ShowGoals(stage);
}

void MissionPop::Show() {
    missiontxt->SetText(TableDataManager::GetLocalizeText(kGoalsHintText));
    GoalCard::Show();
}

void MissionPop::Close(bool forceDestroying) {
    GoalCard::Close(forceDestroying);
    Invoke(PostAnimateHideEvent);
}

void MissionPop::MissioninfoSetting(const Stage& stage) {
    if (ShowGoals(stage)) {
        SetOfferEnabled(true);
    }
}

void MissionPop::Click_MoveAdd_AD() {
    WatchAd(this, {.placement = "MissionPop"}, [this] {
        if (MissionManager* goals = MissionManager::Instance()) {
            goals->AD_MoveAddCnt(kOfferedMoves);
        }
        Click_MissionPop();
    });
}

void MissionPop::Click_MissionPop() {
    SetOfferEnabled(false);
}

void MissionPop::Mission_Pop() {
    Owner()->GetComponent<Banner_Pop>()->Popup_pop();
    BeginPlay();
}

void MissionPop::SetOfferEnabled(bool on) {
    _AdObj->Child(kOfferButtonChild)->GetComponentInChildren<Button>()->SetInteractable(on);
}

} // namespace plum
