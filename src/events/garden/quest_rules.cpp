/*
 * Keeps the state of one quest in the current player's record, from its start to its reset. The
 * start draws the number of winners, each won level raises the win count and flags a change, and
 * SimulateField thins the field until only the winners are left. A run-out clock reads as a loss
 * at once, but only SetTimeResetPack records it. ResetQuest replaces the whole state and starts
 * the cool-down.
 */
#include "events/garden/quest_rules.h"

#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "engine/base/random.h"
#include "engine/data/resources.h"
#include "events/event_time.h"
#include "events/players/character_names.h"

#include <algorithm>

namespace plum::GardenQuestUtility {

namespace {

GardenQuestData& Data() {
    return PlayerData::Current().gardenQuestData;
}

int& Wins() {
    return PlayerData::Current().questCount;
}

const GardenQuestTable& Table() {
    return Asset<GardenQuestTable>();
}

int DrawBetween(int least, int most) {
    // The upper bound of Range is exclusive, so 3 and 5 become Range(3, 6) and 5 can be drawn.
    return RulesRandom().Range(least, most + 1);
}

/// A made-up contestant.
User GetInfo() {
    const int avatar = CharacterNameJson::GetRandomAvt();
    return {CharacterNameJson::GetRandomName(), avatar, {}};
}

/// Resizes the list of winners to their number, with the player first.
void FillWinners(PlayerData& player) {
    std::vector<User>& winners = player.gardenQuestData.infUser;
    const int count = player.gardenQuestData.setPlayerWinCount;

    // The player is added only to an empty list, so a list that is already filled must have the
    // player first.
    if (winners.empty()) {
        winners.push_back(player.userMainData);
    }
    while (std::ssize(winners) < count) {
        winners.push_back(GetInfo());
    }
    // Cuts a list that is too long from its end, which keeps the player in place.
    winners.resize(count);
}

} // namespace

bool IsAvailable() {
    return PlayerData::Current().match3Data.level >=
               GameRemoteConfigHandler::Instance().levelUnlockGardenQuest &&
           EventTime::IsCoolDownOver(Data().nextActiveGardenQuest);
}

bool IsWinQuest() {
    // The clock is not looked at, so seven wins still count after the end time.
    return IsAvailable() && Data().isStartedQuest && !Data().isLoseQuest && Wins() >= kLevelsToWin;
}

bool IsLoseQuest() {
    return IsAvailable() && Data().isStartedQuest && (Data().isLoseQuest || GetRemainingTimeInSeconds() <= 0);
}

float GetRemainingTimeInSeconds() {
    return EventTime::SecondsUntil(Data().nextGardenQuestTime);
}

int PrizeShare(const GardenQuestData& quest) {
    // Whole coins only: a prize of 1000 for 3 winners gives 333 each, and the remainder is
    // dropped. The share is 0 while no winners are drawn.
    return quest.setPlayerWinCount > 0 ? Table().prize / quest.setPlayerWinCount : 0;
}

void GenerateGardenQuestData() {
    GardenQuestData& quest = Data();
    if (quest.isStartedQuest) {
        return;
    }

    quest.nextGardenQuestTime = EventTime::NewGardenEnd();
    // The last cool-down would come back if the clock were set back.
    quest.nextActiveGardenQuest.clear();
    quest.questCanChange = false;
    quest.isStartedQuest = true;
    quest.countPlayerFake = Table().contestants;
    quest.countPlayerReal = kShownContestants;
    quest.setPlayerWinCount = DrawBetween(Table().fewestWinners, Table().mostWinners);
    // Emptied first so that the new quest gets new contestants. The winner count has to be drawn
    // before FillWinners, which sizes the list by it.
    quest.infUser.clear();
    FillWinners(PlayerData::Current());
}

void ApplyPassQuest() {
    if (PlayerData::Current().IsGardenQuestOpen()) {
        ++Wins();
        // Until this flag is cleared, SetTimeResetPack does not record a loss by time.
        Data().questCanChange = true;
    }
}

void SetTimeResetPack() {
    GardenQuestData& quest = Data();
    if (quest.nextGardenQuestTime.empty()) {
        quest.nextGardenQuestTime = EventTime::NewGardenEnd();
    }
    if (GetRemainingTimeInSeconds() <= 0 && !quest.questCanChange && Wins() < kLevelsToWin) {
        quest.ApplyLoseQuest();
    }
}

void SimulateField(GardenQuestData& quest, int wins) {
    if (wins >= kLevelsToWin) {
        // The last field is exactly the number drawn at the start, so it matches the list in
        // infUser.
        quest.countPlayerFake = quest.setPlayerWinCount;
        quest.countPlayerReal = std::min(quest.setPlayerWinCount, kShownContestants);
        return;
    }

    // The map may show several wins at once, so the rows of earlier wins are applied too.
    for (const GardenQuestTable::Thinning& stage : Table().field) {
        // The rows must be sorted by wins, since the first later row ends the loop.
        if (stage.wins > wins) {
            break;
        }
        // Draws only while the count is above the row's maximum, so a repeated call changes
        // nothing. With a row of 40 to 50, a field of 100 might become 44, and the next call keeps
        // 44.
        if (!stage.left.empty() && quest.countPlayerFake > stage.left.back()) {
            quest.countPlayerFake = DrawBetween(stage.left.front(), stage.left.back());
        }
        quest.countPlayerReal = stage.shown.value_or(quest.countPlayerReal);
    }
}

void ResetQuest() {
    GardenQuestData fresh;
    fresh.nextActiveGardenQuest = EventTime::NewGardenCoolDown();
    fresh.countPlayerFake = Table().contestants;
    // What is copied here outlives the quest; everything else returns to its default.
    fresh.isIntroduced = Data().isIntroduced;
    fresh.questInDay = Data().questInDay;

    Data() = fresh;
    Wins() = 0;
}

void CheckGardenQuestShowWin() {
    const GardenQuestData& quest = Data();
    if (quest.isStartedQuest && quest.setPlayerWinCount > 0 &&
        quest.setPlayerWinCount == quest.countPlayerFake) {
        ResetQuest();
    }
}

void Repair(PlayerData& player) {
    GardenQuestData& quest = player.gardenQuestData;
    if (!quest.isStartedQuest) {
        player.questCount = 0;
        quest.isLoseQuest = false;
        return;
    }

    player.questCount = std::clamp(player.questCount, 0, kLevelsToWin);
    // Repaired before the contestants, whose lower limit it is. The clamp needs a data file in
    // which fewestWinners is not above mostWinners.
    quest.setPlayerWinCount = std::clamp(quest.setPlayerWinCount, Table().fewestWinners, Table().mostWinners);
    // With 100 contestants and 4 winners, a saved 500 becomes 100 and a saved 2 becomes 4.
    quest.countPlayerFake =
        std::max(std::min(quest.countPlayerFake, Table().contestants), quest.setPlayerWinCount);
    quest.countPlayerReal = std::clamp(quest.countPlayerReal, 1, kShownContestants);
    FillWinners(player);
}

} // namespace plum::GardenQuestUtility
