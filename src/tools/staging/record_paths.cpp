/*
 * Reads or changes one value of the player record by way of its JSON form. A path is split into
 * keys, and PartOf follows them one by one and throws at the first that leads nowhere. To set a
 * value, WithValue rebuilds the JSON around it and the codec reads the whole back into the player,
 * so a value of the wrong kind is reported as a DriverError.
 */
#include "tools/staging/record_paths.h"

#include "core/records/player_data.h"
#include "engine/base/text.h"
#include "match3/stage/stage_data.h"
#include "tools/driver/driver.h"

#include <fmt/format.h>

#include <span>

namespace plum {

namespace {

constexpr std::pair<std::string_view, std::string_view> kShortNames[] = {
    {"level", "match3Data.level"},
    {"coins", "cointCount"},
    {"gems", "gemCount"},
    {"lives", "stamina.count"},
    {"room", "homeDesignData.currentRoomId"}};

// Only a whole path can be a short name: lives gives {stamina, count}. The keys are views into
// path or the table, so path must outlive them.
std::vector<std::string_view> KeysOf(std::string_view path) {
    const auto known = std::ranges::find_if(kShortNames, [&](auto names) { return names.first == path; });
    return Split(known == std::end(kShortNames) ? path : known->second, '.');
}

/// A map's member by its key, or a list's element by its number.
const Json& PartOf(const Json& whole, std::string_view key) {
    // A key that is no number becomes -1, as size_t an index beyond the end of any list.
    const Json& part = whole.IsList() ? whole[static_cast<size_t>(ParseInt(key).value_or(-1))] : whole[key];
    if (part.IsNull()) {
        throw DriverError(fmt::format("the player record has no \"{}\"", key));
    }
    return part;
}

// Each call changes its own copy and returns it. For stamina.count the innermost call returns the
// value, the next puts it into stamina, and the outermost puts stamina into the record.
Json WithValue(Json whole, std::span<const std::string_view> keys, const Json& value) {
    if (keys.empty()) {
        return value;
    }

    const Json part = WithValue(PartOf(whole, keys.front()), keys.subspan(1), value);
    if (whole.IsList()) {
        Json::List items = whole.Items();
        // PartOf has already thrown if this key is no number.
        items[*ParseInt(keys.front())] = part;
        return items;
    }
    whole.Set(keys.front(), part);
    return whole;
}

} // namespace

Json GetRecordValue(const PlayerData& player, std::string_view path) {
    Json value = ToJson(player);
    for (const std::string_view key : KeysOf(path)) {
        // The part lies inside value, so it is copied before value is overwritten.
        value = Json(PartOf(value, key));
    }
    return value;
}

void SetRecordValue(PlayerData& player, std::string_view path, std::string_view value) {
    // 20 is read as a number; a bare word is not valid JSON and is taken as text.
    const Json changed =
        WithValue(ToJson(player), KeysOf(path), Json::Parse(value).value_or(std::string(value)));

    ReadContext context("the player record", ReadContext::Mode::Strict);
    Codec<PlayerData>::Read(player, changed, context);
    if (!context.faults.empty()) {
        throw DriverError(context.faults.front());
    }
    player.homeDesignData.SetUnlockRoom(player.homeDesignData.currentRoomId);
    // Comparing keys catches both level and match3Data.level.
    if (KeysOf(path) == KeysOf("level")) {
        TakeMovesOffLevel(player);
    }
}

void TakeMovesOffLevel(PlayerData& player) {
    player.giam_limitmove = MoveReductionOf(player.match3Data.level);
}

} // namespace plum
