#pragma once

#include "events/quests/quest.h"
#include "shop/rewards/rewards.h"

#include <optional>

namespace plum {

struct QuestData;

/// The rules of the daily quest list. In `QuestData`, the lists `allQuest`, `groupIndices` and `poolIndices`
/// always have the same length and order.
namespace QuestUtility {

/// Writes the quest objects into the strings that are saved.
void StoreQuests(QuestData& record);
/// Rebuilds the quest objects from those strings; they do not count yet. A quest that is no longer in the
/// pool is dropped.
void RestoreQuests(QuestData& record);

/// Call only at the game's start. Draws a new list on a new UTC date, and starts counting.
void StartDay();
bool NeedToResetCurrentDate();
void ResetCurrentDate();
/// Draws ten new quests, which do not count yet, and resets the chests.
void BuildQuestList();
/// Starts counting for the quests that are not completed.
void UpdateQuestList();

/// Claimable quests first, then unfinished ones with the most progress first, then claimed ones.
void SortQuests(QuestData& record);
/// Replaces the quest with the next one of its group, and returns its row. Does nothing if the quest is
/// completed or no longer in the list.
std::optional<int> SwapQuest(QuestData& record, const Quest* quest);
/// Pays the quest's gems. Returns false if it is not completed, or already claimed.
bool Claim(Quest& quest);
bool AnyClaimable(const QuestData& record);
int ClaimedCount(const QuestData& record);

// The chests are numbered from 0.

bool IsChestOpened(const QuestData& record, int chest);
bool CanOpenChest(const QuestData& record, int chest);
/// Marks the chest as opened and returns its rewards for the caller to credit. Empty if it cannot be opened.
Rewards OpenChest(QuestData& record, int chest);

} // namespace QuestUtility

} // namespace plum
