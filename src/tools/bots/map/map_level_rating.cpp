/*
 * Rates a map level by letting a fair `MapBot` play it once per seed, each time on a fresh
 * `BareMapLevel`. Every game adds to the same `LevelRating`, as a win, a loss or a fault.
 * `movesLeft` and `goalsLeft` are sums here, not averages.
 */
#include "map3/board/level/map_data.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/results/level_results.h"
#include "tools/bots/level_ratings.h"
#include "tools/bots/level_watch.h"
#include "tools/bots/map/bare_map_level.h"
#include "tools/bots/map/map_bot.h"

namespace plum {

namespace {

// With 5 of 10 and 1 of 4 still open, the result is (0.5 + 0.25) / 2 = 0.375. Each goal weighs the
// same, whatever its size. Without a countable goal the result is 0.
float ShareOfMapGoalsLeft(const MapGoals& goals) {
    float sum = 0;
    int count = 0;
    for (const MapDataCollectBlock& goal : MapData::Main().collectBlocks) {
        if (goal.count > 0 && goal.GetCollectBlockType() != CollectBlockType::Null) {
            sum += static_cast<float>(goals.Remaining(goal.GetCollectBlockType())) / goal.count;
            ++count;
        }
    }
    return sum / std::max(count, 1);
}

void PlayMapLevelOnce(int level, int seed, LevelRating& rating) {
    // The game's rules and the bot both start from the seed, and the rules must be seeded before
    // the board is created, since opening a level may already draw numbers.
    RulesRandom().Seed(seed);
    const BareMapLevel board{MapData(level)};
    MapBot bot(seed);

    std::vector<std::string> faults;
    // The board is checked before each move, and the first fault ends the game.
    while (faults.empty() && SettleLevel() == LevelOutcome::Waiting) {
        faults = FindBoardFaults();
        if (faults.empty() && !bot.PlayMove()) {
            faults.push_back("the board did not keep a move");
        }
    }

    const GameMain& game = GameMain::Main();
    const LevelOutcome outcome = CurrentOutcome();
    ++rating.games;
    if (!faults.empty()) {
        rating.faults.push_back(fmt::format("game {}: {}", seed, faults.front()));
    } else if (outcome == LevelOutcome::Won) {
        ++rating.wins;
        // The board must still exist here, because the results are read from the running game.
        rating.movesLeft += game.MoveCount();
    } else if (outcome != LevelOutcome::Lost) {
        rating.faults.push_back(fmt::format("game {} froze: {}", seed, DescribeMachine()));
    } else if (game.Results().failReason == GameFailResultReason::ShuffleLimit) {
        rating.faults.push_back(fmt::format("game {} ran out of swaps", seed));
    } else {
        rating.goalsLeft += ShareOfMapGoalsLeft(game.Goals());
    }
}

} // namespace

LevelRating RateMapLevel(int level, int games) {
    if (!MapData::HasLevel(level)) {
        return {.faults = {"the level table lacks it"}};
    }

    const MapData record(level);
    LevelRating rating{.goals = record.GetCollectJsonFormat(), .moves = record.moveCount};
    for (int seed = 1; seed <= games; ++seed) {
        PlayMapLevelOnce(level, seed, rating);
    }
    return rating;
}

} // namespace plum
