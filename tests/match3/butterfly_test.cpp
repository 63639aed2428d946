#include "harness/level_test.h"
#include "match3/pieces/abilities/butterfly_targets.h"

namespace plum {

namespace {

class ButterflyTest : public LevelTest {
protected:
    static std::string Targets(bool fromJam) {
        std::vector<std::string> cells;
        for (const Board* cell :
             GetFlyTargetBoards(Match().m_ListBoard, Missions().List_MsInfo_PC, fromJam)) {
            cells.push_back(fmt::format("{},{}", cell->X, cell->Y));
        }
        return fmt::format("{}", fmt::join(cells, " "));
    }
};

TEST_F(ButterflyTest, AButterflyChoosesItsTargetFromTheFirstGroupThatIsNotEmpty) {
    struct Case {
        const char* why;
        const char* lines;
        const char* targets;
        bool fromJam = false;
    };

    const Case cases[] = {
        {"steles come first", "stele 0,0 2x1\nwafer 2,1\ngoal wafer\ngoal red 5", "0,0 1,0"},
        {"then wafers", "wafer 2,1\ngoal red 5\ngoal wafer", "2,1"},
        {"jam, when it starts on jam", "jam 0-3,0 0-1,1\nput F1 0,0\ngoal jam\ngoal food1 1", "2,1 3,1",
         true},
        {"else what holds up a food", "jam 0-3,0 0-1,1\nput F1 0,0\ngoal jam\ngoal food1 1", "0,1"},
        {"all other goals alike", "goal red 5\ngoal green 5", "0,0 2,1 1,0"},
        {"but none that is met", "goal red 0\ngoal green 5", "1,0"},
        {"a bottled piece is out of reach", "bottle 0,0\ngoal red 5", "2,1"},
        {"cages", "ice 0,0\nlolly 1,1\ngoal ice\ngoal lolly", "0,0 1,1"},
        {"keys, without a goal in sight", "put ok 1,1\nput B1 0,1\ngoal orange 5", "1,1"},
        {"then breakable tiles", "put B1 0,1\ngoal orange 5", "0,1"},
        {"a cake's quarters, once each", "put KK 0-1,0-1\ngoal orange 5", "0,0 1,0 0,1 1,1"},
        {"then whatever can burst", "put om 0,0 0,1\nput F1 1,0 1,1\ngoal orange 5", "2,0 3,0 2,1 3,1"},
    };
    for (const Case& test : cases) {
        Start(fmt::format("r. g. b. @@\ny. p. r. b.\nspawn none\n{}", test.lines));
        EXPECT_EQ(Targets(test.fromJam), test.targets) << test.why;
    }
}

TEST_F(ButterflyTest, TwoButterfliesSendThreeToDifferentCells) {
    Start("rf gf .. B1 B1 B1 .. b. @@\nspawn none\ngoal bread\ngoal red 5");

    Move({0, 0}, {1, 0});

    EXPECT_EQ(BoardText(), "__ __ .. __ __ __ .. b. @@\n");
}

TEST_F(ButterflyTest, AButterflyCarriesItsPartnersAbilityToTheTarget) {
    const std::pair<const char*, const char*> cases[] = {
        {"g-", "B1 B1 B1 __ __ __ B1 B1 B1"},
        {"g|", "B1 __ B1 B1 __ B1 B1 __ B1"},
        {"gx", "__ B1 __ B1 __ B1 __ B1 __"},
        {"gb", "__ __ __ __ __ __ __ __ __"},
    };
    for (const auto& [partner, expected] : cases) {
        Start(fmt::format("B1 B1 B1\nB1 Cr B1\nB1 B1 B1\n.. .. .. .. .. rf {} @@ b.\n"
                          "spawn none\ngoal cracker\ngoal red 5",
                          partner));

        Move({5, 3}, {6, 3});

        std::vector<std::string> tokens;
        for (int cell = 0; cell < 9; ++cell) {
            tokens.push_back(TokenAt({cell % 3, cell / 3}));
        }
        EXPECT_EQ(fmt::format("{}", fmt::join(tokens, " ")), expected) << partner;
    }
}

TEST_F(ButterflyTest, AButterflysTargetTakesNoOtherHitUntilItArrives) {
    Start("rf .. B3 .. b. @@\nspawn none\ngoal bread");

    Booster(CashItem::Hammer, {0, 0});
    StepSeconds(0.5f);
    Booster(CashItem::Hammer, {2, 0});
    StepSeconds(0.45f);
    EXPECT_EQ(TokenAt({2, 0}), "B3");

    Settle();
    EXPECT_EQ(TokenAt({2, 0}), "B2");
}

TEST_F(ButterflyTest, ARestartTakesBackAButterflyInFlight) {
    const auto butterflies = [] {
        return std::ranges::count_if(
            Match().GameField->GetComponentsInChildren<Item>(), [](const Item* item) {
                return item->m_ItemType == ItemType::Butterfly && item->Owner()->IsActive();
            });
    };

    Start("rf .. B3 .. b. @@\nspawn none\ngoal bread");
    Booster(CashItem::Hammer, {0, 0});
    StepSeconds(0.5f);
    ASSERT_EQ(butterflies(), 1);

    Match().StartGame();
    Settle();
    EXPECT_EQ(butterflies(), 1) << "only the one on the board";
}

} // namespace

} // namespace plum
