#include "core/events.h"
#include "core/platform/remote_config.h"
#include "harness/level_test.h"
#include "match3/stage/notation/level_text.h"
#include "match3/stage/stage_data.h"
#include "tools/bots/bot.h"

namespace plum {

namespace {

using testing::ElementsAre;

constexpr auto kOneMove = "put o. 0,0 1,0 2,1\n";

using GoalsTest = LevelTest;

TEST_F(GoalsTest, TileGoalsGetTheirCountFromTheLayout) {
    const std::pair<const char*, const char*> layouts[] = {
        {"goal bread 99\nput B2 0,8\nput B3 1,8", "bread 5"},
        {"goal cracker\nput C* 0-2,8", "cracker 3"},
        {"goal ice\ngoal lolly\ngoal bottle\nice 0,0 2\nlolly 1,0 3\nbottle 2,0 6",
         "ice 2, lolly 3, bottle 6"},
        {"goal tree\ngoal icecream\ngoal wafer\nput T2 0,0\nput I3 1,0\nwafer *,8 2",
         "tree 2, icecream 3, wafer 18"},
        {"goal timebomb\ngoal donut 7\nput *t 0-1,0\nput () 2,0", "timebomb 2, donut 7"},
        {"goal jam\njam 0-1,0\nhole 2,0\nblock 3,0\nmagic 4,0\nput B1 5,0", "jam 76"},
        {"goal red 5\nstele 1,1 4,4 2x1", "stele 2, red 5"},
        {"goal red 5\ngoal stele 1\nstele 1,1 4,4 2x1", "red 5, stele 1"},
    };

    for (const auto& [text, goals] : layouts) {
        Stage stage = ParseLevel(text);
        DataManager::CompleteGoals(stage);
        EXPECT_EQ(FormatGoals(stage.missionInfo), goals);
    }
}

TEST_F(GoalsTest, AFifthGoalIsDroppedAndAFamilyWithoutItsFlagCountsNothing) {
    ExpectError("only the first 4 count");
    StartOnFiller(std::string(kOneMove) +
                  "goal orange 9\ngoal red 9\ngoal blue 9\ngoal green 9\ngoal yellow 9");
    Match().m_CSD->isOrderNMission = false;

    Move({2, 1}, {2, 0});

    EXPECT_EQ(Goals(), "orange 9, red 9, blue 9, green 9");
}

TEST_F(GoalsTest, TheShownCountFollowsWhenTheFlightLands) {
    StartOnFiller(std::string(kOneMove) + "goal red 1\ngoal orange 2");
    view.flightSeconds = 5;

    Move({2, 1}, {2, 0});
    EXPECT_EQ(Goals(), "red 1, orange 0");
    EXPECT_EQ(FormatGoals(view.shownGoals), "red 1, orange 2");
    ASSERT_EQ(view.flights.size(), 2) << "the third piece finds the goal met";
    EXPECT_EQ(view.flights[1].goalIndex, 1);
    EXPECT_EQ(view.flights[1].sequence, 1);

    StepSeconds(5);
    EXPECT_EQ(FormatGoals(view.shownGoals), "red 1, orange 0");
}

TEST_F(GoalsTest, WithFiveMovesLeftArrowsPointAtTheUnlockedBoosters) {
    std::vector<int> heard;
    PerGame<GlobalEventObserver>().M3MoveChangeEvent.Add(&view,
                                                         [&heard](int moves) { heard.push_back(moves); });
    StartOnFiller(std::string(kOneMove) + "moves 6", 18);

    Move({2, 1}, {2, 0});

    EXPECT_THAT(heard, ElementsAre(5));
    EXPECT_EQ(view.Count("move warning"), 1);
    EXPECT_THAT(view.arrows, ElementsAre(true, true, true, true, false));
}

TEST_F(GoalsTest, FoodsEnterAtTheirIntervalUntilTheGoalIsSupplied) {
    StartOnFiller("goal food2 2\ngate food max 2 every 2 columns 0");

    std::string entered;
    for (int move = 1; move <= 6; ++move) {
        Missions().MissionInterval();
        EXPECT_FALSE(Missions().CreatFoodItem(Cell({1, move}), true));
        entered += Missions().CreatFoodItem(Cell({0, move}), true) ? 'F' : '.';
    }

    EXPECT_EQ(entered, ".F.F..");
    EXPECT_EQ(CountOf("F2"), 2);
}

TEST_F(GoalsTest, AFoodCountsAtItsExit) {
    StartOnFiller("put F1 4,7\nexit 4,8\ngoal food1 2");

    Booster(CashItem::Hammer, {4, 8});
    Settle();

    EXPECT_EQ(Goals(), "food1 1");
    EXPECT_TRUE(view.flights.at(0).pop);
}

TEST_F(GoalsTest, AnErrorWhileAGoalIsCountedDoesNotFreezeTheLevel) {
    struct BrokenDisplay : Object, LevelDisplay {
        void MissionUpdate(int, const MissionInfo&) override { throw std::runtime_error("no such view"); }
    } broken;

    ExpectError("no such view");
    StartOnFiller(std::string(kOneMove) + "goal orange 9");
    ConnectView<LevelDisplay>(&broken);

    EXPECT_EQ(Move({2, 1}, {2, 0}), LevelOutcome::Waiting);
    EXPECT_EQ(Goals(), "orange 6");
}

TEST_F(GoalsTest, GoalsMetWithTheLastMoveWinTheLevel) {
    StartOnFiller(std::string(kOneMove) + "moves 1\ngoal orange 3\nput ot 4,5\nfuse 1");

    EXPECT_EQ(Move({2, 1}, {2, 0}), LevelOutcome::Won);
    EXPECT_EQ(view.Count("out of moves"), 0);
}

TEST_F(GoalsTest, GoalsThatAreMetWinEvenAfterTheLoss) {
    StartOnFiller(std::string(kOneMove) + "moves 1\nput () 4,4\ngoal donut 1");
    ASSERT_EQ(Move({2, 1}, {2, 0}), LevelOutcome::Lost);

    Booster(CashItem::Hammer, {4, 4});
    StepSeconds(1);

    EXPECT_EQ(view.Count("complete"), 1);
}

TEST_F(GoalsTest, AGaugeBombThatReplacesTheLastGoalPieceWinsAfterTheLastMove) {
    // The belt moves after the swap, so the board settles a second time. The gauge fills between the two.
    Start("o. o. y- o. .. r. b- g|\nbelt 6,0 > 7,0\nspawn none\nmoves 1\ngoal red 1");
    Drag({2, 0}, {3, 0});
    ASSERT_TRUE(StepUntil([] { return Match().m_StepType == StepType::ConveyerBelt; }));

    view.energy = GameRemoteConfigHandler::Instance().thunderEnergyCapa;

    EXPECT_EQ(Settle(), LevelOutcome::Won);
    EXPECT_EQ(view.Count("out of moves"), 0);
}

TEST_F(GoalsTest, TheBotStopsWhenAGoalDisagreesWithTheBoard) {
    for (const int error : {-1, 1}) {
        StartOnFiller("goal wafer\nwafer 0-2,0 2");
        Missions().MissionPlusCount(MissionType::Wafer, MissionKind::Wafer, error);
        Bot bot(1);

        bot.PlayOut();

        EXPECT_EQ(bot.MovesMade(), 0);
        EXPECT_THAT(bot.Faults(),
                    ElementsAre(fmt::format("the goal Wafer is at {}, but 6 are on the board", 6 + error)));
    }
}

TEST_F(GoalsTest, ALostBoardTakesNoTouchUntilBoughtMovesHaveArrived) {
    StartOnFiller(std::string(kOneMove) + "put o. 6,1 7,0 8,0\nmoves 1");
    view.countUpSeconds = 1;
    EXPECT_EQ(Move({2, 1}, {2, 0}), LevelOutcome::Lost);

    Missions().AD_MoveAddCnt(3);
    Drag({6, 1}, {6, 0});
    StepSeconds(0.5f);
    EXPECT_EQ(Moves(), 0);
    EXPECT_EQ(CountOf("o."), 3);

    Settle();
    EXPECT_EQ(view.shownMoves, 3);
    Move({6, 1}, {6, 0});
    EXPECT_EQ(Moves(), 2);
    EXPECT_EQ(view.Count("out of moves"), 1);
}

TEST_F(GoalsTest, MovesThatAreStillCountingUpSaveTheLevel) {
    StartOnFiller(std::string(kOneMove) + "moves 1");
    view.countUpSeconds = 2;

    Missions().AD_MoveAddCnt(3);

    EXPECT_EQ(Move({2, 1}, {2, 0}), LevelOutcome::Waiting);
    EXPECT_EQ(Moves(), 3);
    EXPECT_EQ(view.Count("out of moves"), 0);
}

TEST_F(GoalsTest, ALostBoardWithoutASwapIsShuffledOnlyWhenMovesAreBought) {
    StartOnFiller(std::string(kOneMove) + "moves 1\nput () 7-8,7-8");
    EXPECT_EQ(Move({2, 1}, {2, 0}), LevelOutcome::Lost);
    ASSERT_TRUE(Match().ShufflingCheck());
    StepSeconds(3);
    EXPECT_THAT(view.events, ElementsAre("banner", "out of moves"));

    Missions().AD_MoveAddCnt(5);

    EXPECT_EQ(Settle(), LevelOutcome::Waiting);
    EXPECT_THAT(view.events, ElementsAre("banner", "out of moves", "shuffling"));
}

TEST_F(GoalsTest, TheDormantContinueOffersAddMovesAndPieces) {
    struct Offer {
        int type;
        int moves;
        int bombs;
        int colorBombs;
        int countdown;
    };

    for (const Offer& offer : {Offer{0, 7, 0, 1, 5}, Offer{2, 7, 1, 2, 5}, Offer{5, 5, 0, 1, 8},
                               Offer{6, 7, 0, 1, 8}, Offer{3, 2, 0, 1, 3}}) {
        SCOPED_TRACE(offer.type);
        StartOnFiller("moves 2\nput ot 4,5\nfuse 3\ncolors o");

        Missions().ContinueBonus(offer.type);
        Settle();

        EXPECT_EQ(Moves(), offer.moves);
        EXPECT_EQ(CountOf("*b"), offer.bombs);
        EXPECT_EQ(CountOf("@@"), offer.colorBombs);
        EXPECT_EQ(Cell({4, 5})->Piece()->m_Value, offer.countdown);
    }
}

} // namespace

} // namespace plum
