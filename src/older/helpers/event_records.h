/*
 * Defines records for analytics events and the enums that their parameters use. A record starts
 * with its event name filled in and its enum parameters at NONE, so a sender sets just the
 * parameters. FIELDS lists the members of a record with the event name first.
 */
#pragma once

// Analytics events that no screen sends yet. The others are in core/analytics/analytics_records.h.

#include "core/analytics/analytics_records.h"

namespace plum::Analytics {

// Two events use this enum: one carries it as action_name, the other as tracking_type.
NAMED_ENUM(DailyBonusAction, NONE, _watch_ads, _claim_reward);
NAMED_ENUM(ShopAction, NONE, _buy_item);
NAMED_ENUM(ShopItemType, NONE, _gem, _pack);
NAMED_ENUM(ItemName, NONE, _battery, _drill, _bomb, _hammer, _saw, _scraper, _shuffe);
NAMED_ENUM(StaminaAction, NONE, _buy_stamina);

struct Feature_DAILY_BONUS {
    std::string eventName = "daily_bonus";
    DailyBonusAction action_name = DailyBonusAction::NONE;

    FIELDS(Feature_DAILY_BONUS, eventName, action_name);
};

struct Feature_DAILY_BONUS_TRACKING {
    std::string eventName = "daily_bonus_tracking";
    DailyBonusAction tracking_type = DailyBonusAction::NONE;

    FIELDS(Feature_DAILY_BONUS_TRACKING, eventName, tracking_type);
};

struct Feature_SHOP {
    std::string eventName = "shop";
    Text duration;
    ActionType action_type = ActionType::NONE;
    ShopAction action_name = ShopAction::NONE;
    ShopItemType type_item = ShopItemType::NONE;
    // A Text, so the name is not limited to the members of ItemName.
    Text name_item;

    FIELDS(Feature_SHOP, eventName, duration, action_type, action_name, type_item, name_item);
};

struct Feature_ITEM {
    std::string eventName = "item";
    Flow type = Flow::NONE;
    Text placement_level;
    // Here the name is an enum, so a new item needs a member in ItemName first.
    ItemName name_item = ItemName::NONE;
    Text value;

    FIELDS(Feature_ITEM, eventName, type, placement_level, name_item, value);
};

struct Feature_STAMINA {
    std::string eventName = "stamina";
    Text duration;
    ActionType action_type = ActionType::NONE;
    StaminaAction action_name = StaminaAction::NONE;
    Text value;

    FIELDS(Feature_STAMINA, eventName, duration, action_type, action_name, value);
};

} // namespace plum::Analytics
