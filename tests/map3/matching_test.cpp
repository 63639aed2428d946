#include "ads/tracking/play_counters.h"
#include "map3/board/chips/chip.h"
#include "map3/map_test.h"
#include "map3/play/loop/map_turns.h"
#include "map3/play/matching/board_search.h"
#include "map3/play/matching/map_hints.h"
#include "map3/play/matching/shuffler.h"
#include "map3/play/results/level_results.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class MapMatchingTest : public MapTest {
protected:
    /// "4,4-5,4", with a star for a swap that combines two chips.
    static std::string TextOf(const MapMove& move) {
        return fmt::format("{},{}-{},{}{}", move.fromX, move.fromY, move.toX, move.toY,
                           move.solution ? "" : "*");
    }

    static std::vector<std::string> PossibleMoves() {
        std::vector<std::string> texts;
        for (const MapMove& move : FindMoves(Field())) {
            texts.push_back(TextOf(move));
        }
        return texts;
    }

    static std::string Hint() { return Level().Hints().bestMove ? TextOf(*Level().Hints().bestMove) : ""; }
};

TEST_F(MapMatchingTest, TheShapeOfAMatchDecidesTheSpecialChipAndTheSwappedCellGetsIt) {
    struct Case {
        const char* puts;
        BoardPosition from;
        BoardPosition to;
        /// Empty for a plain match.
        std::string made;
    };

    for (const auto& [puts, from, to, made] : {
             Case{"N2 3,0 5,0 4,1", {4, 1}, {4, 0}, ""},
             Case{"N2 2,0 3,0 5,0 4,1", {4, 1}, {4, 0}, "N2V"},
             Case{"N2 4,0 4,1 4,3 5,2", {5, 2}, {4, 2}, "N2H"},
             Case{"N2 2,0 3,0 4,1 4,2 5,0", {5, 0}, {4, 0}, "N2B"},
             Case{"N2 2,0 3,0 5,0 6,0 4,1", {4, 1}, {4, 0}, "N0W"},
         }) {
        SCOPED_TRACE(puts);
        StartOnFiller(puts);
        Move(from, to);

        EXPECT_EQ(CountOf("N2"), 0) << BoardText();
        EXPECT_EQ(Moves(), MapData::kDefaultMoves - 1);
        EXPECT_EQ(Level().Score() > 0, !made.empty()) << "a plain three scores nothing";
        if (!made.empty()) {
            EXPECT_EQ(ItemAt({4, 0}), made) << BoardText();
        }
    }
}

TEST_F(MapMatchingTest, AMatchWithoutASwapMakesItsSpecialChipOnItsSecondCell) {
    struct Case {
        const char* puts;
        BoardPosition at;
        const char* made;
    };

    for (const auto& [puts, at, made] : {
             Case{"N2 2,0 3,0 4,0 5,0", {3, 0}, "N2V"},
             Case{"N2 2,0 3,0 4,0 5,0 3,1 3,2 3,3", {4, 0}, "N2B"},
             Case{"N2 2,0 3,0 4,0 5,0 6,0 4,1 4,2", {5, 0}, "N0W"},
         }) {
        StartOnFiller(puts);
        EXPECT_EQ(ItemAt(at), made) << puts << "\n" << BoardText();
    }
}

TEST_F(MapMatchingTest, ASpecialChipInTheLineGoesOffAndAJailKeepsItsChip) {
    StartOnFiller("N2 3,0 5,0 4,1; N2V 2,0; :O1 5,0");
    Move({4, 1}, {4, 0});

    EXPECT_EQ(ItemAt({4, 0}), "N2V");
    EXPECT_EQ(ItemAt({5, 0}), "N2") << "the jail took the hit";
    EXPECT_GE(CountOf("E"), 10) << "the old line bomb cleared its column\n" << BoardText();
    EXPECT_EQ(AppEventManager::m_TempBox().howManyMakeBlock4x1, 1);
}

TEST_F(MapMatchingTest, MadeSpecialChipsAndTheirColourCountForGoals) {
    StartOnFiller("N2 2,0 3,0 5,0 4,1", {.goals = "N2:9,N0V:2,N0H:2"});
    Move({4, 1}, {4, 0});
    EXPECT_EQ(Goals(), "N2:5 N0V:1 N0H:2");
}

TEST_F(MapMatchingTest, MovesAreListedRowPairsFirstAndNeverThroughWallsOrBlocks) {
    StartOnFiller("N2 0,0 1,0 2,1 3,0; N2B 7,7; N2H 7,8");
    EXPECT_THAT(PossibleMoves(), ElementsAre("2,0-3,0", "2,0-2,1", "7,7-7,8*"));

    StartOnFiller("N2 0,0 1,0 2,1 3,0; :WV 2,0; N2B 7,7; N2H:O1 7,8");
    const std::string before = BoardText();
    EXPECT_THAT(PossibleMoves(), ElementsAre("2,0-2,1"));
    EXPECT_EQ(BoardText(), before);
}

TEST_F(MapMatchingTest, TheHintPrefersTheTaughtSwapThenARainbowThenABomb) {
    const std::string three = "N2 0,8 1,8 2,7";
    const std::string four = three + "; N2 0,4 1,4 3,4 2,5";
    const std::string five = four + "; N2 0,0 1,0 3,0 4,0 2,1";

    struct Case {
        std::string puts;
        const char* taughtSwap;
        const char* hint;
    };

    for (const auto& [puts, taughtSwap, hint] :
         {Case{three, "", "2,7-2,8"}, Case{four, "", "2,4-2,5"}, Case{five, "", "2,0-2,1"},
          Case{five, "2,8,2,7", "2,7-2,8"}, Case{five + "; N2B 7,7; N2H 7,8", "7,8,7,7", "7,7-7,8*"}}) {
        StartOnFiller(puts, {.taughtSwap = taughtSwap});
        Level().Hints().ShowHint();
        EXPECT_EQ(Hint(), hint) << puts;
    }
}

TEST_F(MapMatchingTest, AHintComesAfterFourSecondsOfRestAndOnlyOnceForOneBoard) {
    StartOnFiller("N2 0,8 1,8 2,7 0,0 1,0 2,1");
    Drag({2, 7}, {2, 8});
    ASSERT_TRUE(StepUntil([] { return Moves() < MapData::kDefaultMoves && Level().CanIWait(); }));

    StepSeconds(3.8f);
    EXPECT_EQ(Hint(), "");
    StepSeconds(0.8f);
    EXPECT_NE(Hint(), "");

    Level().Hints().SetBestMovesNull();
    StepSeconds(20);
    EXPECT_EQ(Hint(), "");
}

TEST_F(MapMatchingTest, AHintThatIsDueWhilePlayIsOffComesAfterwards) {
    StartOnFiller("N2 0,0 1,0 2,1");
    Level().isPlaying = false;
    StepSeconds(5);
    EXPECT_EQ(Hint(), "");

    Level().isPlaying = true;
    StepSeconds(5);
    EXPECT_NE(Hint(), "");
}

TEST_F(MapMatchingTest, ABoardWithoutMovesIsShuffledButSpecialAndJailedChipsStay) {
    shuffles = true;
    StartOnFiller("N2B 4,4; N2:O1 0,0");

    EXPECT_EQ(Level().Shuffles().shuffleOccurredCount, 1);
    EXPECT_THAT(PossibleMoves(), testing::Not(IsEmpty()));
    EXPECT_EQ(CountOf("E"), 0) << "a shuffle makes no match";
    EXPECT_EQ(ItemAt({4, 4}), "N2B");
    EXPECT_EQ(ItemAt({0, 0}), "N2:O1");
    EXPECT_EQ(Moves(), MapData::kDefaultMoves);
}

TEST_F(MapMatchingTest, TwoSpecialChipsSideBySideNeedNoShuffle) {
    shuffles = true;
    StartOnFiller("N2B 4,4; N2H 5,4");
    EXPECT_EQ(Level().Shuffles().shuffleOccurredCount, 0);
}

TEST_F(MapMatchingTest, ABoardWithoutMovesIsStillShuffledAfterAnUndoneSwap) {
    shuffles = true;
    Load(MapLevelText{.rows = FillerRows("")}.Record());
    ASSERT_TRUE(StepUntil([] { return Level().shuffleOrder > 0 && Level().AcceptsSwap(); }));

    Drag({4, 4}, {5, 4});
    EXPECT_TRUE(StepUntil([] { return Level().Shuffles().shuffleOccurredCount == 1; }, 5));
}

TEST_F(MapMatchingTest, ABoardThatLosesItsLastMoveAfterTheTurnIsShuffled) {
    shuffles = true;
    const auto isShuffledOrLost = [] {
        return Level().Shuffles().shuffleOccurredCount > 0 || Level().isGameResult;
    };

    // A slime covers a chip of the only match.
    Start({.rows = R"(O9 N4 N1 N3 N1:O1 N1:O1
                      0  0  0  0  0     0
                      O9 N4 N5 N6 0     0)"});
    Crush({0, 2});
    Level().Turns().TurnEnd();
    Settle();
    Level().Turns().TurnEnd();
    EXPECT_TRUE(StepUntil(isShuffledOrLost, 20)) << BoardText();

    // A yarn unravels, and the chips beside it fall.
    Start({.rows = R"(N1 N5 N6 N5 0 0 0 0 0
                      0 0 0 0 0 0 0 0 0
                      0 0 0 0 0 N1 N3 N1 N1
                      E:YARN.1 E:YARN E:YARN E:YARN E:YARN E:YARN.1 N4 N5 N6)"});
    Level().Turns().TurnEnd();
    Level().EventCounter();
    Field().SlotCrush(0, 0, {});
    EXPECT_TRUE(StepUntil(isShuffledOrLost, 20)) << BoardText();
}

TEST_F(MapMatchingTest, AWonBoardThatNoShuffleCanSaveIsWon) {
    shuffles = true;
    // The level loop has waits of its own, so the move is tried at several moments.
    for (float pause = 0; pause < 0.5f; pause += 0.05f) {
        Start({.rows = "N2 N2 N1 N2", .goals = "N2:3"});
        StepSeconds(pause);
        EXPECT_EQ(Move({3, 0}, {2, 0}), LevelOutcome::Won) << pause;
    }
}

TEST_F(MapMatchingTest, AShuffleThatFindsNoMoveLosesAndAContinueShufflesAgain) {
    shuffles = true;
    Start({.rows = "N1 N3 N4 N5"});
    ASSERT_TRUE(StepUntil([] { return Level().isGameResult; }));
    EXPECT_EQ(Level().Results().failReason, GameFailResultReason::ShuffleLimit);

    Level().Results().DoGameContinue();
    EXPECT_TRUE(StepUntil([] { return Level().isGameResult; }, 5));
}

TEST_F(MapMatchingTest, TheBoosterShufflesABoardThatHasMovesAndLeavesPlayOnEvenWithoutAResult) {
    StartOnFiller("N2 0,8 1,8 2,7");
    const std::string before = BoardText();
    Level().StartRoutine(Level().Shuffles().ShuffleBooster());
    StepSeconds(1);
    EXPECT_FALSE(Level().AcceptsSwap());
    Settle();
    EXPECT_NE(BoardText(), before);
    EXPECT_EQ(CountOf("E"), 0);
    EXPECT_EQ(Level().Shuffles().shuffleOccurredCount, 0);

    Start({.rows = "N1 N3 N4 N5"});
    Level().StartRoutine(Level().Shuffles().ShuffleBooster());
    EXPECT_EQ(Settle(), LevelOutcome::Waiting);
}

} // namespace
} // namespace plum
