#pragma once

#include "events/quests/quest.h"
#include "shop/rewards/rewards.h"

#include <optional>
#include <string_view>
#include <vector>

namespace plum {

/// Where a definition stands in the pool: its group, and its position in that group.
struct QuestPlace {
    int poolIndex = 0;
    int groupIndex = 0;

    bool operator==(const QuestPlace&) const = default;
};

/// The data table of the daily quests: the definitions in groups, how a day's list is drawn, and the chests.
struct QuestPool {
    static constexpr auto kResource = "data/quest_pool";

    /// Quests that can be swapped for each other.
    struct QuestGroup {
        std::vector<QuestConfig> data;

        FIELDS(QuestGroup, data);
    };

    /// Picks `count` different groups from `groups`, and one quest from each.
    struct Draw {
        std::vector<int> groups;
        int count = 0;

        FIELDS(Draw, groups, count);
    };

    struct Chest {
        int claimedQuests = 0;
        Rewards rewards;
        /// It pays one of its rewards, at random.
        bool paysOne = false;

        FIELDS(Chest, claimedQuests, rewards, paysOne);
    };

    static const QuestPool& Instance();

    const QuestConfig& At(QuestPlace place) const;
    /// If two definitions have the same name, returns the first.
    std::optional<QuestPlace> Find(std::string_view name) const;
    /// The next of its group, wrapping around.
    QuestPlace After(QuestPlace place) const;
    /// A group that is missing or empty is logged and left out.
    std::vector<QuestPlace> DrawDay() const;

    std::vector<Draw> draws;
    std::vector<Chest> chests;
    std::vector<QuestGroup> questGroups;

    FIELDS(QuestPool, draws, chests, questGroups);
};

} // namespace plum
