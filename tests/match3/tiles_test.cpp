#include "boards/piece_sprite.h"
#include "engine/data/resources.h"
#include "engine/scene/prefab.h"
#include "harness/level_test.h"
#include "match3/pieces/catalogue.h"
#include "match3/pieces/effects/gravity_displayer.h"
#include "match3/pieces/items/jelly_monster.h"
#include "match3/pieces/tiles/belt.h"
#include "match3/pieces/tiles/panel_multi.h"

namespace plum {

namespace {

using testing::ElementsAre;

class TileTest : public LevelTest {
protected:
    /// A small board onto which nothing falls. Far from it, a ghost and its partner keep it playable.
    void StartWith(std::string_view text) {
        Start(fmt::format("{}\nspawn none\nput GH 7,8\nput bt 8,8", text));
    }

    void Hammer(Point cell) {
        Booster(CashItem::Hammer, cell);
        Settle();
    }

    /// Without the holes at its end.
    static std::string FirstRow() {
        std::string row = BoardText().substr(0, BoardText().find('\n'));
        while (row.ends_with(" ..")) {
            row.resize(row.size() - 3);
        }
        return row;
    }
};

using CatalogueTest = GameTest;

TEST_F(CatalogueTest, EveryKindOfPieceAndTileCanBeLookedUpWithoutALevel) {
    for (const PanelType type : EnumValues<PanelType>()) {
        EXPECT_NE(GetPanelInfo(type), nullptr) << EnumName(type);
        EXPECT_NE(FindTileKind(type), nullptr) << EnumName(type);
    }
    for (const ItemType type : EnumValues<ItemType>()) {
        const bool isPiece = type != ItemType::None && type != ItemType::CondItem_Last;
        EXPECT_EQ(FindPieceKind(type) != nullptr, isPiece) << EnumName(type);
    }
    EXPECT_FALSE(GetPanelInfo(PanelType::Fixed_Block)->ItemExist);
}

TEST_F(TileTest, EachKindOfTileReactsToDirectHitsAndToBurstsBesideIt) {
    struct Case {
        const char* lines;
        /// The cell 1,0 and its tiles after a hit on it, and after the red piece beside it has burst.
        const char* direct;
        const char* beside;
    };

    const Case cases[] = {
        {"put B3 1,0", "B2 ", "B2 "},
        {"put I2 1,0", "I1 ", "I1 "},
        {"put T2 1,0", "T1 ", "T1 "},
        {"put Cr 1,0", "__ ", "__ "},
        {"put Cg 1,0", "__ ", "Cg "},
        {"put ## 1,0", "## ", "## "},
        {"put IC 1,0", "IC ", "IC "},
        {"put Ob 1,0", "Ob ", "Ob "},
        {"ice 1,0 2", "g. ice 1,0 1\n", "g. ice 1,0 1\n"},
        {"lolly 1,0 2", "g. lolly 1,0 1\n", "g. lolly 1,0 2\n"},
        {"bottle 1,0 2", "g. bottle 1,0 2\n", "g. bottle 1,0 2\n"},
        {"wafer 1,0 2", "__ wafer 1,0 1\n", "g. wafer 1,0 2\n"},
        {"wafer 1,0 1\nice 1,0 1", "g. wafer 1,0 1\n", "g. wafer 1,0 1\n"},
        {"wafer 1,0 1\nput () 1,0", "__ wafer 1,0 1\n", "__ wafer 1,0 1\n"},
        {"put SP 1,0", "__ ", "__ "},
        {"put F1 1,0", "F1 ", "F1 "},
        {"put gm 1,0", "gm ", "gm "},
    };
    for (const Case& test : cases) {
        for (const auto& [column, expected] : {std::pair{1, test.direct}, {0, test.beside}}) {
            StartWith(fmt::format("r. g.\n{}", test.lines));
            Hammer({column, 0});
            EXPECT_EQ(TokenAt({1, 0}) + " " + TilesText(), expected)
                << test.lines << ", hit in column " << column;
        }
    }
}

TEST_F(TileTest, ACageHoldsItsPieceAndOnlyLollyLetsItMatch) {
    // The last piece would complete a line in the third cell.
    const std::pair<const char*, bool> cases[] = {
        {"", true},
        {"ice 2,0", false},
        {"lolly 2,0", false},
        {"bottle 2,0", false},
        {"put SP 2,0", false},
        {"ice 0,0", false},
        {"lolly 0,0", true},
        {"bottle 0,0", false},
    };
    for (const auto& [lines, matches] : cases) {
        StartWith(fmt::format("r. r. g. r.\n{}", lines));
        EXPECT_EQ(Match().hints.GetHintBoard().size(), matches ? 3 : 2) << lines;
        Move({3, 0}, {2, 0});
        EXPECT_EQ(Moves(), matches ? 19 : 20) << lines;
    }
}

TEST_F(TileTest, EveryStageOfABlockCountsAndTheLastSoundsDifferent) {
    StartWith("B3\ngoal bread\ngoal red 1");

    for (const char* left : {"bread 2, red 1", "bread 1, red 1", "bread 0, red 1"}) {
        Hammer({0, 0});
        EXPECT_EQ(Goals(), left);
    }
    EXPECT_EQ(TokenAt({0, 0}), "__");
    EXPECT_EQ(view.Count("defense_destroy"), 2);
    EXPECT_EQ(view.Count("defense_destroy2"), 1);
}

TEST_F(TileTest, ABlowHitsATileOnceAndABreakingDonutHitsNothing) {
    StartWith("B3 .. r. () ()");

    Booster(CashItem::Hammer, {0, 0});
    Step(3);
    Hammer({0, 0});
    Hammer({2, 0});

    EXPECT_EQ(FirstRow(), "B2 .. __ __ ()");
}

TEST_F(TileTest, ATreeLeavesAPieceChosenByItsWeights) {
    resources::Override("data/Stage/Item/S_TreeData", R"({"List_Prob": [[0, 0, 0, 0, 0, 0, 1]]})");
    StartWith("T1");

    Hammer({0, 0});

    EXPECT_EQ(TokenAt({0, 0}), "()");
}

TEST_F(TileTest, WithoutTheirWeightTablesTreesAndMysteriesLeavePlainPieces) {
    resources::Override("data/Stage/Item/S_TreeData", "broken");
    resources::Override("data/Stage/Item/MysteryData", "broken");
    ExpectError("Data");
    StartWith("T1 .. r?");

    Hammer({0, 0});
    Hammer({2, 0});

    EXPECT_EQ(TokenAt({0, 0})[1], '.');
    EXPECT_EQ(TokenAt({2, 0}), "r.");
}

TEST_F(TileTest, EachKeyHitsEveryBottleAndKeysTurnPlainAfterTheLastBottle) {
    StartWith("rk gk yk .. p. o.\nbottle 4,0 1\nbottle 5,0 2\ngoal bottle\ngoal red 1");

    Hammer({0, 0});
    EXPECT_EQ(TilesText(), "bottle 5,0 1\n");
    EXPECT_EQ(FirstRow(), "__ gk yk .. p. o.");

    Hammer({1, 0});
    EXPECT_EQ(TilesText(), "");
    EXPECT_EQ(FirstRow(), "__ __ y. .. p. o.");
    EXPECT_EQ(Goals(), "bottle 0, red 1");
}

TEST_F(TileTest, ABottleIsSentNoMoreKeysThanItHasStages) {
    StartWith("rk gk yk .. p.\nbottle 4,0 2\ngoal bottle\ngoal red 1");

    for (const int column : {0, 1, 2}) {
        Booster(CashItem::Hammer, {column, 0});
        StepSeconds(0.1f);
    }
    Settle();

    EXPECT_EQ(view.Count("cage_destroy"), 2);
    EXPECT_EQ(Goals(), "bottle 0, red 1");
}

TEST_F(TileTest, ARingTurnsThePlainPieceOfItsColourIntoALine) {
    StartWith("r. r. rb\ng. g. g.\nOr Oy Or\nput y. 1,1");
    EXPECT_EQ(CountOf("Oy"), 1) << "the first fill repaints what would fall into a ring";

    Hammer({0, 1});
    Hammer({2, 1});

    EXPECT_THAT(TokenAt({0, 2}), testing::AnyOf("r-", "r|"));
    EXPECT_EQ(TokenAt({2, 2}), "Or");
}

TEST_F(TileTest, ACakeExplodesAtItsEighthHitAndSparesOtherCakes) {
    Start("KK KK .. KK KK __ g. @@\nKK KK .. KK KK .. B1\nspawn none\ngoal bread\ngoal red 1");

    for (const Point quarter : {Point{0, 0}, {0, 0}, {0, 0}, {1, 0}, {1, 0}, {0, 1}, {0, 1}, {1, 1}}) {
        Hammer(quarter);
    }
    EXPECT_EQ(view.Count("bigJewel_destroy1"), 7) << "a quarter takes two hits, not three";
    EXPECT_EQ(CountOf("KK"), 8);

    Hammer({1, 1});
    EXPECT_EQ(CountOf("KK"), 4);
    EXPECT_EQ(Goals(), "bread 0, red 1");
    EXPECT_EQ(Cell({3, 0})->GetPanel<CakePanel>()->Defence, 3);

    Cell({5, 0})->GenItem(ItemType::Normal, ColorType::BLUE);
    Hammer({5, 0});
    EXPECT_EQ(Cell({4, 0})->GetPanel<CakePanel>()->Defence, 2) << "bursts beside it count again";
}

TEST_F(TileTest, AJewelTreeGivesItsPiecesForEveryFourHits) {
    StartWith("JJ JJ .. r. .. g. .. b. y.\nJJ JJ\njewels ob ob ob ob");

    Booster(CashItem::Hammer, {0, 0});
    Hammer({1, 1});
    EXPECT_EQ(Cell({1, 0})->GetPanel<JewelTreePanel>()->JewelCnt, 1) << "no hit counts while a jewel grows";

    Hammer({0, 1});
    Hammer({0, 1});
    EXPECT_EQ(CountOf("ob"), 0);
    Hammer({1, 0});
    EXPECT_EQ(FirstRow(), "JJ JJ .. ob .. ob .. ob ob");
    EXPECT_EQ(Cell({1, 0})->GetPanel<JewelTreePanel>()->JewelCnt, 0);
}

TEST_F(TileTest, ASteleIsCollectedWhenItsLastCoverBreaks) {
    StartWith("__ __ __\n__ __ __\nstele 0,0 3x2\ngoal red 1");

    for (const Point cell : {Point{2, 1}, {0, 0}, {1, 1}, {2, 0}, {0, 1}}) {
        Hammer(cell);
    }
    EXPECT_EQ(Goals(), "stele 1, red 1");

    Hammer({1, 0});
    EXPECT_EQ(Goals(), "stele 0, red 1");
    EXPECT_EQ(TilesText(), "");
    EXPECT_EQ(view.Count("slate_find"), 1);
}

/// A belt in row 0, and beside it a move from 8,1 that leaves it alone.
constexpr auto kBeltLevel = "{}\n.. .. .. .. .. o. o. p. o.\nbelt 0,0 > 2,0";

TEST_F(TileTest, ABeltMovesItsPiecesAndReturnsTheLastOneUnchangedToItsStart) {
    StartWith(fmt::format(kBeltLevel, "r. g- ym"));
    static_cast<JellyMon*>(Cell({2, 0})->Piece())->CopyJellyMon(7);

    Move({8, 1}, {7, 1});

    EXPECT_EQ(FirstRow(), "ym r. g-");
    EXPECT_EQ(static_cast<JellyMon*>(Cell({0, 0})->Piece())->m_EatCnt, 7);

    StartWith(fmt::format(kBeltLevel, "r. __ yt") + "\nfuse 9");
    Move({8, 1}, {7, 1});
    EXPECT_EQ(FirstRow(), "yt r. __");
    EXPECT_EQ(Cell({0, 0})->Piece()->m_Value, 8);
}

TEST_F(TileTest, APieceThatSlidesOntoAnEmptyBeltEndIsMatchedThere) {
    StartWith(fmt::format(kBeltLevel, "__ r. __ r. r.") + "\ngoal red 5");

    Move({8, 1}, {7, 1});

    EXPECT_EQ(Goals(), "red 2");
}

TEST_F(TileTest, ABeltCornerIsMirroredWhenItTurnsLeft) {
    StartWith("r. g.\nb. y.\nr. g.\nbelt 0,0 > 1,0 > 1,1 > 0,1 > 0,2");

    const auto look = [](Point cell) {
        const SceneObject* picture = Cell(cell)->GetConveyerBeltPanel()->m_SpriteRender->Owner();
        return Vec2(picture->rotation, picture->scale.y);
    };
    EXPECT_EQ(look({1, 0}), Vec2(0, 1));
    EXPECT_EQ(look({1, 1}), Vec2(-90, 1));
    EXPECT_EQ(look({0, 1}), Vec2(-180, -1));
}

TEST_F(TileTest, AFoodCountsOnceItRestsOnItsExit) {
    StartWith("F2\nr.\nexit 0,1\ngoal food2 2");

    Hammer({0, 1});

    EXPECT_EQ(Goals(), "food2 1");
    EXPECT_EQ(CountOf("F2"), 0);
}

TEST_F(TileTest, ATouchOnABlockOnlyCountsWhileABoosterIsAimed) {
    std::vector<int> struck;
    view.onBoosterTouch = [&](Board* cell) { struck.push_back(cell->X); };
    StartWith("B1 ## r.");

    Tap({0, 0});
    Match().SetTouchState(TouchState::CashItemUse);
    for (const int column : {0, 1, 2, 3}) {
        Tap({column, 0});
    }

    EXPECT_THAT(struck, ElementsAre(0, 2)) << "no booster is wasted on a wall or a hole";
}

TEST_F(TileTest, ABoosterStrikesTheQuarterOfATreeThatWasTouched) {
    std::vector<int> struck;
    view.onBoosterTouch = [&](const Board* cell) { struck.push_back(cell->Index()); };
    StartWith("JJ JJ r.\nJJ JJ");

    Match().SetTouchState(TouchState::CashItemUse);
    for (const Point quarter : {Point{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
        Tap(quarter);
    }
    EXPECT_THAT(struck, ElementsAre(0, 1, 9, 10));
}

TEST_F(TileTest, AGravityArrowSlidesInTheFallDirectionAndStartsTheNextArrow) {
    StartWith("r. g. b.\nfall 0-2,0 right");
    std::vector<const SpriteRenderer*> arrows;
    for (const int column : {0, 1}) {
        const SceneObject* arrow = Instantiate("match3/gravity_arrow", Cell({column, 0})->Owner());
        arrows.push_back(arrow->GetComponent<SpriteRenderer>());
    }
    GravityDisplayer::ClearData();

    Cell({0, 0})->m_GravityDisplayer->Play();
    StepSeconds(0.1f);
    EXPECT_GT(arrows[0]->Owner()->position.x, 0);
    EXPECT_EQ(arrows[1]->color.a, 0);
    EXPECT_FALSE(Pieces().useDefaultGravity);

    StepSeconds(0.2f);
    EXPECT_GT(arrows[1]->color.a, 0);

    Pieces().OnItemClick.Raise(nullptr);
    StepSeconds(0.35f);
    EXPECT_EQ(arrows[1]->color.a, 0);
}

} // namespace

} // namespace plum
