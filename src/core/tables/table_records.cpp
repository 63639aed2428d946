/*
 * Tells whether to ask for a level's rating; a yes is recorded at once, so asking again gives no.
 */
#include "core/tables/table_records.h"

#include "engine/base/lists.h"

namespace plum {

bool RealTimeOptionData::AskLevelRating(int level) {
    const bool ask =
        IsEnableUserLevelRating && Contains(ListRatingLevel, level) && !Contains(listUserRatedLevel, level);
    if (ask) {
        listUserRatedLevel.push_back(level);
    }
    return ask;
}

} // namespace plum
