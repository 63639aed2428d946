// The levels in assets/data/map_levels, played by the bot.

#include "map3/map_test.h"

#include "boards/decoration.h"
#include "map3/play/matching/board_search.h"
#include "tools/bots/level_ratings.h"
#include "tools/bots/map/map_bot.h"

#include <set>

namespace plum {

namespace {

class ShippedMapLevelsTest : public MapTest {
protected:
    ShippedMapLevelsTest() {
        shuffles = true;
        BareMapLevel::LoadShippedLevels();
    }

    /// The board and the frame after each of the bot's first moves.
    std::vector<std::string> Replay(int level, bool withDecoration) {
        constexpr int kMoves = 6;

        SetShowsDecoration(withDecoration);
        RulesRandom().Seed(level);
        LooksRandom().Seed(withDecoration ? 1 : 2);
        Load(MapData(level));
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

TEST_F(ShippedMapLevelsTest, TheBotWinsEachAtLeastOneTimeInFour) {
    constexpr int kGames = 8;

    SetShowsDecoration(false);
    ASSERT_GE(MapData::LevelCount(), 30);
    for (int level = 1; level <= MapData::LevelCount(); ++level) {
        const LevelRating rating = RateMapLevel(level, kGames);
        EXPECT_THAT(rating.faults, testing::IsEmpty()) << "level " << level;
        EXPECT_GE(rating.wins, kGames / 4) << "level " << level;
    }
}

TEST_F(ShippedMapLevelsTest, EachPlaysTheSameWithAndWithoutDecoration) {
    for (int level = 1; level <= MapData::LevelCount(); ++level) {
        const std::vector<std::string> decorated = Replay(level, true);
        EXPECT_FALSE(decorated.empty()) << "level " << level;
        EXPECT_EQ(decorated, Replay(level, false)) << "level " << level;
    }
}

TEST_F(ShippedMapLevelsTest, NoneStartsWithAMatch) {
    for (int level = 1; level <= MapData::LevelCount(); ++level) {
        Load(MapData(level));
        EXPECT_TRUE(FindSolutions(Field()).empty()) << "level " << level << "\n" << BoardText();
    }
}

} // namespace

} // namespace plum
