#include "harness/level_test.h"
#include "match3/engine/cells/drop_chains.h"
#include "match3/engine/steps/steps.h"

namespace plum {

namespace {

std::string Places(const Cells& cells) {
    std::string places;
    for (const Board* cell : cells) {
        places += fmt::format("{}{},{}", places.empty() ? "" : " ", cell->X, cell->Y);
    }
    return places;
}

using FallingTest = LevelTest;

TEST_F(FallingTest, PiecesFallThroughHolesAndSlideOnlyWhereNothingComesStraight) {
    struct Fall {
        const char* what;
        const char* before;
        const char* after;
    };

    // The pair at the right keeps a move on the board.
    for (const Fall& fall : {
             Fall{"through a hole", "r. .. @@\n.. .. g.\n__", "__ .. @@\n.. .. g.\nr. .. .."},
             Fall{"beside a wall", "r. ## .. @@\nb. __ .. g.", "__ ## .. @@\nb. r. .. g."},
             Fall{"its own column first", "r. ## .. @@\n__ __ .. g.", "__ ## .. @@\nr. __ .. g."},
             Fall{"not under a piece that is coming", "r. b. .. @@\ny. __ .. g.", "r. __ .. @@\ny. b. .. g."},
             Fall{"below a cage", "r. b. .. @@\ny. __ .. g.\nice 1,0", "__ b. .. @@\ny. r. .. g."},
             Fall{"below lolly", "r. b. .. @@\ny. __ .. g.\nlolly 1,0", "__ b. .. @@\ny. r. .. g."},
             Fall{"below a bottle", "r. b. .. @@\ny. __ .. g.\nbottle 1,0", "__ b. .. @@\ny. r. .. g."},
             Fall{"through a warp", "r. .. __ .. @@\nb. .. __ .. g.\nwarp 0,1 > 2,0",
                  "__ .. r. .. @@\n__ .. b. .. g."},
             Fall{"round a bend", "r. .. .. .. @@\nb. __ __ .. g.\nfall 1-2,1 right",
                  "__ .. .. .. @@\n__ r. b. .. g."},
             Fall{"from either of two sides",
                  "r. __ b. .. @@\n.. __ .. .. g.\nfall 1,0 left right\nput r. 2,0",
                  "__ r. __ .. @@\n.. r. .. .. g."},
         }) {
        Start(fmt::format("{}\nspawn none", fall.before));
        EXPECT_EQ(BoardText(), Rows(fall.after)) << fall.what;
    }
}

TEST_F(FallingTest, NewPiecesEnterInOpenColumnsAndBelowCreators) {
    Start(R"(
        __ .. __ .. ss .. vv .. @@
        __ .. __ .. __ .. __ .. g.
        spawn 0
        gate spiral max 1 every 0 columns none)");

    EXPECT_TRUE(Cell({0, 0})->Piece() && Cell({0, 1})->Piece());
    EXPECT_EQ(TokenAt({2, 1}), "__");
    EXPECT_EQ(TokenAt({4, 1}), "SP");
    EXPECT_EQ(TokenAt({6, 1}), "__") << "a plain creator obeys the spawn columns";
}

TEST_F(FallingTest, ATutorialChoosesTheNextColours) {
    StartOnFiller("spawn 0");
    Board::Lists().isTutorialSeed = true;
    Board::Lists().List_Seed = {ColorType::ORANGE};

    Booster(CashItem::Hammer, {0, 0});
    Settle();

    EXPECT_EQ(TokenAt({0, 0}), "o.");
    EXPECT_FALSE(Board::Lists().isTutorialSeed);
}

TEST_F(FallingTest, CirclesOfFeedersComeToRest) {
    for (const char* circle : {
             "r. .. @@\n__ .. g.\nb.\nwarp 0,2 > 0,0",
             "r. b. .. @@\n__ y. .. g.\nfall 0,0 left\nfall 1,0 up\nfall 1,1 right\nchain-ends 0,1 3,1",
             "r. __ .. @@\nb. y. .. g.\nfall 0,0 left down\nfall 1,0 right down",
         }) {
        SCOPED_TRACE(circle);
        Load(fmt::format("{}\nspawn none", circle));

        EXPECT_EQ(SettleLevel(), LevelOutcome::Waiting);
        EXPECT_EQ(CountOf("__"), 1);
    }
}

TEST_F(FallingTest, DropPassesStartAtTheEndsOfTheChains) {
    Start("");
    EXPECT_EQ(Places(Match().m_ListDropStart), "0,8 1,8 2,8 3,8 4,8 5,8 6,8 7,8 8,8");
    EXPECT_EQ(Match().m_ListDropHead.size(), 9);

    Start("block 0,4\nwarp 1,8 > 2,0");
    EXPECT_EQ(Places(FindListDropBoards(Cell({0, 0}))), "0,3");
    EXPECT_EQ(Places(FindListDropBoards(Cell({0, 5}))), "0,8");
    EXPECT_EQ(Places(FindListDropBoards(Cell({1, 0}))), "2,8");

    Start("chain-ends 0-8,8 4,4");
    EXPECT_EQ(Match().m_ListDropStart.front(), Cell({4, 4}));
}

TEST_F(FallingTest, ATimeBombKeepsItsCountThroughAWarp) {
    Start(R"(
        rt .. y. .. @@ g.
        warp 0,0 > 2,0
        spawn none)");
    Cell({0, 0})->Piece()->m_Value = 4;

    Booster(CashItem::Hammer, {2, 0});
    Settle();

    EXPECT_EQ(TokenAt({2, 0}), "rt");
    EXPECT_EQ(Cell({2, 0})->Piece()->m_Value, 4);
    EXPECT_EQ(Pieces().live.timeBombs, 1);
}

TEST_F(FallingTest, ARestingPieceNeedsFourteenFramesForItsFirstCell) {
    Start("r. .. @@ g.\ny.\nspawn none");
    Cell({0, 1})->ItemDestroy();
    Match().EnsureMatching();

    Step(13);
    EXPECT_TRUE(Cell({0, 1})->IsPieceMoving());
    Step();
    EXPECT_FALSE(Cell({0, 1})->IsPieceMoving());
}

TEST_F(FallingTest, AnEmptyColumnTakesInAPieceEveryThirteenFrames) {
    Start("r. .. @@ g.\ny.\nb.\np.\ng.\nr.");
    for (int row = 0; row < 6; ++row) {
        Cell({0, row})->ItemDestroy();
    }
    Match().EnsureMatching();

    std::vector<int> entries;
    const Item* newest = nullptr;
    for (int frame = 1; frame <= 30; ++frame) {
        Step();
        if (const Item* top = Cell({0, 0})->Piece(); top && std::exchange(newest, top) != top) {
            entries.push_back(frame);
        }
    }
    EXPECT_THAT(entries, testing::ElementsAre(1, 14, 27));
}

TEST_F(FallingTest, ALongFallDoesNotStutterAtTheCells) {
    Start("r. .. @@ g.\nB1\n__\n__\n__\n__\n__\n__\n__\nspawn none");
    const Item* piece = Cell({0, 0})->Piece();
    Booster(CashItem::Hammer, {0, 1});
    ASSERT_TRUE(StepUntil([&] { return piece->m_Board->Y == 2; }));

    float lastStride = 0;
    for (int frame = 0; frame < 60 && piece->m_Board->Y < 8; ++frame) {
        const float height = piece->Owner()->WorldPosition().y;
        Step();
        const float stride = height - piece->Owner()->WorldPosition().y;
        EXPECT_GT(stride, 0.75f * lastStride) << "in row " << piece->m_Board->Y;
        lastStride = stride;
    }
    EXPECT_EQ(piece->m_Board->Y, 8);
}

TEST_F(FallingTest, TheDropStepMovesEveryColumnOnceAndHandsOver) {
    StartOnFiller("");
    const Item* above = Cell({5, 7})->Piece();
    Cell({5, 8})->ItemDestroy();

    DropStep().Step_Play();

    EXPECT_EQ(Cell({5, 8})->Piece(), above);
    EXPECT_EQ(Match().m_StepType, StepType::Matching);
}

TEST_F(FallingTest, TheBoardCheckFindsAnEmptyCellThatCouldBeFed) {
    for (const char* level :
         {"r. .. @@ g.\nb.", "## r. .. @@ g.\nb. y.", ".. .. r. .. @@ g.\nb.\nwarp 2,0 > 0,1"}) {
        Start(fmt::format("{}\nspawn none", level));
        Cell({0, 1})->ItemDestroy();
        EXPECT_THAT(FindBoardFaults(), testing::ElementsAre(testing::HasSubstr("0,1 is empty"))) << level;
    }
}

} // namespace

} // namespace plum
