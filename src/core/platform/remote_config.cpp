/*
 * Copies remote values from the service into the members of the handlers. A handler lists its
 * values as rows of key and member pointer, and the same rows supply the defaults before the fetch
 * and take the fetched values after it. `Run` drives the order: dependencies, defaults, fetch,
 * activation, handlers, event. The handler list is put together anew for each pass, so a handler
 * must be added before `Run` merges the defaults; one added later would be given the data without
 * having supplied its defaults.
 */
#include "core/platform/remote_config.h"

#include "core/events.h"
#include "core/text/date_time.h"
#include "core/util/logger.h"

namespace plum {

namespace {

using FetchInfo = RemoteConfigService::FetchInfo;
using FetchStatus = RemoteConfigService::FetchStatus;

// Holds plain pointers and does not own the handlers.
struct AddedHandlers {
    std::vector<BaseRemoteConfigHandler*> list;
};

std::vector<BaseRemoteConfigHandler*> AllHandlers() {
    // This is a copy, so the two core handlers are appended to the result and not to the stored
    // list. With one added handler, each call returns three entries.
    std::vector<BaseRemoteConfigHandler*> handlers = PerGame<AddedHandlers>().list;
    handlers.push_back(&GameRemoteConfigHandler::Instance());
    handlers.push_back(&GardenRaceRemoteConfigHandler::Instance());
    return handlers;
}

/// An exception in one handler does not stop the others.
void ForEachHandler(const std::function<void(BaseRemoteConfigHandler&)>& step) {
    for (BaseRemoteConfigHandler* handler : AllHandlers()) {
        try {
            step(*handler);
        } catch (const std::exception& error) {
            Logger::Warning(error.what());
        }
    }
}

RemoteValues MergedDefaults() {
    Json merged = Json::Map();
    // An added handler comes before the core ones, so its key is already in the map when a core
    // handler offers the same one, and the later value is logged and dropped. A handler whose
    // `GetDefaults` throws adds nothing.
    ForEachHandler([&](BaseRemoteConfigHandler& handler) {
        for (const auto& [key, value] : handler.GetDefaults()) {
            if (merged.Find(key)) {
                Logger::ErrorFormat("RemoteConfig keeps the first of two defaults for {}", key);
            } else {
                merged.Set(key, value);
            }
        }
    });
    return merged.Members();
}

// `ReadRows` picks the overload by the type of the row's pointer. A new type in
// `RemoteRow::target` needs its own overload here, or `ReadRows` does not compile.
void ReadValue(int& target, std::string_view key, const RemoteConfigService& remoteConfig) {
    target = static_cast<int>(remoteConfig.GetLong(key));
}

void ReadValue(float& target, std::string_view key, const RemoteConfigService& remoteConfig) {
    target = static_cast<float>(remoteConfig.GetDouble(key));
}

void ReadValue(bool& target, std::string_view key, const RemoteConfigService& remoteConfig) {
    target = remoteConfig.GetBool(key);
}

void ReadValue(std::string& target, std::string_view key, const RemoteConfigService& remoteConfig) {
    target = remoteConfig.GetString(key);
}

} // namespace

// The defaults are whatever the members hold at the time of the call; there is no separate table.
// An untouched `coinReward` gives the pair "coinReward" and 300, but after `ReadRows` it would
// give the fetched number.
RemoteValues DefaultsOf(const std::vector<RemoteRow>& rows) {
    RemoteValues defaults;
    for (const RemoteRow& row : rows) {
        defaults.emplace_back(row.key,
                              std::visit([](const auto* value) { return ToJson(*value); }, row.target));
    }
    return defaults;
}

void ReadRows(const std::vector<RemoteRow>& rows, const RemoteConfigService& remoteConfig) {
    for (const RemoteRow& row : rows) {
        // Each row is read, whether or not the server sent its key, so the member is overwritten
        // either way. An exception leaves the loop and is caught in `ForEachHandler`, which goes
        // on to the next handler.
        std::visit([&](auto* target) { ReadValue(*target, row.key, remoteConfig); }, row.target);
    }
}

// The rows point into this object, so they are valid only as long as the handler is. A new remote
// value needs a member with its default and one row here; `GetDefaults` and `HandleData` then both
// cover it.
std::vector<RemoteRow> GameRemoteConfigHandler::Rows() {
    return {{"m3LevelCheckInternet", &m3LevelCheckInternet},
            {"levelStartCheckInternet", &levelStartCheckInternet},
            {"coinReward", &coinReward},
            {"thunderEnergyCapa", &thunderEnergyCapa},
            {"thunderEnergyValue", &thunderEnergyValue},
            {"delayBetweenGardenGame", &delayBetweenGardenGame},
            {"useIAR", &useIAR},
            {"onOffCheckInternet", &onOffCheckInternet},
            {"levelUnlockSpin", &levelUnlockSpin},
            {"levelUnlockLeaderboard", &levelUnlockLeaderboard},
            {"levelUnlockPiggyBank", &levelUnlockPiggyBank},
            {"levelUnlockCollector", &levelUnlockCollector},
            {"levelUnlockGardenRace", &levelUnlockGardenRace},
            {"levelUnlockSeasonPass", &levelUnlockSeasonPass},
            {"levelUnlockGardenQuest", &levelUnlockGardenQuest}};
}

RemoteValues GameRemoteConfigHandler::GetDefaults() {
    return DefaultsOf(Rows());
}

void GameRemoteConfigHandler::HandleData(const RemoteConfigService& remoteConfig) {
    ReadRows(Rows(), remoteConfig);
}

// The key is the name the service knows, and it may differ from the member's: "garden_race_count"
// fills `garden_race_count_progress`. Renaming a member must leave its key alone.
std::vector<RemoteRow> GardenRaceRemoteConfigHandler::Rows() {
    return {{"garden_race_count", &garden_race_count_progress},
            {"garden_race_time_end", &garden_race_time_end},
            {"garden_race_count_race", &garden_race_count_race}};
}

RemoteValues GardenRaceRemoteConfigHandler::GetDefaults() {
    return DefaultsOf(Rows());
}

void GardenRaceRemoteConfigHandler::HandleData(const RemoteConfigService& remoteConfig) {
    ReadRows(Rows(), remoteConfig);
}

void RemoteConfig::AddHandler(BaseRemoteConfigHandler& handler) {
    // Nothing checks for duplicates: a handler added twice is visited twice on each pass.
    PerGame<AddedHandlers>().list.push_back(&handler);
}

void RemoteConfig::OnStart() {
    Init();
}

void RemoteConfig::Init() {
    RemoteConfigService* service = FindService<RemoteConfigService>();
    // `isLoading` is set until `FetchDataAsync` begins, so a second call during the dependency
    // check or the setting of the defaults does not start another routine.
    if (isLoading || !service) {
        return;
    }

    Logger::Error("RemoteConfig init");
    isLoading = true;
    StartRoutine(Run(service));
}

Routine RemoteConfig::Run(RemoteConfigService* service) {
    const Answer<bool> availability;
    service->CheckDependencies(availability);
    const bool available = co_await availability;
    if (!available) {
        LogWarning("RemoteConfig could not resolve its dependencies: unavailable");
        co_return;
    }
    Logger::Error("RemoteConfig DependencyStatus.Available");

    const Answer<bool> defaultsSet;
    Logger::Error("RemoteConfig sets its defaults");
    // The defaults must be in place before the handlers read, because they ask for all their keys,
    // including those the server does not define. The answer is awaited only for its timing; its
    // value is not checked.
    service->SetDefaults(MergedDefaults(), defaultsSet);
    co_await defaultsSet;
    Logger::Error("RemoteConfig configured and ready!");

    co_await FetchDataAsync(service);
    // By now the handlers have taken any new values, so listeners can read them straight from the
    // members.
    KQEventDispatcher::Notify(KQEventId::RemoteConfig);
}

Routine RemoteConfig::FetchDataAsync(RemoteConfigService* service) {
    Logger::Error("RemoteConfig FetchDataAsync");
    const Answer<FetchInfo> fetch;
    isLoading = false;
    service->Fetch(fetch);
    const FetchInfo info = co_await fetch;

    const bool failed = info.status == FetchStatus::Error || info.status == FetchStatus::Throttled;
    Logger::Error(failed ? "Fetch encountered an error." : "Fetch completed successfully!");

    // Only this branch changes the handlers' members, and it waits for the activation before
    // reading. The other branches just log, and the members keep what they had.
    if (info.status == FetchStatus::Success) {
        const Answer<bool> activation;
        service->Activate(activation);
        co_await activation;
        Logger::ErrorFormat("Remote data loaded and ready (last fetch time {}).",
                            DateTime{info.fetchTime}.ToString());
        GetData(*service);
    } else if (info.status == FetchStatus::Pending) {
        Logger::Error("Latest Fetch call still pending.");
    } else if (info.status == FetchStatus::Throttled) {
        Logger::ErrorFormat("Fetch throttled until {}", DateTime{info.throttledUntil}.ToString());
    } else {
        Logger::Warning("Fetch failed for unknown reason");
    }
}

void RemoteConfig::GetData(const RemoteConfigService& service) {
    ForEachHandler([&](BaseRemoteConfigHandler& handler) { handler.HandleData(service); });
}

void RemoteConfig::ShowKeys() const {
    Logger::Error("Current Keys:");
    for (const std::string& key : Service<RemoteConfigService>().Keys()) {
        Logger::ErrorFormat(" {}", key);
    }
}

REGISTER_COMPONENT(RemoteConfig);

} // namespace plum
