// The levels in assets/data/map_levels, played by the bot.

#include "map3/map_test.h"

#include "boards/decoration.h"
#include "map3/play/matching/board_search.h"
#include "tools/bots/level_ratings.h"
#include "tools/bots/map/map_bot.h"

namespace plum {

namespace {

constexpr int kShippedMapLevels = 30;

class ShippedMapLevelTest : public MapTest, public testing::WithParamInterface<int> {
protected:
    ShippedMapLevelTest() {
        shuffles = true;
        BareMapLevel::LoadShippedLevels();
        EXPECT_EQ(MapData::LevelCount(), kShippedMapLevels);
    }

    /// The board and the frame after each of the bot's first moves.
    std::vector<std::string> Replay(bool withDecoration) {
        constexpr int kMoves = 6;
        const int level = GetParam();

        SetShowsDecoration(withDecoration);
        RulesRandom().Seed(level);
        LooksRandom().Seed(withDecoration ? 1 : 2);
        Load(MapData(level));
        EXPECT_TRUE(FindSolutions(Field()).empty()) << BoardText();
        SettleLevel();

        const auto firstFrame = GameClock().Frame();
        std::vector<std::string> boards;
        MapBot bot(level);
        while (bot.MovesMade() < kMoves && CurrentOutcome() == LevelOutcome::Waiting && bot.PlayMove()) {
            boards.push_back(fmt::format("{}\nframe {}", DescribeLevel(), GameClock().Frame() - firstFrame));
        }
        return boards;
    }
};

TEST_P(ShippedMapLevelTest, TheBotWinsTheLevelAtLeastOneTimeInFour) {
    constexpr int kGames = 8;

    SetShowsDecoration(false);
    const LevelRating rating = RateMapLevel(GetParam(), kGames);
    EXPECT_THAT(rating.faults, testing::IsEmpty());
    EXPECT_GE(rating.wins, kGames / 4);
}

TEST_P(ShippedMapLevelTest, TheLevelStartsWithoutAMatchAndPlaysTheSameWithAndWithoutDecoration) {
    const std::vector<std::string> decorated = Replay(true);
    EXPECT_FALSE(decorated.empty());
    EXPECT_EQ(decorated, Replay(false));
}

INSTANTIATE_TEST_SUITE_P(Level, ShippedMapLevelTest, testing::Range(1, kShippedMapLevels + 1),
                         testing::PrintToStringParamName());

} // namespace

} // namespace plum
