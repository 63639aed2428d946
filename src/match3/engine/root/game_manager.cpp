#include "match3/engine/root/game_manager.h"

#include "core/hooks.h"
#include "core/records/player_data.h"
#include "core/save/secure_prefs.h"
#include "engine/base/lists.h"
#include "engine/graphics/camera.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/root/network_time.h"
#include "match3/pieces/object_pool.h"

namespace plum {

REGISTER_COMPONENT(GameManager);

namespace {

constexpr float kAdPauseSeconds = 60;

/// The universal hours at which the three hot times begin.
constexpr std::array kHotTimeHours{2, 10, 19};
constexpr int kHotTimeLength = 3;

/// How far an achievement has come, and the key that stores it.
struct AchievementCounter {
    int GameData::*index = nullptr;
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

void SetActive(SceneObject* object, bool active) {
    if (object) {
        object->SetActive(active);
    }
}

void SetActive(const std::vector<Ref<SceneObject>>& objects, bool active) {
    for (SceneObject* object : objects) {
        SetActive(object, active);
    }
}

} // namespace

GameManager* GameManager::Instance() {
    return PerGame<Ref<GameManager>>();
}

void GameManager::OnLoaded() {
    PerGame<Ref<GameManager>>() = this;
    startTime = DateTimeUtility::GetUtcNow();
}

void GameManager::Init() {
    m_add_displaychk = playstatechk = gameresultchk = false;
    m_rewardtrucklevel = kRewardTruckLevel;
    m_isTouch = true;
}

void GameManager::OnStart() {
    SetGameState(GAMESTATE::Main);
    StartRoutine(Process());
}

/// Spread over frames, so that the loading screen keeps moving.
Routine GameManager::Process() {
    Shell().LoadWorldTables();
    co_await NextFrame();

    Shell().LoadRewardTables();
    co_await NextFrame();

    m_WorldData = DataManager::LoadWorld().value_or(WorldData());
    GameDataLoad();
    GameSetting();
    co_await NextFrame();

    Shell().LoadLocalizingTable(m_GameData.GamePlayFirst);
    co_await NextFrame();

    GetCurrentTime();
    co_await NextFrame();

    PlayerData& player = PlayerData::Current();
    SetGameState(GAMESTATE::ThreeMatch);
    GameStart(player.match3Data.level);
    Hooks().levelSceneStarted.Raise();
}

void GameManager::SetGameState(GAMESTATE state) {
    if (m_CrruntUI) {
        if (m_CrruntUI->m_GameState == state) {
            return;
        }
        m_CrruntUI->EndUI();
    }

    for (UI_Base* screen : m_UIRootInfo) {
        if (!screen) {
            continue;
        }
        screen->Owner()->SetActive(screen->m_GameState == state);
        if (screen->m_GameState == state) {
            m_CrruntUI = screen;
        }
    }

    if (m_CrruntUI) {
        m_CrruntUI->StartUI();
    }
    TheHud().Init();
}

GAMESTATE GameManager::GetGameState() const {
    return m_CrruntUI ? m_CrruntUI->m_GameState : GAMESTATE::Main;
}

void GameManager::GameStart(int stage) {
    StartRoutine(Co_GameStart(stage));
}

Routine GameManager::Co_GameStart(int stage) {
    ObjectPool::Instance()->Restore_All();
    co_await NextFrame();
    MatchManager::Instance()->StartGame(stage);
    SetActive(visibleObjects, true);
}

void GameManager::PlayLevel() {
    if (Shell().IsLastStageReached()) {
        newstageclear = false;
    }
    if (!newstageclear) {
        m_specialmissionchk = false;
        SetGameState(GAMESTATE::ThreeMatch);
        GameStart(PlayerData::Current().match3Data.level);
    }
}

void GameManager::SetBlockAll(bool active) {
    SetActive(uiBlockMatch, active);
}

void GameManager::HideMainUI() {
    SetActive(visibleObjects, false);
}

void GameManager::GameDataLoad() {
    m_GameData.LoadData_PlayerPrefs();
}

void GameManager::GameSetting() {
    for (const AchievementType type : EnumValues<AchievementType>()) {
        const auto slot = static_cast<size_t>(type);
        AcvNext[slot] = GPGS_AchievemenetNextValue(type, m_GameData.*kAchievements[slot].index);
    }
    m_specialPopchk = SecurityPlayerPrefs::GetBool("SpecialPopchk", false);

    if (m_GameData.GamePlayFirst) {
        SecurityPlayerPrefs::SetBool("GamePalyFirst", false);
        Shell().AddFreeSetting();
        Shell().MissionDaySetting();
    }
    if (!m_GameData.AdsFreeChk) {
        ResumeAdsTimechk();
    }
    if (Shell().MissionDayChk()) {
        Shell().SetSaleTimer(1);
        Shell().MissionDaySetting();
        SecurityPlayerPrefs::SetInt("nowmissionlevel", 0);
        m_GameData.NowMissionLevel = 0;
    }
}

void GameManager::ResumeAdsTimechk() {
    m_add_displaychk = false;
    After(kAdPauseSeconds, [this] { m_add_displaychk = true; });
}

void GameManager::GetCurrentTime() {
    if (!Shell().isOnline()) {
        return;
    }
    if (const std::optional<DateTime> now = GetNetworkTime(timeServer)) {
        ApplyHotTime(*now);
    }
}

void GameManager::ApplyHotTime(DateTime universal) {
    const auto setWindowUsed = [this](size_t window, bool used) {
        m_GameData.HotTimeHour[window] = used;
        SecurityPlayerPrefs::SetBool(fmt::format("HotTimeHour{}", window + 1), used);
    };

    const bool isNewDay = universal.Day() != m_GameData.HotTimeDay;
    if (isNewDay) {
        m_GameData.HotTimeDay = universal.Day();
        SecurityPlayerPrefs::SetInt("HotTimeDay", m_GameData.HotTimeDay);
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

int GameManager::GPGS_AchievemenetNextValue(AchievementType type, int index) const {
    const std::vector<int> thresholds = Shell().AchievementThresholds(type);
    return HasIndex(thresholds, index) ? thresholds[index] : -1;
}

void GameManager::GPGS_AchivenmentCompare(AchievementType type, int value) {
    const int threshold = AcvNext.at(static_cast<size_t>(type));
    if (m_GameData.LoginChk && threshold != -1 && value >= threshold) {
        GPGS_AchivementUpdate(type);
    }
}

void GameManager::GPGS_AchivementUpdate(AchievementType type) {
    const auto slot = static_cast<size_t>(type);
    const int index = ++(m_GameData.*kAchievements.at(slot).index);
    AcvNext[slot] = GPGS_AchievemenetNextValue(type, index);
    SecurityPlayerPrefs::SetInt(kAchievements[slot].key, index);
}

} // namespace plum
