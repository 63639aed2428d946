#include "core/util/service_utility.h"

#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "services/connectivity.h"
#include "services/device.h"

namespace plum {

bool ServiceUtility::InternetAvailable() {
    const Connectivity* connectivity = FindService<Connectivity>();
    return !connectivity || (connectivity->IsNetworkReachable() && connectivity->IsInternetVerified());
}

bool ServiceUtility::RequiredInternet() {
    const GameRemoteConfigHandler& remote = GameRemoteConfigHandler::Instance();
    PlayerData& player = PlayerData::Current();
    const bool checkIsDue = player.match3Data.level >= remote.levelStartCheckInternet &&
                            player.m3LevelCounter >= remote.m3LevelCheckInternet;
    if (!InternetAvailable()) {
        return checkIsDue;
    }

    if (checkIsDue) {
        player.m3LevelCounter = 0;
    }
    return false;
}

void ServiceUtility::OpenUrl(const std::string& url) {
    Service<DeviceService>().OpenUrl(url);
}

} // namespace plum
