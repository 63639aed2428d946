/*
 * Keeps the older map's stages and moves the player along them. `Init` takes the place from the
 * loaded data, `StartCurrentStage` notes which stage is played, and `DirNextStage` settles that
 * stage before it moves on. The place is held twice, as part and stage within the part and as one
 * index over the whole map, and both must advance together. Separately, the events of the clear
 * animation open the next popup and raise the level in the player's data.
 */
#include "older/screens/stage_list.h"

#include "core/records/player_data.h"
#include "core/save/secure_prefs.h"
#include "engine/base/lists.h"
#include "engine/effects/animator.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "match3/engine/level_view.h"
#include "older/motion/motion_path.h"
#include "older/screens/gold.h"
#include "older/screens/world_map.h"
#include "older/shell/pictures.h"
#include "older/shell/popup_manager.h"
#include "older/shell/widgets.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(StageItem);
REGISTER_COMPONENT(StageItemManager);
REGISTER_COMPONENT(StageClearPop);
REGISTER_COMPONENT(StageClearCharacter);

namespace {

constexpr Vec3 kGoldBoxPlace{0, -115, 0};
// `ClearSound` indexes this with the number in the animation's event, so the order must match the
// clip: 0 is the clear, 1 the jewel, 2 the popup.
constexpr std::array kClearSounds{LevelClip::StageClear, LevelClip::StageClearJewel, LevelClip::Popup};

} // namespace

void StageItem::GateWaySetting(int index) {
    SceneObject* gate = Clone(GateWay.Get(), Owner());
    gate->position = Vec3(0);
    // The button is seen through the gate's arch.
    gate->SetSiblingIndex(0);
    // Written once, when the gate is made, so `m_NeedStar` must be set before this call.
    gate->GetComponentInChildren<Label>()->SetNumber(m_NeedStar);
    gate->GetComponent<Older::gateway>()->gatewaybgsetting(index);
}

void StageItem::GoldBoxSetting() {
    cgoldbox = Clone(closeGoldBox, Owner());
    ogoldbox = Clone(openGoldBox.Get(), Owner());
    // The closed copy has to point at the open copy. Left with the template's link, it would not
    // reveal the box that belongs to this stage.
    cgoldbox->OpenGoldBox = ogoldbox;
    cgoldbox->Owner()->position = kGoldBoxPlace;
    ogoldbox->position = kGoldBoxPlace;
    ogoldbox->SetActive(false);
}

void StageItem::ChangeGoldBox() {
    closeGoldBox->Owner()->SetActive(false);
    openGoldBox->SetActive(true);
}

void StageItem::BGSetting(const std::string& iconName, bool) {
    BG->sprite = OlderPicture(iconName);
}

void StageItem::StageNumberSetting() {
    stageNumberLabel->SetNumber(m_stageNumber + 1);
}

void StageItem::stagestarsetting(int cnt) {
    m_MaxStar = cnt;
    for (SceneObject* background : starbg) {
        background->SetActive(true);
    }
    ShowStars(cnt);
}

void StageItem::DirachiveStarSetting(int cnt) {
    m_nowStar = cnt;
    ShowStars(cnt);
}

// Only lights stars and never puts one out: 3 followed by 1 leaves three lit. A count beyond the
// list stops at its end, and 0 lights none.
void StageItem::ShowStars(int count) {
    for (int index = 0; index < count && HasIndex(star, index); ++index) {
        star[index]->SetActive(true);
    }
}

std::string StageItemManager::IconOfStage(int stage) {
    const auto& types = GameManager::Instance()->m_WorldData.m_DicMissionType;
    const auto entry = types.find(stage);
    // A stage without an entry gets the same empty name as a kind of goal that has no button
    // picture.
    if (entry == types.end()) {
        return "";
    }

    switch (entry->second) {
    case MissionType::OrderN:
    case MissionType::OrderS: return "button0";
    case MissionType::Wafer: return "button1";
    case MissionType::Food: return "button2";
    case MissionType::Bear: return "button3";
    case MissionType::IceCream: return "button4";
    case MissionType::Jam: return "button5";
    case MissionType::Stele: return "button6";
    default: return "";
    }
}

void StageItemManager::OnLoaded() {
    OptionalSingleton::OnLoaded();
    ConnectView<OlderStageList>(this);
}

void StageItemManager::Init() {
    m_GameMgr = GameManager::Instance();
    CurrentPart = m_GameMgr->m_GameData.CurrentPart;
    CurrentStage = PlayerData::Current().match3Data.level;
    // `CurrentStageSetting` raises the part without a limit, so it can stand past the last one.
    // With counts of 10 and 15, part 2 becomes part 1 and the stage becomes 14, the last of that
    // part.
    if (!StageCount.empty() && CurrentPart >= std::ssize(StageCount)) {
        CurrentPart = static_cast<int>(StageCount.size()) - 1;
        CurrentStage = StageCount.back() - 1;
    }

    TotalnowStage = CurrentStage;
    LogInfo("MaxStage:::::::::::::{}", MaxStage);
    LogInfo("TotalnowStage:::::::::::::{}", TotalnowStage);

    HideArrivalEffect();
    stagestarchange = false;
    playExitchk = false;
}

void StageItemManager::HideArrivalEffect() {
    arrivedeffect->Stop();
    arrivedeffect->Owner()->SetActive(false);
}

void StageItemManager::laststageitemhck() {
    // The index counts from 0: with `MaxStage` at 50, this holds from 49 on.
    laststagechk = TotalnowStage >= MaxStage - 1;
}

bool StageItemManager::IsLastStageReached() {
    // Worked out afresh, since the stored answer goes stale when `TotalnowStage` moves.
    laststageitemhck();
    return laststagechk;
}

void StageItemManager::EnterWorldMap() {
    HideArrivalEffect();
    laststageitemhck();
    StartRoutine(PartSetting(0));
    if (!GameManager::Instance()->newstageclear || playExitchk) {
        StartRoutine(mytruckpostionsetting());
    }
}

Routine StageItemManager::mytruckpostionsetting() {
    co_await Seconds(0.2f);
}

// Looks for a gate in front of the next stage. At index 9, a gate with number 10 that needs 20
// stars refuses 19 and lets 20 pass. Without such a gate the way is free, and `NeedStar` keeps its
// earlier value.
bool StageItemManager::GateWayChk() {
    const int next = TotalnowStage + 1;
    // Past the last stage there is no gate to hold the player, so the caller must deal with the
    // end of the map itself.
    if (next >= MaxStage) {
        return true;
    }

    for (const plum::StageItem* gate : GateWayStage) {
        if (gate->m_stageNumber == next) {
            NeedStar = gate->m_NeedStar;
            return GameManager::Instance()->m_GameData.MyStar >= NeedStar;
        }
    }
    return true;
}

void StageItemManager::StageSartSetting(int cnt) {
    // Goes by the stage that was started, as `TotalnowStage` may have moved on since. An index
    // outside the list is ignored.
    if (HasIndex(TotalStage, nowplaystage)) {
        TotalStage[nowplaystage]->m_nowStar = cnt;
    }
}

void StageItemManager::GoldBoxAchive() {
    for (const plum::StageItem* stage : GoldBoxStage) {
        if (stage->m_stageNumber != TotalnowStage) {
            continue;
        }

        // Nothing in this class clears this again, so one opened box also keeps later calls from
        // reaching the popup manager below.
        goldboxchk = true;
        Gold = stage->gold;
        // A hidden box would never end its opening, and touches are off until then.
        if (stage->cgoldbox->Owner()->IsActive()) {
            stage->cgoldbox->openAniSetting();
        }
    }

    if (!goldboxchk && nextplaychk && !GameManager::Instance()->m_ratepopchk) {
        // Asking for the manager creates it.
        Popup_Manager::Instance();
    }
}

void StageItemManager::NextStagePlay() {
    GameManager::Instance()->SetGameState(GAMESTATE::ThreeMatch);
    StartCurrentStage();
}

void StageItemManager::StartCurrentStage() {
    nextplaychk = true;
    // A copy of the place at the start. `DirNextStage` later uses it to light the stars of the
    // stage that was played, whatever the map's own counters say by then.
    nowPart = CurrentPart;
    nowplaystage = TotalnowStage;
    // The game counts stages from 1, so index 4 starts stage 5.
    GameManager::Instance()->GameStart(TotalnowStage + 1);
}

void StageItemManager::CurrentStageSetting() {
    // Changes only the counters in memory; `MoveToNextStage` saves them after calling this.
    ++CurrentPart;
    CurrentStage = 0;
}

void StageItemManager::DirNextStage() {
    if (HasIndex(TotalStage, nowplaystage)) {
        TotalStage[nowplaystage]->DirachiveStarSetting(rewardstar);
    }
    // Must come before the move: boxes are matched against `TotalnowStage`, which would then
    // already name the next stage.
    PayGoldBoxes();

    // At the end of the list the stars and the gold are still settled, but nothing moves or
    // starts.
    if (HasIndex(TotalStage, TotalnowStage + 1)) {
        MoveToNextStage();
        StartCurrentStage();
    }
}

void StageItemManager::PayGoldBoxes() {
    for (const plum::StageItem* stage : GoldBoxStage) {
        if (stage->m_stageNumber == TotalnowStage) {
            Gold = stage->gold;
            AddOlderGold(Gold);
            // Paid without the opening animation. Hiding the box also tells `GoldBoxAchive` that
            // it has no opening left to play.
            stage->cgoldbox->Owner()->SetActive(false);
        }
    }
}

void StageItemManager::MoveToNextStage() {
    ++CurrentStage;
    ++TotalnowStage;
    // Unchecked, because `DirNextStage` has made sure that the next index exists. `IconOfStage`
    // counts from 1, hence the added one.
    TotalStage[TotalnowStage]->BGSetting(IconOfStage(TotalnowStage + 1), false);
    if (HasIndex(StageCount, CurrentPart) && CurrentStage >= StageCount[CurrentPart] - 1) {
        CurrentStageSetting();
    }

    LogInfo("StageItemManager : {} {}", CurrentPart, CurrentStage);
    // The key's spelling is part of the save: under another one, a stored part would not be found.
    SecurityPlayerPrefs::SetInt("CurrenPart", CurrentPart);
    SecurityPlayerPrefs::SetInt("CurrentStage", CurrentStage);
}

void StageClearPop::Init() {
    stageclearcharacter->Owner()->SetActive(true);
    StartRoutine(PlayNextFrame());
}

Routine StageClearPop::PlayNextFrame() {
    // The character was switched on in this same frame, so the clip is started one frame later.
    co_await NextFrame();
    stageclearcharacter->Play("anim_clear_clip");
}

void StageClearCharacter::ClearSound(int num) {
    // A number without a sound is ignored, so a wrong event in the clip stays silent.
    if (HasIndex(kClearSounds, num)) {
        PlayLevelSound(kClearSounds[num]);
    }
}

void StageClearCharacter::StageClear_Pop() {
    GameManager* root = GameManager::Instance();
    PlayerMatch3Data& progress = PlayerData::Current().match3Data;

    Owner()->SetActive(false);
    if (root->m_specialmissionchk) {
        // Raised before it is stored, so the save and the memory agree: from 2, both become 3.
        SecurityPlayerPrefs::SetInt("nowmissionlevel", ++root->m_GameData.NowMissionLevel);
        OpenPopup(PopupType::PopupPause);
        // Cleared only after the popup is opened, so code that runs during the opening still sees
        // a special mission.
        root->m_specialmissionchk = false;
    } else {
        OpenPopup(PopupType::PopupGameComplete);
    }

    // Raised after the popups are opened, so whatever `OpenPopup` runs at once still reads the
    // level that was just cleared.
    ++progress.level;
    progress.turnPlay = 0;
}

} // namespace plum
