#include "core/save/secure_prefs.h"
#include "match3/engine/level_view.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/older_timers.h"
#include "match3/scene/text_tables.h"

namespace plum {

namespace {

/// Lets the scene's start-up reach the tables and timers.
class LevelShell : public Component, public OlderShell {
    void OnLoaded() override { ConnectView<OlderShell>(this); }

    void LoadWorldTables() override {
        Tables().Load_GateWay();
        Tables().Load_GoldBox();
    }

    void LoadRewardTables() override {
        TableDataManager& tables = Tables();
        tables.Load_Shop();
        tables.Load_DailyReward();
        tables.Load_MissionGold();
        tables.Load_BuyGold();
        tables.Load_Achivement();
        tables.Load_FreeCoinReward();
        tables.Load_PackageItem();
        tables.Load_FreeBoxReward();
        tables.Load_ADPresent();
    }

    void LoadLocalizingTable(bool isFirstPlay) override {
        if (isFirstPlay) {
            TableDataManager::LocalTextSetting("en");
        } else {
            const int stored = SecurityPlayerPrefs::GetInt("CurrenLanguage", 0);
            TableDataManager::CurrentLanguage() = static_cast<TableDataManager::Language>(stored);
        }
        TableDataManager::Load_LocalizingTable();
    }

    std::vector<int> AchievementThresholds(AchievementType type) const override {
        std::vector<int> thresholds;
        for (const GPGSAchivement& row : Tables().m_achivement) {
            if (row.type == type) {
                thresholds.push_back(row.value);
            }
        }
        return thresholds;
    }

    void AddFreeSetting() override { TimeManager::AddFreeSetting(); }

    void MissionDaySetting() override { TimeManager::MissionDaySetting(); }

    bool MissionDayChk() override { return TimeManager::MissionDayChk(); }

    void SetSaleTimer(int kind) override { TimeManager::SetSaleTimer(kind); }

    void StartSuperSaleTime() override { TimeManager::Instance().supersaletimechk = true; }

    static TableDataManager& Tables() { return TableDataManager::Instance(); }
};

} // namespace

REGISTER_COMPONENT(LevelShell);

} // namespace plum
