#pragma once

#include "core/text/date_time.h"
#include "engine/scene/binding.h"
#include "match3/stage/stage_data.h"
#include "match3/stage/stage_saves.h"

#include <array>
#include <string>
#include <vector>

namespace plum {

class Camera;

/// The screens of the older shell. The game only ever shows `ThreeMatch`.
NAMED_ENUM(GAMESTATE, Main = 0, WorldMap = 1, ThreeMatch = 2, CarPort = 3);

NAMED_ENUM(AchievementType, Stage = 0, Star = 1, Combo = 2, Score = 3);

/// The root of one screen of the level scene.
class UI_Base : public Component {
public:
    virtual void StartUI() = 0;
    virtual void EndUI() = 0;

    GAMESTATE m_GameState = GAMESTATE::Main;

    FIELDS(UI_Base, m_GameState);

protected:
    void OnDestroy() override { EndUI(); }
};

/// The tables and timers of the older shell, as the scene's start-up needs them. It connects itself like the
/// interfaces of level_view.h.
class OlderShell {
public:
    virtual ~OlderShell() = default;

    /// The gateway and gold-box tables.
    virtual void LoadWorldTables() {}

    /// Shop, daily reward, mission gold, gold prices, achievements, free coins, packages, free box, presents.
    virtual void LoadRewardTables() {}

    /// Sets the text table's language, from the device on a first play and else as stored, and loads it.
    virtual void LoadLocalizingTable(bool /*isFirstPlay*/) {}

    /// In ascending order.
    virtual std::vector<int> AchievementThresholds(AchievementType /*type*/) const { return {}; }

    virtual void AddFreeSetting() {}

    virtual void MissionDaySetting() {}

    virtual bool MissionDayChk() { return false; }

    virtual void SetSaleTimer(int /*kind*/) {}

    virtual void StartSuperSaleTime() {}

    virtual bool isOnline() const { return false; }

    virtual bool IsLastStageReached() { return false; }
};

/// The root of the level scene. Over its first frames it loads tables and saved values, then it switches to
/// the level screen and starts the player's level on the match manager.
class GameManager : public Component {
public:
    /// Null outside a level.
    static GameManager* Instance();

    /// Resets the flags of the older screens.
    void Init();

    /// Ends the screen that is up, shows the one of that state and starts it.
    void SetGameState(GAMESTATE state);
    GAMESTATE GetGameState() const;

    /// Starts a stage in the next frame.
    void GameStart(int stage);
    /// From the older world map.
    void PlayLevel();

    void SetBlockAll(bool active);
    void HideMainUI();

    void GameDataLoad();
    void GameSetting();
    /// Holds ads back for a minute.
    void ResumeAdsTimechk();
    /// Asks the network for the time, if there is one, and opens the hot time that it falls in.
    void GetCurrentTime();
    void ApplyHotTime(DateTime universal);

    /// -1 when there is no such threshold.
    int GPGS_AchievemenetNextValue(AchievementType type, int index) const;
    void GPGS_AchivenmentCompare(AchievementType type, int value);
    void GPGS_AchivementUpdate(AchievementType type);

    /// Stops all touches on the field.
    Ref<SceneObject> uiBlockMatch;
    bool isCheatModeOn = false;
    Ref<Camera> WorldCamera;
    Ref<Camera> UICamera;
    Ref<Camera> MatchCamera;
    std::vector<Ref<UI_Base>> m_UIRootInfo;
    /// Shown once a level is set up, and hidden at its result.
    std::vector<Ref<SceneObject>> visibleObjects;
    std::string timeServer = "pool.ntp.org";

    Ref<UI_Base> m_CrruntUI;
    WorldData m_WorldData;
    GameData m_GameData;

    /// The in-level booster used last, or -1.
    int useItem = -1;
    /// Of the running level, in universal time.
    DateTime startTime;
    /// The moves that were left when bonus time began.
    int RemainingMove = 0;

    /// The next threshold for each `AchievementType`, or -1.
    std::array<int, 4> AcvNext{-1, -1, -1, -1};

    // Flags that the older screens share.
    bool m_add_displaychk = false;
    bool playstatechk = false;
    bool gameresultchk = false;
    bool newstageclear = false;
    bool m_specialmissionchk = false;
    bool m_Achivementloginchk = false;
    bool m_LeadBoardloginchk = false;
    bool freemovechk = false;
    bool m_ratechk = false;
    bool m_ratepopchk = false;
    bool m_specialPopchk = false;
    bool m_isTouch = true;
    bool stage_must_clear = false;
    int m_rewardtrucklevel = kRewardTruckLevel;

private:
    static constexpr int kRewardTruckLevel = 16;

    void OnLoaded() override;
    void OnStart() override;

    Routine Process();
    Routine Co_GameStart(int stage);

    FIELDS(GameManager, uiBlockMatch, isCheatModeOn, WorldCamera, UICamera, MatchCamera, m_UIRootInfo,
           visibleObjects, timeServer);
};

} // namespace plum
