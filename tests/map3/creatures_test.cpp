#include "map3/board/blocks/candy_factory.h"
#include "map3/board/blocks/creature.h"
#include "map3/still_board_test.h"

namespace plum {

namespace {

using CreatureTest = StillBoardTest;

TEST_F(CreatureTest, ACrowTradesPlacesWithAChipEvenBehindAWallAndStaysWhenThereIsNone) {
    Start({.rows = "O4:WV N2 0 O4 O2.1"});
    PassTurn();

    EXPECT_EQ(BoardText(), Rows("N2 O4 0 O4 O2.1"));
}

TEST_F(CreatureTest, OfTwoCrowsBesideOneChipOnlyTheFirstMoves) {
    Start({.rows = "O4 N2 O7"});
    PassTurn();

    EXPECT_EQ(BoardText(), Rows("N2 O4 O7"));
}

TEST_F(CreatureTest, AMagicalCrowRemovesASpecialChipUnfiredInPlaceOfItsMove) {
    Start({.rows = "N1 O7 N2H N3"});
    PassTurn();

    EXPECT_EQ(BoardText(), Rows("N1 O7 E N3"));
}

TEST_F(CreatureTest, AMagicalCrowSparesGoalPieces) {
    for (const auto& [item, piece] : {std::pair{"N0D", "N0D"}, {"N0O", "N0O"}, {"O13.2:1", "N2#1"}}) {
        Start({.rows = fmt::format("O7 {}", item)});
        PassTurn();
        EXPECT_EQ(BoardText(), Rows(fmt::format("{} O7", piece)));
    }
}

TEST_F(CreatureTest, AJamBottleThrowsAfterHitsInThreeEventsAndSparesWhatItMustNotChange) {
    Start({.rows = "O3.2 0 N1 0 N3 0 N4:SAFE N5:O1 N6B"});
    Level().EventCounter();
    Field().SlotCrush(0, 0, {});
    Field().SlotCrush(0, 0, {});
    Crush({0, 0});
    PassTurn();
    EXPECT_EQ(CountOf("N2"), 0);

    Crush({0, 0});
    PassTurn();
    EXPECT_EQ(BoardText(), Rows("O3.2 0 N2 0 N2 0 N4 N5:O1 N6B"));
    EXPECT_EQ(BlockAt<CandyFactory>({0, 0})->needCreateCandyCount, 3);
}

TEST_F(CreatureTest, JamBottlesThatABoosterHitsThrowSixDropsOneBottleAfterTheOther) {
    Start({.rows = R"(N1 0 N1 0 N1 0 N1 0 N1
                      0  0 0  0 0  0 0  0 0
                      N1 0 N1 0 N1 0 N1 0 N1
                      0  0 0  0 0  0 0  0 0
                      N1 0 N1 0 N1 0 N1 0 N1
                      O3.2 O3.2)"});
    BlockAt<CandyFactory>({0, 0})->CrushByBooster(BoosterType::Hammer);
    BlockAt<CandyFactory>({1, 0})->CrushByBooster(BoosterType::Bomb);
    Level().Turns().TurnEndAfterUsingBooster();

    int mostAtOnce = 0;
    for (int frame = 0; frame < 6 * kTicksPerSecond; ++frame) {
        Step();
        mostAtOnce = std::max(mostAtOnce, Level().SpewingCandyFactoryCount.Count());
    }
    EXPECT_EQ(mostAtOnce, 1);
    EXPECT_EQ(CountOf("N2"), 12);
}

TEST_F(CreatureTest, AJamDropSparesAGoalPieceThatHasMovedIntoItsCell) {
    Start({.rows = "0 N0D\nO3.2 N1"});
    BlockAt<CandyFactory>({0, 0})->CrushByBooster(BoosterType::Bomb);
    Level().Turns().TurnEndAfterUsingBooster();
    ASSERT_TRUE(StepUntil([] { return !Level().CanISpewCandyFactory(); }));
    StepSeconds(0.2f);

    Crush({1, 0});

    EXPECT_EQ(ItemAt({1, 0}), "N0D");
}

TEST_F(CreatureTest, ASlimeGrowsThroughItsChildrenOnceATurnUntilNoChipIsInReach) {
    Start({.rows = "O9 N1 N2 N3 E N4"});
    EXPECT_EQ(BoardText(), Rows("O9 N1:SLIME N2 N3 E N4"));

    for (int turn = 0; turn < 4; ++turn) {
        PassTurn();
    }
    EXPECT_EQ(BoardText(), Rows("O9 N1:SLIME N2:SLIME N3:SLIME E N4"));
}

TEST_F(CreatureTest, AHitOnASlimeOrOnItsChildCostsItOneBreeding) {
    for (const auto& [hit, childrenLeft] : {std::pair{0, 1}, std::pair{1, 0}}) {
        Start({.rows = "O9 N1 N2 N3"});
        Crush({hit, 0});
        PassTurn();
        EXPECT_EQ(CountOf("SLIME"), childrenLeft);

        PassTurn();
        EXPECT_EQ(CountOf("SLIME"), childrenLeft + 1);
    }
}

TEST_F(CreatureTest, SlimeThatARailCarriesOnHoldsItsChipInTheNewCellAndNotInTheOld) {
    Start({.rows = R"(O9 N1:RAIL2101 N2:RAIL1101
                      0  N3          N4)"});
    Crush({0, 1});
    PassTurn();
    Crush({1, 0});
    Crush({2, 0});

    EXPECT_EQ(BoardText(), Rows(R"(O9 E  N1:SLIME
                                   0  N2 E)"));
}

TEST_F(CreatureTest, ABagShootsOnEveryThirdTurnAndAHitDelaysItByOne) {
    StartStill("E:O6.2.1 4,4");
    std::string jailsByTurn;
    for (int turn = 1; turn <= 7; ++turn) {
        if (turn == 5) {
            Crush({4, 4});
        }
        PassTurn();
        jailsByTurn += std::to_string(CountOf("O1"));
    }
    EXPECT_EQ(jailsByTurn, "0011112");
}

TEST_F(CreatureTest, ABagShootsOnlyAtPlainChipsOffTunnelsAndGenerators) {
    Start({.rows = "E:O6.0.1 N1:G N2:TN1 N3B N0D N4"});
    PassTurn();
    PassTurn();

    EXPECT_EQ(CountOf("O1"), 1);
    EXPECT_EQ(ItemAt({5, 0}), "N4:O1");
}

TEST_F(CreatureTest, OnlyTheHammerKillsSlimesAndBagsAndTheyStayInTheirCells) {
    Start({.rows = "O9 N1 N2 N3 N4 N5 E:O6.0.1"});
    for (const int x : {0, 6}) {
        Creature& creature = *BlockAt<Creature>({x, 0});
        Crush({x, 0});
        creature.CrushByBooster(BoosterType::Bomb);
        EXPECT_TRUE(creature.EnableBoosterHammer());
        creature.CrushByBooster(BoosterType::Hammer);
        EXPECT_FALSE(creature.EnableBoosterHammer());
    }

    for (int turn = 0; turn < 3; ++turn) {
        PassTurn();
    }
    EXPECT_EQ(BoardText(), Rows("O9 N1:SLIME N2 N3 N4 N5 O6"));
}

} // namespace

} // namespace plum
