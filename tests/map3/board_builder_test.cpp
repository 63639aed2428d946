/*
 * Checks what a level's text becomes on the running board, and what later operations do to that
 * board. Most tests pass rows or filler text through Load or Start, then read cells, the board
 * data beside them and scene objects found by name. Some join the records of several boards into
 * one MapData and watch play move from one to the next, by a road or by digging. Cell coordinates
 * start at the bottom left, while rows are written from the top.
 */
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/blocks/ribbon.h"
#include "map3/board/board/board_fixtures.h"
#include "map3/board/chips/chip.h"
#include "map3/board/level/board_tokens.h"
#include "map3/map_test.h"
#include "map3/play/effects/score.h"
#include "map3/play/goals/map_goals.h"
#include "tools/bots/map/map_bot.h"

namespace plum {

namespace {

class MapBuilderTest : public MapTest {
protected:
    /// The names of the frame's pieces, column by column.
    static std::vector<std::string> FramePieces() {
        std::vector<std::string> names;
        for (const SceneObject* piece : Field().outline.BoardOutlineGroup->Children()) {
            // Only the part up to the first underscore is cut, so LT_RB stays whole. A name
            // without an underscore is kept as it is, because npos + 1 wraps to 0.
            names.push_back(piece->name.substr(piece->name.find('_') + 1));
        }
        return names;
    }

    static SceneObject* PartOfCell(BoardPosition cell, std::string_view prefix) {
        const auto& children = Cell(cell)->Owner()->Children();
        const auto found =
            std::ranges::find_if(children, [&](auto* child) { return child->name.starts_with(prefix); });
        return found == children.end() ? nullptr : *found;
    }
};

TEST_F(MapBuilderTest, EveryBlockTokenBuildsABlockOfItsKind) {
    std::string puts;
    std::vector<IBlockType> kinds;
    for (const IBlockType kind : EnumValues<IBlockType>()) {
        if (const std::string token = GetBlockJsonFormat(kind);
            !token.empty() && kind != IBlockType::NumberChocolate) {
            // The number of kinds gathered so far picks the cell, so a kind's index in the list is
            // also the index of its position in the checks below.
            const auto [x, y] = kGridPositions[kinds.size()];
            puts += fmt::format("{} {},{};", token, x, y);
            kinds.push_back(kind);
        }
    }
    Load(MapLevelText{.rows = FillerRows(puts)}.Record());

    for (size_t index = 0; index < kinds.size(); ++index) {
        const Slot* cell = Cell(kGridPositions[index]);
        ASSERT_TRUE(cell->GetBlock()) << EnumName(kinds[index]);
        EXPECT_EQ(cell->GetBlock()->blockType, kinds[index]);
        EXPECT_EQ(cell->GetChip() != nullptr, kinds[index] == IBlockType::ChocolateJail);
    }
    EXPECT_EQ(Field().listCrowBlock.size(), 2);
    EXPECT_EQ(Field().listCandyFactory.size(), 6);
    EXPECT_EQ(Field().remainRescueFriendInBoard, 1);
}

TEST_F(MapBuilderTest, PlacesCountInTheScaledGroupAndAnOddMarginShiftsItByHalfACell) {
    Start({.rows = "R R R R R R R R"});
    EXPECT_FLOAT_EQ(Cell({0, 0})->WorldPosition().x, -Cell({7, 0})->WorldPosition().x);
    EXPECT_EQ(Field().GetSlotPosition(7, 0), Cell({7, 0})->WorldPosition());
    // A cell is 68 units wide in the group, so half of it is 34, which the group's scale brings to
    // between 28 and 29 in the world. Beyond the last column no other cell takes the point.
    EXPECT_EQ(Field().GetSlotAtWorldPoint(Vec2(Cell({7, 0})->WorldPosition()) + Vec2(28, -28)), Cell({7, 0}));
    EXPECT_EQ(Field().GetSlotAtWorldPoint(Vec2(Cell({7, 0})->WorldPosition()) + Vec2(29, 0)), nullptr);

    // The hole in column 0 matches the missing column 8, so the margins are equal and the group is
    // not shifted.
    Start({.rows = "0 R R R R R R R"});
    EXPECT_EQ(Field().slotGroup->position.x, 0);
}

TEST_F(MapBuilderTest, ASecondStartInOneSceneCountsOnlyItsOwnPieces) {
    const MapLevelText level{
        .rows = "R:G:BDS R:BDE\nN0O O10\nR:MK R:MK", .goals = "N0O:4", .mode = GoalTarget::CollectCracker};
    Start(level);
    Crush({1, 1});
    Level().StartProto(level.Record());

    // The crush raised the milk before the restart. Afterwards it is 0 again, the target is 2,
    // from the milk in row 0 to the bell in row 2, and the carton takes one of the six cells,
    // which leaves five chips.
    EXPECT_EQ(Level().Goals().createdBringDownCount, 1);
    EXPECT_EQ(Level().Goals().curOreoMilkHeight, 0);
    EXPECT_EQ(Level().Goals().targetOreoMilkHeight, 2);
    EXPECT_EQ(Field().listCowBell.size(), 1);
    EXPECT_THAT(Field().AllChips(), testing::SizeIs(5));
}

TEST_F(MapBuilderTest, TheFrameFollowsTheShapeOfTheBoard) {
    Start({.rows = "0 R\nR 0"});
    // Pieces sit on the corner points of the cells, here 3 by 3. The cells 0,0 and 1,1 meet only
    // at point 1,1, which gets the double corner LT_RB. The points 0,2 and 2,0 touch no cell and
    // get nothing.
    EXPECT_THAT(FramePieces(), testing::ElementsAre("RoundLB", "RoundLT", "RoundRB", "LT_RB", "RoundLT",
                                                    "RoundRB", "RoundRT"));
    EXPECT_EQ(Field().outline.BoardOutlineGroup->Child(0)->position,
              Cell({0, 0})->Owner()->position - Vec3(20, 20, 0));
    EXPECT_EQ(Field().outline.BoardOutlineGroup->Child(3)->position, Vec3(-4 * 68 + 15, -3 * 68 - 15, 0));

    Start({.rows = "R 0\nR R"});
    EXPECT_THAT(FramePieces(), testing::ElementsAre("RoundLB", "VL", "RoundLT", "HB", "LB", "RoundRT",
                                                    "RoundRB", "RoundRT"));

    StartOnFiller("O5 0,0; :B2 0,1 1,1 1,0", {.mode = GoalTarget::Candlewyn, .road = "88:00"});
    // Corner points run from 0 to 9. The road enters at 8,8, so the corner above it is a straight
    // side instead of a round one.
    EXPECT_EQ(Field().outline.GetOutlineType(9, 9), BoardOutlineType::VR);
    EXPECT_EQ(Field().outline.GetOutlineType(0, 0), BoardOutlineType::RoundLB)
        << "the last board has no exit";

    Start({.rows = "R", .mode = GoalTarget::Digging});
    EXPECT_THAT(FramePieces(), testing::Contains("LT_Edge"));
    EXPECT_THAT(FramePieces(), testing::Each(testing::Not(testing::StartsWith("Round"))));
    EXPECT_FALSE(Cell({5, 5})->canBeControl || Cell({5, 5})->canBeCrush || Cell({0, 0})->Near(Side::Top));
}

TEST_F(MapBuilderTest, ANewFadeOfTheFrameReplacesTheRunningOne) {
    Start({.rows = "R"});
    const auto alpha = [] {
        return Field().outline.BoardOutlineGroup->GetComponentInChildren<SpriteRenderer>()->color.a;
    };

    Field().outline.FadeBoardOutline(false);
    StepSeconds(0.2f);
    EXPECT_NEAR(alpha(), 0.5f, 0.05f);
    Field().outline.FadeBoardOutline(true);
    // The new fade starts from 0, not from the half-faded 0.5. If the old one still ran, it would
    // go on lowering the alpha and the last check would fail.
    EXPECT_EQ(alpha(), 0);
    StepSeconds(1);
    EXPECT_NEAR(alpha(), 0.99f, 0.005f);
}

TEST_F(MapBuilderTest, AGroupIsFramedOnTheOpenSidesOfItsCells) {
    Load(MapLevelText{.rows = FillerRows("0 4,4"), .rotating = "44:3C"}.Record());
    // A 3 by 3 group has 12 outer sides, and the hole at its middle opens 4 more inside.
    EXPECT_EQ(Field().boardData->listRotationSlot[0].listEffects.size(), 12 + 4);
}

TEST_F(MapBuilderTest, ATaughtSwapIsOutlinedUntilTheFirstTurn) {
    StartOnFiller("", {.taughtSwap = "4,4,5,5"});
    // The cells 4,4 and 5,5 only touch at a corner, so there is no swap to teach.
    EXPECT_FALSE(Field().taughtSwap.enabledTutorialOutlineEffect);

    StartOnFiller("", {.taughtSwap = "5,4,4,4"});
    const Ref<SceneObject> hand = Field().slotGroup->Find("TutorialGuideCursor");
    const Ref<SceneObject> bar = PartOfCell({5, 4}, "TutorialOutline");
    ASSERT_TRUE(hand && bar);
    EXPECT_TRUE(StepUntil([&] { return hand->position == Cell({5, 4})->Owner()->position; }));

    Move({0, 0}, {1, 0});
    EXPECT_FALSE(hand || bar || Field().taughtSwap.enabledTutorialOutlineEffect);
}

TEST_F(MapBuilderTest, OnlyClosedRailsRunAndEachJumpGetsPortalsOfItsOwnColour) {
    ExpectError("Map level 100: these rail cells are part of no closed loop: \"0,0 0,8 1,8\"");
    // The first two digits name the next cell. 1,0 and 2,0 point at each other and close a loop,
    // 0,0 leads into it but nothing leads back, and 1,8 points at 2,8, which has no rail. 2,4 and
    // 6,4 form a loop of two jumps.
    StartOnFiller(":RAIL10 0,0; :RAIL20 1,0; :RAIL10 2,0; :RAIL18 0,8; :RAIL28 1,8;"
                  ":RAIL6405 2,4; :RAIL2403 6,4");

    EXPECT_THAT(Field().listRailStartSlot, testing::ElementsAre(Cell({1, 0}), Cell({2, 4})));
    EXPECT_FALSE(PartOfCell({1, 0}, "EffPotal"));

    std::map<std::string, std::vector<float>> turnsByColour;
    for (const BoardPosition cell : {BoardPosition(2, 4), {6, 4}}) {
        for (const SceneObject* part : Cell(cell)->Owner()->Children()) {
            if (part->name.starts_with("EffPotal")) {
                turnsByColour[part->name].push_back(part->rotation);
            }
        }
    }
    using Turns = std::vector<float>;
    // The two portals of a jump share a name, so there is one entry per jump, with the turn at 2,4
    // first and the one at 6,4 second.
    EXPECT_THAT(turnsByColour, testing::UnorderedElementsAre(testing::Pair(testing::_, Turns{270, 0}),
                                                             testing::Pair(testing::_, Turns{180, 180})));
}

TEST_F(MapBuilderTest, FallArrowsAreShownOnlyOnABoardWhereSomeChipsDoNotFallDown) {
    Start({.rows = "N1 N3\nN4 N5"});
    EXPECT_FALSE(Cell({0, 1})->Owner()->Find("FallArrow"));

    Start({.rows = "N1 N3\nN4:DR N5"});
    // One cell that falls to the right makes the arrow of its neighbour appear too: 180 is down,
    // 270 is right.
    EXPECT_EQ(Cell({0, 1})->Owner()->Find("FallArrow")->rotation, 180);
    EXPECT_EQ(Cell({0, 0})->Owner()->Find("FallArrow")->rotation, 270);
    EXPECT_FALSE(Cell({1, 0})->Owner()->Find("FallArrow")) << "no cell lies beyond it";
}

TEST_F(MapBuilderTest, YarnIsLaidOnlyBetweenTwoButtons) {
    // The row from 0,0 to 3,0 is complete. The column lacks yarn at 0,2, so the strand at 0,1 and
    // the button at 0,3 are left out, while 0,0 stays for the row.
    StartOnFiller(":YARN.1 0,0 3,0 0,3; :YARN 1,0 2,0 0,1");

    for (int x = 0; x <= 3; ++x) {
        EXPECT_EQ(Field().boardData->blocks(x, 0), IBlockType::Yarn);
        EXPECT_FALSE(ChipAt({x, 0}));
    }
    EXPECT_FALSE(Field().GetBlock(0, 1) || Field().GetBlock(0, 3));
}

TEST_F(MapBuilderTest, ATrappedFigureCoversItsCellsFromTheTopLeftAndLiesDownWhenWide) {
    StartOnFiller(":RB42:B1 2,5", {.goals = "RB:1"});

    const MapBoardData& data = *Field().boardData;
    // The figure covers x 2 to 5 and y 5 down to 4, so 5,4 is its fourth column and second row,
    // offset 3,1. Its middle lies half a cell left of and above cell 4,4, the origin: 68 / 2 = 34.
    EXPECT_EQ(data.rescueGinerManSize(5, 4), RescueGingerManSize::Size4x2);
    EXPECT_EQ(std::pair(data.rescueGingerManSubPosX(5, 4), data.rescueGingerManSubPosY(5, 4)),
              std::pair(3, 1));
    ASSERT_EQ(Field().ObjRescueGingerMan.size(), 1);
    const SceneObject* figure = Field().ObjRescueGingerMan.at({2, 5});
    EXPECT_EQ(figure->position, Vec3(-34, 34, 0));
    EXPECT_EQ(figure->rotation, 90);
}

TEST_F(MapBuilderTest, ARibbonChainIsRelinkedAwayFromTheCutUpToAKnot) {
    std::vector<Ribbon*> chain;
    for (int index = 0; index < 6; ++index) {
        SceneObject* piece = SceneObject::Create("Ribbon");
        piece->SetActive(false);
        chain.push_back(piece->AddComponent<Ribbon>());
    }
    // A ring whose links all point forwards, but for those of one piece.
    const auto link = [&] {
        for (size_t index = 0; index < chain.size(); ++index) {
            chain[index]->nextRibbon = chain[(index + 1) % chain.size()];
            chain[(index + 1) % chain.size()]->prevRibbon = chain[index];
        }
        // Piece 2 now has piece 3 as its previous and piece 1 as its next, the reverse of the
        // others.
        std::swap(chain[2]->prevRibbon, chain[2]->nextRibbon);
    };

    link();
    chain[0]->knotLevel = 1;
    EXPECT_TRUE(CheckCanRemoveRibbonBlock(chain[0]));
    EXPECT_FALSE(CheckCanRemoveRibbonBlock(chain[4]));
    ReplaceRibbonLink(chain[0]);
    // The ring is opened at piece 0, and both ways round lead to piece 3. Piece 2 is turned to
    // point at it, and piece 3, as the far end, keeps no links.
    EXPECT_EQ(chain[2]->nextRibbon, chain[3]);
    EXPECT_EQ(chain[4]->prevRibbon, chain[3]);
    EXPECT_FALSE(chain[3]->prevRibbon || chain[3]->nextRibbon);

    // Restores the links but not the knots, so piece 0 still has its level. With a knot on piece 4
    // as well, piece 2 keeps the backward link it is given here.
    link();
    chain[4]->knotLevel = 1;
    ReplaceRibbonLink(chain[0]);
    EXPECT_EQ(chain[2]->nextRibbon, chain[1]);
}

TEST_F(MapBuilderTest, APowerUpTakesTheColourOfTheChipItReplaces) {
    Start({.rows = "N3 0 N4 0 E", .colors = "0,0,0,0,1,0"});

    Field().spawner.AddPowerup(0, 0, Powerup::SimpleBomb);
    // An empty cell has no colour to take over, so one is drawn. Only the fifth weight is above
    // zero, which gives N5.
    Field().spawner.AddPowerup(4, 0, Powerup::ColorVBomb);
    EXPECT_FALSE(Field().spawner.AddPowerup(1, 0, Powerup::SimpleBomb));
    Field().spawner.AddPowerup(Powerup::CrossBomb);
    Settle();
    EXPECT_THAT((std::array{ItemAt({0, 0}), ItemAt({2, 0}), ItemAt({4, 0})}),
                testing::ElementsAre("N3B", "E", "N5V"));
    EXPECT_FALSE(Field().spawner.GetNewSimpleChip(2, 0, 6));
}

TEST_F(MapBuilderTest, ACrushReachesNeighbouringBlocksOnlyWithARadiusAndFromAnOpenCell) {
    Start({.rows = "O2.3 N1:B2 O2.3 N1:O1:B1 O2.3"});

    // Without a radius only the cell's own candy loses a level. The crush at 3,0 is used up on the
    // jail, so neither the candy under it nor the neighbours are touched.
    Crush({1, 0}, {.includeCrushChip = false});
    Crush({3, 0}, {.radius = true});
    EXPECT_THAT((std::array{ItemAt({1, 0}), ItemAt({2, 0}), ItemAt({3, 0}), ItemAt({4, 0})}),
                testing::ElementsAre("N1:B1", "O2.3", "N1:B1", "O2.3"));

    Crush({1, 0}, {.radius = true});
    EXPECT_THAT((std::array{ItemAt({0, 0}), ItemAt({1, 0}), ItemAt({2, 0})}),
                testing::ElementsAre("O2.2", "E", "O2.2"));
}

TEST_F(MapBuilderTest, ALineBombThatIsHitAlongItsLineFiresAcrossIt) {
    const auto leftAfter = [this](Side travelling) {
        Start({.rows = "N3 0\nN1H N4"});
        // With gravity held, N3 cannot drop into the bomb's emptied cell. An E at 0,1 therefore
        // means that the blast took N3 or, for Side::Top, that it slid to 1,0.
        Cell({0, 0})->PauseGravity(3);
        Field().SlotCrush(0, 0, {.crushDir = travelling});
        StepSeconds(2);
        return ItemAt({0, 1}) + ItemAt({1, 0});
    };

    EXPECT_EQ(leftAfter(Side::Left), "EN4");
    EXPECT_THAT(leftAfter(Side::Top), testing::AnyOf("N3E", "EN3"));
}

TEST_F(MapBuilderTest, ACombosScoreIsMultipliedExceptInBonusTime) {
    Start({.rows = "N1"});
    const int unit =
        ScoreManager::Instance().GetScoreUnit(ScoreType::MakeItem4x1) + 3 * ScoreManager::baseBlockScore;
    Level().ComboCount = 3;

    // Bonus time is still on, so the combo of 3 is ignored and one unit is scored. The next call
    // adds three units, and the one for 1,0, where there is no cell, adds none: 1 + 3 + 0 = 4.
    Field().SetScore(0, 0, ScoreType::MakeItem4x1, 0, 3);
    EXPECT_EQ(Level().Score(), unit);
    Level().isBonusTime = false;
    Field().SetScore(0, 0, ScoreType::MakeItem4x1, 0, 3);
    Field().SetScore(1, 0, ScoreType::MakeItem4x1, 0, 3);
    EXPECT_EQ(Level().Score(), 4 * unit);
}

TEST_F(MapBuilderTest, AMovedCellTakesItsContentsAlongAndEndsExactlyOnTheGrid) {
    Start({.rows = "N3:O1:SAFE:TN1"});
    Slot* cell = Cell({0, 0});

    // A missing cell gives back the time passed in, and a move to the same place takes none.
    EXPECT_EQ(Field().MoveSlot(3, 3, 4, 4, 0.5f, Ease::Linear), 0.5f);
    EXPECT_EQ(Field().MoveSlot(0, 0, 0, 0, 0.5f, Ease::Linear), 0);
    EXPECT_FLOAT_EQ(Field().MoveSlot(0, 0, 8, 0, 0.5f, Ease::OutQuad), 1);
    StepSeconds(1.1f);

    const MapBoardData& data = *Field().boardData;
    EXPECT_EQ(Cell({8, 0}), cell);
    EXPECT_EQ(Cell({0, 0}), nullptr);
    EXPECT_EQ(cell->Owner()->position, BoardManager::GetSlotLocalPosition(8, 0));
    // N3 is stored as id 2. The tunnel mark leaves its old place, whereas the safe mark is set at
    // the new place and also stays at the old one.
    EXPECT_TRUE(data.blocks(8, 0) == IBlockType::ChocolateJail && data.chips(8, 0) == 2 &&
                data.tunnel(8, 0) == 1);
    EXPECT_TRUE(data.safeObsSlot(0, 0) && data.safeObsSlot(8, 0) && data.tunnel(0, 0) == 0);
}

TEST_F(MapBuilderTest, AConnectedRoadLeadsToTheNextBoardBeyondItsExit) {
    const MapLevelText first{.rows = FillerRows(":B1 4,0"), .mode = GoalTarget::Candlewyn, .road = "48:40"};
    const MapLevelText second{.rows = FillerRows("O2.3 0,0"), .road = "48:40"};
    Start(MapData(first.LevelRecord(), {first.BoardRecord(), second.BoardRecord()}));
    const Ref<SceneObject> oldCells = Field().slotGroup;
    // The next board lies ten cells of 68 away, hence the 680 below. The camera has to follow, so
    // that 4,4 appears at the same place on the screen.
    const Vec2 seenAt = Camera::Main()->WorldToScreen(Cell({4, 4})->WorldPosition());
    Level().SetMoveCount(7);
    ASSERT_TRUE(Field().gates.objCandlewynGateExitArrow);
    EXPECT_EQ(Field().gates.objCandlewynGateExit->position, BoardManager::GetSlotLocalPosition(4, -1));

    Field().SlotCrush(4, 0, {.includeCrushChip = false});
    ASSERT_TRUE(StepUntil([&] { return !oldCells; }));
    Settle();

    EXPECT_EQ(ItemAt({0, 0}).substr(0, 4), "O2.3");
    EXPECT_EQ(Moves(), 7);
    EXPECT_FLOAT_EQ(Field().slotGroup->position.y, -680 * BoardManager::kRestScale);
    EXPECT_LT(glm::distance(Camera::Main()->WorldToScreen(Cell({4, 4})->WorldPosition()), seenAt), 0.1f);
    EXPECT_FALSE(Field().gates.objCandlewynGateExit);
    EXPECT_TRUE(Level().AcceptsSwap());
}

TEST_F(MapBuilderTest, ADiggingBoardScrollsUntilTheEarthIsThreeLinesFromTheEnteringEdge) {
    struct Case {
        int direction;
        BoardPosition generator;
        /// Where the dig field's earth lies in its board, and where it comes to rest.
        BoardPosition earth;
        BoardPosition restsAt;
    };

    // In direction 1 the lines enter at the bottom. After five of them, row 8 of the second board
    // lies at 4 and its row 7, with the earth, at 3, so rows 0 to 2 separate the earth from the
    // edge. The other directions do the same from their own sides.
    for (const Case& dig : {Case{1, {2, 8}, {4, 7}, {4, 3}},
                            {2, {2, 0}, {4, 1}, {4, 5}},
                            {3, {8, 2}, {7, 4}, {3, 4}},
                            {4, {0, 2}, {1, 4}, {5, 4}}}) {
        SCOPED_TRACE(dig.direction);
        const MapLevelText top{.rows = FillerRows(fmt::format(":G {},{}", dig.generator.x, dig.generator.y)),
                               .mode = GoalTarget::Digging,
                               .modeOptions = fmt::format("Direction:{}", dig.direction)};
        MapLevelText below{.rows = FillerRows(fmt::format("O8.H3:B2 {},{}", dig.earth.x, dig.earth.y))};
        Start(MapData(top.LevelRecord(), {top.BoardRecord(), below.BoardRecord()}));
        Level().isPlaying = Level().isBonusTime = false;
        const Ref<Slot> leaving = Cell(dig.generator);

        const RoutineHandle scrolling = Level().StartRoutine(Field().digging.ProcessDigMoveNextLine());
        ASSERT_TRUE(StepUntil([&] { return !scrolling.IsRunning(); }));
        Step(2);

        EXPECT_EQ(MapData::Main().currentLineDataIndex, 5);
        EXPECT_EQ(ItemAt(dig.restsAt), "O8.H3:B2");
        EXPECT_FALSE(leaving);
        EXPECT_TRUE(Cell(dig.generator)->generator);
        // The 81 cells less the one that holds the earth.
        EXPECT_EQ(Field().AllChips().size(), 80);
        for (const Slot* cell : Field().AllSlots()) {
            ASSERT_EQ(cell->Owner()->position, BoardManager::GetSlotLocalPosition(cell->x, cell->y));
        }

        Level().isPlaying = Level().isBonusTime = true;
        Settle();
    }
}

TEST_F(MapBuilderTest, ABotDigsThroughTwoFurtherBoardsAndTheBoardStaysValid) {
    const auto rowsOf = [](std::string_view row, int count) {
        return fmt::format("{}\n", fmt::join(std::vector(count, row), "\n"));
    };
    const MapLevelText top{.rows = rowsOf("R:G R:G R:G R:G R:G R:G R:G R:G R:G", 1) +
                                   rowsOf("R R R R R R R R R", 5) +
                                   rowsOf("O8.H1 O8.H1 O8.H1 R R R O8.H1 O8.H1 O8.H1", 3),
                           .moves = 500,
                           .mode = GoalTarget::Digging,
                           .colors = "20,20,20,20"};
    const MapLevelText below{.rows = rowsOf("R R O8.H1.B1 N0W O8.H1 R:O1 O8.H1.B3 0 R", 9)};
    shuffles = true;
    Start(MapData(top.LevelRecord(), {top.BoardRecord(), below.BoardRecord(), below.BoardRecord()}));

    MapBot bot(1);
    while (!BoardDigging::DigCheckLineDataIndexEnd() && !HasFailure()) {
        bot.PlayMove();
        ASSERT_EQ(Settle(), LevelOutcome::Waiting);
    }
    EXPECT_EQ(MapData::Main().currentLineDataIndex, 19);
    // The 0 in the lower rows has a cell as well, so the count is the full 9 by 9.
    EXPECT_EQ(Field().AllSlots().size(), 81);
}

TEST_F(MapBuilderTest, ADropWallIsRecordedOnBothItsCellsAndDroppedWithoutThem) {
    MapData level = MapLevelText{.rows = "N1 N4\nN3:DU 0"}.Record();
    // The wall at H 0,0 lies between 0,0 and 0,1, which both exist. The one at V 0,0 borders the
    // hole at 1,0 and is dropped. A drop wall does not part neighbours, so Near still finds 0,1.
    level.CurrentMapBoardData()->dropWallsH(0, 0) = true;
    level.CurrentMapBoardData()->dropWallsV(0, 0) = true;
    Start(std::move(level));

    EXPECT_TRUE(Cell({0, 0})->IsExistDropWall() && Cell({0, 1})->IsExistDropWall());
    EXPECT_FALSE(Cell({1, 1})->IsExistDropWall());
    EXPECT_EQ(Cell({0, 0})->Near(Side::Top), Cell({0, 1}));
    EXPECT_FALSE(Field().boardData->dropWallsV(0, 0));
}

TEST_F(MapBuilderTest, TheTestSwitchMarksTheCellsOfBottlesAndBagsAsEmpty) {
    Start({.rows = "O3.1 O6 O2.1"});
    GenerateEmptyTile(Field());
    EXPECT_FALSE(PartOfCell({0, 0}, "EmptyLayer"));

    Field().jellyModeTileTestLogicIndex = 1;
    GenerateEmptyTile(Field());
    for (int x = 0; x < 3; ++x) {
        // All three cells get the layer, but at O2.1 it stays inactive.
        EXPECT_EQ(PartOfCell({x, 0}, "EmptyLayer")->IsActive(), x < 2);
    }
}

TEST_F(MapBuilderTest, ACellCanPlayAPulseAndMoveUpOneRow) {
    Start({.rows = "N1"});
    Slot* cell = Cell({0, 0});

    Field().StartRoutine(BoardManager::TweenScaleSlot(cell->Owner(), Ease::Linear));
    StepSeconds(0.7f);
    EXPECT_EQ(cell->Owner()->scale, Vec2(1.2f));
    StepSeconds(0.4f);
    EXPECT_EQ(cell->Owner()->scale, Vec2(1));

    cell->Dig();
    // Dig moves the object and also enters the cell under its new place, which the lookup
    // confirms.
    EXPECT_EQ(cell->Owner()->position, BoardManager::GetSlotLocalPosition(0, 1));
    EXPECT_EQ(Field().GetSlotFromSlotPosition(0, 1), cell);
}

} // namespace

} // namespace plum
