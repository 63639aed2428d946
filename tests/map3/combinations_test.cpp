#include "core/events.h"
#include "map3/board/chips/bomb_mix_effect.h"
#include "map3/board/chips/special_chips.h"
#include "map3/still_board_test.h"

namespace plum {

namespace {

class CombinationTest : public StillBoardTest {
protected:
    /// No level text makes a candy.
    CandyChip* PutCandy(BoardPosition cell) {
        ChipAt(cell)->HideChip(false);
        auto* candy = static_cast<CandyChip*>(Field().spawner.GetNewCandyChip(cell.x, cell.y, false));
        Settle();
        return candy;
    }
};

TEST_F(CombinationTest, EachBlastClearsItsOwnShape) {
    struct Case {
        const char* puts;
        /// The same cell twice is a crush, two cells are a swap.
        BoardPosition from;
        BoardPosition to;
        /// Nine rows, top row first.
        const char* cleared;
    };

    const Case cases[] = {
        {"N2B 4,4",
         {4, 4},
         {4, 4},
         "......... ......... ....#.... ...###... ..#####.. ...###... ....#.... ......... ........."},
        {"N2B 0,8",
         {0, 8},
         {0, 8},
         "###...... ##....... #........ ......... ......... ......... ......... ......... ........."},
        {"N2H 0,2",
         {0, 2},
         {0, 2},
         "......... ......... ......... ......... ......... ......... ######### ......... ........."},
        {"N2V 7,8",
         {7, 8},
         {7, 8},
         ".......#. .......#. .......#. .......#. .......#. .......#. .......#. .......#. .......#."},
        {"N2B 3,4 4,4",
         {3, 4},
         {4, 4},
         "......... ......... ..#####.. ..#####.. ..#####.. ..#####.. ..#####.. ......... ........."},
        {"N2V 1,1 2,1",
         {2, 1},
         {1, 1},
         ".#....... .#....... .#....... .#....... .#....... .#....... .#....... ######### .#......."},
        {"N2H 3,4; N2B 4,4",
         {3, 4},
         {4, 4},
         "......... ......... ......... ######### ######### ######### ......... ......... ........."},
        {"N2B 7,4; N2V 8,4",
         {7, 4},
         {8, 4},
         ".......## .......## .......## .......## .......## .......## .......## .......## .......##"},
        {"N0W 0,0 1,0",
         {1, 0},
         {0, 0},
         "######### ######### ######### ######### ######### ######### ######### ######### #########"},
    };

    for (const Case& blast : cases) {
        StartStill(blast.puts);
        blast.from == blast.to ? Crush(blast.to) : Move(blast.from, blast.to);
        EXPECT_EQ(MapOf("E"), Rows(ReplaceAll(blast.cleared, " ", "\n"))) << blast.puts;
    }
}

TEST_F(CombinationTest, OnlyTheSixteenPairsCombineAndTheirOrderDoesNotMatter) {
    int pairs = 0;
    for (const ChipType a : EnumValues<ChipType>()) {
        for (const ChipType b : EnumValues<ChipType>()) {
            EXPECT_EQ(BombMixEffect::ContainsPair(a, b), BombMixEffect::ContainsPair(b, a));
            pairs += a <= b && BombMixEffect::ContainsPair(a, b);
        }
    }
    EXPECT_EQ(pairs, 16);
    EXPECT_FALSE(BombMixEffect::ContainsPair(ChipType::CandyChip, ChipType::SimpleChip));
}

TEST_F(CombinationTest, ARunningCombinationIsNotPartOfAnyMatch) {
    StartStill("N6B 4,4; N2H 3,4; N2 4,5 4,6 4,3");
    Move({3, 4}, {4, 4});

    EXPECT_EQ(CountOf("E"), 27);
    EXPECT_EQ(ItemAt({4, 6}), "N2");
}

TEST_F(CombinationTest, ACombinationCarriesBothColoursToTheDrinksAndJellyFromEitherCell) {
    StartStill("N2B:J 3,4; N6B 4,4; O11.2.H1 2,2; O11.6.H1 6,6; O11.1.H1 2,6",
               {.goals = "J:60", .mode = GoalTarget::Jelly});
    Move({3, 4}, {4, 4});

    EXPECT_EQ(ItemAt({2, 2}), "E");
    EXPECT_EQ(ItemAt({6, 6}), "E");
    EXPECT_EQ(ItemAt({2, 6}), "O11.1.H1");
    EXPECT_EQ(CountOf("J"), 22);
}

TEST_F(CombinationTest, ARainbowBombClearsTheColourOfItsPartnerAndHitsBlocksBesideIt) {
    StartStill("N0W 4,4; N2 5,4 0,0 8,8; N2V 2,7; O2.1 1,0");
    Move({4, 4}, {5, 4});

    EXPECT_EQ(CountOf("N2"), 0);
    EXPECT_EQ(CountOf("O2.1"), 0);
    // Both swapped cells, two chips, the biscuit and the line bomb's column.
    EXPECT_EQ(CountOf("E"), 2 + 2 + 1 + 9);
}

TEST_F(CombinationTest, ARainbowBombHitsItsFarthestPieceBeforeTheChipsFall) {
    // The pieces are hit in random order. If the corner comes last, its chip has room to fall.
    for (int attempt = 0; attempt < 8; ++attempt) {
        StartOnFiller("N0W 1,0; N2 0,0 8,7 8,8");
        Move({1, 0}, {0, 0});
        EXPECT_EQ(CountOf("N2"), 0) << BoardText();
    }
}

TEST_F(CombinationTest, ChipsFallOnlyWhenTheLastOfTwoRainbowBombsIsDone) {
    StartOnFiller("N0W 0,0 8,0; N2 4,0");
    Level().EventCounter();
    Field().SlotCrush(0, 0, {.fromCrushId = 1});
    Field().SlotCrush(8, 0, {.fromCrushId = 3});
    Settle();
    EXPECT_EQ(CountOf("N4"), 0) << BoardText();
}

TEST_F(CombinationTest, ACrushedRainbowBombClearsTheColourThatHitItOrElseTheMostFrequent) {
    struct Case {
        int crushColor;
        const char* rows;
        const char* left;
    };

    for (const Case& crush : {Case{3, "N0W N4 N1 N4 N1 N5 N1", "E E N1 E N1 N5 N1"},
                              Case{-1, "N0W N4 N1 N4 N1 N5 N4", "E E N1 E N1 N5 E"},
                              Case{-1, "N0W N4 N3 N4 N3 N5 N6", "E N4 E N4 E N5 N6"}}) {
        Start({.rows = crush.rows});
        Crush({0, 0}, {.fromCrushId = crush.crushColor});
        EXPECT_EQ(BoardText(), Rows(crush.left));
    }
}

TEST_F(CombinationTest, ARainbowBombTurnsAColourIntoItsPartnersKindAndFiresThoseOnTheBoardToo) {
    std::map<ChipType, int> fired;
    GlobalEventObserver::Instance().TriggerSpecialBombEvent.Add(nullptr,
                                                                [&](ChipType type) { ++fired[type]; });

    StartStill("N0W 4,4; N2B 5,4; N2 0,0 8,8; N6B 0,8; N6H 8,0");
    Move({4, 4}, {5, 4});
    EXPECT_EQ(fired[ChipType::SimpleBomb], 3);
    EXPECT_EQ(ItemAt({8, 0}), "N6H");

    StartStill("N0W 4,4; N2V 5,4; N2 0,0 8,8; N6B 2,6; N6H 6,2");
    Move({4, 4}, {5, 4});
    EXPECT_EQ(fired[ChipType::HBomb] + fired[ChipType::VBomb], 3);
    EXPECT_EQ(ItemAt({2, 6}), "N6B");
}

TEST_F(CombinationTest, TwoRainbowBombsTakeALevelOfEveryDrinkButMakeNoJamBottleThrow) {
    StartStill("N0W 3,4 4,4; O11.3.H2 0,0; O3.2 8,8; N4:O1 0,8");
    Move({3, 4}, {4, 4});

    EXPECT_EQ(ItemAt({0, 0}), "O11.3.H1");
    EXPECT_EQ(ItemAt({0, 8}), "N4");
}

TEST_F(CombinationTest, ACrushedCandyRollsAcrossTheWayOfTheCrush) {
    StartStill("");
    PutCandy({4, 4});
    Crush({4, 4}, {.crushDir = Side::Right});

    EXPECT_EQ(CountOf("E"), 5);
    EXPECT_NE(ItemAt({4, 0}) == "E", ItemAt({4, 8}) == "E");
}

TEST_F(CombinationTest, ACandyStopsBeforeAHoleAndIsCaughtByAPocket) {
    StartStill("0 6,1; O12 6,7", {.goals = "N0P:2"});
    PutCandy({2, 1});
    PutCandy({2, 7});
    Move({2, 1}, {3, 1});
    Move({2, 7}, {3, 7});

    EXPECT_EQ(CountOf("E"), 8);
    EXPECT_EQ(ItemAt({6, 7}), "O12");
    EXPECT_EQ(Goals(), "N0P:1");
}

TEST_F(CombinationTest, ACandyThatRollsAgainstTheFallKeepsItsWayEmptyUntilItStops) {
    StartOnFiller("");
    PutCandy({4, 0})->Roll(Side::Top);
    StepSeconds(1.5f);

    for (int y = 0; y < 7; ++y) {
        EXPECT_EQ(ItemAt({4, y}), "E") << y;
    }
    Settle();
    EXPECT_NE(ItemAt({4, 0}), "E");
}

TEST_F(CombinationTest, ACandyThatMeetsAnotherRollsOnAsALargeOne) {
    StartStill("N0D 2,4");
    PutCandy({3, 4});
    PutCandy({0, 4})->Roll(Side::Right);
    Settle();

    EXPECT_EQ(MapOf("E"), Rows(R"(.........
                                  .........
                                  .........
                                  .########
                                  ##.######
                                  .########
                                  .........
                                  .........
                                  .........)"));
    EXPECT_EQ(ItemAt({2, 4}), "N0D");
}

TEST_F(CombinationTest, ALargeCandyAtTheEdgeDoesNotRollAndCrushesTwiceOnlyWhenItIsWhollyOnTheBoard) {
    for (const auto& [column, floor] : {std::pair{8, "E:B1"}, std::pair{7, "E"}}) {
        StartStill(":B2 8,5");
        PutCandy({column - 1, 4});
        PutCandy({column, 4});
        Move({column - 1, 4}, {column, 4});

        EXPECT_EQ(CountOf("E"), column == 8 ? 6 : 9);
        EXPECT_EQ(ItemAt({8, 5}), floor);
    }
}

TEST_F(CombinationTest, ACandyCarriesASpecialChipToTheEndOfItsRoll) {
    // The roll itself clears five cells, from 4,4 to 8,4.
    for (const auto& [partner, cleared] : {std::pair{"N2B", 5 + 6}, std::pair{"N2H", 9 + 8}}) {
        StartStill(fmt::format("{} 5,4", partner));
        PutCandy({4, 4});
        Move({4, 4}, {5, 4});
        EXPECT_EQ(CountOf("E"), cleared) << partner;
    }

    StartStill("N0W 5,4; N6 0,0 2,2 7,7");
    PutCandy({4, 4});
    Move({4, 4}, {5, 4});
    EXPECT_EQ(CountOf("N6"), 0);
}

} // namespace

} // namespace plum
