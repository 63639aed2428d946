// The levels in assets/data/Stage, and the pages that teach them.

#include "harness/level_scene_test.h"

#include "boards/decoration.h"
#include "engine/base/random.h"
#include "engine/data/resources.h"
#include "match3/scene/page_tutorial.h"
#include "match3/stage/stage_data.h"
#include "tools/bots/level_ratings.h"

#include <set>

namespace plum {

namespace {

using testing::IsEmpty;

class ShippedLevelsTest : public GameTest {};

TEST_F(ShippedLevelsTest, EveryShippedLevelPassesTheCheckerAndPlaysToItsEndWithoutAFault) {
    SetShowsDecoration(false);
    // Without a lower bound, a failure to find the stages would leave the loop empty and the test
    // would pass.
    ASSERT_GE(DataManager::CountStages(), 60);

    for (int level = 1; level <= DataManager::CountStages(); ++level) {
        EXPECT_THAT(RateLevel(level, 2).faults, IsEmpty()) << "level " << level;
    }
}

TEST_F(ShippedLevelsTest, ACarelessPlayerWinsMostGamesOfTheFirstTenLevels) {
    constexpr int kGames = 10;
    SetShowsDecoration(false);

    int wins = 0;
    for (int level = 1; level <= 10; ++level) {
        // Calling value() on an empty result throws, so a level without a count fails the test
        // instead of passing for one with no wins.
        wins += RateLevel(level, kGames).carelessWins.value();
    }
    // Ten levels of ten games make 100, and at least 61 must be won. The sum is over all ten
    // levels, so an easy one can make up for a hard one.
    EXPECT_GT(wins, 6 * kGames);
}

TEST_F(ShippedLevelsTest, EveryKindOfPieceAndTileIsLaidOutSomewhere) {
    std::set<ItemType> pieces;
    std::set<PanelType> tiles;
    for (int level = 1; level <= DataManager::CountStages(); ++level) {
        const Stage stage = DataManager::LoadLevelStage(level);
        pieces.insert(stage.items.begin(), stage.items.end());
        // A cell can hold several layers, and a tile counts wherever it lies among them.
        for (const Pannels& cell : stage.panels) {
            for (const PanelData& layer : cell.listinfo) {
                tiles.insert(layer.paneltype);
            }
        }
    }

    for (const ItemType piece : EnumValues<ItemType>()) {
        // CondItem_Last is the one value excused. Any other new value of the enum fails here until
        // a shipped level uses it.
        EXPECT_TRUE(pieces.contains(piece) || piece == ItemType::CondItem_Last) << EnumName(piece);
    }
    for (const PanelType tile : EnumValues<PanelType>()) {
        EXPECT_TRUE(tiles.contains(tile)) << EnumName(tile);
    }
}

TEST_F(ShippedLevelsTest, EveryShippedLevelHasTheColoursThatTheCollectorEventNeeds) {
    for (int level = 1; level <= DataManager::CountStages(); ++level) {
        EXPECT_THAT(
            DataManager::LoadLevelStage(level).ColorsInPlay(),
            testing::IsSupersetOf({ColorType::RED, ColorType::YELLOW, ColorType::GREEN, ColorType::BLUE}))
            << "level " << level;
    }
}

TEST_F(ShippedLevelsTest, NoTutorialPageHighlightsAHole) {
    for (const TutorialInfo& page : Asset<TutorialPages>().pages) {
        const std::optional<Stage> stage = DataManager::LoadStage(page.m_Stage);
        // A page may name a stage that cannot be loaded; it has no board to compare with and is
        // passed over.
        if (!stage) {
            continue;
        }

        for (const BoardInfo& lit : page.List_MaskBoard) {
            // Cells are stored row by row, so (4, 2) has the index 4 + 2 * MaxX. The at() below
            // throws if a page lights a cell beyond the board.
            const int index = static_cast<int>(lit.coordinate.x + MatchDefine::MaxX * lit.coordinate.y);
            EXPECT_FALSE(stage->panels.at(index).Find(PanelType::Default_Empty))
                << "page " << page.m_TextTableIndex << ", cell " << index;
        }
    }
}

class SwapPagesTest : public LevelSceneTest {
protected:
    // Returns the two cells marked for touch in the order of the page, the dragged one first. A
    // page with any other number of them is no swap and gives an empty list, which callers use as
    // the test for a swap page.
    static std::vector<Point> SwapOf(const TutorialInfo& page) {
        std::vector<Point> cells;
        for (const BoardInfo& lit : page.List_MaskBoard) {
            if (lit.touch) {
                cells.push_back({static_cast<int>(lit.coordinate.x), static_cast<int>(lit.coordinate.y)});
            }
        }
        return cells.size() == 2 ? cells : std::vector<Point>();
    }

    // Starts a new game at the level, so that nothing carries over from the run before. The seed
    // is set once the scene is up and before the board settles, so the rules' draws from then on
    // repeat for the same seed.
    void Enter(int level, int seed) {
        NewGame();
        StartInScene("Threematch", [level](PlayerData& player) { player.match3Data.level = level; });
        RulesRandom().Seed(seed);
        Settle();
    }

    /// Does what the finger shows, and returns the kind of piece that it has dragged.
    ItemType FollowFinger(const std::vector<Point>& swap) {
        // The kind is read before the drag, since the swap may move or destroy the piece.
        const ItemType dragged = Cell(swap[0].x, swap[0].y)->Piece()->m_ItemType;
        const int moves = MovesLeft();

        Drag(swap[0].x, swap[0].y, swap[1].x, swap[1].y);
        StepSeconds(0.5f);
        Settle();
        // A refused swap costs no move, so exactly one fewer shows that it was accepted.
        EXPECT_EQ(MovesLeft(), moves - 1) << "the swap is refused";
        return dragged;
    }
};

TEST_F(SwapPagesTest, EveryTutorialSwapIsAcceptedAndDragsThePieceItTeaches) {
    constexpr int kSeeds = 3;
    // For each level, the kind of piece that each swap page drags, in the order the pages come.
    // Level 2 first drags a normal piece and then a line piece, which may lie either way.
    const std::map<int, std::vector<testing::Matcher<ItemType>>> lessons{
        {1, {ItemType::Normal}},
        {2, {ItemType::Normal, testing::AnyOf(ItemType::Line_X, ItemType::Line_Y)}},
        {3, {ItemType::Normal, ItemType::Butterfly}},
        {4, {ItemType::Normal, ItemType::Bomb}},
        {5, {ItemType::Normal, ItemType::Rainbow}},
        {8, {ItemType::Line_X}},
        {13, {ItemType::Normal, ItemType::Line_C}},
    };
    for (const TutorialInfo& page : Asset<TutorialPages>().pages) {
        // Keeps the table above complete: a stage that gains a swap page has to be listed, or its
        // lesson would go untested.
        EXPECT_TRUE(SwapOf(page).empty() || lessons.contains(page.m_Stage)) << "stage " << page.m_Stage;
    }

    for (const auto& [level, taught] : lessons) {
        // Several seeds, because a later page depends on what the earlier swap and the refill
        // leave on the board.
        for (int seed = 1; seed <= kSeeds; ++seed) {
            SCOPED_TRACE(fmt::format("level {}, seed {}", level, seed));
            Enter(level, seed);

            for (const testing::Matcher<ItemType>& piece : taught) {
                // Gives the next page time to come up before it is read.
                StepSeconds(0.7f);
                const TutorialInfo* page = PageTutorialManager::Instance()->CurrentInfo();
                // Has to stop the test here, because the next line dereferences the page and takes
                // the first two cells of its swap.
                ASSERT_TRUE(page && !SwapOf(*page).empty());
                EXPECT_THAT(FollowFinger(SwapOf(*page)), piece);
            }
        }
    }
}

} // namespace

} // namespace plum
