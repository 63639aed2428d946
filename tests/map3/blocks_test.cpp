/*
 * Hits blocks of many kinds on a still board and checks what is left. A test starts a level from
 * item text, hits cells through Crush or Field().SlotCrush, then compares the text of the cells,
 * the remaining goals or a block's return values. Hits are grouped into events, and SlotCrush
 * calls that follow one Level().EventCounter() call belong to the same event. Kinds that level
 * text cannot make are put into a cell by hand.
 */
#include "map3/board/blocks/ribbon.h"
#include "map3/board/blocks/rock_candy.h"
#include "map3/board/blocks/waiting_blocks.h"
#include "map3/board/chips/chip.h"
#include "map3/board/input/content_assistant.h"
#include "map3/play/goals/map_goals.h"
#include "map3/still_board_test.h"

namespace plum {

namespace {

class BlockTest : public StillBoardTest {
protected:
    /// For the kinds that no level text makes.
    template <class Block>
    static Block* PutBlock(std::string_view name, BoardPosition at) {
        ChipAt(at)->HideChip(false);
        Block* block = ContentAssistant::GetItem<Block>(name, Cell(at)->Owner());
        block->slot = Cell(at);
        block->Initialize();
        Cell(at)->SetBlock(block);
        return block;
    }
};

// The second hit acts on what the first one left, so O2.3 becomes O2.2 from the match beside it
// and O2.1 from the hit in its cell. Crush id 1 is the colour written as N2, so it lowers drink
// O11.2 and leaves O11.3 alone.
TEST_F(BlockTest, EachKindOfBlockHasItsOwnRuleForAMatchBesideItAndAHitInItsCell) {
    struct Case {
        const char* item;
        const char* afterNearHit;
        const char* afterOwnHit;
        bool takesHammer;
    };

    const Case cases[] = {
        {"O2.3", "O2.2", "O2.1", true},
        {"N2:O1", "N2:O1", "N2", true},
        {"O4", "O4", "E", true},
        {"O7", "O7", "E", true},
        {"O8.H2", "O8.H1", "E", true},
        {"O11.2.H2", "O11.2.H1", "E", true},
        {"O11.3.H2", "O11.3.H2", "O11.3.H2", true},
        {"O12", "O12", "O12", true},
        {"O13.2:2", "O13.2:2", "O13.2:2", false},
        {"O5", "O5", "O5", false},
        {"N2:B2", "N2:B2", "E:B1", true},
    };

    for (const Case& kind : cases) {
        StartStill(fmt::format("{} 4,4", kind.item));
        const BlockInterface* block = Cell({4, 4})->GetBlock();
        // A case without a block, such as N2:B2, counts as taking the hammer.
        EXPECT_EQ(!block || block->EnableBoosterHammer(), kind.takesHammer) << kind.item;

        Crush({3, 4}, {.radius = true, .fromCrushId = 1});
        EXPECT_EQ(ItemAt({4, 4}), kind.afterNearHit);
        Crush({4, 4}, {.fromCrushId = 1});
        EXPECT_EQ(ItemAt({4, 4}), kind.afterOwnHit);
    }
}

TEST_F(BlockTest, ARemovedBlockCountsOnceForItsGoal) {
    for (const auto& [item, goal] : {std::pair{"O2.1", "O2"},
                                     {"N2:O1", "O1"},
                                     {"O4", "O4"},
                                     {"O7", "O7"},
                                     {"O11.2.H1", "O11"},
                                     {"N2:B1", "B"},
                                     {"O8.H1.C1", "O8"},
                                     {"O8.G1.T1", "O8.1"},
                                     {"O8.S1.T1", "O8.2"},
                                     {"O8.B1.T1", "O8.3"}}) {
        StartStill(fmt::format("{} 4,4", item), {.goals = fmt::format("{}:3", goal)});
        Level().EventCounter();
        Field().SlotCrush(4, 4, {.fromCrushId = 1});
        Crush({4, 4}, {.fromCrushId = 1});
        EXPECT_EQ(Goals(), fmt::format("{}:2", goal));
    }
}

TEST_F(BlockTest, AMatchThatTouchesABlockTwiceTakesOneLevel) {
    for (const auto& [item, left] :
         {std::pair{"O2.3", "O2.2"}, {"O8.H3", "O8.H2"}, {"O11.2.H3", "O11.2.H2"}}) {
        // The N2 from 2,3 lands on 3,3 and completes both the row 3,3 to 5,3 and the column 3,3 to
        // 3,5. The block at 4,4 borders 4,3 from the row and 3,4 from the column, so one match
        // reaches it twice.
        StartStill(fmt::format("N2 3,4 4,3 5,3 3,5 2,3; {} 4,4", item));
        Move({2, 3}, {3, 3});
        EXPECT_EQ(ItemAt({4, 4}), left);
    }
}

TEST_F(BlockTest, ADrinkHitByAnotherColourTakesNoSecondHitInThatEvent) {
    StartStill("O11.2.H1 4,4");
    Level().EventCounter();
    // The wrong colour does no damage, yet it uses up the drink's hit for the event, so the right
    // colour after it leaves H1 standing.
    Field().SlotCrush(4, 4, {.fromCrushId = 3});
    Field().SlotCrush(4, 4, {.fromCrushId = 1});

    EXPECT_EQ(ItemAt({4, 4}), "O11.2.H1");
}

TEST_F(BlockTest, AJailHoldsItsChipOverAGapUntilHalfASecondAfterItsHit) {
    Start({.rows = "N2:O1\nE"});
    Level().EventCounter();
    Field().SlotCrush(0, 1, {});
    StepSeconds(0.45f);
    EXPECT_EQ(ItemAt({0, 0}), "E");

    Settle();
    EXPECT_EQ(BoardText(), Rows("E\nN2"));
}

TEST_F(BlockTest, EveryHitOnACartonRaisesTheMilkAndAllCartonsGoWhenItReachesTheBells) {
    StartStill("O10 0,6 8,6; :MK 4,0; :BDE 4,3", {.goals = "N0O:1", .mode = GoalTarget::CollectCracker});
    // The milk starts in row 0 and the bell hangs in row 3, so three hits are needed. Two on the
    // same carton count as two.
    Field().SlotCrush(0, 6, {});
    Field().SlotCrush(0, 6, {});
    EXPECT_EQ(Level().Goals().curOreoMilkHeight, 2);
    EXPECT_FALSE(Level().Goals().canMakeOreoCracker);

    Crush({8, 6});

    EXPECT_EQ(CountOf("O10"), 0);
    EXPECT_TRUE(Level().Goals().canMakeOreoCracker);
    EXPECT_THAT(Field().listCowBell, testing::IsEmpty());
}

TEST_F(BlockTest, NumberChocolatesAreUnwrappedInTheirOrder) {
    StartStill("O13.2:1 0,0; O13.2:2 2,2 4,4; O13.6:3 8,8", {.goals = "O13:4"});
    // Order 1 is open from the start, order 2 opens when order 1 is gone, and order 3 waits for
    // both chocolates of order 2. Three of the four are crushed, which leaves 1.
    EXPECT_EQ(ItemAt({0, 0}), "N2#1");

    Crush({0, 0});
    EXPECT_EQ(CountOf("N2#2"), 2);
    EXPECT_EQ(ItemAt({8, 8}), "O13.6:3");

    Crush({2, 2});
    Crush({4, 4});
    EXPECT_EQ(CountOf("N6#3"), 1);
    EXPECT_EQ(Goals(), "O13:1");
}

TEST_F(BlockTest, AFriendAndAConnectorAreRescuedOnceAndFreeTheirCells) {
    StartStill("O5:B2 2,2; O5 3,3", {.goals = "O5:2"});
    PutBlock<ConnectionObj>("ConnectionObj", {6, 6});
    for (const BoardPosition at : {BoardPosition(2, 2), BoardPosition(6, 6)}) {
        BlockInterface* block = Cell(at)->GetBlock();
        block->Rescue();
        block->Rescue();
    }
    Settle();

    EXPECT_EQ(ItemAt({2, 2}), "E");
    EXPECT_EQ(ItemAt({6, 6}), "E");
    EXPECT_EQ(Goals(), "O5:1");
    EXPECT_EQ(Field().remainRescueFriendInBoard, 1);
}

TEST_F(BlockTest, RockCandyHasNoMoreLevelsThanPictures) {
    StartStill(":B1 0,0");
    RockCandy& rock = *Cell({0, 0})->rockCandy;
    rock.Remove();
    EXPECT_FALSE(rock.Crush());

    // Level 7 is cut to 2: the first Crush leaves one level and returns false, the second takes
    // the last and returns true.
    rock.SetLevel(7);
    EXPECT_FALSE(rock.Crush());
    EXPECT_TRUE(rock.Crush());
}

TEST_F(BlockTest, ChargesInTheEarthBlastTheirCellsAndSetEachOtherOff) {
    // The charge at 0,0 clears the cells up to two steps away and so reaches 2,0. That one clears
    // column 2 and reaches 2,8, which clears no cell beside its own. The chain adds five moves to
    // the ten.
    StartStill("O8.H1.B1 0,0; O8.H1.B3 2,0; O8.H1.B2 2,8", {.moves = 10});
    Crush({0, 0});

    EXPECT_EQ(MapOf("E"), Rows(R"(..#......
                                  ..#......
                                  ..#......
                                  ..#......
                                  ..#......
                                  ..#......
                                  #.#......
                                  ###......
                                  ###......)"));
    EXPECT_EQ(Moves(), 15);
}

TEST_F(BlockTest, YarnUnravelsFromABrokenButtonAndTakesAButtonWithItOnlyWithItsLastStrand) {
    // Button 1,1 needs two hits and holds strands 2,1 and 3,1. Button 4,1 also holds 4,2, which
    // runs on to 4,3. Breaking 1,1 therefore spares 4,1, and breaking 4,3 takes its last strand,
    // so all six cells end up empty.
    StartStill("E:YARN.2 1,1; E:YARN 2,1 3,1 4,2; E:YARN.3 4,1; E:YARN.1 4,3");
    Crush({2, 1});
    EXPECT_EQ(CountOf("YARN"), 3);

    // A button takes both hits of one event.
    Field().SlotCrush(1, 1, {});
    Field().SlotCrush(1, 1, {});
    Settle();
    EXPECT_EQ(CountOf("YARN"), 1);
    EXPECT_EQ(ItemAt({1, 1}), "E");
    EXPECT_EQ(ItemAt({4, 1}), "YARN.3");

    Crush({4, 3});
    EXPECT_EQ(CountOf("E"), 6);
}

TEST_F(BlockTest, ARibbonUnrollsFromItsLastKnot) {
    StartStill("");
    std::vector<Ribbon*> chain;
    for (const auto& [at, shape] :
         {std::pair{BoardPosition(1, 1), "S"}, {{2, 1}, "H"}, {{3, 1}, "TL"}, {{3, 2}, "V"}, {{3, 3}, "S"}}) {
        Ribbon* piece = PutBlock<Ribbon>("Ribbon", at);
        piece->Initialize(shape);
        if (!chain.empty()) {
            piece->prevRibbon = chain.back();
            chain.back()->nextRibbon = piece;
        }
        chain.push_back(piece);
    }
    // Piece 1 lies at 2,1 with one knot level, piece 3 at 3,2 with two. The direct hits take one
    // level from each knot, and the crush beside 3,2 takes the last, which releases the whole
    // chain.
    chain[1]->CreateKnot(1, "H");
    chain[3]->CreateKnot(2, "V");

    for (const BoardPosition hit : {BoardPosition(3, 1), BoardPosition(2, 1), BoardPosition(3, 2)}) {
        Crush(hit);
        EXPECT_EQ(CountOf("RBN"), 5);
    }
    Crush({4, 2}, {.radius = true});
    EXPECT_EQ(CountOf("RBN"), 0);
}

} // namespace

} // namespace plum
