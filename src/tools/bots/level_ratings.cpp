/*
 * Rates levels by letting bots play them and prints the results. `RateLevel` first checks the
 * stage data and, only if that has no faults, plays each seed twice: with a fair bot, whose result
 * `PlayOnce` adds to the rating, and with a careless one for comparison. `PrintLevelRatings` does
 * this for ordinary and map levels and tells whether all of them were free of faults.
 */
#include "tools/bots/level_ratings.h"

#include "boards/decoration.h"
#include "map3/board/level/map_data.h"
#include "match3/engine/mission_manager.h"
#include "match3/stage/notation/level_text.h"
#include "match3/stage/stage_checker.h"
#include "match3/stage/stage_data.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/bots/bare_level.h"
#include "tools/bots/bot.h"
#include "tools/bots/map/bare_map_level.h"

#include <numeric>

namespace plum {

namespace {

float ShareOfGoalsLeft(const MissionManager& missions) {
    float sum = 0;
    for (size_t index = 0; index < missions.List_MsInfo_PC.size(); ++index) {
        // Both lists share their order. The lower bound of 1 avoids dividing by zero for a goal
        // that starts at 0. With 5 of 20 and 0 of 10 left, the result is (0.25 + 0) / 2 = 0.125.
        const int atStart = std::max(missions.CSD->missionInfo[index].count, 1);
        sum += static_cast<float>(missions.List_MsInfo_PC[index].count) / atStart;
    }
    return sum / missions.List_MsInfo_PC.size();
}

void PlayOnce(int level, int seed, LevelRating& rating) {
    // The seed fixes both the rules and the bot, so a fault can be replayed from the game number
    // in its message.
    RulesRandom().Seed(seed);
    const BareLevel board(level);
    Bot bot(seed);
    const LevelOutcome outcome = bot.PlayOut();

    const MissionManager& missions = *MissionManager::Instance();
    ++rating.games;
    // Faults come first: a game that stopped at one counts as played, but neither as a win nor
    // towards the goals left.
    if (!bot.Faults().empty()) {
        for (const std::string& fault : bot.Faults()) {
            rating.faults.push_back(fmt::format("game {} after move {}: {}", seed, bot.MovesMade(), fault));
        }
    } else if (outcome == LevelOutcome::Won) {
        ++rating.wins;
        rating.movesLeft += missions.CSD->LimitMove();
    } else if (outcome != LevelOutcome::Lost) {
        // Neither won nor lost means that the bot gave up on a level that had not ended.
        rating.faults.push_back(fmt::format("game {} froze: {}", seed, DescribeMachine()));
    } else if (missions.m_FailType == FailType::ShufflingOver) {
        rating.faults.push_back(fmt::format("game {} ran out of swaps", seed));
    } else {
        rating.goalsLeft += ShareOfGoalsLeft(missions);
    }
}

bool CarelessBotWins(int level, int seed) {
    RulesRandom().Seed(seed);
    const BareLevel board(level);
    return Bot(seed, Bot::Style::Careless).PlayOut() == LevelOutcome::Won;
}

std::vector<int> LevelsUpTo(int last) {
    std::vector<int> levels(last);
    // Levels count from 1, so 3 gives 1, 2, 3, and 0 gives an empty list.
    std::iota(levels.begin(), levels.end(), 1);
    return levels;
}

void Print(std::string_view label, int level, const LevelRating& rating) {
    if (rating.games > 0) {
        // The lower bounds of 1 below keep the averages defined when no game was won or none was
        // lost. Win rates are cut to whole numbers: 2 of 3 prints as 66 %.
        const int losses = rating.games - rating.wins;
        fmt::print(
            "{} {:3}: {} games, {:3} % won, {:4.1f} of {:2} moves left, lost with {:3.0f} % to go  ({})",
            label, level, rating.games, 100 * rating.wins / rating.games,
            static_cast<float>(rating.movesLeft) / std::max(rating.wins, 1), rating.moves,
            100 * rating.goalsLeft / std::max(losses, 1), rating.goals);
        if (rating.carelessWins) {
            fmt::print("  careless {} %", 100 * *rating.carelessWins / rating.games);
        }
        fmt::print("\n");
    }
    for (const std::string& fault : rating.faults) {
        fmt::print("{} {:3}: FAULT: {}\n", label, level, fault);
    }
    // Shows each level's result before the next one is played.
    std::fflush(stdout);
}

} // namespace

LevelRating RateLevel(int level, int games) {
    const std::optional<Stage> stage = DataManager::LoadStage(level);
    if (!stage) {
        // No games are recorded, so `Print` shows just the fault.
        return {.faults = {"it has no record that can be read"}};
    }

    // A negative reduction adds moves: a limit of 20 with -5 gives 25.
    LevelRating rating{.faults = CheckStage(*stage, level),
                       .goals = FormatGoals(DataManager::LoadLevelStage(level).missionInfo),
                       .moves = stage->limit_Move - MoveReductionOf(level)};
    const bool isPlayable = rating.faults.empty();
    // Must outlive the games below, as it stands in for the level's display that charges the
    // thunder gauge.
    const BareGauge gauge;
    for (int seed = 1; isPlayable && seed <= games; ++seed) {
        PlayOnce(level, seed, rating);
        // The value stays empty if no game is played, and `Print` then leaves the careless rate
        // out.
        rating.carelessWins = rating.carelessWins.value_or(0) + CarelessBotWins(level, seed);
    }
    return rating;
}

bool PrintLevelRatings(int games, std::vector<int> levels) {
    const ScratchGame game;
    SetShowsDecoration(false);
    BareMapLevel::LoadShippedLevels();

    bool isSound = true;
    const auto report = [&](std::string_view label, int level, const LevelRating& rating) {
        Print(label, level, rating);
        // A fault makes the final result false, but the remaining levels are still rated.
        isSound &= rating.faults.empty();
    };

    for (const int level : levels.empty() ? LevelsUpTo(DataManager::CountStages()) : levels) {
        report("level", level, RateLevel(level, games));
    }
    for (const int level : levels.empty() ? LevelsUpTo(MapData::LevelCount()) : levels) {
        // Requested numbers apply to both kinds of level. One without a map is skipped here, while
        // a missing ordinary level is reported as a fault.
        if (levels.empty() || MapData::HasLevel(level)) {
            report("map", level, RateMapLevel(level, games));
        }
    }
    return isSound;
}

} // namespace plum
