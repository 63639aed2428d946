#include "services/remote_config_service.h"

#include "engine/base/lists.h"
#include "engine/base/text.h"

#include <fmt/format.h>

#include <stdexcept>

namespace plum {

namespace {

constexpr std::string_view kTrueWords[] = {"1", "true", "t", "yes", "y", "on"};
constexpr std::string_view kFalseWords[] = {"0", "false", "f", "no", "n", "off", ""};

[[noreturn]] void ThrowUnreadable(std::string_view key, std::string_view kind) {
    throw std::runtime_error(fmt::format("The remote value \"{}\" is not {}", key, kind));
}

} // namespace

int64_t RemoteConfigService::GetLong(std::string_view key) const {
    if (const std::optional<int64_t> value = ParseInt64(GetString(key))) {
        return *value;
    }
    ThrowUnreadable(key, "a whole number");
}

double RemoteConfigService::GetDouble(std::string_view key) const {
    if (const std::optional<double> value = ParseDouble(GetString(key))) {
        return *value;
    }
    ThrowUnreadable(key, "a number");
}

bool RemoteConfigService::GetBool(std::string_view key) const {
    const std::string word = ToLower(Trim(GetString(key)));
    if (Contains(kTrueWords, word)) {
        return true;
    }
    if (Contains(kFalseWords, word)) {
        return false;
    }
    ThrowUnreadable(key, "a switch");
}

} // namespace plum
