#include "match3/engine/root/older_scene_root.h"

#include "boards/view_slot.h"
#include "core/save/secure_prefs.h"
#include "engine/base/lists.h"
#include "match3/engine/root/network_time.h"
#include "match3/stage/stage_saves.h"

#include <fmt/format.h>

namespace plum {

namespace {

constexpr float kAdPauseSeconds = 60;

/// The universal hours at which the three hot times begin.
constexpr std::array kHotTimeHours{2, 10, 19};
constexpr int kHotTimeLength = 3;

/// How far an achievement has come, and the key that stores it.
struct AchievementCounter {
    int GameData::* index = nullptr;
    const char* key = "";
};

/// Indexed by `AchievementType`.
constexpr std::array<AchievementCounter, 4> kAchievements{{
    {&GameData::AcvStageIndex, "AcvStageIndex"},
    {&GameData::AcvStarIndex, "AcvStarIndex"},
    {&GameData::AcvComboIndex, "AcvComboIndex"},
    {&GameData::AcvScoreIndex, "AcvScoreIndex"},
}};

OlderShell& Shell() {
    return CurrentView<OlderShell>();
}

} // namespace

void OlderSceneRoot::Init() {
    m_add_displaychk = playstatechk = gameresultchk = false;
    m_rewardtrucklevel = kRewardTruckLevel;
    m_isTouch = true;
}

void OlderSceneRoot::GameSetting() {
    for (const AchievementType type : EnumValues<AchievementType>()) {
        const auto slot = static_cast<size_t>(type);
        AcvNext[slot] = GPGS_AchievemenetNextValue(type, saved.*kAchievements[slot].index);
    }
    m_specialPopchk = SecurityPlayerPrefs::GetBool("SpecialPopchk", false);

    if (saved.GamePlayFirst) {
        SecurityPlayerPrefs::SetBool("GamePalyFirst", false);
        Shell().AddFreeSetting();
        Shell().MissionDaySetting();
    }
    if (!saved.AdsFreeChk) {
        ResumeAdsTimechk();
    }
    if (Shell().MissionDayChk()) {
        Shell().SetSaleTimer(1);
        Shell().MissionDaySetting();
        SecurityPlayerPrefs::SetInt("nowmissionlevel", 0);
        saved.NowMissionLevel = 0;
    }
}

void OlderSceneRoot::ResumeAdsTimechk() {
    m_add_displaychk = false;
    After(kAdPauseSeconds, [this] { m_add_displaychk = true; });
}

void OlderSceneRoot::GetCurrentTime() {
    if (!Shell().isOnline()) {
        return;
    }
    if (const std::optional<DateTime> now = GetNetworkTime(timeServer)) {
        ApplyHotTime(*now);
    }
}

void OlderSceneRoot::ApplyHotTime(DateTime universal) {
    const auto setWindowUsed = [this](size_t window, bool used) {
        saved.HotTimeHour[window] = used;
        SecurityPlayerPrefs::SetBool(fmt::format("HotTimeHour{}", window + 1), used);
    };

    const bool isNewDay = universal.Day() != saved.HotTimeDay;
    if (isNewDay) {
        saved.HotTimeDay = universal.Day();
        SecurityPlayerPrefs::SetInt("HotTimeDay", saved.HotTimeDay);
    }

    for (size_t window = 0; window < kHotTimeHours.size(); ++window) {
        const int hoursIn = universal.Hour() - kHotTimeHours[window];
        if (hoursIn >= 0 && hoursIn < kHotTimeLength) {
            setWindowUsed(window, true);
            Shell().StartSuperSaleTime();
        } else if (isNewDay) {
            setWindowUsed(window, false);
        }
    }
}

int OlderSceneRoot::GPGS_AchievemenetNextValue(AchievementType type, int index) const {
    const std::vector<int> thresholds = Shell().AchievementThresholds(type);
    return HasIndex(thresholds, index) ? thresholds[index] : -1;
}

void OlderSceneRoot::GPGS_AchivenmentCompare(AchievementType type, int value) {
    const int threshold = AcvNext.at(static_cast<size_t>(type));
    if (saved.LoginChk && threshold != -1 && value >= threshold) {
        GPGS_AchivementUpdate(type);
    }
}

void OlderSceneRoot::GPGS_AchivementUpdate(AchievementType type) {
    const auto slot = static_cast<size_t>(type);
    const int index = ++(saved.*kAchievements.at(slot).index);
    AcvNext[slot] = GPGS_AchievemenetNextValue(type, index);
    SecurityPlayerPrefs::SetInt(kAchievements[slot].key, index);
}

} // namespace plum
