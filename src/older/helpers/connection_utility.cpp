#include "older/helpers/connection_utility.h"

#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "services/connectivity.h"

namespace plum {

bool ConnectionUtility::InternetAvailable() {
    const Connectivity* connectivity = FindService<Connectivity>();
    return !connectivity || connectivity->IsNetworkReachable();
}

bool ConnectionUtility::RequiredInternet() {
    return !InternetAvailable() &&
           PlayerData::Current().match3Data.level >= GameRemoteConfigHandler::Instance().m3LevelCheckInternet;
}

} // namespace plum
