/*
 * Each struct is the typed form of one line of a table. A reader walks the members listed in
 * FIELDS and fills each one from the columns, so a member's type decides how its text is parsed: a
 * string is kept as it stands, and an `int` or an enum is read as a whole number. Members outside
 * FIELDS have no column and keep their defaults until other code sets them.
 */
#pragma once

// The rows of the "|" tables in assets/data/Table. A row's field list is the order of its columns.

#include "core/enums.h"
#include "core/tables/localizing_table.h"
#include "engine/data/fields.h"

#include <array>
#include <string>

namespace plum {

// An enum class declared without a type rests on `int`, so a row can hold it by value and a number
// can be cast to it without its enumerators being known here.
enum class AchievementType;

struct GateWay {
    int index = 0;
    int stage = 0;
    int needstar = 0;
    int theme = 0;

    FIELDS(GateWay, index, stage, needstar, theme);
};

struct GoldBoxStage {
    int index = 0;
    int stage = 0;
    int gold = 0;

    FIELDS(GoldBoxStage, index, stage, gold);
};

struct ShopList {
    int index = 0;
    int saletype = 0;
    std::string price;
    int gold = 0;
    int salegold = 0;

    FIELDS(ShopList, index, saletype, price, gold, salegold);
};

struct DailyReward {
    int index = 0;
    int type = 0;
    int reward1 = 0;
    int reward2 = 0;

    FIELDS(DailyReward, index, type, reward1, reward2);
};

struct FoodTruckinfo {
    int index = 0;
    int grade = 0;
    int openlevel = 0;
    int moveplus = 0;
    int scoreplus = 0;
    int goldplus = 0;
    int bonusplus = 0;

    FIELDS(FoodTruckinfo, index, grade, openlevel, moveplus, scoreplus, goldplus, bonusplus);
};

struct MissionGold {
    int index = 0;
    int theme = 0;
    int rewardgold = 0;
    // Takes three columns, one for each element, so a line of this table has six.
    std::array<int, 3> item{};

    FIELDS(MissionGold, index, theme, rewardgold, item);
};

struct BuyPrice {
    int index = 0;
    std::string type;
    int typeindex = 0;
    int buyprice = 0;

    FIELDS(BuyPrice, index, type, typeindex, buyprice);
};

struct GPGSAchivement {
    int index = 0;
    int point = 0;
    // Stored in the table as the enumerator's number.
    AchievementType type{};
    int value = 0;

    FIELDS(GPGSAchivement, index, point, type, value);
};

struct CpInfo {
    std::string num;
    int value = 0;

    FIELDS(CpInfo, num, value);
};

struct FreeReward {
    /// The values of `type`.
    static constexpr int kGold = 0;
    static constexpr int kBooster = 1;

    int index = 0;
    int cooltime = 0;
    int type = 0;
    int kind = 0;
    int reward = 0;

    FIELDS(FreeReward, index, cooltime, type, kind, reward);
};

struct Packageitem {
    int index = 0;
    int itemcnt = 0;
    int glodcnt = 0;
    std::string price;

    FIELDS(Packageitem, index, itemcnt, glodcnt, price);
};

struct FreeBox {
    int index = 0;
    int type = 0;
    std::string kind;
    int reward = 0;
    int rate1 = 0;
    int rate2 = 0;

    FIELDS(FreeBox, index, type, kind, reward, rate1, rate2);

    // Not in the field list, so reading a row leaves both at 0.
    int accumulateRate1 = 0;
    int accumulateRate2 = 0;
};

struct ADPresentData {
    int index = 0;
    ItemType item_type = ItemType::Normal;
    std::string decs;
    // A weight that need not add up to 100 with the others. Weights of 10, 30 and 60 give
    // `prob_index` 10, 40 and 100, so the numbers 10 to 39 pick the second row.
    int prob = 0;

    FIELDS(ADPresentData, index, item_type, decs, prob);

    /// The sum of `prob` over this row and all rows before it.
    int prob_index = 0;
};

} // namespace plum
