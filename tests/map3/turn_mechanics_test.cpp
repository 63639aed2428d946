#include "map3/board/blocks/crow.h"
#include "map3/board/blocks/pastry_bag.h"
#include "map3/board/chips/chip.h"
#include "map3/map_test.h"
#include "map3/play/loop/map_turns.h"

namespace plum {
namespace {

/// Each board has orange chips for two plain matches in its top row, far from the mechanic under test.
class MapMechanicsTest : public MapTest {
protected:
    void StartWith(const std::string& puts, MapLevelText level = {}) {
        StartOnFiller("N2 0,8 2,8 1,7 6,8 8,8 7,7; " + puts, std::move(level));
    }

    void FirstMove() { Move({1, 7}, {1, 8}); }

    void SecondMove() { Move({7, 7}, {7, 8}); }

    void EndBoosterTurn() {
        Level().Turns().TurnEndAfterUsingBooster();
        Settle();
    }
};

TEST_F(MapMechanicsTest, ARailCarriesChipsAndBlocksOneCellForEachMoveOrBoosterButNotAtTheStart) {
    StartWith("N2B:RAIL4001 3,0; O2.2:RAIL50 4,0; N2H:RAIL3001 5,0");
    const auto rail = [] { return ItemAt({3, 0}) + " " + ItemAt({4, 0}) + " " + ItemAt({5, 0}); };
    EXPECT_EQ(rail(), "N2B O2.2 N2H");

    Drag({1, 7}, {1, 8});
    ASSERT_TRUE(StepUntil([] { return Level().IsLockDrop(); }));
    EXPECT_LT(ChipAt({3, 0})->Owner()->position.x, -50) << "it comes out of the portal on the left";
    Settle();
    EXPECT_EQ(rail(), "N2H N2B O2.2");

    EndBoosterTurn();
    EXPECT_EQ(rail(), "O2.2 N2H N2B");
    EXPECT_EQ(Moves(), MapData::kDefaultMoves - 1);
}

TEST_F(MapMechanicsTest, ABagOnARailKeepsItsPlaceInTheCell) {
    StartWith("N2B:RAIL4001 3,0; E:O6.3.1:RAIL50 4,0; N2H:RAIL3001 5,0");
    const SceneObject* bag = Field().listPastryBag.at(0)->Owner();
    const Vec3 place = bag->position;

    EndBoosterTurn();
    EXPECT_EQ(bag->Parent(), Cell({5, 0})->Owner());
    EXPECT_EQ(bag->position, place);
}

TEST_F(MapMechanicsTest, ABagInATurningSquareStaysUprightWithoutAJump) {
    StartWith("E:O6.3.1 4,4; N2B 5,4", {.rotating = "44:3C"});
    const SceneObject* bag = Field().listPastryBag.at(0)->Owner();
    const Vec3 place = bag->position;

    Crush({5, 4});
    Level().Turns().TurnEndAfterUsingBooster();
    float longestStep = 0;
    for (int tick = 0; tick < 120; ++tick) {
        const Vec2 before = bag->WorldPosition();
        Step();
        longestStep = std::max(longestStep, glm::distance(before, Vec2(bag->WorldPosition())));
    }
    EXPECT_LT(longestStep, 2);
    EXPECT_LT(glm::distance(bag->position, place), 0.001f);
}

TEST_F(MapMechanicsTest, AGroupSlidesAtTheStartAndBackOnlyAfterATurnThatHitIt) {
    StartWith("0 0,1 1,1 2,1 3,1 4,1 3,0 4,0; O2.3 0,0; N2B:G 1,0; O2.2 2,0", {.moving = "0020:31"});
    const auto row = [] { return BoardText().substr(BoardText().rfind('\n', BoardText().size() - 2) + 1); };
    EXPECT_THAT(row(), testing::StartsWith("0 0 O2.3 N2B O2.2 "));
    EXPECT_TRUE(Field().dicGeneratorDrop.contains({3, 0}));
    EXPECT_FALSE(Field().dicGeneratorDrop.contains({1, 0}));

    FirstMove();
    EXPECT_THAT(row(), testing::StartsWith("0 0 O2.3 N2B O2.2 "));

    Crush({2, 0});
    EndBoosterTurn();
    EXPECT_THAT(row(), testing::StartsWith("O2.2 N2B O2.2 0 0 "));
    EXPECT_EQ(Cell({0, 0})->Owner()->position, BoardManager::GetSlotLocalPosition(0, 0));
}

TEST_F(MapMechanicsTest, SquaresTurnAQuarterEitherWayWithHolesAndStayUpright) {
    Start({.rows = R"(N1 N3   N4 0 N1 N3
                      N5 O2.1 N6 0 N4 O2.2
                      N4 N6   0  0 0  0)",
           .rotating = "11:3C,52:2R"});
    EXPECT_EQ(BoardText(), Rows(R"(N4 N5   N1 0 N3 O2.2
                                   N6 O2.1 N3 0 N1 N4
                                   0  N6   N4 0 0  0)"));

    for (const Slot* cell : Field().AllSlots()) {
        EXPECT_EQ(cell->Owner()->position, BoardManager::GetSlotLocalPosition(cell->x, cell->y));
        EXPECT_TRUE(!cell->GetChip() || cell->GetChip()->Owner()->WorldRotation() == 0);
    }
}

TEST_F(MapMechanicsTest, AGeneratorKeepsItsPlaceWhenItsCellTurnsAway) {
    Start({.rows = "N1:G N3\nN4 N5", .rotating = "11:2C"});
    EXPECT_TRUE(Cell({0, 1})->generator);
    EXPECT_FALSE(Cell({1, 1})->generator);
}

TEST_F(MapMechanicsTest, CrowsHopAfterAMoveAndAfterABoosterButNotAtTheStart) {
    const auto crowDistance = [] {
        const Slot* cell = Field().listCrowBlock.at(0)->slot;
        return std::abs(cell->x - 4) + std::abs(cell->y - 2);
    };

    StartWith("O4 4,2");
    EXPECT_EQ(crowDistance(), 0);
    FirstMove();
    EXPECT_EQ(crowDistance(), 1);
    EndBoosterTurn();
    EXPECT_EQ(crowDistance() % 2, 0);
}

TEST_F(MapMechanicsTest, SlimeBreedsAtTheStartAndAfterAMoveButNotAfterABooster) {
    StartWith("O9 4,2");
    EXPECT_EQ(CountOf("SLIME"), 1);
    FirstMove();
    EXPECT_EQ(CountOf("SLIME"), 2);
    EndBoosterTurn();
    EXPECT_EQ(CountOf("SLIME"), 2);
}

TEST_F(MapMechanicsTest, ABagShootsAfterAMoveButNotAtTheStartNorInATurnThatRemovedAJail) {
    StartWith("E:O6.0.1 4,2; :O1 6,8");
    EXPECT_EQ(CountOf("O1"), 1);
    EndBoosterTurn();
    EXPECT_EQ(CountOf("O1"), 1);

    SecondMove();
    EXPECT_EQ(CountOf("O1"), 0);
    FirstMove();
    EXPECT_EQ(CountOf("O1"), 1);
}

TEST_F(MapMechanicsTest, AFullJamBottleThrowsAtTheEndOfTheTurn) {
    StartWith("O3.2 4,2");
    for (int hit = 0; hit < 3; ++hit) {
        Crush({4, 2});
    }
    const int orange = CountOf("N2");

    Drag({1, 7}, {1, 8});
    EXPECT_TRUE(StepUntil([] { return !Level().CanISpewCandyFactory(); }, 5));
    EXPECT_FALSE(Level().AcceptsSwap());
    Settle();
    EXPECT_GT(CountOf("N2"), orange - 3);
}

TEST_F(MapMechanicsTest, ChameleonsChangeAfterAMoveButNotAfterABooster) {
    StartWith("N0R 4,0; O2.3 3,0 5,0 4,1");
    const std::string first = ItemAt({4, 0});

    EndBoosterTurn();
    EXPECT_EQ(ItemAt({4, 0}), first);
    FirstMove();
    EXPECT_NE(ItemAt({4, 0}), first);
}

} // namespace
} // namespace plum
