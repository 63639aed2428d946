#pragma once

#include "services/local/stand_in.h"
#include "services/remote_config_service.h"

namespace plum {

/// Serves the settings' `remoteValues`. In the mode `fails` it is not available at all; in `offline` it is
/// available, but a fetch fails. The option "fetch" makes a fetch "throttled" or "pending".
class LocalRemoteConfig : public RemoteConfigService, public StandIn {
public:
    LocalRemoteConfig() : StandIn("remoteConfig") {}

    void CheckDependencies(Callback<bool> done) override;
    void SetDefaults(RemoteValues values, Callback<bool> done) override;
    void Fetch(Callback<FetchInfo> done) override;
    void Activate(Callback<bool> done) override;
    std::vector<std::string> Keys() const override;
    std::string GetString(std::string_view key) const override;

private:
    FetchStatus NextFetchStatus() const;

    Json defaults;
    Json fetched;
    Json active;
};

} // namespace plum
