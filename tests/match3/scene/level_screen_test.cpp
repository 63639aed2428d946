#include "match3/scene/level_screen.h"

#include "core/scenes/scene_loader.h"
#include "engine/audio/audio_mixer.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "harness/level_scene_test.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/items/item.h"
#include "match3/scene/goal_item.h"
#include "match3/scene/level_camera.h"
#include "ui/popup/popup_background.h"
#include "ui/widgets/goal_views.h"

#include <set>

namespace plum {
namespace {

using LevelScreenTest = LevelSceneTest;

Rect OnScreen(const SceneObject* seenWith, const Rect& world) {
    const Camera* camera = Camera::For(seenWith);
    return {camera->WorldToScreen(world.min), camera->WorldToScreen(world.max)};
}

TEST_F(LevelScreenTest, AGoalCountsDownWhenItsPiecesLand) {
    Start({.level = 12, .rules = "moves 20\ngoal orange 3\ngoal red 9\n"});
    EXPECT_EQ(driver.TextOf("LevelTitle"), "Level 12");
    const CollectBlockPlayView* oranges = Screen().listGoalItem.at(0);

    MakeReadyMove();
    ASSERT_TRUE(StepUntil([this] { return driver.IsVisible("GoalFlight"); }));
    EXPECT_EQ(oranges->targetCount, 3);
    StepSeconds(2);

    EXPECT_EQ(oranges->targetCount, 0);
    EXPECT_TRUE(oranges->check->IsActive());
    EXPECT_FALSE(driver.IsVisible("GoalFlight"));
    EXPECT_EQ(driver.TextOf("Moves"), "19");
}

TEST_F(LevelScreenTest, ACagedPieceThatAColourBombChangesKeepsItsSize) {
    Start({.layout = "put rf 7,0\nbottle 5,0 6"});
    Drag(8, 0, 7, 0);
    StepSeconds(2);
    Settle();
    StepSeconds(2);
    ASSERT_TRUE(Cell(5, 0)->Holds(ItemType::Butterfly));
    EXPECT_EQ(Cell(5, 0)->Piece()->Owner()->scale, Vec2(1));
}

TEST_F(LevelScreenTest, ASteleShakesAndThenFlies) {
    Start({});
    const RoutineHandle flight = Screen().StartRoutine(
        Screen().GetMissionItemAnim_Stele({.kind = MissionKind::Stele, .pop = true, .steleType = 4}));
    const SceneObject* stele = driver.Find("SteleFlight");
    const Vec3 start = stele->WorldPosition();
    EXPECT_EQ(stele->GetComponent<Image>()->sprite.Name(), "goals/panel_Stele_04");

    StepSeconds(0.7f);
    EXPECT_EQ(stele->WorldPosition(), start);
    StepSeconds(1.2f);
    EXPECT_FALSE(flight.IsRunning());
    EXPECT_FALSE(stele->IsActive());
}

TEST_F(LevelScreenTest, GoalViewsAreReplacedAndUpdatesWithoutAViewIgnored) {
    Start({});
    const MissionInfo red{MissionType::OrderN, MissionKind::Red, 4};
    const Ref<CollectBlockPlayView> old = Screen().listGoalItem.at(0);
    Screen().MissionInit({red, red}, false);
    Step();
    EXPECT_TRUE(old.Expired());
    EXPECT_EQ(Screen().listGoalItem.size(), 2u);

    ExpectError("An error in generate goal item");
    Screen().MissionInit({red}, true);
    Screen().MissionUpdate(0, red);
    EXPECT_TRUE(Screen().listGoalItem.empty());
}

TEST_F(LevelScreenTest, TheCountUpEndsOnTheMovesThatAreReallyLeft) {
    Start({});
    MissionManager::Instance()->AD_MoveAddCnt(3);
    StepSeconds(0.5f);
    EXPECT_EQ(driver.TextOf("Moves"), "21");

    ASSERT_TRUE(StepUntil([] { return MovesLeft() == 23; }));
    MissionManager::Instance()->MoveLimitApply();
    StepSeconds(1);
    EXPECT_EQ(driver.TextOf("Moves"), "22");
}

TEST_F(LevelScreenTest, TheLastOfFiveBoughtMovesIsCountedInStepWithTheOthers) {
    Start({});
    MissionManager::Instance()->AD_MoveAddCnt(5);
    StepSeconds(1.7f);
    EXPECT_EQ(MovesLeft(), 25);
    EXPECT_EQ(driver.TextOf("Moves"), "24");
    StepSeconds(0.15f);
    EXPECT_EQ(driver.TextOf("Moves"), "25");
}

TEST_F(LevelScreenTest, WithFiveMovesLeftAWarningAndTheArrowsAppear) {
    Start({.level = 9, .rules = "moves 6\ngoal orange 50\n"});
    MakeReadyMove();
    StepSeconds(1);

    const Label* moves = driver.Find("Moves")->GetComponent<Label>();
    EXPECT_EQ(moves->color, (Color{1, 0, 0, 1}));
    EXPECT_TRUE(driver.IsVisible("5 moves left!"));
    EXPECT_TRUE(driver.IsVisible("HammerSlot/Marker/Tip"));
    EXPECT_FALSE(driver.IsVisible("BombSlot/Marker/Tip"));

    StepSeconds(2);
    EXPECT_FALSE(driver.IsVisible("MoveWarning"));
    Screen().StartUI_Animation(0);
    EXPECT_EQ(moves->color, kWhite);
}

TEST_F(LevelScreenTest, LongCombosArePraised) {
    Start({});
    Screen().ComboText(5);
    EXPECT_FALSE(driver.IsVisible("Word"));

    const std::tuple<int, std::string, std::string> praises[] = {{6, "Perfect!", "compose_perfect"},
                                                                 {7, "Fantastic!", "compose_fantastic"},
                                                                 {8, "Amazing!", "compose_amazing"},
                                                                 {12, "Unstoppable!", "compose_follow me"}};
    for (const auto& [combo, word, sound] : praises) {
        Screen().ComboText(combo);
        StepSeconds(0.5f);
        EXPECT_EQ(driver.TextOf("Word"), word);
        EXPECT_EQ(GameAudio().TimesPlayed(sound), 1);
        StepSeconds(1.6f);
        EXPECT_FALSE(driver.IsVisible("Word"));
    }
}

TEST_F(LevelScreenTest, ASecondLevelStartsWithFreshStateAndWithSound) {
    Start({.rules = "moves 6\ngoal orange 50\n"});
    MakeReadyMove();
    StepSeconds(0.6f);

    const Ref<MatchManager> first = &Match();
    LoadSceneUtility::LoadScene("Threematch");
    ASSERT_TRUE(StepUntil([&] { return first.Expired() && !LoadSceneUtility::IsChanging(); }));
    Settle();
    StepSeconds(0.7f);
    EXPECT_EQ(driver.Find("Moves")->GetComponent<Label>()->color, kWhite);

    const int heard = GameAudio().TimesPlayed("5move_reminder");
    MakeReadyMove();
    StepSeconds(1);
    EXPECT_EQ(GameAudio().TimesPlayed("5move_reminder"), heard + 1);
}

TEST_F(LevelScreenTest, TheBoardAndEveryButtonFitEveryShapeOfScreen) {
    for (const glm::ivec2 size : {glm::ivec2(1440, 1920), {1080, 1920}, {1080, 2400}, {1080, 2520}}) {
        SCOPED_TRACE(size.y);
        options.screenSize = size;
        NewGame();
        Start({});

        const float pixel = std::min(size.x / 1080.0f, size.y / 1920.0f);
        const Rect aboveBanner{{0, 120 * pixel}, Vec2(size)};
        const SceneObject* field = Match().GameField;
        const Vec2 cellsAndFrame(MatchDefine::MaxX * kCellSize + 0.3f);
        const Rect board =
            OnScreen(field, Rect::Around(Vec2(Cell(4, 4)->Owner()->WorldPosition()), cellsAndFrame));
        EXPECT_EQ(board.Intersection(aboveBanner), board);

        for (const auto name : {"Pause", "MiniShop", "MoreMoves", "HammerSlot/Booster", "BombSlot/Booster",
                                "LightningSlot/Booster", "FreeHammer", "GoalPanel/Panel", "Orb"}) {
            const SceneObject* widget = driver.Find(name);
            const Rect area = OnScreen(widget, widget->WorldRect());
            EXPECT_EQ(area.Intersection(aboveBanner), area) << name;
            EXPECT_TRUE(area.Intersection(board).IsEmpty()) << name;
        }
    }
}

TEST_F(LevelScreenTest, TheCameraSizeFollowsTheAspect) {
    const TreeMatchCameraSetup setup;
    EXPECT_NEAR(setup.SizeFor(3.0f / 4), 325, 0.1);
    EXPECT_NEAR(setup.SizeFor(9.0f / 16), 339.9, 0.1);
    EXPECT_NEAR(setup.SizeFor(9.0f / 20), 356.4, 0.1);
    EXPECT_EQ(setup.SizeFor(9.0f / 30), 400);
}

TEST_F(LevelScreenTest, TheCoversTouchTheFirstAndLastRowInUse) {
    Start({});
    Match().TopEmptyCnt = 2;
    SceneObject* covers = FindObject("Covers");
    covers->SetActive(false);
    covers->SetActive(true);

    const auto edgeOfRow = [](int row, float side) {
        return BoardToUi({0, Cell(0, row)->Owner()->WorldPosition().y + side * kCellSize / 2}).y;
    };
    EXPECT_NEAR(covers->Find("TopCover")->WorldRect().min.y, edgeOfRow(2, 1), 1e-4);
    EXPECT_NEAR(covers->Find("BottomCover")->WorldRect().max.y, edgeOfRow(8, -1), 1e-4);
}

TEST_F(LevelScreenTest, EveryKindOfGoalHasAnIconOfItsOwn) {
    StartServices();
    std::set<std::string> pictures;
    for (const MissionKind kind : EnumValues<MissionKind>()) {
        const bool hasIcon = kind != MissionKind::None && kind != MissionKind::Score;
        EXPECT_EQ(static_cast<bool>(GoalSprite(kind)), hasIcon) << EnumName(kind);
        if (hasIcon) {
            EXPECT_TRUE(pictures.insert(GoalSprite(kind).Name()).second) << EnumName(kind);
        }
    }
}

TEST_F(LevelScreenTest, TheOlderButtonsArmAndSpendABoosterOfTheirOwn) {
    Start({.level = 9});
    Screen().OnClickBomb();
    EXPECT_EQ(Screen().SelectCashItem, CashItem::Bomb);
    EXPECT_EQ(Match().m_TouchState, TouchState::Switching);

    Screen().ButtonClick("C_Item1");
    EXPECT_EQ(Match().m_TouchState, TouchState::CashItemUse);
    Screen().CashItemUse(Cell(0, 0));
    StepSeconds(1.5f);
    EXPECT_EQ(Screen().CashUseCnt[0], 1);
    EXPECT_EQ(Player().match3Data.ingameBooster[0], 1);
    EXPECT_EQ(Screen().SelectCashItem, CashItem::None);
}

TEST_F(LevelScreenTest, TheCheatClearsTheBoardOnlyInCheatMode) {
    Start({});
    for (const bool cheating : {false, true}) {
        GameManager::Instance()->isCheatModeOn = cheating;
        Screen().setCheatClearClick();
        StepSeconds(6);
        EXPECT_EQ(MissionManager::Instance()->GetMissionLeftCnt(MissionKind::Orange) < 50, cheating);
    }
}

TEST_F(LevelScreenTest, ThePiecesAppearBeforeTheGoalBannerDimsTheBoard) {
    StartInScene("Threematch", [](PlayerData& player) { player.match3Data.level = 1; });
    ASSERT_TRUE(StepUntil([] { return IsOpen(PopupType::PopupGameMessageStart); }));
    const auto allAreUp = [] {
        return std::ranges::all_of(Match().m_ListBoard, [](const Board* cell) {
            return !cell->Piece() || cell->Piece()->Owner()->scale == Vec2(1);
        });
    };
    const PopupDarkEffect* dark = FindComponent<PopupDarkEffect>();
    EXPECT_FALSE(allAreUp());

    ASSERT_TRUE(StepUntil([&] { return dark->IsActive(); }));
    EXPECT_TRUE(allAreUp());
    StepSeconds(1);
    EXPECT_EQ(Match().m_MatchState, MatchState::PrepareGame);
    StepSeconds(1.8f);
    EXPECT_FALSE(dark->IsActive());
    EXPECT_EQ(Match().m_MatchState, MatchState::Playing);
}

TEST_F(LevelScreenTest, AScoreAndTheBonusCaptionGoBackToThePool) {
    Start({});
    Screen().ScoreText(120, Cell(4, 4)->Owner()->WorldPosition(), ColorType::RED);
    Screen().BonusTime();
    StepSeconds(0.5f);
    const SceneObject* score = driver.Find("120");
    const SceneObject* caption = FindObject("Effects/BonusCaption");
    EXPECT_EQ(score->GetComponent<Label>()->color, Color::Parse("#ff2828"));

    StepSeconds(0.7f);
    EXPECT_FALSE(caption->IsActive());
    EXPECT_TRUE(score->IsActive());
    StepSeconds(1.3f);
    EXPECT_FALSE(score->IsActive());
}

TEST_F(LevelScreenTest, TheCameraSetupStretchesABackdropAndPinsDecorations) {
    const SceneObject* root = InstantiateNode(*Json::Parse(R"({
        "TreeMatchCameraSetup": {"math3Cam": "Board", "uiCam": "Ui", "minSize": 8, "maxSize": 8,
                                 "bgImg": "Sky", "fixObjectUGUICam": ["Sign"]},
        "children": [{"name": "Board", "Camera": {"halfHeight": 4}}, {"name": "Ui", "Camera": {"halfHeight": 1}},
                     {"name": "Sky", "SpriteRenderer": {"sprite": "ui/white", "size": 2}},
                     {"name": "Sign", "at": [0, 0.5]}]})"));
    Step();
    EXPECT_FLOAT_EQ(root->Find("Sky")->scale.y, 8);
    EXPECT_FLOAT_EQ(root->Find("Sign")->WorldPosition().y, 1);
}

} // namespace
} // namespace plum
