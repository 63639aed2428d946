/*
 * Gives each request and answer the field list that ties it to JSON. A request turns itself into
 * text with `JsonText`, which `REQUEST_FIELDS` overrides in each derived type, so sending code can
 * work through `ReqPacketBase` alone. Static factories fill the two save requests from a level or
 * a board. Answers add their payload to the common `ResPacketBase`, and `ResPacketLoadGameTable`
 * regroups its tables for the data store.
 */
#pragma once

// The requests and answers of the older game server and of the map tool's server. Members are named as they
// travel in JSON.

#include "core/tables/table_records.h"
#include "map3/board/level/map_board_data.h"
#include "map3/board/level/map_data.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

// The virtual destructor lets a packet be deleted through a base pointer, and makes `dynamic_cast`
// between packet types possible.
struct PacketBase {
    virtual ~PacketBase() = default;
};

struct ReqPacketBase : PacketBase {
    // `ToJson` works on the static type, so this version writes only the fields listed here. A
    // derived request that lacks `REQUEST_FIELDS` would silently lose its own fields.
    virtual std::string JsonText() const { return ToJson(*this).Dump(); }

    std::string device = "goi ham get store market";
    std::string device_id = ":)";
    std::string userversion;
    std::string signed_key;
    std::string access_token;
    int order = 0;
    /// 1 asks for a compressed answer.
    int zip = 0;

    FIELDS(ReqPacketBase, device, device_id, userversion, signed_key, access_token, order, zip);
};

/// The field list of a request. Unlike with `FIELDS_EXTENDING`, the fields of the base come first.
#define REQUEST_FIELDS(...)                                                                                  \
    template <class Visitor>                                                                                 \
    void VisitFields(Visitor& visit) {                                                                       \
        ReqPacketBase::VisitFields(visit);                                                                   \
        visit(#__VA_ARGS__, __VA_ARGS__);                                                                    \
    }                                                                                                        \
    std::string JsonText() const override {                                                                  \
        return ToJson(*this).Dump();                                                                         \
    }                                                                                                        \
    friend struct ::plum::FieldAccess

struct ReqPacketLanguage : ReqPacketBase {
    std::string lang = "EN";

    REQUEST_FIELDS(lang);
};

struct ReqPacketLoadGameData : ReqPacketBase {
    std::string ab_test = "a";

    REQUEST_FIELDS(ab_test);
};

struct ReqPacketReloadGameData : ReqPacketBase {
    std::string ab_test = "a";
    int gid = 0;

    // The macro passes the names as one text, "ab_test, gid", followed by the values in the same
    // order.
    REQUEST_FIELDS(ab_test, gid);
};

using ReqPacketLoadMapData = ReqPacketLoadGameData;
using ReqPacketReloadMapData = ReqPacketReloadGameData;

struct ReqPacketLoadGameTable : ReqPacketBase {
    // There is no default constructor, so a request cannot be made without naming its tables and
    // the patch mode.
    ReqPacketLoadGameTable(int patchValue, std::string tableList)
        : data_info(std::move(tableList)), patch(patchValue) {}

    std::string data_info;
    /// 1 asks only for the versions of the tables.
    int patch = 0;

    REQUEST_FIELDS(data_info, patch);
};

struct ReqPacketSaveGameData : ReqPacketBase {
    // Leaves `type` and the fields of the base at their defaults, for the caller to fill in.
    static ReqPacketSaveGameData FromLevel(const MapData& level) {
        ReqPacketSaveGameData request;
        // This and `map_mode` are strings that hold JSON themselves, so they travel as quoted text
        // and not as nested objects.
        request.collect_data = level.GetCollectJsonFormat();
        // The enumerator's number is what travels, so renumbering `GoalTarget` changes the meaning
        // of saved levels.
        request.game_mode = static_cast<int>(level.target);
        request.gid = level.gid;
        request.map_mode = level.GetParamJsonFormat();
        request.move_count = level.moveCount;
        return request;
    }

    std::string collect_data;
    int game_mode = 0;
    int gid = 0;
    std::string map_mode;
    int move_count = 0;
    std::string type;

    REQUEST_FIELDS(collect_data, game_mode, gid, map_mode, move_count, type);
};

struct ReqPacketSaveMapData : ReqPacketBase, PacketGameMapData {
    static ReqPacketSaveMapData FromBoard(int gid, int mid, GoalTarget goalTarget,
                                          const MapBoardData& board) {
        ReqPacketSaveMapData request;
        // The cast assigns only the board half of the request. The fields from `ReqPacketBase`,
        // such as the access token, keep their defaults.
        static_cast<PacketGameMapData&>(request) = PacketGameMapData::FromBoard(gid, mid, goalTarget, board);
        return request;
    }

    std::string ab_test = "a";

    // The macro visits `ReqPacketBase` but not the second base, so the members of
    // `PacketGameMapData` are listed by hand. One that is added there is not sent until it is
    // named here.
    REQUEST_FIELDS(ab_test, board_data, drop, drop_block_prob, gid, map_param, mid, moving, road, rotation);
};

struct ReqPacketClearAllMapData : ReqPacketBase {
    static constexpr int kAllBoards = 999999;

    // `explicit` keeps a bare number from turning into a request that deletes. `mid` starts at
    // `kAllBoards`, so aiming at a single board takes a separate assignment.
    explicit ReqPacketClearAllMapData(int levelId) : gid(levelId) {}

    std::string ab_test = "a";
    int del = 1;
    int gid = 0;
    int mid = kAllBoards;

    REQUEST_FIELDS(ab_test, del, gid, mid);
};

struct ReqPacketLevelClearRateLog : ReqPacketBase {
    int gid = 0;

    REQUEST_FIELDS(gid);
};

/// An answer that can say that it is an error.
struct IPacketBaseError {
    // This interface is not related to `PacketBase`, so code that holds a plain `ResPacketBase`
    // has to cast across with `dynamic_cast` to ask for the error.
    virtual ~IPacketBaseError() = default;

    virtual bool IsError() const = 0;
};

struct ResPacketBase : PacketBase {
    int crypt_fail = 0;
    int network_result = 0;
    int order = 0;
    std::string originalJson;

    FIELDS(ResPacketBase, crypt_fail, network_result, order, originalJson);
};

struct ResPacketCheckTableVersion : ResPacketBase {
    std::vector<PacketDataTableVersion> m_DATA_VERSION;

    FIELDS_EXTENDING(ResPacketCheckTableVersion, ResPacketBase, m_DATA_VERSION);
};

struct ResPacketLanguage : ResPacketBase, IPacketBaseError {
    // The verdict comes from the nested record alone; `crypt_fail` and `network_result` of the
    // base do not count here.
    bool IsError() const override { return m_SPEC_LANG.IsError(); }

    PacketDataLanguage m_SPEC_LANG;

    FIELDS_EXTENDING(ResPacketLanguage, ResPacketBase, m_SPEC_LANG);
};

struct ResPacketLoadGameData : ResPacketBase {
    std::vector<PacketGameLevelData> game;

    FIELDS_EXTENDING(ResPacketLoadGameData, ResPacketBase, game);
};

struct ResPacketLoadGameTable : ResPacketBase {
    /// For `ServerDataTable::SetTable`.
    ServerTables Tables() const {
        // Designated initializers must follow the order in which `ServerTables` declares its
        // members, so the options stand before the levels here, unlike in the list below.
        return {.coins = m_SPEC_COIN,
                .items = m_SPEC_ITEM,
                .options = m_SPEC_OPTION,
                .levels = m_SPEC_GAME,
                .boards = m_SPEC_MAP};
    }

    // Each table is optional, which keeps one that the answer left out apart from one that arrived
    // empty.
    std::optional<std::vector<PacketDataSpecCoin>> m_SPEC_COIN;
    std::optional<PacketDataSpecItem> m_SPEC_ITEM;
    std::optional<std::vector<PacketGameLevelData>> m_SPEC_GAME;
    std::optional<std::vector<PacketGameMapData>> m_SPEC_MAP;
    std::optional<std::vector<PacketDataOption>> m_SPEC_OPTION;

    FIELDS_EXTENDING(ResPacketLoadGameTable, ResPacketBase, m_SPEC_COIN, m_SPEC_ITEM, m_SPEC_GAME, m_SPEC_MAP,
                     m_SPEC_OPTION);
};

struct ResPacketLoadMapData : ResPacketBase {
    std::vector<PacketGameMapData> map;

    FIELDS_EXTENDING(ResPacketLoadMapData, ResPacketBase, map);
};

struct ResPacketSaveGameData : ResPacketBase {
    // Text here, although `ReqPacketClearAllMapData` sends its `mid` as a number. Through the
    // alias below, the answer to a saved map has the same form.
    std::string mid;

    FIELDS_EXTENDING(ResPacketSaveGameData, ResPacketBase, mid);
};

using ResPacketSaveMapData = ResPacketSaveGameData;

} // namespace plum
