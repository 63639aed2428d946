#include "events/players/player_services.h"

#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/util/service_utility.h"
#include "engine/base/event.h"
#include "engine/base/text.h"
#include "engine/data/preferences.h"
#include "events/garden/race_rules.h"
#include "events/players/character_names.h"
#include "events/players/cloud_services.h"
#include "services/player_accounts.h"

namespace plum {

namespace {

constexpr size_t kShortestId = 9;
/// How long a race waits for level times. After that the rivals use the player's times.
constexpr int kFallbackSeconds = 3;

PlayerAccounts& Accounts() {
    return Service<PlayerAccounts>();
}

bool IsAccountId(const std::string& id) {
    return id.size() >= kShortestId && !ParseInt(id);
}

} // namespace

void PlayerServicesManager::InitService() {
    signingIn.Stop();
    signingIn = StartRoutine(SignIn());
}

void PlayerServicesManager::OnFocus(bool focused) {
    // The player may have left the game to switch their connection on.
    if (focused) {
        CheckDataLocalDifferrnt();
    }
}

Routine PlayerServicesManager::SignIn() {
    Answer<bool> initialized;
    Accounts().Initialize(CloudServices::environment, initialized);
    if (!co_await initialized) {
        LogWarning("The account service could not be reached");
        co_return;
    }

    Answer<bool> signedIn;
    Accounts().SignInAnonymously(signedIn);
    if (!co_await signedIn) {
        LogWarning("Issue Authenticating. Are you connected to the internet?");
        co_return;
    }

    LogInfo("Sign in Successful: {}", Accounts().PlayerId());
    InitDataUser(Accounts().PlayerId());
    CheckDataLocalDifferrnt();
}

void PlayerServicesManager::CheckServiceInit() {
    if (!Accounts().IsSignedIn()) {
        InitService();
    } else if (PlayerData::Current().mainId.empty()) {
        // The answer to the sign-in was lost, or came after a second try had begun.
        InitDataUser(Accounts().PlayerId());
    }
}

bool PlayerServicesManager::IsAvailableGetData() const {
    return Accounts().IsSignedIn() && ServiceUtility::InternetAvailable();
}

void PlayerServicesManager::InitDataUser(const std::string& id) {
    // A win may ask for it, and saves all that it changes together.
    ChangeAndSave([&] {
        PlayerData& player = PlayerData::Current();
        if (!IsAccountId(player.mainId)) {
            player.mainId = id;
            player.isLocalDataChanged = true;
        }

        User& user = player.userMainData;
        if (user.name.empty()) {
            user.name = CharacterNameJson::GetRandomName();
            // A player who was offline may have chosen a picture, but no name.
            if (user.avId == 0) {
                user.avId = CharacterNameJson::GetRandomAvt();
            }
            player.isLocalDataChanged = true;
        }
        // Readers skip the first entry, so it goes in front of any level that was won before the first
        // sign-in.
        if (user.dataLevel.empty() || user.dataLevel.front().level != 0) {
            user.dataLevel.insert(user.dataLevel.begin(), DataLevel());
        }

        if (!PlayerPreferences().HasKey(CloudServices::kRegisteredKey) && IsAvailableGetData() &&
            !player.mainId.empty()) {
            CloudServices::PushIDToList(player.mainId);
        }
    });
}

void PlayerServicesManager::CheckDataLocalDifferrnt() {
    if (!ServiceUtility::InternetAvailable()) {
        return;
    }

    CheckServiceInit();
    if (Accounts().IsSignedIn() && std::exchange(PlayerData::Current().isLocalDataChanged, false)) {
        UpdateProfile();
    }
}

void PlayerServicesManager::UpdateProfile() {
    if (ServiceUtility::InternetAvailable()) {
        const User& user = PlayerData::Current().userMainData;
        CloudServices::WriteData({{DataPath::name, user.name},
                                  {DataPath::avId, user.avId},
                                  {DataPath::level, ToJson(user.dataLevel).Dump()}});
    }
}

void PlayerServicesManager::CalTimePlay(bool enable) {
    stopCalTime = enable;
    if (enable && std::exchange(timeRecorded, false)) {
        timePlay = 0;
    }
    if (enable && !counting.IsRunning()) {
        counting = StartRoutine(RunTimePlay());
    }
}

Routine PlayerServicesManager::RunTimePlay() {
    while (stopCalTime) {
        timePlay += GameClock().DeltaTime();
        co_await NextFrame();
    }
}

void PlayerServicesManager::ResetTimePlay() {
    stopCalTime = false;
    timePlay = 0;
}

void PlayerServicesManager::AddTotalTimeUser() {
    if (PlayerData::Current().gardenRaceData.isStartedRace) {
        ResetTimePlay();
    }
}

void PlayerServicesManager::UpdateDataLevel() {
    PlayerData& player = PlayerData::Current();
    player.userMainData.dataLevel.push_back({player.match3Data.level, timePlay});
    player.isLocalDataChanged = true;
    timeRecorded = true;

    if (ServiceUtility::InternetAvailable()) {
        GardenRaceUtility::AddTotalTimeUser(timePlay);
    }
    CheckDataLocalDifferrnt();
}

void PlayerServicesManager::GetDataLevel(std::function<void()> onDone) {
    StartRoutine(CountTimeWhenStartRequest());
    StartRoutine(FetchDataLevel(std::move(onDone)));
}

Routine PlayerServicesManager::FetchDataLevel(std::function<void()> onDone) {
    const auto request = CloudServices::ReadDataLevel();
    co_await request;

    if (request.Value()) {
        listUserId = *request.Value();
    } else {
        LogWarning("No level times could be fetched for the race");
    }
    Invoke(onDone);
}

Routine PlayerServicesManager::CountTimeWhenStartRequest() {
    for (int countTime = 1; listUserId.empty(); ++countTime) {
        co_await RealSeconds(1);
        LogInfo("checkgetdata: {}", countTime);
        if (countTime == kFallbackSeconds && listUserId.empty()) {
            listUserId.emplace_back();
            LogInfo("fakedata: {}", countTime);
        }
    }
}

} // namespace plum
