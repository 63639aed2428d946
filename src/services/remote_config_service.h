#pragma once

#include "engine/data/json.h"
#include "engine/time/clock.h"
#include "services/callback.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

/// Numbers, switches and texts by key.
using RemoteValues = Json::Map;

/// Values that the operators can change without a new build. Threads are as callback.h says.
class RemoteConfigService {
public:
    enum class FetchStatus {
        Success,
        Pending,
        Throttled,
        Error
    };

    struct FetchInfo {
        FetchStatus status = FetchStatus::Pending;
        /// UTC.
        WallTicks fetchTime = 0;
        WallTicks throttledUntil = 0;
    };

    virtual ~RemoteConfigService() = default;

    virtual void CheckDependencies(Callback<bool> onAvailable) = 0;
    virtual void SetDefaults(RemoteValues defaults, Callback<bool> onSucceeded) = 0;
    /// Always asks the server. The fetched values take effect only after `Activate`.
    virtual void Fetch(Callback<FetchInfo> done) = 0;
    virtual void Activate(Callback<bool> onChanged) = 0;

    virtual std::vector<std::string> Keys() const = 0;
    /// The server's value as text, else the default's, else empty.
    virtual std::string GetString(std::string_view key) const = 0;

    // These throw if the value cannot be converted.
    int64_t GetLong(std::string_view key) const;
    double GetDouble(std::string_view key) const;
    bool GetBool(std::string_view key) const;
};

} // namespace plum
