#include "map3/map_test.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/goals/milk_road.h"
#include "map3/play/goals/special_goals.h"
#include "map3/play/loop/map_turns.h"

namespace plum {
namespace {

class MapSpecialGoalsTest : public MapTest {
protected:
    /// A road along the bottom row from the left edge to the right, under a roof of rock candy.
    static MapLevelText Road(const std::string& puts, std::string goals) {
        return {.rows = FillerRows(":B2 0,1 1,1 2,1 3,1 4,1 5,1 6,1 7,1 8,1; " + puts),
                .goals = std::move(goals),
                .mode = GoalTarget::Candlewyn,
                .road = "00:80"};
    }

    void BreakRockCandy(BoardPosition cell) {
        Crush(cell, {.includeCrushChip = false});
        StepSeconds(4);
    }
};

TEST_F(MapSpecialGoalsTest, MilkStopsAtRockCandyAndRescuesTheFriendsItReaches) {
    Start(Road("O5 2,0 7,0; :B1 4,0", "O5:2"));
    EXPECT_TRUE(Level().AcceptsSwap()) << "a road without moving groups starts too";
    EXPECT_TRUE(Cell({3, 0})->IsFilledSweet);
    EXPECT_FALSE(Cell({5, 0})->IsFilledSweet);
    EXPECT_FALSE(Cell({0, 2})->IsFilledSweet);
    EXPECT_EQ(Goals(), "O5:1");

    BreakRockCandy({4, 0});
    EXPECT_EQ(Settle(), LevelOutcome::Won);
}

TEST_F(MapSpecialGoalsTest, AConnectedRoadLeadsToTheNextBoardOnlyWhenNoFriendIsLeft) {
    MapData record = Road("O5 4,2; :B1 3,2 5,2 3,3 4,3 5,3 4,1", "N2:9").Record();
    record.listBoardData.push_back(Road("N2 4,4", "").Record().listBoardData.at(0));
    Start(std::move(record));
    StepSeconds(4);
    EXPECT_TRUE(Level().Road().isConnectedOnlyCandlewyn);
    EXPECT_EQ(Field().CurrentMapIndex, 0);

    BreakRockCandy({4, 1});
    ASSERT_TRUE(StepUntil([] { return Field().CurrentMapIndex == 1 && Level().AcceptsSwap(); }));
    EXPECT_EQ(Settle(), LevelOutcome::Waiting);
    EXPECT_EQ(ItemAt({4, 4}), "N2");
    EXPECT_TRUE(StepUntil([] { return Cell({8, 0})->IsFilledSweet; }));
}

TEST_F(MapSpecialGoalsTest, ARoadThatConnectsOnTheLastBoardLetsPlayGoOn) {
    Load(Road("", "N2:9").Record());
    Field().boardData->gateExitX = 8;
    Field().boardData->gateExitY = 0;

    ASSERT_TRUE(StepUntil([] { return Level().Road().isConnectedCandlewyn; }));
    StepSeconds(5);
    for (int frame = 0; frame < 30; ++frame) {
        Step();
        ASSERT_TRUE(Level().AcceptsSwap());
    }
    EXPECT_EQ(Field().CurrentMapIndex, 1);
}

TEST_F(MapSpecialGoalsTest, ATrappedFigureIsFreedOnceWhenTheLastOfItsCellsIsUncovered) {
    StartOnFiller(":RB12:B1 4,4; :O1 4,3; :RB21:B1 0,0", {.goals = "RB:2"});

    BreakRockCandy({4, 4});
    EXPECT_EQ(Goals(), "RB:2");
    Crush({4, 3});
    StepSeconds(4);
    EXPECT_EQ(Goals(), "RB:1");

    Level().Specials().CheckAllRescueGingerMen();
    StepSeconds(4);
    EXPECT_EQ(Goals(), "RB:1");
}

TEST_F(MapSpecialGoalsTest, ADiggingBoardScrollsAfterATurnUntilTheEarthIsThreeLinesHigh) {
    const std::string line = "O8.H1 0,{0} 1,{0} 2,{0} 3,{0} 4,{0} 5,{0} 6,{0} 7,{0} 8,{0}; ";
    std::string earth;
    for (int y = 0; y < kGridSize; ++y) {
        earth += fmt::format(fmt::runtime(line), y);
    }

    MapData record = MapLevelText{.rows = FillerRows("O8.H3 4,1"), .mode = GoalTarget::Digging}.Record();
    record.listBoardData.push_back(MapLevelText{.rows = FillerRows(earth)}.Record().listBoardData.at(0));
    Start(std::move(record));
    EXPECT_EQ(ItemAt({4, 1}), "O8.H3");

    Level().Turns().TurnEndAfterUsingBooster();
    Settle();
    EXPECT_EQ(ItemAt({4, 3}), "O8.H3") << BoardText();
    EXPECT_EQ(CountOf("O8.H1"), 18);
}

} // namespace
} // namespace plum
