/*
 * Decides the race by total time. A start fills three parallel lists, users, totals and ranks, in
 * which index 0 is the player. For each won level the times are added first, then the totals are
 * ranked and flagged for the map, and last the win is counted. Ending a race replaces its data but
 * carries over the day's remaining races, which are refilled when the day changes.
 */
#include "events/garden/race_rules.h"

#include "core/ledger.h"
#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/base/random.h"
#include "engine/data/preferences.h"
#include "events/event_time.h"
#include "events/players/character_names.h"

#include <algorithm>
#include <numbers>
#include <numeric>

namespace plum::GardenRaceUtility {

namespace {

/// The preference with the day of the month on which the day's races were last refilled.
constexpr auto kRefillDayKey = "garden_race_count";

GardenRaceData& Data() {
    return PlayerData::Current().gardenRaceData;
}

void AddEnemy(GardenRaceData& race, const std::vector<DataLevel>& levelTimes) {
    // All rivals get the same level times; only the random part in GetIndex sets them apart.
    race.infUser.push_back(
        {CharacterNameJson::GetRandomName(), CharacterNameJson::GetRandomAvt(), levelTimes});
}

/// Makes the three lists `kRacers` long, with the player first.
void SetPlayer(PlayerData& player, const std::vector<DataLevel>& levelTimes) {
    GardenRaceData& race = player.gardenRaceData;
    if (race.infUser.empty()) {
        race.infUser.push_back(player.userMainData);
    }
    while (std::ssize(race.infUser) < kRacers) {
        AddEnemy(race, levelTimes);
    }

    // Lists that are too long lose their end, so the player stays first. New totals and ranks
    // start at 0, and rank 0 means unranked.
    race.infUser.resize(kRacers);
    race.total_time.resize(kRacers);
    race.userRank.resize(kRacers);
}

/// A rival's seconds for a level: the recorded time, or else the player's, changed by a few random seconds.
float GetIndex(const User& rival, int level, float timePlay) {
    // An entry with time 0 counts as missing.
    const auto known = std::ranges::find_if(
        rival.dataLevel, [level](const DataLevel& entry) { return entry.level == level && entry.time > 0; });
    // Whole seconds from -1 to 3. A recorded 60 gives 59 to 63; without a record, a player's 80
    // gives 79 to 83.
    const auto seconds = static_cast<float>(RulesRandom().Range(-1, 4));
    // Between about 0.000003 and 0.0003 seconds: enough to make equal totals rare, too little to
    // outweigh a whole second.
    const double tieBreaker = RulesRandom().Range(1000, 100'000) * std::numbers::pi / 1e9;

    return known == rival.dataLevel.end() ? static_cast<float>(seconds + tieBreaker) + timePlay
                                          : static_cast<float>(known->time + seconds + tieBreaker);
}

/// Ranks the racers; equal totals share the better rank.
void GetValueMinToMax(GardenRaceData& race) {
    race.userRank.clear();
    for (const float total : race.total_time) {
        // Counts strictly faster racers, so totals of 50, 60, 60, 70 and 80 get ranks 1, 2, 2, 4
        // and 5.
        const auto faster =
            std::ranges::count_if(race.total_time, [total](float other) { return other < total; });
        race.userRank.push_back(1 + static_cast<int>(faster));
    }
}

} // namespace

bool IsAvailable() {
    // Has to run before raceInDay is read, so this query can change and save the record. A running
    // race stays in that count until UseUpRace, which keeps the day's last race available while it
    // runs.
    SetRaceCountInDay();
    return PlayerData::Current().match3Data.level >=
               GameRemoteConfigHandler::Instance().levelUnlockGardenRace &&
           Data().raceInDay > 0 && EventTime::IsCoolDownOver(Data().nextActiveGardenRace);
}

bool IsWinRace() {
    return IsAvailable() && Data().isStartedRace && HasFinished(PlayerData::Current());
}

bool IsLoseRace() {
    return IsAvailable() && Data().isStartedRace && GetRemainingTimeInSeconds() <= 0;
}

int RaceLength() {
    // With a length of 0, a race would be finished before its first level.
    return std::max(GardenRaceRemoteConfigHandler::Instance().garden_race_count_progress, 1);
}

bool HasFinished(const PlayerData& player) {
    return player.raceCount >= RaceLength();
}

float GetRemainingTimeInSeconds() {
    return EventTime::SecondsUntil(PlayerData::Current().nextGardenRaceTime);
}

std::vector<int> Standings(const GardenRaceData& race) {
    const std::vector<int>& ranks = race.userRank;
    std::vector<int> racers(ranks.size());
    std::iota(racers.begin(), racers.end(), 0);
    // Sorts indices by their rank: ranks 2, 1, 4, 2, 5 give racers 1, 0, 3, 2, 4. While all ranks
    // are 0, the player stays first.
    std::ranges::stable_sort(racers, {}, [&ranks](int racer) { return ranks[racer]; });
    return racers;
}

void SetTimeResetPack() {
    if (!Data().isStartedRace) {
        // GenerateGardenRace sets no end time, so this has to be called before it. Each call
        // outside a race moves the end.
        PlayerData::Current().nextGardenRaceTime = EventTime::NewGardenEnd();
    }
}

void GenerateGardenRace(const std::vector<DataLevel>& levelTimes) {
    // Existing racers and totals would be kept, so the lists should be empty here, as they are
    // after a reset.
    SetPlayer(PlayerData::Current(), levelTimes);
    // The last cool-down would come back if the clock were set back.
    Data().nextActiveGardenRace.clear();
    Data().isStartedRace = true;
}

void AddTotalTimeUser(float timePlay) {
    const PlayerData& player = PlayerData::Current();
    GardenRaceData& race = Data();
    if (!race.isStartedRace || player.raceCount > RaceLength()) {
        return;
    }

    for (size_t racer = 0; racer < race.total_time.size(); ++racer) {
        // The player's time is added as it is; only rivals get the random part.
        race.total_time[racer] +=
            racer == 0 ? timePlay : GetIndex(race.infUser[racer], player.match3Data.level, timePlay);
    }
}

void ApplyRaceChange() {
    GardenRaceData& race = Data();
    if (race.isStartedRace) {
        race.raceCanChange = true;
        race.levelRace = PlayerData::Current().match3Data.level;
        // Ranks whatever totals there are. If AddTotalTimeUser was not called for this level, the
        // old totals are ranked again.
        GetValueMinToMax(race);
    }
}

void ApplyItem() {
    if (Data().isStartedRace) {
        ++PlayerData::Current().raceCount;
    }
    SetRaceCountInDay();
}

void ResetGardenRaceData() {
    GardenRaceData fresh;
    fresh.nextActiveGardenRace = EventTime::NewGardenCoolDown();
    fresh.isIntroduced = Data().isIntroduced;
    fresh.raceInDay = Data().raceInDay;

    Data() = fresh;
    // The end time and the win count lie outside gardenRaceData, so replacing that does not clear
    // them.
    PlayerData::Current().nextGardenRaceTime.clear();
    PlayerData::Current().raceCount = 0;
}

void UseUpRace() {
    ResetGardenRaceData();
    --Data().raceInDay;
}

void SetRaceCountInDay() {
    const int today = DateTimeUtility::GetNow().Day();
    if (PlayerPreferences().GetInt(kRefillDayKey) != today) {
        // The day and the races are in two files. If only one were saved, a kill would repeat or lose the
        // refill.
        const int races = GardenRaceRemoteConfigHandler::Instance().garden_race_count_race;
        PlayerPreferences().SetInt(kRefillDayKey, today);
        // The number is set, not added, so unused races do not pile up from day to day.
        if (ChangeAndSave([races] { Data().raceInDay = races; })) {
            PlayerPreferences().Save();
        }
    }
}

void Repair(PlayerData& player) {
    GardenRaceData& race = player.gardenRaceData;
    if (!race.isStartedRace) {
        player.raceCount = 0;
        return;
    }

    player.raceCount = std::max(player.raceCount, 0);
    // Rivals added here have no level times, so GetIndex bases their times on the player's.
    SetPlayer(player, {});

    // Racers are unranked only until the first win.
    const int lowest = player.raceCount > 0 ? 1 : 0;
    // One bad rank is enough to rank everyone again from the totals. This also catches a list that
    // was too short after a win, since SetPlayer fills it up with zeros.
    if (std::ranges::any_of(race.userRank, [lowest](int rank) { return rank < lowest || rank > kRacers; })) {
        GetValueMinToMax(race);
    }
}

} // namespace plum::GardenRaceUtility
