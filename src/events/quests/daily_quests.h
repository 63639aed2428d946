#pragma once

#include "events/quests/quest.h"
#include "shop/rewards/rewards.h"

#include <optional>

namespace plum {

struct QuestData;

/// The rules of the day's list of quests. `allQuest`, `groupIndices` and `poolIndices` of the record always
/// stay parallel.
namespace QuestUtility {

/// Writes the live quests into the record's saved texts.
void StoreQuests(QuestData& record);
/// Rebuilds the live quests, closed, from those texts. One that the pool no longer has is dropped.
void RestoreQuests(QuestData& record);

/// At the game's start, and only then: draws a new list on a new universal date, and lets the quests count.
void StartDay();
bool NeedToResetCurrentDate();
void ResetCurrentDate();
/// Ten new quests, closed, and unopened chests.
void BuildQuestList();
/// Opens the quests that are not completed.
void UpdateQuestList();

/// Those that can be claimed first, then the others from the nearest to the farthest, then the claimed.
void SortQuests(QuestData& record);
/// Replaces the quest by the next of its group, wherever it now stands, and gives that row. A quest that has
/// been completed or has left the list stays as it is.
std::optional<int> SwapQuest(QuestData& record, const Quest* quest);
/// Pays its gems; false when it is not completed, or has paid before.
bool Claim(Quest& quest);
bool AnyClaimable(const QuestData& record);
int ClaimedCount(const QuestData& record);

// The chests are numbered from 0.

bool IsChestOpened(const QuestData& record, int chest);
bool CanOpenChest(const QuestData& record, int chest);
/// Marks it opened and gives what it holds, for the caller to credit; nothing when it cannot be opened.
Rewards OpenChest(QuestData& record, int chest);

} // namespace QuestUtility

} // namespace plum
