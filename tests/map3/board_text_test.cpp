/*
 * Checks the text form of a board in both directions: a record is parsed into a MapBoardData,
 * whose grids are read directly or written back as text and compared. Cells are listed row by row,
 * nine to a row, as elements joined by colons. Other tests run the first fill, where the digits of
 * the six colours become chip ids one lower, or edit a board before writing it. Faults are logged
 * while a record is read, so ExpectError has to come before the reading.
 */
#include "core/tables/table_records.h"
#include "engine/base/text.h"
#include "map3/board/level/board_tokens.h"
#include "map3/board/level/map_data.h"
#include "support/game_test.h"

#include <algorithm>

namespace plum {

namespace {

class MapBoardTextTest : public GameTest {
protected:
    /// A board of level 7 whose cell 4,4 has this item.
    static PacketGameMapData WithMiddleCell(std::string_view item) {
        // Forty commas put the item at index 40, which is 4 * 9 + 4, the cell 4,4.
        return {.board_data = std::string(40, ',').append(item), .gid = 7};
    }

    // The mode decides what is written: the default keeps BDS and BDE, while under
    // GoalTarget::Score R:BDS becomes R.
    static std::string Rewritten(std::string_view item, GoalTarget mode = GoalTarget::BringDown) {
        return MapBoardData(WithMiddleCell(item)).GetSlotInfoJsonFormat(4, 4, mode);
    }

    static MapBoardData Filled(const PacketGameMapData& record) {
        MapBoardData board(record);
        board.InitForGamePlay();
        board.FirstChipGeneration();
        return board;
    }
};

TEST_F(MapBoardTextTest, EveryElementOfACellFillsItsOwnGrid) {
    const MapBoardData board(
        WithMiddleCell("N3H:O6.4.2:DRL:GS:RB21:B2:J:MK:BDE:RAIL3405:SAFE:TN5:RBN12.3:YARN.2:WH"));
    const BoardPosition cell(4, 4);

    // Before the first fill the grid holds the written digit 3, not the id 2.
    EXPECT_EQ(board.chips[cell], 3);
    EXPECT_EQ(board.powerUps[cell], Powerup::ColorHBomb);
    EXPECT_EQ(board.blocks[cell], IBlockType::PastryBag);
    EXPECT_EQ(std::pair(board.param1[cell], board.param2[cell]), std::pair(4, 2));
    EXPECT_EQ(board.dropDirection[cell], DropDirection::Right);
    EXPECT_EQ(board.rescueGinerManSize[cell], RescueGingerManSize::Size2x1);
    // RAIL3405 splits into the next cell 3,4 and the picture 5.
    EXPECT_EQ(board.dicRailNextPosition.at(cell), BoardPosition(3, 4));
    EXPECT_THAT((std::array{board.rockCandyTile[cell], board.railImage[cell], board.tunnel[cell],
                            board.ribbon[cell], board.knot[cell], board.clothButton[cell]}),
                testing::ElementsAre(2, 5, 5, 12, 3, 2));
    EXPECT_TRUE(board.dropLock[cell] && board.jellyTile[cell] && board.milkTile[cell] &&
                board.bringDownGoal[cell]);
    EXPECT_TRUE(board.safeObsSlot[cell] && board.yarn[cell] && board.wallsH[cell] && !board.wallsV[cell]);
    EXPECT_TRUE(board.dicGeneratorSpecialDropBlock.contains(cell) && board.dicGeneratorDropBlock.empty());
}

TEST_F(MapBoardTextTest, ACellIsWrittenAsItWasReadInTheUsualOrder) {
    for (const char* item :
         {"0", "E", "R", "N6", "N2B", "N0W", "N0L", "N0D", "N0R", "N0O", "O13.4:7", "R:DDL", "R:DU",
          "N1V:G:DLL:O1:RB12:B1:J:MK:BDS:RAIL3405:SAFE:TN2:RBN07.2:YARN.1:WH:WV", "R:GS:BDE:RAIL34"}) {
        EXPECT_EQ(Rewritten(item), item);
    }

    // A hole keeps none of its elements, a block such as O4 drops the chip written with it, an
    // unknown block is ignored, and known elements are put into the usual order.
    const std::pair<const char*, const char*> changed[] = {
        {"0:J:WH", "0"},           {"N-1", "R"},           {"N3X", "N3"}, {"R:WV:J:G", "R:G:J:WV"},
        {"E:O6.3.1", "O6"},        {"N4:O4", "O4"},        {"O99", "R"},  {"R:GX:DX:RB33:B3:ODD:", "R"},
        {"O8.X2.T1x", "O8.B2.T1"}, {"O8.H2.C1.9", "O8.H2"}};
    for (const auto& [item, written] : changed) {
        EXPECT_EQ(Rewritten(item), written);
    }
    EXPECT_EQ(Rewritten("R:BDS", GoalTarget::Score), "R");
}

TEST_F(MapBoardTextTest, EveryBlockTokenNamesItsOwnKind) {
    int withToken = 0;
    for (const IBlockType kind : EnumValues<IBlockType>()) {
        if (const std::string token = GetBlockJsonFormat(kind); !token.empty()) {
            EXPECT_EQ(GetBlockTypeFromString(token), kind) << token;
            ++withToken;
        }
    }
    EXPECT_EQ(withToken, 66);

    // The round trip above would also pass if the kinds were renumbered, so some numbers are
    // pinned here.
    const std::pair<const char*, int> numbers[] = {{"O3.6", 8},  {"O2.1", 9},      {"O8.H3.B2", 32},
                                                   {"O9", 36},   {"O8.S1.T1", 45}, {"O11.2.H3", 56},
                                                   {"O13.6", 75}};
    for (const auto& [token, number] : numbers) {
        EXPECT_EQ(GetBlockTypeFromString(token), static_cast<IBlockType>(number)) << token;
    }
}

TEST_F(MapBoardTextTest, TheFieldsBesideTheCellsAreWrittenAsTheyWereRead) {
    const PacketGameMapData record{.board_data = "R:G,R:G,R:GS,R,R,R,R,R,R,0,0,R,0",
                                   .drop = "00=N3:0:N1H:N0W:E:0:0,GS|20=N2-5:N4V-1:N0R-2",
                                   .drop_block_prob = "1,2,3,0,0,6",
                                   .map_param = "Tutorial:4,5,4,4",
                                   .moving = "0001:21,3031:11",
                                   .road = "48:40",
                                   .rotation = "44:3C,77:2R"};
    const auto written = PacketGameMapData::FromBoard(1, 1, GoalTarget::Score, MapBoardData(record));

    EXPECT_THAT(written.board_data, testing::StartsWith("R:G,R:G,R:GS,R,"));
    // The 13 cells given are filled up to the full 81.
    EXPECT_EQ(Split(written.board_data, ',').size(), 81);
    for (const auto field :
         {&PacketGameMapData::drop, &PacketGameMapData::drop_block_prob, &PacketGameMapData::map_param,
          &PacketGameMapData::moving, &PacketGameMapData::road, &PacketGameMapData::rotation}) {
        EXPECT_EQ(written.*field, record.*field);
    }

    const MapBoardData blank(PacketGameMapData::FromBoard(1, 1, GoalTarget::Score, MapBoardData()));
    EXPECT_EQ(blank.gateEnterX, -1);
    // Both lists are dropped: 1,0 has no generator, and 0,0 has a plain one, while the list after
    // GS is for special ones.
    EXPECT_EQ(MapBoardData({.board_data = "R:G", .drop = "10=N1,GS|00=N1-1"}).GetGeneratorDropJsonFormat(),
              "");
}

TEST_F(MapBoardTextTest, AFaultyElementIsNamedInTheLogAndLeftOut) {
    for (const char* element : {"O2", "O2.4", "O3.x", "O8.H0", "O11.7.H1", "O11.1", "O13.7", "O6", "RAIL3",
                                "RAIL39", "RB84", "YARN.4", "TN", "D", "RBN1"}) {
        // The faulty element goes alone; the N1 before it and the J after it survive. The level
        // number in the message comes from gid.
        ExpectError(
            fmt::format("Map level 7: in cell 4,4 a number is missing or out of range: \"{}\"", element));
        EXPECT_EQ(Rewritten(fmt::format("N1:{}:J", element)), "N1:J");
    }

    ExpectError("\"Nx\"");
    EXPECT_EQ(Rewritten("Nx:J"), "R:J");
}

TEST_F(MapBoardTextTest, AFaultyFieldIsNamedInTheLogAndLeftOut) {
    struct Case {
        std::string PacketGameMapData::* field;
        std::string text;
        const char* error;
    };

    // Two of the limits in numbers: in the first text N1 follows 81 commas, which makes it the
    // 82nd cell, and a 3 by 3 group around 0,4 would need column -1.
    const Case cases[] = {
        {&PacketGameMapData::board_data, "R:G,R:GS" + std::string(80, ',') + "N1", "more than 81 cells"},
        {&PacketGameMapData::road, "4:-1-1", "gate of the road names no cell: \"4\""},
        {&PacketGameMapData::moving, "0188:22", "over the edge: \"0188:22\""},
        {&PacketGameMapData::moving, "0020:31", "and not into holes: \"0020:31\""},
        {&PacketGameMapData::rotation, "04:3C", "over the edge: \"04:3C\""},
        {&PacketGameMapData::drop_block_prob, "1,1,1,1,1,1,1", "more than six colour weights"},
        {&PacketGameMapData::drop_block_prob, "0,0,0,0", "\"0,0,0,0\""},
        {&PacketGameMapData::drop_block_prob, "5,-1", "\"5,-1\""},
        {&PacketGameMapData::drop_block_prob, "2000000000", "\"2000000000\""},
        {&PacketGameMapData::drop, "00=N1:N1:N1:N1:N1:N1:N1:N1", "more than seven entries"},
        {&PacketGameMapData::drop, "GS|10=N0D-4", "\"N0D-4\""},
        {&PacketGameMapData::map_param, "Tutorial:8,8,9,8", "outside the board"}};

    const PacketGameMapData sound{.board_data = "R:G,R:GS"};
    const auto textOf = [](const PacketGameMapData& record) {
        return ToJson(PacketGameMapData::FromBoard(1, 1, GoalTarget::Score, MapBoardData(record))).Dump();
    };
    for (const auto& [field, text, error] : cases) {
        PacketGameMapData record = sound;
        record.*field = text;
        ExpectError(error);
        // Each text replaces one field of the same sound record, and the result must equal the
        // sound board's own text, so nothing else may be lost with the fault.
        EXPECT_EQ(textOf(record), textOf(sound)) << text;
    }
}

TEST_F(MapBoardTextTest, TheFirstFillTurnsDigitsIntoIdsAndLeavesBlockedCellsEmpty) {
    // Only the sixth weight is above zero, so a drawn chip has id 5, as in the jail written E:O1
    // and for N0W. O13.4:1 is open at once and gets id 3, while order 2 stays wrapped at -1. N9
    // keeps its 9.
    const MapBoardData board =
        Filled({.board_data = "N1,E,0,N2:O4,E:O1,O13.4:1,O13.4:2,N0W,N9", .drop_block_prob = "0,0,0,0,0,1"});

    std::vector<int> row;
    for (int x = 0; x < kGridSize; ++x) {
        row.push_back(board.chips(x, 0));
    }
    EXPECT_THAT(row, testing::ElementsAre(0, -1, -1, -1, 5, 3, -1, 5, 9));
}

TEST_F(MapBoardTextTest, TheFirstFillMakesNoLineAndNoSquare) {
    for (int round = 0; round < 30; ++round) {
        // The text fills 4,4 to 6,4, so the random chip between the two N1 must avoid their
        // colour. The fill is random, hence the many rounds; with no weights given, the ids are 0
        // to 3.
        const MapBoardData board = Filled(WithMiddleCell("N1,R,N1"));
        const auto alike = [&](int x, int y, int dx, int dy) {
            // A neighbour off the grid counts as different.
            return IsOnGrid(x + dx, y + dy) && board.chips(x + dx, y + dy) == board.chips(x, y);
        };

        for (const auto [x, y] : kGridPositions) {
            ASSERT_THAT(board.chips(x, y), testing::AnyOf(0, 1, 2, 3));
            ASSERT_FALSE(alike(x, y, 1, 0) && alike(x, y, 2, 0));
            ASSERT_FALSE(alike(x, y, 0, 1) && alike(x, y, 0, 2));
            ASSERT_FALSE(alike(x, y, 1, 0) && alike(x, y, 0, 1) && alike(x, y, 1, 1));
        }
    }
}

TEST_F(MapBoardTextTest, TheEndBonusAddsAMissingColourToTheBagAndToTheSpecialGenerators) {
    MapBoardData board = Filled({.board_data = "R:GS",
                                 .drop = "GS|00=N1-20:N2H-1:N4-20:N5B-1:N6-20",
                                 .drop_block_prob = "9,9,9,9,0,9"});
    auto generators = board.dicGeneratorSpecialDropBlock;
    // The total is 20 + 1 + 20 + 1 + 20 = 62, and the new entry of 30 makes 92. The list gains N3,
    // since 2 and 5 are present as bombs. The bag instead lacks id 4, whose weight is 0.
    generators.at({0, 0}).totalProb = 62;

    board.AddChipTypeInRandomList(generators);
    EXPECT_EQ(std::ranges::count(board.dropRandomChipColor, 4), 20);
    EXPECT_EQ(generators.at({0, 0}).GetJsonFormat(), "GS|00=N1-20:N3-30:N4-20:N6-20:N2H-1:N5B-1");
    EXPECT_EQ(generators.at({0, 0}).totalProb, 92);

    EXPECT_EQ(Filled({.drop_block_prob = "99,0,1,0"}).GetRandomChipExceptOneColor(0), 2);
    // With no other colour to draw, the excluded one is returned.
    EXPECT_EQ(Filled({.drop_block_prob = "1,0,0,0"}).GetRandomChipExceptOneColor(0), 0);
}

TEST_F(MapBoardTextTest, EditingABoardChangesItsWrittenText) {
    MapBoardData board({.board_data = "O4,R:O1,R:G:RAIL0001:RB21,R:GS,R,R,R,R,R,R,0",
                        .moving = "0111:11",
                        .rotation = "44:3C"});
    const auto item = [&](int x) { return board.GetSlotInfoJsonFormat(x, 0, GoalTarget::Score); };

    // The block O4 gives way to the chip, but the jail O1 stays around its new one. A rainbow bomb
    // is written with digit 0 although 3 was passed.
    board.SetChip(0, 0, ChipType::VBomb, 3);
    board.SetChip(1, 0, ChipType::RainbowBomb, 3);
    board.RemoveRail(2, 0);
    board.RemoveRescueBear(2, 0);
    board.RemoveGeneratorDropList({2, 0});
    board.RemoveGeneratorSpecialDropList({3, 0});
    board.SetBlock(3, 0, IBlockType::Pocket);
    EXPECT_THAT((std::array{item(0), item(1), item(2), item(3)}),
                testing::ElementsAre("N3V", "N0W:O1", "R", "O12"));

    // A group at 4,4 exists already, so this adds no second one.
    board.AddRotationSlot(true, 4, 4, 2, false);
    board.AddRotationSlot(true, 7, 7, 2, false);
    EXPECT_EQ(board.GetRotaitonJsonFormat(), "44:3C,77:2R");
    board.RemoveRotationSlot(4, 4);
    board.RemoveMovingSlot(0, 1);
    EXPECT_EQ(board.GetRotaitonJsonFormat() + board.GetMovingJsonFormat(), "77:2R");
}

} // namespace

} // namespace plum
