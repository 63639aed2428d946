#include "engine/data/resources.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/scene/prefab_pool.h"
#include "map3/board/chips/chip.h"
#include "map3/board/level/map_data.h"
#include "map3/map_scene_test.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/spawn_types.h"
#include "map3/play/effects/templates.h"
#include "map3/play/hud/game_progress_info_view.h"
#include "map3/play/matching/map_hints.h"
#include "map3/play/skins/jewel_pack_manager.h"
#include "tools/bots/map/map_bot.h"
#include "ui/widgets/goal_views.h"

namespace plum {
namespace {

class MapHudTest : public MapSceneTest {
protected:
    static GameProgressInfoView& Panel() { return *Hud().progressInfoView; }

    static Rect OnScreen(const SceneObject* widget) {
        const Camera* camera = Camera::For(widget);
        return {camera->WorldToScreen(widget->WorldRect().min),
                camera->WorldToScreen(widget->WorldRect().max)};
    }

    static int ShownCopiesOf(std::string_view effect) {
        return static_cast<int>(
            std::ranges::count_if(MapPools::GameEffect().CopiesOf(effect),
                                  [](const SceneObject* copy) { return copy->IsActive(); }));
    }

    static std::string PictureOfChip(BoardPosition cell) {
        const Chip* chip = BoardManager::Main()->GetChip(cell.x, cell.y);
        return chip->Owner()->GetComponentInChildren<SpriteRenderer>()->sprite.Name();
    }
};

TEST_F(MapHudTest, ThePanelShowsLevelMovesAndGoalsAndCountsAPieceWhenItLands) {
    OpenFiller("N2 3,7 5,7 4,8", {.goals = "N2:3,O1:4", .moves = 12, .gid = 77});
    EXPECT_EQ(driver.TextOf("LevelTitle"), "Level 77");
    const CollectBlockPlayView* oranges = Panel().GetCollectObject(CollectBlockType::NormalOrange);

    DragCell({4, 8}, {4, 7});
    StepSeconds(0.4f);
    EXPECT_EQ(driver.TextOf("Moves"), "11");
    EXPECT_EQ(oranges->targetCount, 3);

    StepSeconds(1.5f);
    EXPECT_TRUE(oranges->check->IsActive());
    EXPECT_EQ(Panel().GetCollectObject(CollectBlockType::ChocolateJail)->targetCount, 4);
}

TEST_F(MapHudTest, TwoGoalHitsWithinATenthOfASecondShowOneEffect) {
    OpenFiller("", {.goals = "N1:9,N3:9"});

    Hud().UpdateCollect(CollectBlockType::Jelly, 1);
    EXPECT_EQ(ShownCopiesOf("Eff_Collect_Obastacle"), 0);
    Hud().UpdateCollect(CollectBlockType::NormalRed, 8);
    Hud().UpdateCollect(CollectBlockType::NormalYellow, 7);
    EXPECT_EQ(Panel().GetCollectObject(CollectBlockType::NormalYellow)->targetCount, 7);
    EXPECT_EQ(ShownCopiesOf("Eff_Collect_Obastacle"), 1);

    StepSeconds(0.15f);
    Hud().UpdateCollect(CollectBlockType::NormalYellow, 6);
    EXPECT_EQ(ShownCopiesOf("Eff_Collect_Obastacle"), 2);
    StepSeconds(1);
    EXPECT_EQ(ShownCopiesOf("Eff_Collect_Obastacle"), 0);
}

TEST_F(MapHudTest, FiveMovesOrFewerPulseExceptInBonusTime) {
    OpenFiller("");
    const auto scaleAfterShowing = [this](int moves) {
        Hud().SetMoveCount(moves);
        StepSeconds(0.2f);
        return Panel().TextMoveCount->Owner()->scale.x;
    };

    EXPECT_EQ(scaleAfterShowing(5), 1);
    Level().isBonusTime = false;
    EXPECT_EQ(scaleAfterShowing(6), 1);
    EXPECT_NEAR(scaleAfterShowing(5), 2, 0.2f);
}

TEST_F(MapHudTest, BoughtMovesArriveAfterTwoSecondsAndOnlyThreeOrFiveResumeALostLevel) {
    OpenFiller("", {.moves = 10});
    Level().isGameResult = true;

    Hud().ThrowPurchasedItemEffect(SpawnStringEffectType::SuccessBuyMove, 4);
    StepSeconds(1.9f);
    EXPECT_EQ(Level().MoveCount(), 10);
    StepSeconds(0.2f);
    EXPECT_EQ(Level().MoveCount(), 14);
    EXPECT_TRUE(Level().isGameResult);

    // Moves are granted even when their picture is missing.
    ExpectError("NoSuchTemplate");
    MapPools::Instance()->ReplaceTemplate("Eff_Success_Buy_Move", "NoSuchTemplate");
    MapPools::GameEffect().CopiesOf("Eff_Success_Buy_Move").front()->Destroy();
    Step();
    Hud().ThrowPurchasedItemEffect(SpawnStringEffectType::SuccessBuyMove, 5);
    StepSeconds(2.1f);
    EXPECT_EQ(Level().MoveCount(), 19);
    EXPECT_FALSE(Level().isGameResult);
}

TEST_F(MapHudTest, TheDisplayKeepsClearOfAFullBoardAndHidesOffTheScreenAtEveryShape) {
    for (const glm::ivec2 screen : {glm::ivec2(1080, 1920), glm::ivec2(1080, 2520), glm::ivec2(1440, 1920)}) {
        SCOPED_TRACE(fmt::format("{} x {}", screen.x, screen.y));
        options.screenSize = screen;
        NewGame();
        OpenFiller("");

        // With its frame, the board reaches most of a cell beyond the middle of its outer cells.
        const Vec2 margin = (ScreenPointOf({1, 1}) - ScreenPointOf({0, 0})) * 0.75f;
        const Rect board{ScreenPointOf({0, 0}) - margin, ScreenPointOf({8, 8}) + margin};
        EXPECT_EQ(board.Intersection(Viewport()), board);

        const std::array parts{"GoalPanel/Panel", "Booster", "Settings"};
        for (const char* part : parts) {
            const Rect area = OnScreen(Hud().Owner()->Find(part));
            EXPECT_EQ(area.Intersection(Viewport()), area) << part;
            EXPECT_TRUE(area.Intersection(board).IsEmpty()) << part;
        }

        Hud().Hide(true);
        StepSeconds(0.4f);
        for (const char* part : parts) {
            EXPECT_TRUE(OnScreen(Hud().Owner()->Find(part)).Intersection(Viewport()).IsEmpty()) << part;
        }
    }
}

TEST_F(MapHudTest, EveryGoalNameHasAnIcon) {
    StartServices();
    std::vector<std::string> names{"RB", "J", "B", "B1", "B2"};
    for (int number = 0; number <= 13; ++number) {
        names.push_back(fmt::format("N{}", number));
        names.push_back(fmt::format("O{}", number));
        for (int variant = 0; variant <= 6; ++variant) {
            names.push_back(fmt::format("O{}.{}", number, variant));
        }
    }
    for (char letter = 'A'; letter <= 'Z'; ++letter) {
        names.push_back(fmt::format("N0{}", letter));
    }

    for (const std::string& name : names) {
        const CollectBlockType kind = MapDataCollectBlock{name, 1}.GetCollectBlockType();
        EXPECT_EQ(static_cast<bool>(CollectBlockView::GetCollectSprite(kind, name)),
                  kind != CollectBlockType::Null)
            << name;
    }
}

TEST_F(MapHudTest, TheChosenSkinChangesChipsAndGoalIconsAndAnUnknownOneLeavesThemPlain) {
    struct Case {
        const char* skin;
        const char* chip;
        const char* icon;
    };

    const Case cases[] = {{"bears", "board/jelly_bear_orange", "board/jelly_bear_orange"},
                          {"butterflies", "board/butterfly_orange", "board/butterfly_orange"},
                          {"jp", "board/normal_orange", "goals/item_06"},
                          {"unknown", "board/normal_orange", "goals/item_06"}};
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.skin);
        NewGame();
        OpenFiller("N2 3,7 5,7 4,8", {.goals = "N2:2,N1:50"},
                   [&](PlayerData& player) { player.match3Data.jewelPackId = expected.skin; });

        EXPECT_EQ(PictureOfChip({4, 8}), expected.chip);
        EXPECT_EQ(Panel().GetCollectObject(CollectBlockType::NormalOrange)->targetImage->sprite.Name(),
                  expected.icon);
        DragCell({4, 8}, {4, 7});
        Settle();
    }

    const JewelPackTable& table = Asset<JewelPackTable>();
    for (const auto& pack : table.jewelPacks) {
        for (const std::string& name : table.templates) {
            EXPECT_TRUE(TemplateExists(name + pack.suffix)) << name << pack.suffix;
        }
    }
}

TEST_F(MapHudTest, AHintWaitsUntilNoPopupCoversTheBoard) {
    OpenFiller("N2 0,0 1,0 2,1");
    driver.Press("Settings");
    StepSeconds(6);
    EXPECT_FALSE(Level().Hints().bestMove);

    driver.Press("PopupSelectJewel/Close");
    StepSeconds(5);
    EXPECT_TRUE(Level().Hints().bestMove);
}

TEST_F(MapHudTest, TheSettingsButtonOpensTheSkins) {
    OpenFiller("");
    driver.Press("Settings");
    EXPECT_TRUE(IsOpen(PopupType::PopupSelectJewel));
}

} // namespace
} // namespace plum
