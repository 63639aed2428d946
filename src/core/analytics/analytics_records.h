#pragma once

// The typed events of `AppEventTracker`. The first field of each is the event's name. Every other field that
// is set, and is not NONE, is sent as a text parameter.

#include "engine/data/fields.h"

#include <optional>
#include <string>

namespace plum::Analytics {

/// Milestones that are sent once for each player, under exactly these names.
NAMED_ENUM(ML_EVENT_TYPE, EventName, Feature_selected_5_ads, Feature_selected_7_ads, Feature_selected_10_ads,
           Feature_selected_15_ads, Feature_selected_unlockroom1, Feature_selected_5_ads_3move,
           feature_selected_level_win_01, feature_selecterd_level_fail_01,
           feature_selected_predict_ad_gem_end, Feature_selected_level_unlock_44,
           Feature_selected_earn_gem_800, Feature_selected_in_app_purchase_5);

NAMED_ENUM(USER_PROPERTIES_TYPE, unlock_level, hard_currency, soft_currency, time_play, consumable_3moves,
           consumable_rocket, consumable_bomb, consumable_magic_hammer, consumable_horizontal_rocket,
           consumable_vertical_rocket, consumable_shuffle, consumable_candy_pack, consumable_remove_ads,
           consumable_login_user, level, total_session, total_duration_play, user_iap);

NAMED_ENUM(LevelBooster, NONE = -1, _hammer = 0, _bomb = 1, _lightning = 2);
NAMED_ENUM(LevelType, NONE, _start, _action, _end);
NAMED_ENUM(LevelStatus, NONE, _win, _lose, _replay);
NAMED_ENUM(LevelButton, NONE, _select_booster, _play, _replay, _use_booster, _continue, _ads_coin,
           _more_moves);
NAMED_ENUM(AdType, NONE, _reward, _inters, _banner);
NAMED_ENUM(AdResult, NONE, _fail, _succeed);
NAMED_ENUM(YesNo, NONE, _yes, _no);
NAMED_ENUM(IapResult, NONE, _start, _fail, _success);
NAMED_ENUM(Flow, NONE, _in, _out);
NAMED_ENUM(TutorialType, NONE, _next, _skip);
NAMED_ENUM(ActionType, NONE, _start, _end, _action);
NAMED_ENUM(DecorationAction, NONE, _swap_decoration, _buy_decoration);
NAMED_ENUM(DecorationIndex, NONE, _1, _2, _3);
NAMED_ENUM(UnlockType, NONE, _coin, _gem, _watch_ads);

/// An absent text is left out of the event; an empty one is sent.
using Text = std::optional<std::string>;

struct USER_PROPERTIES {
    USER_PROPERTIES_TYPE user_properties = USER_PROPERTIES_TYPE::unlock_level;
    std::string value;
};

struct Feature_LEVEL_TRACKING {
    std::string eventName = "level_tracking";
    Text tracking_lv_current;
    Text tracking_turn_play;
    Text tracking_move_count;
    Text tracking_time_played;
    LevelBooster tracking_booster_name = LevelBooster::NONE;
    LevelType tracking_type = LevelType::NONE;
    LevelStatus tracking_status = LevelStatus::NONE;
    LevelButton tracking_button = LevelButton::NONE;

    FIELDS(Feature_LEVEL_TRACKING, eventName, tracking_lv_current, tracking_turn_play, tracking_move_count,
           tracking_time_played, tracking_booster_name, tracking_type, tracking_status, tracking_button);
};

struct Feature_AD_TRACKING {
    std::string eventName = "ad_tracking";
    AdType tracking_type = AdType::NONE;
    Text tracking_position;
    AdResult tracking_result = AdResult::NONE;
    YesNo tracking_internet = YesNo::NONE;
    YesNo tracking_remove_ads = YesNo::NONE;

    FIELDS(Feature_AD_TRACKING, eventName, tracking_type, tracking_position, tracking_result,
           tracking_internet, tracking_remove_ads);
};

struct Feature_IAP {
    /// Or "sub".
    std::string eventName = "iap";
    Text action_name;
    Text value;

    FIELDS(Feature_IAP, eventName, action_name, value);
};

struct Feature_IAP_TRACKING {
    std::string eventName = "iap_tracking";
    Text tracking_position;
    Text tracking_id;
    Text tracking_value;
    IapResult tracking_result = IapResult::NONE;

    FIELDS(Feature_IAP_TRACKING, eventName, tracking_position, tracking_id, tracking_value, tracking_result);
};

struct Feature_GEM_TRACKING {
    std::string eventName = "gem_tracking";
    Flow tracking_type = Flow::NONE;
    Text tracking_target;
    Text tracking_value;

    FIELDS(Feature_GEM_TRACKING, eventName, tracking_type, tracking_target, tracking_value);
};

struct Feature_COIN_TRACKING {
    std::string eventName = "coin_tracking";
    Flow tracking_type = Flow::NONE;
    Text tracking_target;
    Text tracking_value;

    FIELDS(Feature_COIN_TRACKING, eventName, tracking_type, tracking_target, tracking_value);
};

struct Feature_TUTORIAL_TRACKING {
    std::string eventName = "tutorial_tracking";
    Text tracking_name;
    Text tracking_index;
    TutorialType tracking_type = TutorialType::NONE;

    FIELDS(Feature_TUTORIAL_TRACKING, eventName, tracking_name, tracking_index, tracking_type);
};

struct Feature_DECORATION {
    std::string eventName = "decoration";
    Text name_decoration;
    Text name_room;
    Text duration;
    ActionType action_type = ActionType::NONE;
    DecorationAction action_name = DecorationAction::NONE;
    Text name_decortion;
    DecorationIndex index_decoration = DecorationIndex::NONE;
    UnlockType type_unlock = UnlockType::NONE;
    Text price;

    FIELDS(Feature_DECORATION, eventName, name_decoration, name_room, duration, action_type, action_name,
           name_decortion, index_decoration, type_unlock, price);
};

} // namespace plum::Analytics
