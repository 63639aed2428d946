/*
 * Invents leaderboard rivals and race times from the tables in the resources. A leaderboard is not
 * stored: On computes it afresh at each call, with the round number as the seed, so the same round
 * yields the same rivals. LevelTimes takes its seed from the clock instead, so its results vary
 * from one moment to another.
 */
#include "services/local/rivals.h"

#include "engine/base/random.h"
#include "engine/data/resources.h"
#include "engine/time/clock.h"

#include <fmt/format.h>

#include <cmath>

namespace plum::Rivals {

namespace {

/// Limited, as on a real server: each level's file has to be read.
constexpr int kMostLevelTimes = 60;
constexpr auto kNames = "data/random_name";
/// The wall clock starts on a Monday, so every multiple of this is a Monday.
constexpr WallTicks kTicksPerWeek = 7 * 24 * 3600 * kWallTicksPerSecond;

struct RivalBoard {
    int rivals = 0;
    float lowestScore = 1;
    float highestScore = 1;
    bool resetsWeekly = false;

    FIELDS(RivalBoard, rivals, lowestScore, highestScore, resetsWeekly);
};

/// How a rival plays a level.
struct RivalPace {
    float fewestSecondsPerMove = 1;
    float mostSecondsPerMove = 1;
    float leastShareOfMoves = 1;
    float chanceOfLostTry = 0;

    FIELDS(RivalPace, fewestSecondsPerMove, mostSecondsPerMove, leastShareOfMoves, chanceOfLostTry);
};

struct RivalTable {
    static constexpr auto kResource = "data/rivals";

    std::map<std::string, RivalBoard> boards;
    int avatars = 1;
    RivalPace pace;

    FIELDS(RivalTable, boards, avatars, pace);
};

// An unknown board gets the defaults: no rivals and no weekly reset, so On returns an empty list
// and CurrentRound returns 0.
RivalBoard BoardNamed(const std::string& name) {
    const auto& boards = Asset<RivalTable>().boards;
    const auto board = boards.find(name);
    return board == boards.end() ? RivalBoard() : board->second;
}

} // namespace

int CurrentRound(const std::string& board) {
    // Whole weeks since the clock's start: day 10 lies in round 1. The round changes at midnight
    // between Sunday and Monday in universal time.
    return BoardNamed(board).resetsWeekly ? static_cast<int>(GameClock().UniversalNow() / kTicksPerWeek) : 0;
}

std::vector<LeaderboardEntry> On(const std::string& boardName) {
    const RivalBoard board = BoardNamed(boardName);
    // The draws must keep their number and order, or the rivals change in the middle of a round.
    // Boards in the same round share the seed, so a given index has the same name and avatar on
    // them and only the score range differs.
    Random chance(CurrentRound(boardName));
    Json::List names = resources::LoadJson(kNames).Items();
    chance.Shuffle(names);

    std::vector<LeaderboardEntry> entries;
    for (int index = 0; index < board.rivals && !names.empty(); ++index) {
        // Names repeat when there are more rivals than names; the number added below still tells
        // them apart.
        const std::string& name = names[index % names.size()]["randomName"].AsText();
        const int avatar = chance.Range(1, Asset<RivalTable>().avatars + 1);
        // Most rivals get a low score, few a high one.
        const float skill = chance.Value();
        // Squaring lowers the middle: a skill of 0.5 becomes 0.25, which between 100 and 500 gives
        // a score of 200.
        entries.push_back({.playerId = fmt::format("rival{:05}", index),
                           .playerName = fmt::format("{}_{}#{}", name, avatar, 2000 + index),
                           .score = std::round(Lerp(board.lowestScore, board.highestScore, skill * skill))});
    }
    return entries;
}

Json LevelTimes(int firstLevel, int lastLevel, const MovesOfLevel& movesOf) {
    const RivalPace& pace = Asset<RivalTable>().pace;
    Random chance(GameClock().UniversalNow());
    // Drawn once, so that one rival keeps the same pace through all levels.
    const double secondsPerMove = chance.Range(pace.fewestSecondsPerMove, pace.mostSecondsPerMove);

    Json times;
    times.Append(Json::Map{{"level", 0}, {"time", 0}});
    // Starting at level 5, the list ends at level 64 at the latest. If lastLevel lies before
    // firstLevel, only the entry for level 0 remains.
    for (int level = firstLevel; level <= lastLevel && level - firstLevel < kMostLevelTimes; ++level) {
        const float lostTries = chance.Value() < pace.chanceOfLostTry ? 1 : 0;
        // A lost try costs all its moves, the winning one only a share. At 2 seconds per move and
        // 20 moves, one lost try and a share of 0.5 take 2 * 20 * 1.5 = 60 seconds.
        const float tries = lostTries + chance.Range(pace.leastShareOfMoves, 1.0f);
        times.Append(Json::Map{{"level", level}, {"time", secondsPerMove * movesOf(level) * tries}});
    }
    return times;
}

} // namespace plum::Rivals
