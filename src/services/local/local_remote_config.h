#pragma once

#include "services/local/stand_in.h"
#include "services/remote_config_service.h"

namespace plum {

/// Serves the settings' `remoteValues`. In the mode `fails` it is not available at all; in `offline` it is
/// available, but a fetch fails. The option "fetch" makes a fetch "throttled" or "pending".
class LocalRemoteConfig : public RemoteConfigService, public StandIn {
public:
    LocalRemoteConfig() : StandIn("remoteConfig") {}

    void CheckDependencies(std::function<void(bool)> done) override;
    void SetDefaults(RemoteValues values, std::function<void(bool)> done) override;
    void Fetch(std::function<void(FetchInfo)> done) override;
    void Activate(std::function<void(bool)> done) override;
    std::vector<std::string> Keys() const override;
    std::string GetString(std::string_view key) const override;

private:
    FetchStatus NextFetchStatus() const;

    Json defaults;
    Json fetched;
    Json active;
};

} // namespace plum
