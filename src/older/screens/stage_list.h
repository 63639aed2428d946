#pragma once

// The stages of the older world map, and the scene that follows a cleared one.

#include "core/singleton.h"
#include "match3/engine/root/game_manager.h"

#include <string>
#include <vector>

namespace plum {

class Animator;
class GoldBox;
class Image;
class Label;
class MotionPath;
class ParticleSystem;

/// The button of one stage, with its stars and perhaps a gate or a gold box.
class StageItem : public Component {
public:
    // Each adds copies of its templates.
    void GateWaySetting(int index);
    void GoldBoxSetting();
    /// Switches the two templates, not their copies.
    void ChangeGoldBox();

    /// `graychk` changes nothing.
    void BGSetting(const std::string& iconName, bool graychk);
    void StageNumberSetting();

    /// The best stars, with the backgrounds of all three.
    void stagestarsetting(int cnt);
    /// The stars of this play.
    void DirachiveStarSetting(int cnt);

    void aquiredStarSetting(int cnt) { m_nowStar = cnt; }

    void StageSelect() {}

    Routine StarDisplay() { co_return; }

    int& StageNumber() { return m_stageNumber; }

    int& NeedStar() { return m_NeedStar; }

    int& acquiredStar() { return m_MaxStar; }

    Ref<Image> BG;
    Ref<Label> stageNumberLabel;
    /// Counts from 0.
    int m_stageNumber = 0;
    /// To pass the gate before this stage.
    int m_NeedStar = 0;
    int m_MaxStar = 0;
    int m_nowStar = 0;
    float chapter = 0;
    /// In its gold box.
    int gold = 0;
    int missiontype = 0;
    std::vector<Ref<SceneObject>> star;
    std::vector<Ref<SceneObject>> starbg;
    Ref<SceneObject> GateWay;
    Ref<GoldBox> closeGoldBox;
    Ref<SceneObject> openGoldBox;
    Ref<GoldBox> cgoldbox;
    Ref<SceneObject> ogoldbox;
    int theme = 0;
    bool openchk = false;
    int stagePart = 0;

    FIELDS(StageItem, BG, stageNumberLabel, m_stageNumber, m_NeedStar, gold, star, starbg, GateWay,
           closeGoldBox, openGoldBox, theme, stagePart);
    HANDLERS(StageSelect);

private:
    void ShowStars(int count);
};

/// Keeps the player's place on the map, checks gates, pays gold boxes and starts the next stage.
///
/// The map is made of parts. `TotalnowStage` is an index into `TotalStage`, and so counts from 0; `Init` sets
/// it to the player's level all the same.
class StageItemManager : public OptionalSingleton<StageItemManager>, public OlderStageList {
public:
    /// The picture name for the kind of goal of a stage, counted from 1; empty when there is none.
    static std::string IconOfStage(int stage);

    /// Call it once the scene's root has loaded the saved values.
    void Init();
    void EnterWorldMap();
    void laststageitemhck();
    /// Whether the player may go on to the next stage. At a gate it sets `NeedStar`.
    bool GateWayChk();
    void StageSartSetting(int cnt);
    /// Opens the gold box of the player's stage, without paying it.
    void GoldBoxAchive();
    /// Switches to the level screen and starts the stage.
    void NextStagePlay();
    /// Moves to the start of the next part.
    void CurrentStageSetting();
    /// After a cleared stage: shows its stars, pays its box, moves on and starts the next stage. It does not
    /// switch screens.
    void DirNextStage();

    // These do nothing.

    void InitPartSetting() {}

    void StageSetting() {}

    void MyBestFoodTruckSetting() {}

    void returnmypostion() {}

    void MyPostionSetting() {}

    void CloudSetting() {}

    void MyDirSetting() {}

    void NextStageMove() {}

    void CharactermoveStart() {}

    Routine PartSetting(int /*loop*/) { co_return; }

    Routine moveCharacter() { co_return; }

    /// The template of a button.
    Ref<plum::StageItem> StageItem;
    /// The player's marker.
    Ref<SceneObject> Character;
    Ref<ParticleSystem> arrivedeffect;
    /// One of each for each part.
    std::vector<Ref<SceneObject>> part;
    std::vector<Ref<MotionPath>> motionPath;
    std::vector<int> StageCount;
    int MaxStage = 0;
    std::vector<Ref<plum::StageItem>> TotalStage;
    std::vector<Ref<plum::StageItem>> GoldBoxStage;
    std::vector<Ref<plum::StageItem>> GateWayStage;

    // The player's place.
    int CurrentPart = 0;
    int CurrentStage = 0;
    int TotalnowStage = 0;
    bool laststagechk = false;

    // The stage that is being played.
    int nowPart = 0;
    int nowplaystage = 0;
    int rewardstar = 0;
    /// It was started from here.
    bool nextplaychk = false;
    bool playExitchk = false;
    bool stagestarchange = false;

    /// Of the last gold box, and whether one was opened.
    int Gold = 0;
    bool goldboxchk = false;
    /// For the next gate.
    int NeedStar = 0;
    Ref<GameManager> m_GameMgr;

    // Places for the scene to fill; nothing here reads them.
    Ref<SceneObject> worldmap, panel, nowworldpostion;
    Ref<MotionPath> TestPath;
    float speed = 0;
    int NowStar = 0;
    bool stageclickchk = false, carportclick = false, charactermovechk = false;

    FIELDS(StageItemManager, StageItem, Character, arrivedeffect, part, motionPath, StageCount, MaxStage,
           TotalStage, GoldBoxStage, GateWayStage, worldmap, panel, nowworldpostion, TestPath, speed);
    HANDLERS(EnterWorldMap, StageSartSetting, GoldBoxAchive, NextStagePlay, CurrentStageSetting,
             DirNextStage);

private:
    void OnLoaded() override;

    void OnHide() override { StopAllRoutines(); }

    bool IsLastStageReached() override;

    Routine mytruckpostionsetting();
    void HideArrivalEffect();
    void PayGoldBoxes();
    void MoveToNextStage();
    void StartCurrentStage();
};

/// Plays the scene that follows a cleared stage.
class StageClearPop : public Component {
public:
    void Init();

private:
    Routine PlayNextFrame();

    Ref<Animator> stageclearcharacter;

    FIELDS(StageClearPop, stageclearcharacter);
    HANDLERS(Init);
};

/// The events of that scene's animation.
class StageClearCharacter : public Component {
public:
    void ClearSound(int num);
    /// Opens the next popup, and raises the player's level.
    void StageClear_Pop();

    HANDLERS(ClearSound, StageClear_Pop);
};

} // namespace plum
