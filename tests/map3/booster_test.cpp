#include "engine/graphics/graphic.h"
#include "engine/scene/prefab.h"
#include "engine/ui/button.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/map_scene_test.h"
#include "map3/play/boosters/lightning.h"
#include "map3/play/boosters/line_rocket.h"
#include "map3/play/boosters/magic_hammer.h"
#include "map3/play/boosters/shuffle_booster.h"
#include "map3/play/hud/booster_guide_view.h"
#include "map3/play/hud/booster_panel_view.h"
#include "map3/play/results/level_results.h"

namespace plum {
namespace {

class MapBoosterTest : public MapSceneTest {
protected:
    static AimedBooster& BoosterOf(BoosterType type) {
        return dynamic_cast<AimedBooster&>(*Hud().boosterPanelView->GetBooster(type));
    }

    static int Stock(BoosterType type) { return Player().match3Data.GetIngameBoosterCount(type); }

    static int ChipCount() { return static_cast<int>(BoardManager::Main()->AllChips().size()); }

    static float BackgroundBrightness() {
        return Level().bgRenderer->GetComponentInChildren<Graphic>()->brightness;
    }

    void Press(BoosterType type) {
        driver.Tap(BoosterOf(type).Owner());
        StepSeconds(0.2f);
    }

    void Use(BoosterType type, BoardPosition cell) {
        Press(type);
        TapCell(cell);
        Step(2);
        Settle();
    }

    /// A booster that the panel does not offer, on a button of its own.
    template <class Tool>
    Tool& AddBooster(BoosterType type) {
        auto* tool = Instantiate("map3/hud/booster_button", Hud().Owner())->AddComponent<Tool>();
        tool->SetBoosterType(type);
        tool->guideView = Hud().boosterGuideView;
        tool->ForceStart();
        return *tool;
    }
};

TEST_F(MapBoosterTest, TheHammerCrushesOneCellAfterHalfASecondAndSpendsNoMove) {
    OpenFiller("N2 4,8", {.goals = "N2:5", .moves = 10});

    Press(BoosterType::Hammer);
    EXPECT_TRUE(BoosterMagicHammer::IsMagicHammerUsing());
    EXPECT_EQ(driver.TextOf("BoosterGuide/Guide"), "Tap a cell to smash it.");
    EXPECT_FALSE(BoosterOf(BoosterType::Bomb).button->IsInteractable());

    TapCell({4, 8});
    StepSeconds(0.4f);
    EXPECT_EQ(ItemAt({4, 8}), "N2");
    EXPECT_FALSE(Level().AcceptsSwap());
    EXPECT_NEAR(BackgroundBrightness(), 0.25f, 0.001f);

    Settle();
    StepSeconds(1);
    EXPECT_EQ(ChipCount(), 80);
    EXPECT_EQ(ItemAt({4, 8}), "E");
    EXPECT_EQ(Level().MoveCount(), 10);
    EXPECT_EQ(Stock(BoosterType::Hammer), 1);
    EXPECT_EQ(Level().UsedBoosterCount[0], 1);
    EXPECT_FALSE(BoosterMagicHammer::IsMagicHammerUsing());
    EXPECT_FALSE(driver.IsVisible("BoosterGuide/Guide"));
    EXPECT_NEAR(BackgroundBrightness(), 1, 0.001f);
}

TEST_F(MapBoosterTest, TheHammerStaysArmedOnACellItRefusesAndSetsOffASpecialChip) {
    OpenFiller("E 0,8; N0D 1,8; N2H 4,8");

    Press(BoosterType::Hammer);
    TapCell({0, 8});
    TapCell({1, 8});
    driver.Tap(Vec2(20, 400));
    StepSeconds(1);
    EXPECT_TRUE(BoosterOf(BoosterType::Hammer).IsArmed());
    EXPECT_EQ(Stock(BoosterType::Hammer), 2);

    TapCell({4, 8});
    Settle();
    EXPECT_EQ(ItemAt({8, 8}), "E");
}

TEST_F(MapBoosterTest, AMouseChoosesTheCellWhenPressedAndAFingerWhenLifted) {
    for (const bool mobile : {false, true}) {
        SCOPED_TRACE(mobile ? "finger" : "mouse");
        NewGame();
        ChangeServices(fmt::format(R"({{"options": {{"device": {{"mobile": {}}}}}}})", mobile));
        OpenFiller("");

        Press(BoosterType::Hammer);
        const Vec2 middle(540, 1000);
        driver.PointerDown(middle);
        Step(2);
        EXPECT_EQ(Level().isPlaying, mobile);

        driver.PointerUp(middle);
        Settle();
        EXPECT_EQ(Stock(BoosterType::Hammer), 1);
    }
}

TEST_F(MapBoosterTest, AFingerThatSlidesWhileABoosterIsArmedStrikesAndSwapsNothing) {
    ChangeServices(R"({"options": {"device": {"mobile": true}}})");
    OpenFiller("N2 3,8 5,8 4,7", {.moves = 10});

    Press(BoosterType::Hammer);
    DragCell({4, 7}, {4, 8});
    Settle();
    EXPECT_EQ(Level().MoveCount(), 10);
    EXPECT_EQ(Stock(BoosterType::Hammer), 1);
    EXPECT_EQ(ChipCount(), 80);
}

TEST_F(MapBoosterTest, ASecondPressTheBackKeyOrAResultDisarmsWithoutSpending) {
    OpenFiller("");
    const AimedBooster& rocket = BoosterOf(BoosterType::Lighting);

    Press(BoosterType::Lighting);
    Press(BoosterType::Lighting);
    EXPECT_FALSE(rocket.IsArmed());
    TapCell({4, 4});

    Press(BoosterType::Lighting);
    ASSERT_TRUE(rocket.IsArmed());
    driver.Back();
    EXPECT_FALSE(rocket.IsArmed());
    EXPECT_TRUE(IsOpen(PopupType::PopupSetting));
    driver.Press("PopupSetting/Close");
    StepSeconds(1);
    ASSERT_FALSE(IsOpen(PopupType::PopupSetting));

    Press(BoosterType::Lighting);
    ASSERT_TRUE(rocket.IsArmed());
    Level().Results().ResultGameLose(GameFailResultReason::MissionFailed);
    EXPECT_FALSE(rocket.IsArmed());
    EXPECT_FALSE(Hud().isPlayingBoosterItem);
    EXPECT_EQ(Stock(BoosterType::Lighting), 2);
    EXPECT_EQ(ChipCount(), 81);
}

TEST_F(MapBoosterTest, ArmingAgainRightAfterDisarmingStrikesOnlyOnce) {
    OpenFiller("");
    for (int press = 0; press < 3; ++press) {
        BoosterOf(BoosterType::Hammer).UseBooster(false);
    }
    StepSeconds(0.2f);

    TapCell({4, 8});
    Settle();
    EXPECT_EQ(Stock(BoosterType::Hammer), 1);
}

TEST_F(MapBoosterTest, TheRocketClearsItsRowWhateverItsCellHolds) {
    struct Case {
        const char* target;
        const char* left;
    };

    const Case cases[] = {{"N2", "E"},     {"E", "E"},       {"N0D", "N0D"}, {"N0O", "N0O"},
                          {"N2:O1", "N2"}, {"O2.3", "O2.2"}, {"O2.1", "E"}};
    for (const auto& [target, left] : cases) {
        SCOPED_TRACE(target);
        NewGame();
        OpenFiller(fmt::format("{} 4,8", target));

        Use(BoosterType::Lighting, {4, 8});
        StepSeconds(1);
        EXPECT_EQ(ItemAt({4, 8}), left);
        EXPECT_EQ(ItemAt({0, 8}), "E");
        EXPECT_EQ(ItemAt({8, 8}), "E");
        EXPECT_NE(ItemAt({0, 7}), "E");
    }
}

TEST_F(MapBoosterTest, TheRocketOnAChipWithoutAColourIsARedLineBomb) {
    OpenFiller("N0W 4,8");
    Press(BoosterType::Lighting);
    TapCell({4, 8});
    Step();

    const Chip* bomb = BoardManager::Main()->GetChip(4, 8);
    ASSERT_NE(bomb, nullptr);
    EXPECT_EQ(bomb->chipType, ChipType::HBomb);
    EXPECT_EQ(bomb->id, 0);
    Settle();
}

TEST_F(MapBoosterTest, TheCandyPackClearsTheBoardButSparesAJailedChipOrGoalPieceInItsCell) {
    for (const std::string target : {"N0D", "N2:O1"}) {
        SCOPED_TRACE(target);
        NewGame();
        OpenFiller(target + " 4,0");

        Press(BoosterType::Bomb);
        TapCell({4, 0});
        StepSeconds(2.2f);
        EXPECT_EQ(ChipCount(), 81);

        Settle();
        StepSeconds(1);
        EXPECT_EQ(ChipCount(), 1);
        EXPECT_THAT(target, testing::StartsWith(ItemAt({4, 0})));
        EXPECT_EQ(Stock(BoosterType::Bomb), 1);
    }
}

TEST_F(MapBoosterTest, ALockedBoosterNamesItsLevel) {
    OpenFiller("", {.gid = 12});
    EXPECT_FALSE(BoosterOf(BoosterType::Hammer).IsLocked());

    Press(BoosterType::Bomb);
    EXPECT_FALSE(BoosterOf(BoosterType::Bomb).IsArmed());
    EXPECT_TRUE(driver.IsVisible("Unlocks at level 13"));
}

TEST_F(MapBoosterTest, ABoosterWithoutStockIsSoldInThreesThatShowWhenTheyLand) {
    OpenFiller("", {}, [](PlayerData& player) {
        player.match3Data.ingameBooster = {0, 0, 0};
        player.gemCount = 130;
    });
    const Booster& pack = BoosterOf(BoosterType::Bomb);

    Press(BoosterType::Bomb);
    driver.Press("PopupPurchaseBooster/Buy");
    EXPECT_EQ(Player().gemCount, 30);
    EXPECT_EQ(Stock(BoosterType::Bomb), 3);

    StepSeconds(1.8f);
    EXPECT_FALSE(pack.buttonNumberObj->IsActive());
    EXPECT_FALSE(Level().CanIWait());
    StepSeconds(0.4f);
    EXPECT_TRUE(pack.buttonNumberObj->IsActive());
    EXPECT_TRUE(driver.IsVisible("+3"));
    EXPECT_TRUE(Level().CanIWait());
}

TEST_F(MapBoosterTest, TheUprightRocketClearsAColumn) {
    OpenFiller("");
    auto& rocket = AddBooster<BoosterVBomb>(BoosterType::Lighting);
    rocket.UseBooster(false);
    rocket.SetForceTarget(0, 4);
    ASSERT_TRUE(StepUntil([] { return Stock(BoosterType::Lighting) == 1; }));

    StepSeconds(0.7f);
    EXPECT_EQ(ChipCount(), 72);
    EXPECT_NE(ItemAt({8, 4}), "E");
}

TEST_F(MapBoosterTest, TheShuffleBoosterCostsStockOrTenGemsAndOtherwiseOpensTheGemShop) {
    OpenFiller("", {}, [](PlayerData& player) {
        player.match3Data.ingameBooster = {0, 1, 0};
        player.gemCount = 19;
    });
    auto& shuffle = AddBooster<BoosterShuffle>(BoosterType::Bomb);

    for (const int gemsLeft : {19, 9}) {
        const std::string before = DescribeLevel();
        shuffle.UseBooster(false);
        StepSeconds(3);
        Settle();
        EXPECT_NE(DescribeLevel(), before);
        EXPECT_EQ(Player().gemCount, gemsLeft);
        EXPECT_EQ(Stock(BoosterType::Bomb), 0);
    }

    shuffle.UseBooster(false);
    EXPECT_TRUE(IsOpen(PopupType::PopupGetMoreGems));
    EXPECT_EQ(Player().gemCount, 9);
}

TEST_F(MapBoosterTest, ALightningLineJoinsItsObjectsAndFadesWhenOneIsHidden) {
    OpenFiller("");
    SceneObject* start = SceneObject::Create("Start");
    SceneObject* end = SceneObject::Create("End");
    const Ref<Lightning> lightning = Lightning::CreateLightning(start, end, 3, kWhite);
    end->position = {400, 0, 0};
    Step(10);

    const std::vector<Vec2> points = lightning->Points();
    ASSERT_EQ(points.size(), 5u);
    EXPECT_EQ(points.back(), Vec2(400, 0));
    EXPECT_NE(points[2], Vec2(200, 0));
    EXPECT_NEAR(points[2].x, 200, 40);
    EXPECT_NEAR(points[2].y, 0, 40);

    end->SetActive(false);
    Step(5);
    EXPECT_TRUE(lightning);
    StepSeconds(0.5f);
    EXPECT_FALSE(lightning);
}

} // namespace
} // namespace plum
