#include "match3/scene/older_timers.h"

#include "core/save/secure_prefs.h"
#include "core/text/date_time.h"
#include "engine/base/text.h"
#include "engine/data/preferences.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/text_tables.h"

namespace plum {

REGISTER_COMPONENT(TimeManager);
REGISTER_COMPONENT(Timechk);

namespace {

/// Stored as "2027/03/01 10:00:00".
struct Deadline {
    std::string_view key;
    int days = 0;

    void Start() const {
        PlayerPreferences().SetString(
            key, ReplaceAll(DateTimeUtility::GetNow().AddDays(days).ToString(), "-", "/"));
        PlayerPreferences().Save();
    }

    bool IsOver() const {
        return DateTimeUtility::Get(ReplaceAll(PlayerPreferences().GetString(key), "/", "-")) <
               DateTimeUtility::GetNow();
    }
};

constexpr Deadline kAdFree{"AddFreeDate", 1};
constexpr Deadline kSuperSale{"SuperSaleDay", 5};
constexpr Deadline kMissionDay{"MissionDay", 3};
constexpr Deadline kDailyReward{"dailyRewardDate", 1};

} // namespace

void TimeManager::AddFreeSetting() {
    kAdFree.Start();
}

void TimeManager::SuperSaleDaySetting() {
    kSuperSale.Start();
}

void TimeManager::MissionDaySetting() {
    kMissionDay.Start();
}

void TimeManager::DailySetting() {
    kDailyReward.Start();
}

bool TimeManager::AddFreeCheck() {
    return kAdFree.IsOver();
}

bool TimeManager::SuperSaleDayChk() {
    return kSuperSale.IsOver();
}

bool TimeManager::MissionDayChk() {
    return kMissionDay.IsOver();
}

bool TimeManager::DailyCheck() {
    return kDailyReward.IsOver();
}

void TimeManager::SetSaleTimer(int type) {
    if (type == kMissionTimer) {
        SecurityPlayerPrefs::SetLong("MissionTime", DateTimeUtility::GetNow().AddDays(1).ticks);
    }
    SecurityPlayerPrefs::Save();
}

bool TimeManager::CheckCoolTime(WallTicks time) {
    return time <= DateTimeUtility::GetNow().ticks;
}

std::string TimeManager::MakeTimeFromSecond(int seconds) {
    return seconds < kSecondsPerHour ? DateTimeUtility::ToMinuteSecond(seconds)
                                     : DateTimeUtility::ToHourMinuteSecond(seconds);
}

void TimeManager::Init() {
    timemanagerInitchk = true;
    m_missionremaintime = SecurityPlayerPrefs::GetLong("MissionTime", 0);
    m_freecointime = SecurityPlayerPrefs::GetLong("FreeCoinTime", 0);
    missiontimechk = !CheckCoolTime(m_missionremaintime);
    freecoinchk = !CheckCoolTime(m_freecointime);

    watch.Stop();
    watch = StartRoutine(Co_TimeCheck());
}

Routine TimeManager::Co_TimeCheck() {
    while (true) {
        if (missiontimechk) {
            RefreshTimer(m_missionremaintime, kMissionTimer);
        }
        co_await Seconds(1);
    }
}

std::optional<std::string> TimeManager::RefreshTimer(WallTicks time, int type) {
    if (!CheckCoolTime(time)) {
        return MakeTimeFromSecond((DateTime{time} - DateTimeUtility::GetNow()).SecondsLeft());
    }

    if (type == kFreeCoinTimer) {
        // In English: "The wait for the next ad is over."
        LogInfo("광고 쿨타임 종료 freecoinchk 111111:::::::::::::::::::::::::");
        if (freecoinchk) {
            EndFreeCoinWait();
        }
    } else if (type == kMissionTimer) {
        missiontimechk = false;
        SecurityPlayerPrefs::SetLong("MissionTime", 0);
        SecurityPlayerPrefs::SetInt("nowmissionlevel", 0);
    }
    return std::nullopt;
}

void TimeManager::EndFreeCoinWait() {
    // In English: "The wait for the next ad is over."
    LogInfo("광고 쿨타임 종료 freecoinchk 22222222222:::::::::::::::::::::::::");
    FreeCoinDisplay.Raise();
    freecoinchk = false;
    m_freecointime = 0;
    SecurityPlayerPrefs::SetLong("FreeCoinTime", 0);

    int& reward = GameManager::Instance()->m_GameData.FreeRewardnowindex;
    if (++reward >= std::ssize(TableDataManager::Instance().m_FreeRewardlist)) {
        reward = 0;
    }
    SecurityPlayerPrefs::SetInt("FreeRewardnowindex", reward);
}

void Timechk::OnStart() {
    LogoTime = GameClock().RealTime();
}

void Timechk::OnPause(bool paused) {
    if (paused) {
        isLoadingChek = false;
        LogInfo("TimeChk_Pause");
    }
}

} // namespace plum
