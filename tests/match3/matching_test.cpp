#include "harness/level_test.h"
#include "match3/pieces/items/item_manager.h"

namespace plum {

namespace {

using testing::Contains;
using testing::ElementsAre;

using MatchingTest = LevelTest;

TEST_F(MatchingTest, ASwapThatMakesALineBurstsItAndTheColumnsSink) {
    Start(R"(
        r. g. b. y.
        g. b. o. p.
        o. o. y. @@
        spawn none
        goal orange 5)");

    EXPECT_EQ(Move({2, 1}, {2, 2}), LevelOutcome::Waiting);

    EXPECT_EQ(BoardText(), Rows(R"(
        __ __ __ y.
        r. g. b. p.
        g. b. y. @@)"));
    EXPECT_EQ(Goals(), "orange 2");
    EXPECT_EQ(Moves(), 19);
    EXPECT_EQ(view.shownMoves, 19);
}

TEST_F(MatchingTest, ASwapWithoutAMatchGoesBackAndCostsNothing) {
    StartOnFiller("");
    const std::string before = BoardText();

    Move({3, 3}, {4, 3});

    EXPECT_EQ(BoardText(), before);
    EXPECT_EQ(Moves(), 20);
    EXPECT_THAT(view.sounds, ElementsAre("blockchange", "popup"));
}

TEST_F(MatchingTest, EachShapeEarnsItsPieceAndCountsEveryPieceOnce) {
    struct Shape {
        const char* others;
        const char* earned;
        const char* sound;
        int pieces;
    };

    // The piece from 4,7 completes the shape at 4,6, and what it earns sinks no further.
    for (const Shape& shape :
         {Shape{"2,6 3,6 5,6 6,6", "@@", "5m", 5}, Shape{"2,6 3,6 4,4 4,5", "ob", "6m", 5},
          Shape{"3,6 5,6 4,4 4,5", "ox", "6m", 5}, Shape{"2,6 3,6 5,6", "o|", "4m", 4},
          Shape{"3,5 4,5 3,6", "of", "4m", 4}}) {
        SCOPED_TRACE(shape.others);
        StartOnFiller(fmt::format("put o. 4,7 {}\ngoal orange 50", shape.others));

        Move({4, 7}, {4, 6});

        EXPECT_EQ(TokenAt({4, 6}), shape.earned);
        EXPECT_EQ(Goals(), fmt::format("orange {}", 50 - shape.pieces));
        EXPECT_EQ(view.Count(shape.sound), 1);
    }

    StartOnFiller("put o. 0,5 0,6 0,8 1,7");
    Move({1, 7}, {0, 7});
    EXPECT_EQ(TokenAt({0, 8}), "o-") << "four in a column earn the row piece";
}

TEST_F(MatchingTest, AnEarnedPieceGoesToACellWhoseTilesLetItBurst) {
    Start(R"(
        g. o. b. y.
        b. o. y. g.
        y. g. o. @@
        r. o. p. b.
        lolly 1,0
        spawn none)");

    Move({2, 2}, {1, 2});
    EXPECT_EQ(CountOf("o-"), 1);

    // Nothing has been swapped here: the caged piece is the one that the step looks at.
    Start(R"(
        o. o. o. o. @@ r.
        lolly 0,0
        spawn none)");
    Cell({0, 0})->RequestMatchCheck();
    Match().EnsureMatching();
    Settle();

    EXPECT_EQ(BoardText(), Rows("o. o| __ __ @@ r."));
}

TEST_F(MatchingTest, ACascadePlaysRisingSoundsAndEndsInACaption) {
    // Each match in the left column lets the next colour close up.
    Start(R"(
        r. ..
        r. ..
        b. ..
        b. ..
        o. ..
        y. o.
        o. y.
        b. @@
        r. y.
        spawn none)");

    Move({1, 5}, {0, 5});

    EXPECT_THAT(view.sounds, testing::IsSupersetOf({"combo1", "combo2", "combo3"}));
    EXPECT_THAT(view.events, Contains("combo 4"));
    EXPECT_EQ(Match().ComboCnt, 1);
}

TEST_F(MatchingTest, AMatchThatTouchesJamSpreadsItOverAllItsCells) {
    StartOnFiller("put o. 0,0 1,0 2,1\njam 0,0\ngoal jam");

    Move({2, 1}, {2, 0});

    EXPECT_EQ(TilesText(), "jam 0,0 1,0 2,0\n");
    EXPECT_EQ(Goals(), "jam 78");
    EXPECT_THAT(view.flights, testing::IsEmpty());
}

TEST_F(MatchingTest, AMysteryTurnsIntoAnOutcomeChosenByItsWeights) {
    struct Reveal {
        MysteryItemType drawn;
        const char* ground;
        const char* token;
        const char* tiles;
    };

    for (const Reveal& reveal : {Reveal{MysteryItemType::XLine, "", "o-", ""},
                                 Reveal{MysteryItemType::Rainbow_Ice, "", "@@", "ice 4,0 1\n"},
                                 Reveal{MysteryItemType::Normal_Lolly, "", "o.", "lolly 4,0 1\n"},
                                 Reveal{MysteryItemType::Bread4, "", "B4", ""},
                                 Reveal{MysteryItemType::Bread4, "belt 4,0 > 5,0", "o.", ""},
                                 Reveal{MysteryItemType::Chameleon, "", "oc", ""}}) {
        SCOPED_TRACE(EnumName(reveal.drawn));
        StartOnFiller(fmt::format("put o? 4,0\n{}", reveal.ground));
        MysteryData& table = ItemManager::Instance()->m_MysteryData = {};
        table.List_Prob[0][static_cast<size_t>(reveal.drawn)] = 1;

        Booster(CashItem::Hammer, {4, 0});
        Settle();

        EXPECT_EQ(TokenAt({4, 0}), reveal.token);
        EXPECT_EQ(TilesText(), reveal.tiles);
    }
}

TEST_F(MatchingTest, ALineOfMonstersEarnsNoSpecialPiece) {
    StartOnFiller("put om 2,8 3,8 5,8\nput o. 4,7");

    EXPECT_EQ(Move({4, 7}, {4, 8}), LevelOutcome::Waiting);
    EXPECT_EQ(CountOf("__"), 1);
}

TEST_F(MatchingTest, PiecesRefuseASecondTouchWhileASwapRuns) {
    StartOnFiller("put o. 0,0 1,0 2,1 5,0 6,0 7,1");

    Drag({2, 1}, {2, 0});
    Drag({7, 1}, {7, 0});
    Settle();

    EXPECT_EQ(Moves(), 19);
    EXPECT_EQ(CountOf("o."), 3);
}

TEST_F(MatchingTest, ASwapThatABoosterStrikesIsCalledOff) {
    StartOnFiller("put o. 0,0 1,0 2,1");

    Drag({2, 1}, {2, 0});
    Booster(CashItem::Hammer, {2, 1});
    Settle();

    EXPECT_EQ(Moves(), 20);
    EXPECT_EQ(CountOf("o."), 2);
    EXPECT_EQ(CountOf("__"), 1);
}

TEST_F(MatchingTest, ACellStopsBeingBusyWhenItsBurstingPieceIsReplaced) {
    StartOnFiller("put !! 4,0");

    Cell({4, 0})->Brust({.delay = 0.5f});
    Step(5);
    Cell({4, 0})->GenItem(ItemType::Bomb, ColorType::ORANGE);
    Match().EnsureMatching();
    StepSeconds(1);

    EXPECT_EQ(Settle(), LevelOutcome::Waiting);
    EXPECT_EQ(TokenAt({4, 0}), "ob");
}

} // namespace

} // namespace plum
