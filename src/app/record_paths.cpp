#include "app/record_paths.h"

#include "core/player_data.h"
#include "engine/base/text.h"
#include "engine/driver/driver.h"

#include <fmt/format.h>

#include <ranges>

namespace plum {

namespace {

constexpr std::pair<std::string_view, std::string_view> kShortNames[] = {
    {"level", "match3Data.level"},
    {"coins", "cointCount"},
    {"gems", "gemCount"},
    {"lives", "stamina.count"},
    {"room", "homeDesignData.currentRoomId"}};

std::vector<std::string_view> KeysOf(std::string_view path) {
    const auto known = std::ranges::find_if(kShortNames, [&](auto names) { return names.first == path; });
    return Split(known == std::end(kShortNames) ? path : known->second, '.');
}

} // namespace

Json GetRecordValue(const PlayerData& player, std::string_view path) {
    Json value = ToJson(player);
    for (const std::string_view key : KeysOf(path)) {
        if (!value.Find(key)) {
            throw DriverError(fmt::format("the player record has no \"{}\"", path));
        }
        value = Json(value[key]);
    }
    return value;
}

void SetRecordValue(PlayerData& player, std::string_view path, std::string_view value) {
    Json change = Json::Parse(value).value_or(std::string(value));
    const std::vector<std::string_view> keys = KeysOf(path);
    for (const std::string_view key : keys | std::views::reverse) {
        change = Json::Map{{std::string(key), change}};
    }

    ReadContext context("the player record", ReadContext::Mode::Strict);
    Codec<PlayerData>::Read(player, change, context);
    if (!context.faults.empty()) {
        throw DriverError(context.faults.front());
    }
    player.homeDesignData.SetUnlockRoom(player.homeDesignData.currentRoomId);
}

} // namespace plum
