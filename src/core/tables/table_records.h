#pragma once

// The rows of the data tables. Their members are named as the game server named them.

#include "engine/data/fields.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

struct PacketDataSpecCoin {
    int coin = 0;
    /// The id.
    int lid = 0;
    int mark = 0;
    float price = 0;
    float rate = 0;
    int view = 0;
    int secret_sale_add = 0;
    int coin_shop_add = 0;

    FIELDS(PacketDataSpecCoin, coin, lid, mark, price, rate, view, secret_sale_add, coin_shop_add);
};

struct PacketDataSpecItemData {
    std::string description;
    /// The id.
    int iid = 0;
    int iid_seq = 0;
    std::string item_name;
    int item_type = 0;
    int mark = 0;
    std::string message;
    int normal_cnt = 0;
    int normal_price = 0;
    int onsale = 0;
    int price_type = 0;
    int sale_cnt = 0;
    int sale_price = 0;
    int sale_rate = 0;
    int unlock_level = 0;
    int unlock_point = 0;
    int use = 0;

    FIELDS(PacketDataSpecItemData, description, iid, iid_seq, item_name, item_type, mark, message, normal_cnt,
           normal_price, onsale, price_type, sale_cnt, sale_price, sale_rate, unlock_level, unlock_point,
           use);
};

struct PacketDataSpecItem {
    std::optional<std::vector<PacketDataSpecItemData>> shop_ingame;

    FIELDS(PacketDataSpecItem, shop_ingame);
};

struct PacketDataOption {
    std::string option_id;
    std::string option_value;

    FIELDS(PacketDataOption, option_id, option_value);
};

/// A level of the map engine.
struct PacketGameLevelData {
    int arrival_time = 0;
    std::string collect_data;
    int game_mode = 0;
    int map_count = 0;
    /// The level's id.
    int gid = 0;
    std::string map_mode;
    int move_count = 0;

    FIELDS(PacketGameLevelData, arrival_time, collect_data, game_mode, map_count, gid, map_mode, move_count);
};

/// One board of such a level.
struct PacketGameMapData {
    /// `Board` is any type with the text getters of the map engine's board.
    template <class GoalTarget, class Board>
    static PacketGameMapData FromBoard(int gid, int mid, GoalTarget goalTarget, const Board& board) {
        const std::string drop = board.GetGeneratorDropJsonFormat();
        return {.board_data = board.GetBoardJsonFormat(goalTarget),
                .drop = drop + (drop.empty() ? "" : ",") + board.GetGeneratorSpecialDropJsonFormat(),
                .drop_block_prob = board.GetDropBlockProbJsonFormat(),
                .gid = gid,
                .map_param = board.GetMapParamJsonFormat(),
                .mid = mid,
                .moving = board.GetMovingJsonFormat(),
                .road = board.GetRoadJsonFormat(),
                .rotation = board.GetRotaitonJsonFormat()};
    }

    std::string board_data;
    std::string drop;
    std::string drop_block_prob;
    int gid = 0;
    std::string map_param;
    /// The board's number within the level, from 1.
    int mid = 0;
    std::string moving;
    std::string road;
    std::string rotation;

    FIELDS(PacketGameMapData, board_data, drop, drop_block_prob, gid, map_param, mid, moving, road, rotation);
};

/// The fields that every server response has.
struct PacketDataBase {
    static constexpr auto ResultSuccess = "success";

    bool IsError() const { return result != ResultSuccess; }

    int error = 0;
    std::string result;

    FIELDS(PacketDataBase, error, result);
};

struct PacketDataLanguageData {
    std::string lang_key;
    std::string lang_value;

    FIELDS(PacketDataLanguageData, lang_key, lang_value);
};

struct PacketDataLanguage : PacketDataBase {
    std::vector<PacketDataLanguageData> mobile_lang;

    FIELDS_EXTENDING(PacketDataLanguage, PacketDataBase, mobile_lang);
};

struct PacketDataTableVersion {
    int seq = 0;
    std::string table_name;
    int table_version = 0;

    FIELDS(PacketDataTableVersion, seq, table_name, table_version);
};

/// The tables of a server response; any of them may be missing.
struct ServerTables {
    std::optional<std::vector<PacketDataSpecCoin>> coins;
    std::optional<PacketDataSpecItem> items;
    std::optional<std::vector<PacketDataOption>> options;
    std::optional<std::vector<PacketGameLevelData>> levels;
    std::optional<std::vector<PacketGameMapData>> boards;
};

/// At which levels the player is asked to rate the level.
struct RealTimeOptionData {
    /// True once for each listed level.
    bool AskLevelRating(int level);

    bool IsEnableUserLevelRating = false;
    std::vector<int> ListRatingLevel;
    std::vector<int> listUserRatedLevel;

    FIELDS(RealTimeOptionData, IsEnableUserLevelRating, ListRatingLevel, listUserRatedLevel);
};

struct ConfigJson {
    std::string AppContentVersion = "1.0.0";
    std::string AppVersion = "1.0.0";
    int AppVersionCode = 0;
    int AppVersionNumber = 100000;

    FIELDS(ConfigJson, AppContentVersion, AppVersion, AppVersionCode, AppVersionNumber);
};

struct LogJson {
    std::string AppName, AppVersion, CCID, Device, DeviceUniqueKey, ExceptionLog, OS, UID, UserName;

    FIELDS(LogJson, AppName, AppVersion, CCID, Device, DeviceUniqueKey, ExceptionLog, OS, UID, UserName);
};

} // namespace plum
