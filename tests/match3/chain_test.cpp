#include "harness/level_test.h"

namespace plum {

namespace {

using testing::HasSubstr;

/// Two moves are ready in the top row. Nothing falls after them.
class ChainTest : public LevelTest {
protected:
    void StartWithMoves(std::string_view lines) {
        StartOnFiller(fmt::format("put o. 0,0 1,0 2,1 6,1 7,0 8,0\n{}", lines));
    }

    LevelOutcome FirstMove() { return Move({2, 1}, {2, 0}); }

    LevelOutcome SecondMove() { return Move({6, 1}, {6, 0}); }
};

TEST_F(ChainTest, BeltsMoveOncePerMoveHoweverOftenTheBoardSettles) {
    // The belt brings the orange piece between two others.
    StartWithMoves("belt 1,5 > 6,5\nput o. 3,5 4,4 4,6\nput () 6,5");

    FirstMove();

    EXPECT_EQ(CountOf("o."), 3);
    EXPECT_EQ(TokenAt({1, 5}), "()");
}

TEST_F(ChainTest, ABurstWhileTheBeltsRunDoesNotStartThemAgain) {
    StartWithMoves("belt 1,5 > 6,5\nput ob 2,5");
    Drag({2, 1}, {2, 0});
    ASSERT_TRUE(StepUntil([] { return Match().m_StepType == StepType::ConveyerBelt; }));

    Booster(CashItem::Hammer, {8, 3});
    Settle();

    EXPECT_EQ(TokenAt({3, 5}), "ob");
    EXPECT_EQ(TokenAt({8, 0}), "__");
}

TEST_F(ChainTest, IceCreamSpreadsAtItsIntervalUnlessItIsHit) {
    StartWithMoves("put I2 4,8\nspread 2\ngoal icecream");
    FirstMove();
    EXPECT_EQ(CountOf("I2"), 1);
    SecondMove();
    EXPECT_EQ(CountOf("I2"), 2);
    EXPECT_EQ(Goals(), "icecream 4");

    StartWithMoves("put I2 0,1\nput IC 4,8");
    FirstMove();
    EXPECT_EQ(CountOf("I1"), 1) << "the move has hit one";
    SecondMove();
    EXPECT_EQ(CountOf("I1"), 2);

    StartWithMoves("put I2 0,1\nspread 2");
    FirstMove();
    SecondMove();
    EXPECT_EQ(CountOf("I1"), 1) << "a hit starts the count again";

    StartWithMoves("put I1 4,8\nbelt 3,8 > 3,7 > 5,7 > 5,8");
    FirstMove();
    EXPECT_EQ(CountOf("I1"), 1) << "none grows on a belt";
}

TEST_F(ChainTest, EachMoveBringsWhatTheGatesLetInCloser) {
    for (const auto& [gate, token] : {std::pair{"gate donut", "()"}, {"gate food\ngoal food2 1", "F2"}}) {
        StartWithMoves(fmt::format("spawn 0\n{}", gate));
        FirstMove();
        EXPECT_EQ(TokenAt({0, 0}), token);
    }
}

TEST_F(ChainTest, ChameleonsAndMagicFloorsChangeColour) {
    StartWithMoves("put oc 4,5\nput ob 4,7\nmagic 4,7");

    FirstMove();

    EXPECT_THAT(TokenAt({4, 5}), testing::MatchesRegex("[rygbp]c"));
    EXPECT_THAT(TokenAt({4, 7}), testing::MatchesRegex("[rygbp]b"));
}

TEST_F(ChainTest, BearsClimbAndEscapeAtTheTopWithoutCounting) {
    StartWithMoves("put oj 4,1\ngoal bear 1");

    FirstMove();
    EXPECT_EQ(TokenAt({4, 0}), "oj");

    SecondMove();
    EXPECT_EQ(TokenAt({4, 0}), "o.");
    EXPECT_EQ(Goals(), "bear 1");
}

TEST_F(ChainTest, BearsAppearAtTheirStartsUpToTheLimitAndSpareSpecialPieces) {
    StartWithMoves("bear-start 3,8 5,8\nput ob 3,8\ngate bear max 1\ngoal bear 2\ncolors o");

    FirstMove();
    EXPECT_EQ(TokenAt({5, 8}), "oj");

    SecondMove();
    EXPECT_EQ(TokenAt({5, 7}), "oj");
    EXPECT_EQ(CountOf("*j"), 1);
}

TEST_F(ChainTest, ATimeBombLosesTheLevelAndBoughtMovesDefuseIt) {
    StartWithMoves("put ot 4,5\nfuse 1");

    EXPECT_EQ(FirstMove(), LevelOutcome::Lost);
    EXPECT_EQ(view.Count("timebomb_explode"), 1);
    EXPECT_EQ(Missions().m_FailType, FailType::TimeBombOver);

    Missions().AD_MoveAddCnt(5);
    Settle();
    EXPECT_EQ(SecondMove(), LevelOutcome::Waiting);
    EXPECT_EQ(Cell({4, 5})->Piece()->m_Value, 4);
    EXPECT_EQ(view.Count("out of moves"), 1);

    Missions().AD_MoveAddCnt(3);
    EXPECT_EQ(Cell({4, 5})->Piece()->m_Value, 4) << "moves that rescue nothing leave bombs alone";
}

TEST_F(ChainTest, ALevelLeftInMidMoveLeavesNothingForTheNext) {
    StartWithMoves("put ot 4,5");
    Drag({2, 1}, {2, 0});
    StepSeconds(0.25f);
    driver.PointerDown({540, 960});
    driver.PointerUp({540, 960});

    StartWithMoves("belt 1,5 > 6,5\nput ob 2,5");

    EXPECT_EQ(TokenAt({2, 5}), "ob");
    FirstMove();
    EXPECT_EQ(TokenAt({3, 5}), "ob");
}

TEST_F(ChainTest, ARestartInMidMoveResetsTheSameCells) {
    StartWithMoves("put o- 1,0\nput ot 4,5\nwafer 0,0\nbelt 1,6 > 3,6");
    const std::string fresh = DescribeLevel();
    Drag({2, 1}, {2, 0});
    StepSeconds(0.35f);

    Match().StartGame();
    Settle();

    EXPECT_EQ(DescribeLevel(), fresh);
    EXPECT_THAT(DescribeMachine(), HasSubstr("step Wait"));
}

} // namespace

} // namespace plum
