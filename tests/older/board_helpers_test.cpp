#include "harness/level_test.h"
#include "match3/pieces/tiles/belt.h"
#include "older/helpers/drop_helpers.h"
#include "older/helpers/virtual_field.h"

namespace plum {

namespace {

using DormantBoardHelpers = LevelTest;

TEST_F(DormantBoardHelpers, TheLookAheadPlansAFallWithoutMovingAnything) {
    StartOnFiller("put o. 0,6 1,8 2,8");
    Cell({0, 7})->ItemDestroy();
    Cell({0, 8})->ItemDestroy();
    const std::string before = BoardText();

    VirtualField plan(Match().m_ListBoard);
    plan.VirtualMyGravityDropItemRow(Cell({0, 8}));

    Cells run;
    EXPECT_EQ(plan.VirtualFindMatches_Dir_Recursive(Cell({2, 8}), ColorType::ORANGE, SQR_DIR::LEFT, run), 2);
    EXPECT_EQ(plan.VirtualItem(Cell({0, 2})), Cell({0, 0})->Piece());
    EXPECT_EQ(plan.VirtualItem(Cell({0, 1})), nullptr);
    EXPECT_EQ(BoardText(), before);
}

TEST_F(DormantBoardHelpers, TheDropHelpersWorkOnAFieldThatFallsDown) {
    StartOnFiller("block 0,4\nhole 1,8\nbelt 3,0 > 4,0");
    const Cells& field = Match().m_ListBoard;

    const Cells starts = DropStartSetting(field);
    ASSERT_GE(starts.size(), 3u);
    EXPECT_EQ(starts[0], Cell({0, 3}));
    EXPECT_EQ(starts[1], Cell({1, 7}));
    EXPECT_EQ(starts[2], Cell({0, 8}));
    EXPECT_FALSE(CheckDropEnd(field, 0));
    EXPECT_TRUE(CheckDropEnd(field, 2));
    EXPECT_EQ(GetNextCoveyerBelt(Cell({3, 0})->GetConveyerBeltPanel())->m_Board, Cell({4, 0}));
    EXPECT_EQ(GetNextCoveyerBelt(Cell({4, 0})->GetConveyerBeltPanel()), nullptr);

    const Item* above = Cell({5, 7})->Piece();
    Cell({5, 8})->ItemDestroy();
    Cell({5, 8})->DropItemRow();
    EXPECT_EQ(Cell({5, 8})->Piece(), above);
}

TEST_F(DormantBoardHelpers, TheFieldSlidesInFromTheRight) {
    Start("");
    AnimateField(Match().GameField);
    StepSeconds(0.15f);
    EXPECT_GT(Match().GameField->position.x, 0);

    StepSeconds(1);
    EXPECT_FLOAT_EQ(Match().GameField->position.x, -2.88f);
}

} // namespace

} // namespace plum
