#pragma once

#include "core/singleton.h"
#include "services/remote_config_service.h"

#include <memory>
#include <string_view>
#include <variant>
#include <vector>

namespace plum {

/// One remote value: its key, and the member that holds the default until the server's value replaces it.
struct RemoteRow {
    std::string_view key;
    std::variant<int*, float*, bool*, std::string*> target;
};

RemoteValues DefaultsOf(const std::vector<RemoteRow>& rows);
/// Reads the rows in order. Throws on a value of the wrong type; the remaining rows keep their values.
void ReadRows(const std::vector<RemoteRow>& rows, const RemoteConfigService& remoteConfig);

/// Owns some of the remote values. Readers take them from its members at any time, and see the defaults
/// until the server has answered.
class BaseRemoteConfigHandler {
public:
    virtual ~BaseRemoteConfigHandler() = default;

    virtual RemoteValues GetDefaults() = 0;
    virtual void HandleData(const RemoteConfigService& remoteConfig) = 0;
};

class GameRemoteConfigHandler : public BaseRemoteConfigHandler, public Singleton<GameRemoteConfigHandler> {
public:
    RemoteValues GetDefaults() override;
    void HandleData(const RemoteConfigService& remoteConfig) override;

    /// Levels between two internet checks, and the level from which they apply.
    int m3LevelCheckInternet = 5;
    int levelStartCheckInternet = 5;
    float thunderEnergyCapa = 10;
    float thunderEnergyValue = 1;
    bool useIAR = false;
    /// Coins for an ad watched in the gem store.
    int coinReward = 300;
    /// Seconds from one garden quest or race to the next.
    int delayBetweenGardenGame = 600;
    bool onOffCheckInternet = true;
    int levelUnlockSpin = 6;
    int levelUnlockLeaderboard = 10;
    int levelUnlockPiggyBank = 12;
    int levelUnlockCollector = 14;
    int levelUnlockGardenRace = 17;
    int levelUnlockSeasonPass = 21;
    int levelUnlockGardenQuest = 25;

private:
    std::vector<RemoteRow> Rows();
};

class GardenRaceRemoteConfigHandler : public BaseRemoteConfigHandler,
                                      public Singleton<GardenRaceRemoteConfigHandler> {
public:
    RemoteValues GetDefaults() override;
    void HandleData(const RemoteConfigService& remoteConfig) override;

    /// Levels to win a race.
    int garden_race_count_progress = 10;
    /// Minutes that a race or a garden quest lasts.
    int garden_race_time_end = 120;
    /// Races a day.
    int garden_race_count_race = 3;

private:
    std::vector<RemoteRow> Rows();
};

/// Fetches the remote values once per run, passes them to the handlers, and raises `KQEventId::RemoteConfig`,
/// even if the fetch failed. If the service is not available at all, nothing is raised.
class RemoteConfig : public FlaggedComponentSingleton<RemoteConfig> {
public:
    /// Adds a handler from a higher layer; it must live as long as the game. Added handlers run in order,
    /// before the core's own. If two handlers give a default for the same key, the first one is used.
    static void AddHandler(BaseRemoteConfigHandler& handler);

    void Init();
    void ShowKeys() const;

private:
    void OnStart() override;

    Routine Run(RemoteConfigService* service);
    Routine FetchDataAsync(RemoteConfigService* service);
    void GetData(const RemoteConfigService& service);

    bool isLoading = false;
};

} // namespace plum
