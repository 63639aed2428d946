#include "app/areas.h"
#include "core/hooks.h"
#include "core/tables/server_data_table.h"
#include "map3/board/level/episode_tables.h"
#include "map3/board/level/map_data.h"
#include "support/game_test.h"

namespace plum {

namespace {

using testing::ElementsAre;

class MapRecordTest : public GameTest {
protected:
    static MapData RecordOf(GoalTarget mode, std::string parameters,
                            std::vector<PacketGameMapData> boards = {{}}) {
        return MapData({.game_mode = static_cast<int>(mode), .gid = 7, .map_mode = std::move(parameters)},
                       boards);
    }
};

TEST_F(MapRecordTest, TheTablesKeepTheFirstRecordOfALevelAndItsLastFirstBoard) {
    EXPECT_TRUE(MapData(3).isNewLevel);

    MapData::ReceiveServerGameData({{.collect_data = "N0W:2", .gid = 3, .move_count = 12},
                                    {.gid = 3, .move_count = 99},
                                    {.collect_data = "N0W:2", .game_mode = 8, .gid = 4},
                                    {.collect_data = "N0V:2", .gid = 5}});
    MapData::ReceiveServerMapData({{.board_data = "N1", .gid = 3, .mid = 1},
                                   {.board_data = "N2", .gid = 3, .mid = 1},
                                   {.board_data = "N3", .gid = 3, .mid = 2},
                                   {.board_data = "N4", .gid = 3, .mid = 0}});

    MapData level(3);
    EXPECT_FALSE(level.isNewLevel);
    EXPECT_EQ(level.moveCount, 12);
    EXPECT_EQ(level.SubMapCount(), 1);
    EXPECT_EQ(level.CurrentMapBoardData()->chips(0, 0), 2);

    const MapData missing(40);
    EXPECT_EQ(missing.gid, 1);
    EXPECT_EQ(missing.moveCount, 30);

    EXPECT_EQ(MapData::LevelCount(), 3);
    EXPECT_EQ(MapData::GetGoalTarget(4), GoalTarget::Jelly);
    EXPECT_TRUE(MapData::IsCollectMakeSpecial(3));
    EXPECT_FALSE(MapData::IsCollectMakeSpecial(4));
    EXPECT_FALSE(MapData::IsCollectMakeSpecial(5));
}

TEST_F(MapRecordTest, BrokenTablesStillGiveARecordAtStartUp) {
    ComposeMap();
    ServerDataTable::Instance().LoadTableSpecGameLevelData(
        {{.collect_data = "N1:1,N2:2,N3:3,N4:4,N5:5", .game_mode = 1, .gid = 2, .map_mode = "Prob:0/0/0"}});

    ExpectError("Map level 2: there are more than four goals, beginning with: \"N5:5\"");
    ExpectError("Map level 2: the map table has no board");
    ExpectError("Map level 2: the bring-down weights");
    Hooks().levelRecordWanted.Raise(2);

    MapData& level = MapData::Main();
    EXPECT_EQ(level.GetCollectJsonFormat(), "N1:1,N2:2,N3:3,N4:4");
    EXPECT_THAT(level.dropBringDownProb, ElementsAre(33, 33, 34));
    EXPECT_TRUE(level.CurrentMapBoardData()->GetSlot(8, 8));
}

TEST_F(MapRecordTest, AGoalWithoutACountKeepsItsPlaceEmpty) {
    const MapData level({.collect_data = "N1:20,O1,RB:2,J:many"}, {{}});

    EXPECT_EQ(level.collectBlocks[1].blockType, "");
    EXPECT_EQ(level.collectBlocks[3].blockType, "J");
    EXPECT_EQ(level.GetRescueGingerManCount(), 2);
    EXPECT_EQ(level.GetCollectJsonFormat(), "N1:20,RB:2");
}

TEST_F(MapRecordTest, GoalNamesTakeOnlyTheNumbersOfTheirKind) {
    using enum CollectBlockType;
    const std::pair<const char*, CollectBlockType> names[] = {{"N6", NormalPurple},
                                                              {"B", RockCandy},
                                                              {"B2", RockCandy},
                                                              {"B3", Null},
                                                              {"O1", ChocolateJail},
                                                              {"O11.6", CarbonatedDrink},
                                                              {"O11.0", Null},
                                                              {"O13.0", NumberChocolate},
                                                              {"O2.3", Crunky},
                                                              {"O2.4", Null},
                                                              {"O8", DiggingCandy},
                                                              {"O8.1", DiggingTreasure_G1},
                                                              {"O8.3", DiggingTreasure_G3},
                                                              {"O10", Null},
                                                              {"", Null}};

    for (const auto& [name, kind] : names) {
        EXPECT_EQ(MapDataCollectBlock{name}.GetCollectBlockType(), kind) << name;
    }
}

TEST_F(MapRecordTest, AModeReadsAndWritesOnlyItsOwnParameters) {
    const std::string all =
        "ReducingMoveCount:3,KeepShow=2,Prob:50/50,ThrowProb:1/2/3/4/5/6/7,Direction:4,Odd:1";
    const std::pair<GoalTarget, std::string> written[] = {
        {GoalTarget::Score, ""},
        {GoalTarget::BringDown, "KeepShow:2,Prob:50/50/34"},
        {GoalTarget::CollectCracker, "KeepShow:2,Prob:50/50/34"},
        {GoalTarget::RescueVS, "ThrowProb:1/2/3/4/5/6"},
        {GoalTarget::Digging, "Direction:4"}};

    for (const auto& [mode, text] : written) {
        EXPECT_EQ(RecordOf(mode, all).GetParamJsonFormat(), "ReducingMoveCount:3," + text);
    }
    EXPECT_THAT(RecordOf(GoalTarget::Score, all).dropBringDownProb, ElementsAre(33, 33, 34));
}

TEST_F(MapRecordTest, TheDigFieldFeedsTheSecondBoardFirstInEveryDirection) {
    // Cell 0,0 of the second board is a hole, and that of the third holds a crow.
    const std::vector<PacketGameMapData> boards{{}, {.board_data = "0"}, {.board_data = "O4"}};

    struct Case {
        int direction;
        BoardPosition entering;
        int linesUntilCorner;
    };

    for (const auto [direction, entering, lines] :
         {Case{1, {0, 0}, 9}, {2, {0, 8}, 1}, {3, {0, 0}, 9}, {4, {8, 0}, 1}}) {
        MapData level = RecordOf(GoalTarget::Digging, fmt::format("Direction:{}", direction), boards);
        level.InitForDiggingMode();
        const auto blockAfter = [&, cell = entering](int line) {
            level.currentLineDataIndex = line;
            return level.GetDigCell(level.TransformXYConsiderCurrentLineDataIndex(cell.x, cell.y)).block;
        };

        SCOPED_TRACE(direction);
        EXPECT_EQ(level.widthDig * level.heightDig, 9 * 18);
        EXPECT_TRUE(level.DigCheckLastLine(entering.x, entering.y));
        EXPECT_FALSE(level.DigCheckLastLine(4, 4));
        EXPECT_EQ(blockAfter(lines), IBlockType::DiggingBlank);
        EXPECT_EQ(blockAfter(lines + 9), IBlockType::Crow);
    }

    ExpectError("Map level 7: the digging direction is not 1 to 4");
    EXPECT_EQ(RecordOf(GoalTarget::Digging, "Direction:5", boards).diggingScrollDirection, 1);
}

TEST_F(MapRecordTest, AGroupIsTriggeredOnlyByACrushInsideItsPresentArea) {
    const auto triggers = [](CellGroup& group, int x, int y) {
        group.TurnStartGamePlay();
        group.CheckTriggerCrushSlot(x, y);
        return group.IsTriggerOnGamePlay();
    };

    MapDataMovingSlot moving(2, 6, 5, 2, 3, 2);
    EXPECT_TRUE(triggers(moving, 4, 5));
    EXPECT_FALSE(triggers(moving, 5, 5));
    EXPECT_FALSE(triggers(moving, 2, 4));
    moving.MoveEndGamePlay();
    EXPECT_FALSE(triggers(moving, 4, 5));
    EXPECT_TRUE(triggers(moving, 7, 1));

    MapDataRotationSlot even(true, 4, 4, 2, true);
    EXPECT_TRUE(triggers(even, 3, 3));
    EXPECT_FALSE(triggers(even, 4, 5));
    MapDataRotationSlot odd(false, 4, 4, 3, true);
    EXPECT_TRUE(triggers(odd, 5, 5));
    EXPECT_FALSE(triggers(odd, 2, 4));
}

TEST_F(MapRecordTest, EpisodeTablesAllowEveryBlockAndHaveNoEntryForAnEmptyChip) {
    EXPECT_EQ(EnableEpisodeBlockType::FirstEpisode(IBlockType::Digging_HP2_Treasure_G3), 45001);
    EXPECT_TRUE(EnableEpisodeBlockType::IsEnable(IBlockType::Digging_HP2_Treasure_G3, 0));
    EXPECT_TRUE(EnableEpisodeChip::IsEnable(ChipType::NumberChocolate, 0));
    EXPECT_FALSE(EnableEpisodeChip::IsEnable(ChipType::Empty, 9));
    EXPECT_FALSE(EnableEpisodeCollect::IsEnable(CollectBlockType::Max, 9));
}

} // namespace

} // namespace plum
