#include "core/events.h"
#include "map3/board/chips/simple_chip.h"
#include "map3/still_board_test.h"

namespace plum {

namespace {

using ChipTest = StillBoardTest;

TEST_F(ChipTest, AChipFallsThroughEmptyCellsInOneGoAndKeepsTheBoardBusyUntilItLands) {
    Start({.rows = "N1\nN2\nN3\nN4\nN5\nN6\nN1\nN2\nN3"});
    const Chip* top = ChipAt({0, 8});
    for (int y = 0; y < 8; ++y) {
        ChipAt({0, y})->HideChip();
    }

    Step(3);
    int frames = 3;
    for (float height = top->Owner()->WorldPosition().y; top->move; ++frames) {
        EXPECT_EQ(Level().gravity.Count(), 1);
        Step();
        EXPECT_LT(top->Owner()->WorldPosition().y, std::exchange(height, top->Owner()->WorldPosition().y));
    }

    // Eight cells are 544 units: half a second of speeding up, and 0.3 s at full speed.
    EXPECT_NEAR(frames, 48, 2);
    EXPECT_EQ(ChipAt({0, 0}), top);
    EXPECT_EQ(top->Owner()->scale, Chip::baseScale);
    EXPECT_TRUE(Level().CanIWait());
}

TEST_F(ChipTest, AChipThatReturnsToThePoolHalfWayLeavesItsCellAndTheCounters) {
    StartStill("");
    Chip* falling = Field().spawner.AddPowerup(1, 1, Powerup::SimpleBomb);
    Chip* bursting = ChipAt({2, 2});
    bursting->DestroyChip();
    ASSERT_FALSE(Level().CanIWait());

    falling->ReturnToPool();
    bursting->ReturnToPool();

    EXPECT_TRUE(Level().CanIWait());
    EXPECT_EQ(CountOf("E"), 2);
    Settle();
}

TEST_F(ChipTest, TheCrushActionAndTheRainbowEventComeWithTheReturnToThePoolButNotWithTheEndOfTheBoard) {
    std::vector<ChipType> events;
    GlobalEventObserver::Instance().TriggerSpecialBombEvent.Add(
        nullptr, [&](ChipType type) { events.push_back(type); });
    StartStill("N0W 0,0 8,8");
    int actions = 0;
    ChipAt({0, 0})->CrushAction = ChipAt({8, 8})->CrushAction = [&] { ++actions; };

    ChipAt({0, 0})->HideChip();
    StartStill("");

    EXPECT_EQ(actions, 1);
    EXPECT_THAT(events, testing::ElementsAre(ChipType::RainbowBomb));
}

TEST_F(ChipTest, ANewSpecialChipIsInvulnerableOnlyWhileTheBoardIsBusy) {
    StartStill("E 4,4");
    const Chip* bomb = Field().spawner.GetNewColorHBomb(4, 4, 1, true);
    Step(3);
    Field().SlotCrush(4, 4, {});
    EXPECT_FALSE(bomb->destroying);

    ASSERT_TRUE(StepUntil([] { return Level().CanIMatch(); }, 0.3f));
    Step();
    EXPECT_FALSE(bomb->isMuteki);
}

TEST_F(ChipTest, ABlockTakesTheHitForItsChipUnlessThatIsIgnored) {
    StartStill("N2:O1 2,2 6,6");
    Level().EventCounter();
    ChipAt({2, 2})->DestroyChip();
    ChipAt({6, 6})->DestroyChip(-1, Side::Null, true);
    Settle();

    EXPECT_EQ(ItemAt({2, 2}), "N2");
    EXPECT_EQ(ItemAt({6, 6}), "O1");
}

TEST_F(ChipTest, ALineBombThatIsHitAlongItsOwnLineFiresAcrossIt) {
    StartStill("N2H 1,4 6,4");
    Crush({1, 4});

    EXPECT_EQ(CountOf("E"), 17);
    EXPECT_EQ(ItemAt({6, 8}), "E");
}

TEST_F(ChipTest, ABlastCarriesJellyOutwardsFromTheFirstJelliedCellOfEachRay) {
    StartStill("N2B 4,6; N2H 4,1; :J 5,6 4,5 3,7 2,1", {.goals = "J:40", .mode = GoalTarget::Jelly});
    Crush({4, 6});
    Crush({4, 1});

    EXPECT_EQ(MapOf("J"), Rows(R"(.........
                                  ...#.....
                                  .....##..
                                  ....#....
                                  ....#....
                                  .........
                                  .........
                                  ###......
                                  .........)"));
}

TEST_F(ChipTest, ABombOnJellyPaintsAllItsCells) {
    StartStill("N2B:J 4,4", {.goals = "J:40", .mode = GoalTarget::Jelly});
    Crush({4, 4});

    EXPECT_EQ(MapOf("J"), MapOf("E"));
    EXPECT_EQ(Goals(), "J:28");
}

TEST_F(ChipTest, GoalPiecesSurviveEveryCrushAndLeaveAtTheExit) {
    struct Case {
        std::string piece;
        GoalTarget mode;
    };

    for (const auto& [piece, mode] :
         {Case{"N0D", GoalTarget::BringDown}, Case{"N0O", GoalTarget::CollectCracker}}) {
        Start({.rows = piece + "\nN1:BDE", .goals = piece + ":2", .mode = mode});
        Crush({0, 1});
        EXPECT_EQ(ItemAt({0, 1}), piece);

        Crush({0, 0});
        EXPECT_EQ(CountOf(piece), 0);
        EXPECT_EQ(Goals(), piece + ":1");
    }
}

TEST_F(ChipTest, AChameleonChangesColourAfterEveryMoveAndIsReusedAsAPlainChip) {
    StartStill("N0R 4,4", {.colors = "1,1,0,0,0,0"});
    auto* first = static_cast<SimpleChip*>(ChipAt({4, 4}));
    const int color = first->id;

    PassTurn();

    EXPECT_EQ(ItemAt({4, 4}), fmt::format("N{}R", 2 - color));
    EXPECT_EQ(first->subType, SimpleChipSubType::None);
}

TEST_F(ChipTest, APlusMoveChipGivesFiveMovesOnce) {
    StartStill("", {.moves = 10});
    Field().spawner.AddPowerup(4, 4, Powerup::Plus5Move);
    Settle();

    Field().SlotCrush(4, 4, {});
    Crush({4, 4});

    EXPECT_EQ(Moves(), 15);
}

TEST_F(ChipTest, ATapEndsAHintAndPutsTheHintedChipStraight) {
    StartStill("");
    Chip* hinted = ChipAt({2, 2});
    hinted->LookAtMe(Level().eventCount);
    StepSeconds(0.4f);
    ASSERT_NE(hinted->Owner()->rotation, 0);

    Level().shuffleOrder = Level().eventCount;
    ChipAt({6, 6})->OnClick();
    Step(2);

    EXPECT_EQ(hinted->Owner()->rotation, 0);
    EXPECT_EQ(hinted->Owner()->scale, Chip::baseScale);
    EXPECT_EQ(Level().shuffleOrder, Level().eventCount);
}

} // namespace

} // namespace plum
