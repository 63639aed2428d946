#pragma once

// Small records of the older shell that nothing reads.

#include "core/enums.h"
#include "engine/data/fields.h"

#include <string>
#include <vector>

namespace plum::Older {

NAMED_ENUM(TokenType, Comma = 0, Quote = 1, Value = 2);

/// One piece of a line of comma-separated values.
struct Token {
    Token(TokenType type, std::string value) : Type(type), Value(std::move(value)) {}

    TokenType Type;
    std::string Value;
};

struct Item_info {
    int type = 0;
    int grade = 0;
    int value = 0;

    FIELDS(Item_info, type, grade, value);
};

struct ItemData {
    ItemType type = ItemType::Normal;
    ColorType color = ColorType::None;
    int value = 0;

    FIELDS(ItemData, type, color, value);
};

struct Items {
    std::vector<ItemData> listinfo;

    FIELDS(Items, listinfo);
};

struct Mytruck {
    int truckindex = 0;
    int truckgrade = 0;

    FIELDS(Mytruck, truckindex, truckgrade);
};

struct myfoodtruckdata {
    int m_MyFoodTruckGrade = 0;
    std::vector<Mytruck> gradelist;

    FIELDS(myfoodtruckdata, m_MyFoodTruckGrade, gradelist);
};

/// The limits between which an editor shows a field as a range. It has no effect while the game runs.
struct MinMaxRangeAttribute {
    float minLimit = 0;
    float maxLimit = 0;
};

} // namespace plum::Older
