#include "core/tables/table_records.h"

#include <algorithm>

namespace plum {

bool RealTimeOptionData::AskLevelRating(int level) {
    const bool ask = IsEnableUserLevelRating && std::ranges::count(ListRatingLevel, level) > 0 &&
                     std::ranges::count(listUserRatedLevel, level) == 0;
    if (ask) {
        listUserRatedLevel.push_back(level);
    }
    return ask;
}

} // namespace plum
