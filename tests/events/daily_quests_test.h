#pragma once

#include "core/text/date_time.h"
#include "events/quests/daily_quests.h"
#include "events/quests/quest_pool.h"
#include "harness/play_test.h"
#include "ui/popup/popup_system.h"

namespace plum {

class DailyQuestsTest : public PlayTest {
protected:
    using Names = std::vector<std::string>;

    static QuestData& Today() { return Player().questData; }

    static Quest& Row(int row) { return *Today().allQuest.at(row); }

    /// Makes these quests of the pool the day's list, each with its count.
    static void Deal(const std::vector<std::pair<std::string, int>>& quests) {
        Today().types.clear();
        Today().data.clear();
        for (const auto& [name, count] : quests) {
            Today().types.push_back(name);
            Today().data.push_back(fmt::format(R"({{"currentCount":{}}})", count));
        }
        QuestUtility::RestoreQuests(Today());
        QuestUtility::UpdateQuestList();
    }

    /// The names of the day's quests. Also checks each quest's position in the pool.
    static Names List() {
        Names names;
        EXPECT_EQ(Today().poolIndices.size(), Today().allQuest.size());
        for (int row = 0; row < std::ssize(Today().allQuest); ++row) {
            names.push_back(Row(row).GetConfig().name);
            const QuestPlace place{Today().poolIndices.at(row), Today().groupIndices.at(row)};
            EXPECT_EQ(QuestPool::Instance().At(place).name, names.back());
        }
        return names;
    }
};

} // namespace plum
