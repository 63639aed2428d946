#include "core/hooks.h"
#include "core/records/player_data.h"
#include "map3/map_test.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/level_opening.h"
#include "map3/play/loop/map_cameras.h"
#include "map3/play/results/end_bonus.h"
#include "map3/play/results/level_results.h"

namespace plum {
namespace {

class MapLoopTest : public MapTest {
protected:
    /// One drag matches three orange chips in the top row.
    static constexpr auto kOneMatch = "N2 3,8 5,8 4,7";

    void DragTheMatch() { Drag({4, 7}, {4, 8}); }

    bool StepToResult() {
        return StepUntil([] { return Level().isGameResult; });
    }

    bool StepThroughEndBonus() {
        return StepUntil([] { return Level().Results().isWon && !Level().Bonus().isFestivalPlaying; }, 90);
    }
};

TEST(ActivityHoldTest, AHoldCountsOnceAndNoLongerAfterAReset) {
    ActivityCounter counter;
    ActivityHold first = counter.Hold();
    ActivityHold moved = std::move(first);
    first.Release();
    EXPECT_EQ(counter.Count(), 1);

    counter.Reset();
    ActivityHold second = counter.Hold();
    moved.Release();
    EXPECT_EQ(counter.Count(), 1);

    second = {};
    EXPECT_TRUE(counter.IsIdle());
}

TEST_F(MapLoopTest, TheLastMoveWinsWhenItsPiecesLandAndNoSwapIsTakenMeanwhile) {
    for (const int moves : {1, 9}) {
        StartOnFiller(kOneMatch, {.goals = "N2:3", .moves = moves});
        DragTheMatch();
        ASSERT_TRUE(StepUntil([] { return Level().IsGameSuccess(true) && Level().CanINextTurn(); }));
        EXPECT_GT(Level().Goals().Remaining(CollectBlockType::NormalOrange), 0);
        EXPECT_FALSE(Level().isGameResult);
        EXPECT_FALSE(Level().AcceptsSwap());

        ASSERT_TRUE(StepToResult());
        EXPECT_TRUE(Level().Results().isWon);
        EXPECT_EQ(Goals(), "N2:0");
    }
}

TEST_F(MapLoopTest, ALastMoveThatMeetsAJellyGoalAndAColourGoalWins) {
    StartOnFiller("N2 3,8 5,8 4,7; :J 3,8", {.goals = "J:2,N2:3", .moves = 1, .mode = GoalTarget::Jelly});
    EXPECT_EQ(Move({4, 7}, {4, 8}), LevelOutcome::Won);
}

TEST_F(MapLoopTest, ALastMoveWinsWhenItsGoalPieceComesOutOfABlockHalfASecondLater) {
    const std::pair<const char*, const char*> kCases[] = {{"O8.H1.C1 2,8", "O8:1"}, {":O1:RB21 5,8", "RB:1"}};
    for (const auto& [block, goal] : kCases) {
        // The level loop has waits of its own, so the move is tried at several moments.
        for (float pause = 0; pause < 0.5f; pause += 0.05f) {
            StartOnFiller(fmt::format("{}; {}", kOneMatch, block), {.goals = goal, .moves = 1});
            StepSeconds(pause);
            EXPECT_EQ(Move({4, 7}, {4, 8}), LevelOutcome::Won) << goal << " after " << pause;
        }
    }
}

TEST_F(MapLoopTest, RunningOutOfMovesLosesOnceAndBoughtMovesResumeTheLevel) {
    StartOnFiller("N2 3,8 5,8 4,7 3,0 5,0 4,1", {.goals = "N2:6", .moves = 1});
    EXPECT_EQ(Move({4, 7}, {4, 8}), LevelOutcome::Lost);
    EXPECT_EQ(Level().Results().failReason, GameFailResultReason::MissionFailed);
    Level().Results().ResultGameWin();
    EXPECT_FALSE(Level().Results().isWon);

    Level().IncreaseMoveCount(3);
    Level().Results().DoGameContinue();
    EXPECT_EQ(Settle(), LevelOutcome::Waiting);
    EXPECT_EQ(Move({4, 1}, {4, 0}), LevelOutcome::Won);
}

TEST_F(MapLoopTest, ALevelWithoutGoalsIsNeverWon) {
    StartOnFiller(kOneMatch, {.goals = "", .moves = 1});
    EXPECT_EQ(Move({4, 7}, {4, 8}), LevelOutcome::Lost);
}

TEST_F(MapLoopTest, ALevelThatThePlayerHasLeftDecidesNoResult) {
    for (const char* goals : {"N2:3", "N2:9"}) {
        StartOnFiller(kOneMatch, {.goals = goals, .moves = 1});
        DragTheMatch();
        Hooks().levelLeft.Raise();
        StepSeconds(5);
        EXPECT_FALSE(Level().isGameResult) << goals;
    }
}

TEST_F(MapLoopTest, TheBannerShowsOnlyWhenFiveMovesAreLeft) {
    for (const int moves : {7, 6, 5}) {
        StartOnFiller(kOneMatch, {.moves = moves});
        DragTheMatch();
        ASSERT_TRUE(StepUntil([] { return !Level().isTurnResultEnd && Level().CanIWait(); }));
        StepSeconds(0.7f);
        EXPECT_EQ(!Level().animate.IsIdle(), moves == 6) << moves;
    }
}

TEST_F(MapLoopTest, TheHeadStartBringsMovesAndAsManySpecialChipsAsThereIsRoomFor) {
    Load(MapLevelText{.rows = FillerRows(""), .moves = 10}.Record());
    Level().Opening().headstartBooster = {1, 1, 1};
    Level().Opening().rewardMove3ByADStart = true;
    Level().Opening().SkipTutorial();
    StepSeconds(5);
    Settle();
    EXPECT_EQ(Moves(), 16);

    Load(MapLevelText{.rows = "N1 O2.1 N3 O2.1 N4"}.Record());
    Level().Opening().headstartBooster = {0, 1, 1};
    EXPECT_EQ(Settle(), LevelOutcome::Waiting);
    EXPECT_EQ(CountOf("N1") + CountOf("N3") + CountOf("N4"), 0) << BoardText();
    EXPECT_EQ(CountOf("E"), 0);
}

TEST_F(MapLoopTest, TheEndBonusPaysTenCoinsForEveryMoveLeft) {
    StartOnFiller("N2 3,7 5,7 4,6; :G 0,8 1,8 2,8 3,8 4,8 5,8 6,8 7,8 8,8",
                  {.goals = "N2:3", .moves = 8, .colors = "20,0,20,20,20,20"});
    Drag({4, 6}, {4, 7});
    ASSERT_TRUE(StepThroughEndBonus());

    EXPECT_EQ(Level().Bonus().currentBonusCoin, 370);
    EXPECT_EQ(Moves(), 0);
}

TEST_F(MapLoopTest, TheEndBonusEndsWhenMovesAreLeftButNoChipCanChange) {
    // The pocket takes every hit that is meant for the bomb under it.
    Load(MapLevelText{.rows = "N2 N2 N1 N2 0 N3B:O12", .goals = "N2:3", .moves = 9}.Record());
    ASSERT_TRUE(StepUntil([] { return Level().AcceptsSwap(); }));
    Drag({3, 0}, {2, 0});
    ASSERT_TRUE(StepThroughEndBonus());
    EXPECT_EQ(Level().Bonus().currentBonusCoin, 310);
}

TEST_F(MapLoopTest, TheEndBonusEndsSoonOnALevelWithTinyColourWeights) {
    StartOnFiller(
        "N2 3,7 5,7 4,6; :G 0,8 1,8 2,8 3,8 5,8 6,8 7,8 8,8; :GS 4,8",
        {.goals = "N2:3", .moves = 8, .colors = "1,1,1,1,1,0", .drops = "GS|48=N1-1:N2-1:N3-1:N4-1:N5-1"});
    Drag({4, 6}, {4, 7});
    EXPECT_TRUE(StepThroughEndBonus());
    EXPECT_EQ(Field().dicGeneratorSpecialDrop.at({4, 8}).totalProb, 7);
}

TEST_F(MapLoopTest, ASecondStartInTheMiddleOfAMotionPlaysOn) {
    const MapLevelText level{
        .rows = FillerRows("N2 3,8 5,8 4,7; 0 0,0"), .goals = "N2:3", .moving = "1000:11"};
    Load(level.Record());
    ASSERT_TRUE(StepUntil([] { return Level().IsLockDrop(); }));

    Level().StartProto(level.Record());
    EXPECT_EQ(Settle(), LevelOutcome::Waiting);
    EXPECT_EQ(Move({4, 7}, {4, 8}), LevelOutcome::Won);
}

TEST_F(MapLoopTest, QuittingRemovesTheBoardAndCostsNothing) {
    StartOnFiller(kOneMatch, {.goals = "N2:3"});
    const PlayerData& player = PlayerData::Current();
    const int level = player.match3Data.level;

    DragTheMatch();
    StepSeconds(0.4f);
    Level().Results().OnEventGameRetry();
    StepSeconds(10);

    EXPECT_EQ(Field().slotGroup, nullptr);
    EXPECT_FALSE(Level().isPlaying);
    EXPECT_FALSE(Level().Results().isWon);
    EXPECT_EQ(player.match3Data.level, level);
}

TEST_F(MapLoopTest, PurplePiecesFlyByDistanceAndOtherColoursForAFixedTime) {
    StartOnFiller("", {.goals = "N1:2,N6:2"});
    const Vec3 farBelow{0, 400 - 27 * BoardManager::slotoffset, 0};
    Level().Goals().DecreaseCollectCandy(farBelow, 0, 0);
    Level().Goals().DecreaseCollectCandy(farBelow, 5, 0);

    StepSeconds(0.75f);
    EXPECT_EQ(Goals(), "N1:1 N6:2");
    StepSeconds(0.7f);
    EXPECT_EQ(Goals(), "N1:1 N6:2");
    StepSeconds(0.1f);
    EXPECT_EQ(Goals(), "N1:1 N6:1");
}

TEST(GameCameraSetupTest, TheCameraSizeFollowsTheScreenShapeAndIsValidOnVeryNarrowScreens) {
    const GameCameraSetup setup;
    EXPECT_FLOAT_EQ(setup.SizeFor(3.0f / 4), 325);
    EXPECT_NEAR(setup.SizeFor(9.0f / 16), 342.3f, 0.1f);
    EXPECT_FLOAT_EQ(setup.SizeFor(9.0f / 21), 400);
    EXPECT_FLOAT_EQ(setup.SizeFor(0.4f), 400);
}

} // namespace
} // namespace plum
