#include "events/players/cloud_services.h"

#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "engine/base/event.h"
#include "engine/data/preferences.h"
#include "services/player_accounts.h"

namespace plum::CloudServices {

namespace {

constexpr auto level_client = "level_client";
constexpr auto level_limit = "level_limit";
constexpr auto ScriptCloudCode_DataLevel = "GetDataLevel";

struct JsonLevel {
    std::vector<DataLevel> dataLevel;

    FIELDS(JsonLevel, dataLevel);
};

PlayerAccounts& Accounts() {
    return Service<PlayerAccounts>();
}

std::optional<std::vector<DataLevel>> ParseLevelTimes(const std::optional<std::string>& text) {
    const std::optional<JsonLevel> parsed = text ? ParseRecord<JsonLevel>(*text) : std::nullopt;
    if (!parsed || parsed->dataLevel.empty()) {
        return std::nullopt;
    }

    // Every profile begins with an entry for level 0.
    LogInfo("CheckRequest_GetData");
    return std::vector(parsed->dataLevel.begin() + 1, parsed->dataLevel.end());
}

/// Returns a callback that calls `next` after a success, and `finish` after a failure.
PlayerAccounts::Done Then(std::function<void()> next, std::function<void()> finish) {
    return [next = std::move(next), finish = std::move(finish)](bool succeeded) {
        if (!succeeded) {
            LogWarning("The score could not be posted");
        }
        Invoke(succeeded ? next : finish);
    };
}

} // namespace

void WriteData(const Json::Map& data) {
    Accounts().SaveData(data, [](bool succeeded) {
        if (succeeded) {
            LogInfo("CheckRequest_PushInfo");
        } else {
            LogWarning("Save to cloud services fail!");
        }
    });
}

void PushIDToList(const std::string& /*id*/) {
    PlayerPreferences().SetInt(kRegisteredKey, 1);
    LogInfo("CheckRequest_PushID");
}

Answer<std::optional<std::vector<DataLevel>>> ReadDataLevel() {
    const int level = PlayerData::Current().match3Data.level;
    const int raceLength = GardenRaceRemoteConfigHandler::Instance().garden_race_count_progress;

    Answer<std::optional<std::vector<DataLevel>>> times;
    Accounts().CallScript(ScriptCloudCode_DataLevel,
                          {{level_client, level}, {level_limit, int64_t{level} + raceLength}},
                          [times](const std::optional<std::string>& text) { times(ParseLevelTimes(text)); });
    return times;
}

void UpdatePlayerScore(std::function<void()> action) {
    const int level = PlayerData::Current().match3Data.level;

    const auto postName = [action] {
        const User& user = PlayerData::Current().userMainData;
        Accounts().SetDisplayName(fmt::format("{}_{}", user.name, user.avId), Then(action, action));
    };
    const auto postAllTime = [=] { Accounts().AddScore(alltimeID, level, Then(postName, action)); };
    Accounts().AddScore(weeklyID, level, Then(postAllTime, action));
}

} // namespace plum::CloudServices
