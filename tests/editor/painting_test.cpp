// The rules of painting, without a screen.

#include "tools/editor/painting.h"

#include "match3/stage/notation/level_text.h"
#include "match3/stage/notation/vocabulary.h"
#include "match3/stage/stage_checker.h"
#include "match3/stage/stage_data.h"
#include "support/game_test.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum PanelType;

class PaintingTest : public GameTest {
protected:
    void Open(std::string_view levelText) {
        stage = ParseLevel(levelText);
        painting.ReadCells();
    }

    /// What the stage holds in a cell: its tiles from the bottom, then its piece as level text.
    std::string Written(int index) const {
        std::string text;
        for (const PanelData& tile : stage.panels[index].listinfo) {
            text += EnumName(tile.paneltype) + " ";
        }
        return text + PieceToken({stage.items[index], stage.colors[index]});
    }

    std::vector<int> CellsWith(PanelType type) const {
        std::vector<int> cells;
        for (int index = 0; index < kCellCount; ++index) {
            if (stage.panels[index].Find(type)) {
                cells.push_back(index);
            }
        }
        return cells;
    }

    void PaintBelt(const std::vector<int>& path) {
        for (const int index : path) {
            painting.SetPanel_Click(index, ConveyerBelt, 1);
        }
        painting.JoinBelt(path);
    }

    /// "Start Left Right": its type, and the sides where pieces come in and go out.
    std::string Belt(int index) const {
        const auto belt = ParseRecord<ConveyerBeltInfo>(stage.panels[index].Find(ConveyerBelt)->addData);
        return fmt::format("{} {} {}", EnumName(belt->Type), EnumName(belt->Dir_In), EnumName(belt->Dir_Out));
    }

    struct TileCase {
        std::string level;
        PanelType tile;
        std::string written;
    };

    /// Cell 0 has a red bomb, and a tile in every layer.
    const std::string kFullCell = "put rb 0,0\nstele 0,0 2x1\nbelt 0,0 > 1,0\nice 0,0\nexit 0,0";

    Stage stage;
    Painting painting{stage};
};

TEST_F(PaintingTest, PlacingATileClearsWhatCannotStayWithIt) {
    const TileCase cases[] = {
        {kFullCell, Default_Full, "Default_Full Stele Stele_Hide ConveyerBelt Ice_Cage FoodArrive *."},
        {kFullCell, Default_Empty, "Default_Empty __"},
        {kFullCell, Creator_Empty, "Creator_Empty __"},
        {kFullCell, Wafer_floor, "Default_Full Stele Wafer_floor ConveyerBelt Ice_Cage FoodArrive rb"},
        {kFullCell, Bread_Block, "Default_Full Stele Stele_Hide Bread_Block Ice_Cage FoodArrive __"},
        {kFullCell, Fixed_Block, "Default_Full Stele Fixed_Block Ice_Cage FoodArrive __"},
        {kFullCell, MagicColor, "Default_Full Stele MagicColor Ice_Cage FoodArrive rb"},
        {kFullCell, Cake_A, "Default_Full Cake_A __"},
        {kFullCell, JewelTree_A, "Default_Full Stele JewelTree_A __"},
        {kFullCell, Creator_Key, "Default_Full Creator_Key __"},
        {kFullCell, Lolly_Cage, "Default_Full Stele Stele_Hide ConveyerBelt Lolly_Cage FoodArrive rb"},
        {kFullCell, Warp_In, "Default_Full Stele Stele_Hide ConveyerBelt Ice_Cage Warp_In rb"},
        {"hole 0,0", Jam, "Default_Full Jam *."},
        {"hole 0,0", Bread_Block, "Default_Full Bread_Block __"},
        {"put vv 0,0", Jam, "Default_Full Jam *."},
        {"put ## 0,0", Jam, "Default_Full Fixed_Block __"},
        {"put B1 0,0", Default_Full, "Default_Full Bread_Block __"},
    };

    for (const auto& [level, tile, written] : cases) {
        Open(level);
        painting.SetPanel_Click(0, tile, 1);
        EXPECT_EQ(Written(0), written) << EnumName(tile) << " on " << level;
    }
}

TEST_F(PaintingTest, RemovingATileEmptiesItsLayerWhateverThatHolds) {
    const TileCase cases[] = {
        {kFullCell, Default_Full, "Default_Empty __"},
        {kFullCell, Stele, "Default_Full Stele_Hide ConveyerBelt Ice_Cage FoodArrive rb"},
        {kFullCell, Jam, "Default_Full Stele ConveyerBelt Ice_Cage FoodArrive rb"},
        {kFullCell, MagicColor, "Default_Full Stele Stele_Hide Ice_Cage FoodArrive rb"},
        {kFullCell, Bottle_Cage, "Default_Full Stele Stele_Hide ConveyerBelt FoodArrive rb"},
        {kFullCell, Warp_Out, "Default_Full Stele Stele_Hide ConveyerBelt Ice_Cage rb"},
        {"hole 0,0", Default_Empty, "Default_Full *."},
        {"put vv 0,0", Creator_Empty, "Default_Full *."},
        {"put B3 0,0", ConveyerBelt, "Default_Full *."},
        {"put ff 0,0", Creator_Key, "Default_Full *."},
        // Where there is nothing to remove, the piece stays.
        {"put rb 0,0", Bread_Block, "Default_Full rb"},
        {"put rb 0,0", Default_Empty, "Default_Full rb"},
    };

    for (const auto& [level, tile, written] : cases) {
        Open(level);
        painting.DeletePanel(0, tile);
        EXPECT_EQ(Written(0), written) << EnumName(tile) << " from " << level;
    }
}

TEST_F(PaintingTest, PiecesStandOnlyWhereTheTilesAllowThem) {
    Open("*. *. B1 ..");
    for (int index = 0; index < 4; ++index) {
        painting.SetItem(index, {ItemType::Key, ColorType::BLUE});
    }
    EXPECT_EQ(FormatGrid(stage), "bk bk B1\n");
    EXPECT_EQ(stage.items[2], ItemType::None);
    EXPECT_EQ(stage.items[3], ItemType::None);

    painting.DeleteItem(0, false);
    painting.DeleteItem(1, true);
    EXPECT_EQ(FormatGrid(stage), "*. __ B1\n");
}

TEST_F(PaintingTest, ACakeAtTheEdgeGetsOnlyTheQuartersOnTheField) {
    Open("");
    painting.SetPanel_Click(8, Cake_A, 3);
    painting.SetPanel_Click(75, Cake_A, 3);

    EXPECT_THAT(CellsWith(Cake_A), ElementsAre(8, 75));
    EXPECT_THAT(CellsWith(Cake_B), ElementsAre(76));
    EXPECT_THAT(CellsWith(Cake_C), ElementsAre(17));
    EXPECT_THAT(CellsWith(Cake_D), IsEmpty());
}

TEST_F(PaintingTest, ASteleIsPlacedWholeOrNotAtAll) {
    constexpr int kSquare = static_cast<int>(SteleType::Stele_2X2);

    Open("");
    for (const int anchor : {17, 72, 16, 6}) {
        painting.SetPanel_Click(anchor, Stele, kSquare);
    }

    EXPECT_THAT(CellsWith(Stele), ElementsAre(16, 17, 25, 26));
    EXPECT_EQ(stage.panels[26].Find(Stele)->value, 16);
}

TEST_F(PaintingTest, ArrowsAddUpAreWrittenSortedAndGoTogether) {
    using enum DROP_DIR;

    Open("spawn rows 0");
    for (const DROP_DIR direction : {List, L, D, L}) {
        painting.SetDropDir(4, direction);
    }
    SettleGravity(stage);
    EXPECT_THAT(stage.DropDirs[4], ElementsAre(D, U, L, List));
    EXPECT_TRUE(stage.isUseGravity);
    EXPECT_NE(stage.defaultSpawnLineY, kEveryLine);

    painting.DeleteDropDir(4);
    SettleGravity(stage);
    EXPECT_THAT(stage.DropDirs[4], ElementsAre(U));
    EXPECT_FALSE(stage.isUseGravity);
    EXPECT_EQ(stage.defaultSpawnLineY, kEveryLine);
}

TEST_F(PaintingTest, TheWheelTurnsABeltsEndsUntilTheyCloseALoop) {
    Open("goal red 5");
    PaintBelt({0, 1, 10, 9});
    EXPECT_EQ(Belt(0), "Start Left Right");
    EXPECT_EQ(Belt(9), "End Right Right");

    painting.TurnWheel(9, 1, true);
    painting.TurnWheel(1, 1, false);
    painting.TurnWheel(9, -3, false);
    EXPECT_EQ(Belt(1), "Mid Left Bottom");
    EXPECT_EQ(Belt(9), "End Right Top");

    painting.TurnWheel(0, 1, false);
    EXPECT_EQ(Belt(0), "Mid Bottom Right");
    EXPECT_EQ(Belt(9), "Mid Right Top");
    EXPECT_THAT(CheckStage(stage, 0), IsEmpty());
}

TEST_F(PaintingTest, ANewBeltDoesNotShareItsNumberWithABeltOfTheLevelText) {
    Open("goal red 5\nbelt 0,4 > 8,4");
    PaintBelt({1, 2, 3});
    EXPECT_THAT(CheckStage(stage, 0), IsEmpty());
}

TEST_F(PaintingTest, EveryShippedLevelIsTheSameAfterAllItsCellsAreWrittenAndSaved) {
    const int count = DataManager::CountStages();
    ASSERT_GE(count, 60);

    for (int level = 1; level <= count; ++level) {
        stage = DataManager::LoadStage(level).value();
        const Json shipped = ToJson(stage);

        painting.ReadCells();
        for (int index = 0; index < kCellCount; ++index) {
            painting.SaveCopyData(index);
        }
        SettleGravity(stage);
        ASSERT_TRUE(DataManager::SaveStage(level, stage, 0));

        const Json saved = ToJson(DataManager::LoadStage(level).value());
        for (const auto& [key, value] : shipped.Members()) {
            EXPECT_TRUE(saved[key] == value) << key << " of level " << level;
        }
    }
}

} // namespace
} // namespace plum
