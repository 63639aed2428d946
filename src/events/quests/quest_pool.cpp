#include "events/quests/quest_pool.h"

#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/data/resources.h"

#include <algorithm>

namespace plum {

namespace {

/// Picks `count` entries in random order. If all are picked, they keep their order.
std::vector<int> GetRandoms(std::vector<int> list, int count) {
    if (count < std::ssize(list)) {
        RulesRandom().Shuffle(list);
        list.resize(std::max(count, 0));
    }
    return list;
}

} // namespace

const QuestPool& QuestPool::Instance() {
    return Asset<QuestPool>();
}

const QuestConfig& QuestPool::At(QuestPlace place) const {
    return questGroups.at(place.poolIndex).data.at(place.groupIndex);
}

std::optional<QuestPlace> QuestPool::Find(std::string_view name) const {
    for (int group = 0; group < std::ssize(questGroups); ++group) {
        const std::vector<QuestConfig>& configs = questGroups[group].data;
        if (const auto found = std::ranges::find(configs, name, &QuestConfig::name); found != configs.end()) {
            return QuestPlace{group, static_cast<int>(found - configs.begin())};
        }
    }
    return std::nullopt;
}

QuestPlace QuestPool::After(QuestPlace place) const {
    const int size = static_cast<int>(questGroups.at(place.poolIndex).data.size());
    return {place.poolIndex, (place.groupIndex + 1) % size};
}

std::vector<QuestPlace> QuestPool::DrawDay() const {
    std::vector<QuestPlace> day;
    for (const Draw& draw : draws) {
        for (const int group : GetRandoms(draw.groups, draw.count)) {
            if (!HasIndex(questGroups, group) || questGroups[group].data.empty()) {
                LogError("{}: group {} has no quests", kResource, group);
                continue;
            }
            day.push_back({group, RulesRandom().Range(0, static_cast<int>(questGroups[group].data.size()))});
        }
    }
    return day;
}

} // namespace plum
