#pragma once

// What the level scene's root holds for the older shell (src/older). The live game runs its start-up steps,
// and reads none of the results.

#include "core/text/date_time.h"
#include "engine/scene/binding.h"
#include "match3/stage/stage_data.h"

#include <array>
#include <string>
#include <vector>

namespace plum {

struct GameData;

NAMED_ENUM(AchievementType, Stage = 0, Star = 1, Combo = 2, Score = 3);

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
};

/// The stages of the older world map. It connects itself in the same way.
class OlderStageList {
public:
    virtual ~OlderStageList() = default;

    virtual bool IsLastStageReached() { return false; }
};

/// The base of `GameManager`: achievements, hot times, and the flags that the older screens share.
class OlderSceneRoot : public Component {
public:
    /// Resets the flags of the older screens.
    void Init();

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

    WorldData m_WorldData;
    std::string timeServer = "pool.ntp.org";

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

    FIELDS(OlderSceneRoot, timeServer);

protected:
    explicit OlderSceneRoot(GameData& savedValues) : saved(savedValues) {}

private:
    static constexpr int kRewardTruckLevel = 16;

    GameData& saved;
};

} // namespace plum
