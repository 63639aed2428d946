#include "app/startup.h"

#include "core/hooks.h"
#include "core/ledger.h"
#include "core/save/model.h"
#include "core/sound/audio.h"
#include "core/tables/booster_table.h"
#include "core/tables/server_data_table.h"
#include "core/text/localization.h"
#include "engine/data/preferences.h"
#include "services/analytics_services.h"

namespace plum {

namespace {

constexpr auto kFirstOpenKey = "first_open";

/// Despite its name, this event is sent on a new player's first start, usually with a total of 0.
void ReportFirstPurchase(TempData& counters) {
    if (counters.spentIAP < 0 || counters.push_firstIAP_event) {
        return;
    }

    counters.push_firstIAP_event = true;
    if (AnalyticsService* analytics = FindService<AnalyticsService>()) {
        analytics->LogEvent("Feature_selected_firstIAP", {{"total", fmt::to_string(counters.spentIAP)}});
    }
}

} // namespace

void LoadGameData() {
    ServerDataTable::Instance().LoadTableFromLocalFile();
    BoosterTable::Instance();
    Model::Instance().Load();
    Hooks().levelRecordWanted.Raise(PlayerData::GetLevel());
    CustomLocalization::Load();
}

void BeginSession() {
    AudioSettingInterface::SetMusicEnabled(AudioSettingInterface::IsMusicEnabled());
    AudioSettingInterface::SetSFXEnabled(AudioSettingInterface::IsSFXEnabled());
    AudioManager::Instance().PlayMusic(AudioClipId::DecorMusic, false);

    Hooks().gameStarted.Raise();
    // The last run may have ended before the win popup could pay. The daily quests, which the hook has
    // opened, count these coins too.
    PayWinBonus();
    ReportFirstPurchase(PlayerData::Current().tempData);
}

bool IsReturningPlayer() {
    return PlayerPreferences().HasKey(kFirstOpenKey);
}

void MarkAsReturningPlayer() {
    PlayerPreferences().SetInt(kFirstOpenKey, 1);
    PlayerPreferences().Save();
}

} // namespace plum
