#include "map3/board/cells/slot_gravity.h"
#include "map3/board/cells/slot_teleport.h"
#include "map3/board/chips/chip.h"
#include "map3/map_test.h"
#include "map3/play/goals/map_goals.h"

#include <set>

namespace plum {

namespace {

class MapCellTest : public MapTest {
protected:
    /// What a cell sees before the level has resolved anything.
    std::optional<Solution> Analyse(std::string_view puts, BoardPosition cell, std::string goals = "N0P:1") {
        Load(MapLevelText{.rows = FillerRows(puts), .goals = std::move(goals)}.Record());
        Level().gravity.Reset();
        return Cell(cell)->slotForChip->MatchAnaliz(true);
    }

    /// The items that the generator at 0,0 makes, when each is taken away again.
    std::vector<std::string> TakeFromGenerator(int count) {
        std::vector<std::string> items;
        while (std::ssize(items) < count && StepUntil([] { return ChipAt({0, 0}) != nullptr; }, 1)) {
            items.push_back(ItemAt({0, 0}));
            ChipAt({0, 0})->HideChip(false);
        }
        return items;
    }
};

TEST_F(MapCellTest, TheAnalysisCountsBothLinesThroughACell) {
    const auto cross = Analyse("N2 2,4 3,4 4,4 5,4 6,4 4,5 4,3 4,2; :B1 2,4; :RB12 4,3", {4, 4}, "RB:1");
    ASSERT_TRUE(cross);
    EXPECT_EQ(cross->count, 8);
    EXPECT_EQ(cross->potential, 8);
    EXPECT_THAT((std::array{cross->negH, cross->posH, cross->negV, cross->posV}),
                testing::ElementsAre(2, 2, 2, 1));
    EXPECT_THAT((std::array{cross->itemBlock51Count, cross->itemBlock41Count, cross->itemBlock33Count}),
                testing::Each(1));
    EXPECT_THAT((std::array{cross->aiBackStoneCount, cross->aiBackStoneNullCount,
                            cross->aiBackStoneIncludeRescueGingerManCount}),
                testing::ElementsAre(1, 8, 2));

    const auto three = Analyse("N2 4,4 5,4 6,4 4,5; :WV 4,4", {4, 4});
    ASSERT_TRUE(three) << "a wall stops no line";
    EXPECT_TRUE(three->h && !three->v);
    EXPECT_EQ(three->count, 3);
    EXPECT_EQ(three->posV, 1);

    EXPECT_FALSE(Analyse("N2 3,4 4,4 6,4; E 5,4", {4, 4}));
    EXPECT_FALSE(Analyse("N2 4,4 5,4 4,5 5,5", {4, 4}));
}

TEST_F(MapCellTest, AnInvulnerableChipStartsNoLineButCountsInOne) {
    ASSERT_TRUE(Analyse("N2 3,4 4,4 5,4", {4, 4}));
    ChipAt({4, 4})->SetMutekiTime(1);
    EXPECT_FALSE(Cell({4, 4})->slotForChip->MatchAnaliz());
    EXPECT_TRUE(Cell({3, 4})->slotForChip->MatchAnaliz());

    Cell({4, 4})->canBeCrush = false;
    EXPECT_FALSE(Cell({3, 4})->slotForChip->MatchAnaliz());
}

TEST_F(MapCellTest, ChipsFallSlideAndStopByTheDirectionsAndLocksOfTheirCells) {
    const std::pair<const char*, const char*> cases[] = {
        {"N1\nN3\nE\nE", "E\nE\nN1\nN3"},
        {"N1\n0\nE", "N1\n0\nE"},
        {"N1:DR E:DR E:DR", "E E N1"},
        {"E:DL E:DL E:DU\n0 0 N1:DU", "E E N1\n0 0 E"},
        {"N1 0\nN3 E", "E 0\nN3 N1"},
        {"N1:DDL 0\nN3 E", "N1 0\nN3 E"},
        // A straight fall comes before a slide.
        {"0 N4\n0 E\nN1 E\nN3 E", "0 E\n0 E\nN1 E\nN3 N4"},
        {"N1\nE:WH", "N1\nE"},
        {"N1 0\nN3 E:TN2", "N1 0\nN3 E"},
        {"N1\nE:TN2\nE", "E\nE\nN1"},
    };

    for (const auto& [before, after] : cases) {
        Start({.rows = before});
        const std::string expected = Rows(after);
        std::string chips;
        for (int y = static_cast<int>(std::ranges::count(expected, '\n')) - 1; y >= 0; --y) {
            for (int x = 0; x <= std::ranges::count(expected.substr(0, expected.find('\n')), ' '); ++x) {
                const std::string item = ItemAt({x, y});
                chips += item.substr(0, item.find(':')) + " ";
            }
            chips += "\n";
        }
        EXPECT_EQ(Rows(chips), expected) << before;
    }
}

TEST_F(MapCellTest, AChipWithTwoFreeDiagonalsTakesEither) {
    std::set<std::string> ends;
    for (int round = 0; round < 12; ++round) {
        Start({.rows = "0 N1 0\nE N3 E"});
        ends.insert(ItemAt({0, 0}) + ItemAt({2, 0}));
    }
    EXPECT_THAT(ends, testing::ElementsAre("EN1", "N1E"));
}

TEST_F(MapCellTest, AWallCutsTheStraightLinkAndTwoOfTheFourDiagonals) {
    StartOnFiller(":WH 2,2; :WV 6,6");
    const auto openSides = [](BoardPosition cell) {
        return std::ranges::count_if(Utils::allSides, [cell](Side side) { return Cell(cell)->Near(side); });
    };

    for (int pass = 0; pass < 2; ++pass) {
        for (const Side side : {Side::Top, Side::TopLeft, Side::TopRight}) {
            EXPECT_FALSE(Cell({2, 2})->Near(side));
        }
        for (const Side side : {Side::Left, Side::TopLeft, Side::BottomLeft}) {
            EXPECT_FALSE(Cell({7, 6})->Near(side));
        }
        EXPECT_EQ(openSides({2, 3}), 7);
        EXPECT_EQ(openSides({6, 6}), 7);
        Field().RefreshNearSlots();
    }
}

TEST_F(MapCellTest, ANewGravityPauseReplacesTheRunningOne) {
    Start({.rows = "N1\nN3"});
    Slot* low = Cell({0, 0});

    low->PauseGravity(2);
    ChipAt({0, 0})->HideChip(false);
    StepSeconds(1);
    low->PauseGravity(0);
    StepSeconds(3);
    EXPECT_EQ(ItemAt({0, 0}), "E");

    low->PauseGravity(2);
    low->ResumeGravity();
    low->PauseGravity(5);
    Cell({0, 1})->PauseGravity(0);
    StepSeconds(4.9f);
    EXPECT_EQ(ItemAt({0, 0}), "E");
    StepSeconds(0.2f);
    EXPECT_EQ(ItemAt({0, 0}), "N1") << "its own pause does not hold a chip back";
}

TEST_F(MapCellTest, AGeneratorFollowsItsListAndThenDrawsAtRandom) {
    Start({.rows = "E:G", .colors = "0,0,0,0,0,1", .drops = "00=N3:0:N1H:N0L:N0W:N2:N4"});

    // Nothing makes a candy, so that entry is skipped.
    EXPECT_THAT(TakeFromGenerator(8), testing::ElementsAre("N3", "N6", "N1H", "N0W", "N2", "N4", "N6", "N6"));
}

TEST_F(MapCellTest, ASpecialGeneratorDrawsByWeightAndMakesOnlyPlainChipsAfterTheResult) {
    Start({.rows = "E:GS", .colors = "0,0,0,0,0,1", .drops = "GS|00=N2-6:N4B-2:N0R-1"});

    const std::vector<std::string> items = TakeFromGenerator(180);
    EXPECT_THAT(items, testing::Each(testing::AnyOf("N2", "N4B", "N6")));
    EXPECT_NEAR(std::ranges::count(items, "N2"), 120, 22);
    EXPECT_NEAR(std::ranges::count(items, "N4B"), 40, 18);

    Level().isGameResult = true;
    EXPECT_THAT(TakeFromGenerator(10), testing::Each("N6"));
}

TEST_F(MapCellTest, AColumnRefillsWithoutGapsBetweenItsChips) {
    Start({.rows = "N1:G\nN3\nN4\nN5\nN1", .drops = "04=N1:N3:N4:N5:N6"});
    for (Chip* chip : Field().AllChips()) {
        chip->HideChip(false);
    }

    ASSERT_TRUE(StepUntil([] { return Field().AllChips().size() == 4; }));
    const std::vector<Chip*> train = Field().AllChips();
    for (size_t index = 1; index < train.size(); ++index) {
        const float gap =
            train[index]->Owner()->WorldPosition().y - train[index - 1]->Owner()->WorldPosition().y;
        EXPECT_NEAR(gap / BoardManager::kRestScale, BoardManager::slotoffset, 18);
    }
}

TEST_F(MapCellTest, AChipFallsInAlsoAboveASpecialChipThatIsBeingMade) {
    StartOnFiller("N2 4,8 4,6 4,5 5,7; :G 4,8");
    Drag({5, 7}, {4, 7});
    ASSERT_TRUE(StepUntil([] { return CountOf("N2H") == 1 && ChipAt({4, 8}); }));
    EXPECT_EQ(ChipAt({4, 8})->Owner()->position.y, BoardManager::slotoffset);
}

TEST_F(MapCellTest, EntriesKeepTheWantedNumberOfBringDownPiecesOnTheBoardUntilAllAreMade) {
    Start({.rows = "E:G:BDS\nE\nN0D\nO2.1\nE:BDE",
           .goals = "N0D:3,N0P:1",
           .mode = GoalTarget::BringDown,
           .modeOptions = "KeepShow:2"});
    EXPECT_EQ(CountOf("N0D"), 2);
    EXPECT_EQ(Field().boardData->chips(0, 2), 2);

    Crush({0, 1});
    EXPECT_EQ(Level().Goals().createdBringDownCount, 3);
    EXPECT_EQ(Level().Goals().Remaining(CollectBlockType::BringDown), 1);
    EXPECT_EQ(CountOf("N0D"), 1);
}

TEST_F(MapCellTest, ATeleportSendsChipsOnWhileItsExitIsFree) {
    EXPECT_EQ(SlotTeleport::ConvertIDtoPosition(12), BoardPosition(11, 0));

    MapData level = MapLevelText{.rows = "N4 0 0 0 0\nN3 0 E 0 0\nN1 0 E 0 N5"}.Record();
    level.CurrentMapBoardData()->teleport(0, 0) = 15;
    level.CurrentMapBoardData()->teleport(4, 0) = 12;
    Start(std::move(level));

    EXPECT_THAT((std::array{ItemAt({2, 0}), ItemAt({2, 1}), ItemAt({0, 0}), ItemAt({4, 0})}),
                testing::ElementsAre("N1", "N3", "N4", "N5"));
    EXPECT_EQ(ChipAt({2, 1})->Owner()->scale, Chip::baseScale);
}

TEST_F(MapCellTest, DiagonalSlidingIsOffOnlyWhenTeleportsFeedEveryColumn) {
    StartOnFiller("");
    for (int x = 0; x < kGridSize; ++x) {
        EXPECT_TRUE(Cell({0, 0})->GetShadow());
        Cell({x, 5})->teleportTarget = true;
        SlotGravity::Reshading();
    }
    EXPECT_FALSE(Cell({0, 0})->GetShadow());

    Cell({3, 2})->PauseGravity(0);
    SlotGravity::Reshading();
    EXPECT_TRUE(Cell({8, 8})->GetShadow());
}

TEST_F(MapCellTest, MilkFlowsInFromStraightNeighboursBeforeDiagonalOnes) {
    StartOnFiller("");
    const auto flowsOfFilling = [this](BoardPosition cell) {
        Cell(cell)->FillMilk();
        const int flows = Level().fillingMilkEffectCount.Count();
        StepSeconds(0.15f);
        EXPECT_TRUE(Cell(cell)->IsEnableContinuousDiagonalFill() && !Cell(cell)->IsFilledSweet);
        StepSeconds(1);
        EXPECT_TRUE(Cell(cell)->IsFilledSweet && Level().CanMoveBoard());
        return flows;
    };

    EXPECT_EQ(flowsOfFilling({0, 0}), 0);
    EXPECT_EQ(flowsOfFilling({1, 1}), 0) << "no milk has begun beside the corner";
    EXPECT_EQ(flowsOfFilling({1, 0}), 2);
    Cell({2, 1})->isFillSweet = true;
    EXPECT_EQ(flowsOfFilling({2, 2}), 1);
}

TEST_F(MapCellTest, SwapsWaitForTheFirstJellyButNotOnALevelWithoutAny) {
    Load(MapLevelText{.rows = FillerRows(":J 4,4"), .goals = "J:9", .mode = GoalTarget::Jelly}.Record());
    ASSERT_TRUE(StepUntil([] { return Cell({4, 4})->IsPaintedJelly; }));
    StepSeconds(1.9f);
    EXPECT_FALSE(Level().AcceptsSwap());
    Settle();
    EXPECT_TRUE(Level().AcceptsSwap());
    EXPECT_TRUE(Cell({4, 4})->Owner()->Find("JellyLayer")->IsActive());

    StartOnFiller(":J:RAIL54 4,4; :RAIL44 5,4; :B1 0,0", {.goals = "J:9", .mode = GoalTarget::Jelly});
    EXPECT_TRUE(Level().AcceptsSwap());
    for (const BoardPosition cell : {BoardPosition(4, 4), {0, 0}, {0, 0}}) {
        Crush(cell, {.includeCrushChip = false, .doPaintJelly = true});
    }
    EXPECT_EQ(Goals(), "J:8") << "a rail takes no jelly, and a cell counts once";
    EXPECT_TRUE(Cell({0, 0})->IsExistRockCandy());
}

} // namespace

} // namespace plum
