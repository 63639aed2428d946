/*
 * Moves configuration values through stages: defaults set by the game, values fetched from the
 * settings, and values made active. Fetch replaces only the fetched set, so Keys and GetString see
 * nothing new until Activate copies it over. An active value hides the default with the same key.
 */
#include "services/local/local_remote_config.h"

#include "engine/time/clock.h"

#include <set>

namespace plum {

void LocalRemoteConfig::CheckDependencies(Callback<bool> done) {
    AnswerLater([this, done] { done(Mode() != ServiceMode::fails); });
}

void LocalRemoteConfig::SetDefaults(RemoteValues values, Callback<bool> done) {
    defaults = std::move(values);
    AnswerLater([done] { done(true); });
}

void LocalRemoteConfig::Fetch(Callback<FetchInfo> done) {
    Note("fetch");
    AnswerLater([this, done] {
        const FetchStatus status = NextFetchStatus();
        if (status == FetchStatus::Success) {
            fetched = StandInSettings::Instance().remoteValues;
        }

        // This hour is reported with every status, not only with a throttled one.
        constexpr WallTicks kThrottleTicks = 3600 * kWallTicksPerSecond;
        const WallTicks now = GameClock().UniversalNow();
        done({.status = status, .fetchTime = now, .throttledUntil = now + kThrottleTicks});
    });
}

RemoteConfigService::FetchStatus LocalRemoteConfig::NextFetchStatus() const {
    // The option wins over the mode, so a fetch can be throttled even while offline. Other texts
    // leave the decision to the mode.
    const std::string& forced = Option("fetch").AsText();
    if (forced == "throttled") {
        return FetchStatus::Throttled;
    }
    if (forced == "pending") {
        return FetchStatus::Pending;
    }
    return Succeeds() ? FetchStatus::Success : FetchStatus::Error;
}

void LocalRemoteConfig::Activate(Callback<bool> done) {
    // exchange returns the previously active values, so the answer is true only if something
    // changed. A second Activate without a fetch in between answers false.
    AnswerLater([this, done] { done(std::exchange(active, fetched) != fetched); });
}

std::vector<std::string> LocalRemoteConfig::Keys() const {
    std::set<std::string> keys;
    for (const Json* values : {&defaults, &active}) {
        for (const auto& [key, value] : values->Members()) {
            keys.insert(key);
        }
    }
    return {keys.begin(), keys.end()};
}

std::string LocalRemoteConfig::GetString(std::string_view key) const {
    const Json& value = active.Find(key) ? active[key] : defaults[key];
    // Text is returned as it is, because Dump would put it in quotes. A number 5 becomes "5".
    return value.IsText() || value.IsNull() ? value.AsText() : value.Dump();
}

} // namespace plum
