#pragma once

#include "engine/data/json.h"
#include "engine/time/clock.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

/// Numbers, switches and texts by key.
using RemoteValues = Json::Map;

/// Values that the operators can change without a new build.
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

    virtual void CheckDependencies(std::function<void(bool available)> done) = 0;
    virtual void SetDefaults(RemoteValues defaults, std::function<void(bool succeeded)> done) = 0;
    /// Always asks the server. The fetched values take effect only after `Activate`.
    virtual void Fetch(std::function<void(FetchInfo)> done) = 0;
    virtual void Activate(std::function<void(bool changed)> done) = 0;

    virtual std::vector<std::string> Keys() const = 0;
    /// The server's value as text, else the default's, else empty.
    virtual std::string GetString(std::string_view key) const = 0;

    // These throw if the value cannot be converted.
    int64_t GetLong(std::string_view key) const;
    double GetDouble(std::string_view key) const;
    bool GetBool(std::string_view key) const;
};

} // namespace plum
