#pragma once

#include "core/singleton.h"
#include "engine/base/event.h"

#include <optional>
#include <string>

namespace plum {

/// The older shell's four deadlines and two countdowns, in local time. Nothing runs in the background: a
/// deadline is compared with the clock when it is asked for.
class TimeManager : public pandrel::Singleton<TimeManager> {
public:
    static constexpr int kMissionTimer = 1;
    static constexpr int kFreeCoinTimer = 3;

    // A setting starts its period; a check is true once that is over, or if it was never started.

    static void AddFreeSetting();
    static void SuperSaleDaySetting();
    static void MissionDaySetting();
    static void DailySetting();
    static bool AddFreeCheck();
    static bool SuperSaleDayChk();
    static bool MissionDayChk();
    static bool DailyCheck();

    /// Stores the end of the mission countdown, a day from now.
    static void SetSaleTimer(int type);
    /// Whether a countdown that ends at these ticks is over.
    static bool CheckCoolTime(WallTicks time);
    /// "59:59", and from an hour on "01:00:00".
    static std::string MakeTimeFromSecond(int seconds);

    /// Reads the countdowns, and watches the mission's once a second.
    void Init();
    /// The time that is left. A countdown that is over is wound up, and gives nothing.
    std::optional<std::string> RefreshTimer(WallTicks time, int type);

    bool timemanagerInitchk = false;
    WallTicks m_missionremaintime = 0;
    WallTicks m_freecointime = 0;
    bool supersaletimechk = false;
    bool missiontimechk = false;
    bool freecoinchk = false;
    Event<> FreeCoinDisplay;
    Event<const std::string&> FreeCoinTimeDisplay;

private:
    Routine Co_TimeCheck();
    void EndFreeCoinWait();

    RoutineHandle watch;
};

/// Notes when the game began, and whether it has been paused since.
class Timechk : public ComponentSingleton<Timechk> {
public:
    void Destroy() { Owner()->Destroy(); }

    bool isLoadingChek = true;
    double LogoTime = 0;

private:
    void OnStart() override;
    void OnPause(bool paused) override;
};

} // namespace plum
