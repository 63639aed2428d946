#include "ads/tracking/play_counters.h"
#include "app/areas.h"
#include "core/hooks.h"
#include "engine/effects/animator.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/camera.h"
#include "engine/scene/prefab.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/chips/chip.h"
#include "map3/board/input/animation_assistant.h"
#include "map3/board/input/animation_controller.h"
#include "map3/board/input/control_assistant.h"
#include "map3/map_test.h"
#include "services/local/local_services.h"
#include "services/local/stand_in.h"

namespace plum {

namespace {

class MapSwapTest : public MapTest {
protected:
    static Vec2 PixelOf(BoardPosition cell) {
        return Camera::Main()->WorldToScreen(Field().GetSlotPosition(cell.x, cell.y));
    }

    /// Where the chip of cell 4,4 is after a drag of that many pixels, when every swap is kept.
    BoardPosition DraggedTo(Vec2 pixels, bool diagonals = false) {
        StartOnFiller("N2 4,4");
        AnimationAssistant::Main()->forceSwap = true;
        ControlAssistant::Main()->EnableDiagonicSwap = diagonals;
        const Chip* chip = ChipAt({4, 4});

        const Vec2 from = glm::round(PixelOf({4, 4}));
        driver.PointerDown(from);
        driver.PointerMove(from + pixels);
        driver.PointerUp(from + pixels);
        StepSeconds(0.3f);
        return chip->Cell()->Position();
    }
};

TEST_F(MapSwapTest, ADragOfThirtyPixelsSwapsTowardsTheNearestSide) {
    EXPECT_EQ(DraggedTo({29, 0}), BoardPosition(4, 4));
    EXPECT_EQ(DraggedTo({30, 0}), BoardPosition(5, 4));
    EXPECT_EQ(DraggedTo({-41, 40}), BoardPosition(3, 4));
    EXPECT_EQ(DraggedTo({40, -41}), BoardPosition(4, 3));
    EXPECT_EQ(DraggedTo({40, 40}), BoardPosition(4, 5));
    EXPECT_EQ(Moves(), 29) << "an exact diagonal makes only one swap";

    EXPECT_EQ(DraggedTo(Rotated({50, 0}, 30), true), BoardPosition(5, 5));
    EXPECT_EQ(DraggedTo(Rotated({50, 0}, 10), true), BoardPosition(5, 4));
}

TEST_F(MapSwapTest, ASwapWithoutAMatchIsUndoneAndCostsNothing) {
    StartOnFiller("N2 3,4 5,4 4,5", {.taughtSwap = "4,4,4,5"});
    const std::string before = BoardText();
    const AppEventTempBox& counters = AppEventManager::m_TempBox();

    Drag({0, 0}, {1, 0});
    StepSeconds(0.3f);
    EXPECT_TRUE(AnimationAssistant::Main()->Swaping());
    Settle();
    EXPECT_EQ(BoardText(), before);
    EXPECT_EQ(Moves(), 30);
    EXPECT_EQ(counters.GameUnMatchedMoveBlockCount, 1);
    EXPECT_EQ(counters.didAreaTutorialPlay, -1);

    Move({4, 5}, {4, 4});
    EXPECT_EQ(CountOf("N2"), 0);
    EXPECT_EQ(Moves(), 29);
    EXPECT_EQ(Level().swapEvent, 1);
    EXPECT_EQ(counters.didAreaTutorialPlay, 1);
}

TEST_F(MapSwapTest, ASwapIsRefusedAcrossAWallIntoABlockAndWhileTheLevelAcceptsNoSwap) {
    const auto isRefused = [this](
                               std::string puts, const std::function<void()>& prepare = [] {}) {
        StartOnFiller("N2 3,4 5,4 4,5;" + puts);
        prepare();
        Drag({4, 5}, {4, 4});
        return !AnimationAssistant::Main()->Swaping();
    };

    EXPECT_FALSE(isRefused(""));
    EXPECT_TRUE(isRefused(":WH 4,4"));
    EXPECT_TRUE(isRefused(":O1 4,4"));
    EXPECT_TRUE(isRefused(":O1 4,5"));
    EXPECT_TRUE(isRefused("", [] { Cell({4, 4})->IsControlLock = true; }));
    EXPECT_TRUE(isRefused("", [] { Cell({4, 4})->canBeControl = false; }));
    EXPECT_TRUE(isRefused("", [] { Level().isTutorial = true; }));
    EXPECT_TRUE(isRefused("", [] { Level().PauseControl = true; }));
}

TEST_F(MapSwapTest, ASwapWhoseChipIsRemovedOnTheWayEndsWithoutAMove) {
    StartOnFiller("N2 3,8 5,8 4,7");
    Drag({4, 7}, {4, 8});
    ChipAt({4, 8})->HideChip(false);

    Settle();
    EXPECT_EQ(ItemAt({4, 7}), "N2");
    EXPECT_EQ(Moves(), 30);
}

TEST_F(MapSwapTest, AFingerSelectsAChipForASecondAndAMouseOnlyWhileItIsHeld) {
    ProvideLocalServices();
    const auto movesAfterTwoTaps = [this](bool isMobile, float secondsBetween) {
        StandInSettings::Instance().Apply(
            *Json::Parse(fmt::format(R"({{"options": {{"device": {{"mobile": {}}}}}}})", isMobile)),
            "the test");
        StartOnFiller("N2 3,4 5,4 4,5");
        Tap({4, 5});
        StepSeconds(secondsBetween);
        Tap({4, 4});
        Settle();
        return Moves();
    };

    EXPECT_EQ(movesAfterTwoTaps(true, 0.8f), 29);
    EXPECT_EQ(movesAfterTwoTaps(true, 1.1f), 30);
    EXPECT_EQ(movesAfterTwoTaps(false, 0.1f), 30);
}

TEST_F(MapSwapTest, AChipThatIsDraggedOffTheBoardShakesAndIsLetGo) {
    Start({.rows = "N1 N3"});
    driver.PointerDown(PixelOf({0, 0}));
    driver.PointerMove(PixelOf({0, 1}));
    EXPECT_FALSE(ControlAssistant::Main()->PressedChip());

    Step(2);
    EXPECT_LT(ChipAt({0, 0})->Owner()->rotation, -5);
    StepSeconds(0.6f);
    EXPECT_EQ(ChipAt({0, 0})->Owner()->rotation, 0);
}

TEST_F(MapSwapTest, ARainbowClearsTheOtherChipsColourWhicheverIsDragged) {
    for (const auto& [from, to] :
         {std::pair<BoardPosition, BoardPosition>{{4, 4}, {5, 4}}, {{5, 4}, {4, 4}}}) {
        StartOnFiller("N0W 4,4; N2 5,4 0,0 8,8");
        Move(from, to);
        EXPECT_EQ(CountOf("N2"), 0);
        EXPECT_EQ(Moves(), 29);
    }
}

TEST_F(MapSwapTest, ADraggedCandyRollsEvenTowardsABlockAndSpendsAMove) {
    Start({.rows = "N1 O2.2 N3"});
    Field().spawner.AddPowerup(0, 0, Powerup::None);
    Field().spawner.GetNewCandyChip(0, 0, false);
    Settle();

    Move({0, 0}, {1, 0});
    EXPECT_THAT((std::array{ItemAt({0, 0}), ItemAt({1, 0}), ItemAt({2, 0})}),
                testing::ElementsAre("E", "O2.1", "E"));
    EXPECT_EQ(Moves(), 29);
}

TEST_F(MapSwapTest, AtMostFiveGoalObjectsPlayTheirIdleAnimationUntilTheLevelIsLeft) {
    ComposeMap();
    Hooks().levelLeft.Raise();
    EXPECT_FALSE(AnimationController::Existing());

    Load(MapLevelText{.rows = FillerRows(":O1 0,0 1,0 2,0 3,0 4,0 5,0 6,0")}.Record());
    AnimationController& idle = AnimationController::Instance();
    idle.RegistGoalAnimation(std::array{CollectBlockType::ChocolateJail, CollectBlockType::NormalRed});
    EXPECT_EQ(idle.GetQueueByOrder(AnimationController::QueueType::Goal).size(), 5);
    const auto jailsThatPlayed = [] {
        return std::ranges::count_if(Field().AllSlots(), [](const Slot* cell) {
            return cell->GetBlock() && cell->GetBlock()->animator &&
                   cell->GetBlock()->animator->ClipName() == "SetIdle";
        });
    };

    ASSERT_TRUE(StepUntil([&] { return jailsThatPlayed() > 0; }));
    EXPECT_EQ(jailsThatPlayed(), 1);
    StepSeconds(2.5f);
    EXPECT_EQ(jailsThatPlayed(), 5);

    Hooks().levelLeft.Raise();
    StepSeconds(60);
    EXPECT_EQ(jailsThatPlayed(), 5);
}

TEST_F(MapSwapTest, AFixtureStandsStillUntilItIsToldToPlayOrReplaysOnItsOwnTimer) {
    const SceneObject* fixtures = InstantiateNode(*Json::Parse(R"({"name": "Fixtures", "children": [
        {"name": "Portal", "AnimationRailPortal": {}, "ParticleSystem": {"loop": true}},
        {"name": "Line", "AnimationBoardLine": {}, "ParticleSystem": {"loop": true}},
        {"name": "Sign", "Animator": {"clips": {"nod": {"tracks": [{"rotation": [[0, 9], [0.2, 0]]}]}}},
         "TweenLoopAnimation": {"clip": "nod", "delay": 1}}]})"));
    const auto emits = [&](const char* name) {
        return fixtures->Find(name)->GetComponent<ParticleSystem>()->IsEmitting();
    };
    const Animator* sign = fixtures->Find("Sign")->GetComponent<Animator>();

    StepSeconds(0.9f);
    EXPECT_TRUE(emits("Line") && !emits("Portal") && !sign->IsPlaying());
    fixtures->Find("Portal")->GetComponent<AnimationObject>()->PlayIdleAnimation(
        IdleAnimationType::RailPortal, {});
    EXPECT_TRUE(emits("Portal"));

    StepSeconds(1.2f);
    EXPECT_TRUE(sign->IsPlaying());
}

} // namespace

} // namespace plum
