#include "events/quests/daily_quests.h"

#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/base/random.h"
#include "events/quests/quest_pool.h"

#include <algorithm>
#include <array>
#include <numeric>

namespace plum::QuestUtility {

namespace {

constexpr std::array kChestFlags{&QuestData::unboxProgress1, &QuestData::unboxProgress2,
                                 &QuestData::unboxProgress3};

QuestData& Today() {
    return PlayerData::Current().questData;
}

std::shared_ptr<Quest> CreateQuest(QuestPlace place) {
    return std::make_shared<Quest>(QuestPool::Instance().At(place));
}

void ClearList(QuestData& record) {
    record.allQuest.clear();
    record.poolIndices.clear();
    record.groupIndices.clear();
}

void Append(QuestData& record, std::shared_ptr<Quest> quest, QuestPlace place) {
    record.allQuest.push_back(std::move(quest));
    record.poolIndices.push_back(place.poolIndex);
    record.groupIndices.push_back(place.groupIndex);
}

QuestPlace PlaceOf(const QuestData& record, size_t row) {
    return {record.poolIndices.at(row), record.groupIndices.at(row)};
}

float Priority(const Quest& quest) {
    if (quest.IsCompleted()) {
        return quest.claimed ? 20 : 0;
    }
    return (1 - quest.Progress()) * 10;
}

} // namespace

void StoreQuests(QuestData& record) {
    record.data.clear();
    record.types.clear();
    for (const std::shared_ptr<Quest>& quest : record.allQuest) {
        record.data.push_back(ToJson(*quest).Dump());
        record.types.push_back(quest->GetConfig().name);
    }
}

// Pool positions are looked up by name: the saved ones may be damaged, or from an older pool.
void RestoreQuests(QuestData& record) {
    ClearList(record);
    for (size_t row = 0; row < std::min(record.data.size(), record.types.size()); ++row) {
        const std::optional<QuestPlace> place = QuestPool::Instance().Find(record.types[row]);
        const std::optional<Json> saved = Json::Parse(record.data[row]);
        if (!place || !saved) {
            continue;
        }

        std::shared_ptr<Quest> quest = CreateQuest(*place);
        FromJson(*quest, *saved, "saved quest");
        quest->currentCount = std::max(quest->currentCount, 0);
        Append(record, std::move(quest), *place);
    }
}

void StartDay() {
    if (NeedToResetCurrentDate()) {
        ResetCurrentDate();
        BuildQuestList();
    }
    UpdateQuestList();
}

bool NeedToResetCurrentDate() {
    return DateTimeUtility::Get(Today().currentDateTime).Date() != DateTimeUtility::GetUtcNow().Date();
}

void ResetCurrentDate() {
    Today().currentDateTime = DateTimeUtility::GetUtcNow().ToString();
}

void BuildQuestList() {
    QuestData& record = Today();
    for (const auto flag : kChestFlags) {
        record.*flag = false;
    }

    ClearList(record);
    for (const QuestPlace place : QuestPool::Instance().DrawDay()) {
        Append(record, CreateQuest(place), place);
    }
}

void UpdateQuestList() {
    for (const std::shared_ptr<Quest>& quest : Today().allQuest) {
        if (!quest->IsCompleted()) {
            quest->Open();
        }
    }
}

void SortQuests(QuestData& record) {
    const QuestData unsorted = record;

    std::vector<size_t> rows(unsorted.allQuest.size());
    std::iota(rows.begin(), rows.end(), 0);
    std::ranges::stable_sort(rows, {}, [&](size_t row) { return Priority(*unsorted.allQuest[row]); });

    ClearList(record);
    for (const size_t row : rows) {
        Append(record, unsorted.allQuest[row], PlaceOf(unsorted, row));
    }
}

std::optional<int> SwapQuest(QuestData& record, const Quest* quest) {
    const auto found = std::ranges::find(record.allQuest, quest, &std::shared_ptr<Quest>::get);
    if (found == record.allQuest.end() || quest->IsCompleted()) {
        return std::nullopt;
    }

    const auto row = static_cast<int>(found - record.allQuest.begin());
    const QuestPlace next = QuestPool::Instance().After(PlaceOf(record, row));
    (*found)->Close();
    *found = CreateQuest(next);
    (*found)->Open();
    record.groupIndices[row] = next.groupIndex;
    return row;
}

bool Claim(Quest& quest) {
    if (!quest.IsClaimable()) {
        return false;
    }

    quest.claimed = true;
    Trade({.goods = {{RewardType::CurrencyGem, quest.GetConfig().rewardGemCount}},
           .tell = Tell::PriceAndGoods});
    return true;
}

bool AnyClaimable(const QuestData& record) {
    return std::ranges::any_of(record.allQuest, &Quest::IsClaimable);
}

int ClaimedCount(const QuestData& record) {
    const auto isClaimed = [](const auto& quest) { return quest->IsCompleted() && quest->claimed; };
    return static_cast<int>(std::ranges::count_if(record.allQuest, isClaimed));
}

bool IsChestOpened(const QuestData& record, int chest) {
    return record.*kChestFlags.at(chest);
}

bool CanOpenChest(const QuestData& record, int chest) {
    return !IsChestOpened(record, chest) &&
           ClaimedCount(record) >= QuestPool::Instance().chests.at(chest).claimedQuests;
}

Rewards OpenChest(QuestData& record, int chest) {
    if (!CanOpenChest(record, chest)) {
        return {};
    }

    record.*kChestFlags.at(chest) = true;
    const QuestPool::Chest& contents = QuestPool::Instance().chests.at(chest);
    return contents.paysOne ? Rewards{RulesRandom().Pick(contents.rewards)} : contents.rewards;
}

} // namespace plum::QuestUtility
