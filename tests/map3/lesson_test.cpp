#include "core/hooks.h"
#include "core/text/localization.h"
#include "engine/base/lists.h"
#include "engine/data/resources.h"
#include "engine/graphics/hole_overlay.h"
#include "engine/graphics/label.h"
#include "engine/graphics/text/text_layout.h"
#include "engine/scene/scenes.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/chips/chip.h"
#include "map3/map_scene_test.h"
#include "map3/play/lessons/lesson_table.h"
#include "map3/play/loop/level_opening.h"
#include "tools/bots/map/map_bot.h"
#include "ui/tutorial/tutorial_overlay.h"
#include "ui/tutorial/tutorial_queue.h"

namespace plum {
namespace {

class MapLessonTest : public MapSceneTest {
protected:
    void WaitForStep() {
        ASSERT_TRUE(StepUntil([this] { return driver.IsVisible("LessonText"); }));
        StepSeconds(0.4f);
    }

    static void ExpectCardClearOfHoles() {
        const SceneObject* overlay = Match3::TutorialView::Instance().Owner();
        const auto* sheet = overlay->GetComponentInChildren<HoleOverlay>();
        ASSERT_FALSE(sheet->holes.empty());

        for (const Hole& hole : sheet->holes) {
            const Rect area = sheet->Owner()->LocalToWorld().BoundsOf(hole.Area());
            for (const char* part : {"LessonCard", "CardGardener", "TutorialSkip"}) {
                EXPECT_TRUE(area.Intersection(overlay->Find(part)->WorldRect()).IsEmpty()) << part;
            }
        }
    }

    static bool HasChip(ChipType type) {
        const std::vector<Chip*> chips = BoardManager::Main()->AllChips();
        return FindBy(chips, type, &Chip::chipType) != nullptr;
    }
};

TEST_F(MapLessonTest, EveryLessonCanBeFollowedAndItsCardCoversNoHoleAtAnyShape) {
    const std::vector<Lesson> lessons = Asset<LessonTable>().lessons;
    const glm::ivec2 screens[] = {{1080, 1920}, {1080, 2520}, {1440, 1920}};

    for (const Lesson& lesson : lessons) {
        for (const glm::ivec2 screen : screens) {
            SCOPED_TRACE(fmt::format("level {} at {} x {}", lesson.level, screen.x, screen.y));
            options.screenSize = screen;
            NewGame();
            OpenLevel(lesson.level, [](PlayerData& player) {
                player.match3Data.ingameBooster = {1, 1, 1};
                player.match3Data.showTutorialIngameBooster[0] = false;
            });

            int expectedMoves = Level().MoveCount();
            for (const LessonStep& step : lesson.steps) {
                WaitForStep();
                ExpectCardClearOfHoles();
                EXPECT_FALSE(Level().isGameResult);
                FollowLessonStep();
                expectedMoves -=
                    step.action == LessonAction::DragDown || step.action == LessonAction::DragLeft;
            }

            ASSERT_TRUE(StepUntil([] { return !Level().isTutorial; }));
            StepSeconds(0.5f);
            EXPECT_EQ(Level().MoveCount(), expectedMoves);
            EXPECT_FALSE(Match3::TutorialView::Instance().IsBlocking());
            Settle();
        }
    }
}

TEST_F(MapLessonTest, EveryStepHasATextThatFitsTheCardInEveryLanguage) {
    StartServices();
    Match3::TutorialView& view = Match3::TutorialView::Instance();
    view.EnterBoardMode(108);
    const Label* text = view.Owner()->Find("LessonText")->GetComponent<Label>();

    for (const LanguageType language : CustomLocalization::Languages()) {
        CustomLocalization::SetLanguage(language);
        for (const Lesson& lesson : Asset<LessonTable>().lessons) {
            for (size_t step = 1; step <= lesson.steps.size(); ++step) {
                const std::string key = fmt::format("match3_tut_{}_{}", lesson.level, step);
                SCOPED_TRACE(fmt::format("{} in {}", key, EnumName(language)));
                view.SetText(key);
                EXPECT_NE(text->PlainText(), key);
                EXPECT_GE(text->Layout().size, 34);
            }
        }
    }
}

TEST_F(MapLessonTest, ATaughtSwapWaitsForTheHeadStartWhichCouldReplaceItsChips) {
    StartInScene("MapLevel", [](PlayerData& player) { player.match3Data.level = 1; });
    Level().Opening().headstartBooster = {0, 1, 1};
    const int moves = Level().MoveCount();
    FollowLessonStep();
    ASSERT_TRUE(StepUntil([moves] { return Level().MoveCount() < moves; }));
    EXPECT_TRUE(Level().canSwap);
}

TEST_F(MapLessonTest, ALessonAcceptsOnlyTheDragThatItShows) {
    OpenLevel(2);
    WaitForStep();
    const std::string before = DescribeLevel();

    DragCell({4, 5}, {5, 5});
    DragCell({3, 5}, {3, 4});
    DragCell({4, 4}, {4, 5});
    driver.Back();
    StepSeconds(1);
    EXPECT_EQ(DescribeLevel(), before);
    EXPECT_FALSE(IsOpen(PopupType::PopupSetting));

    DragCell({4, 5}, {4, 4});
    EXPECT_TRUE(StepUntil([] { return HasChip(ChipType::HBomb) || HasChip(ChipType::VBomb); }, 2));
}

TEST_F(MapLessonTest, ATaughtDragMayBeginAsFarFromTheChipOnAFineScreenAsOnACoarseOne) {
    for (const int width : {720, 1080, 1440}) {
        SCOPED_TRACE(width);
        options.screenSize = {width, width * 16 / 9};
        NewGame();
        OpenLevel(2);
        WaitForStep();
        const Vec2 chip = ScreenPointOf({4, 5});
        const float pixel = static_cast<float>(width) / 1080;

        driver.Drag(chip + Vec2(42, 0) * pixel, chip + Vec2(42, -100) * pixel);
        EXPECT_TRUE(driver.IsVisible("LessonText"));
        driver.Drag(chip + Vec2(38, 0) * pixel, chip + Vec2(38, -100) * pixel);
        EXPECT_FALSE(driver.IsVisible("LessonText"));
    }
}

TEST_F(MapLessonTest, ATaughtSwapWaitsUntilTheChipsHaveFallen) {
    OpenLevel(2);
    const int moves = Level().MoveCount();
    ActivityHold falling = Level().gravity.Hold();

    FollowLessonStep();
    StepSeconds(1);
    EXPECT_TRUE(Level().isTutorial);
    EXPECT_EQ(Level().MoveCount(), moves);

    falling.Release();
    StepSeconds(0.5f);
    EXPECT_FALSE(Level().isTutorial);
    EXPECT_EQ(Level().MoveCount(), moves - 1);
}

TEST_F(MapLessonTest, SkippingTheFirstOfTwoStepsEndsTheLesson) {
    OpenLevel(6);
    const int moves = Level().MoveCount();

    driver.Press("TutorialSkip");
    StepSeconds(3);
    EXPECT_EQ(TutorialManager::Instance().CurrentTask(), nullptr);
    EXPECT_FALSE(Match3::TutorialView::Instance().IsBlocking());

    DragCell({4, 8}, {4, 7});
    Settle();
    EXPECT_EQ(Level().MoveCount(), moves - 1);
}

TEST_F(MapLessonTest, TheHammerIsTaughtOnceAndOnlyToAPlayerWhoHasOne) {
    OpenLevel(11, [](PlayerData& player) { player.match3Data.ingameBooster = {0, 0, 0}; });
    EXPECT_FALSE(Level().isTutorial);

    NewGame();
    OpenLevel(11, [](PlayerData& player) { player.match3Data.ingameBooster = {2, 0, 0}; });
    const Ref<BlockInterface> biscuit = BoardManager::Main()->GetBlock(4, 5);
    FollowLessonStep();
    TapCell({0, 5});
    FollowLessonStep();
    StepSeconds(3);
    EXPECT_FALSE(biscuit);
    EXPECT_EQ(Player().match3Data.GetIngameBoosterCount(BoosterType::Hammer), 1);

    GameScenes().Load("MapLevel");
    Step(2);
    WaitForOpening();
    EXPECT_FALSE(Level().isTutorial);
}

TEST_F(MapLessonTest, ASceneThatEndsInALessonLeavesNoOverlayBehind) {
    OpenLevel(1);
    WaitForStep();

    Player().match3Data.level = 7;
    Hooks().levelRecordWanted.Raise(7);
    GameScenes().Load("MapLevel");
    Step(2);
    EXPECT_FALSE(driver.IsVisible("LessonText"));
    EXPECT_EQ(TutorialManager::Instance().CurrentTask(), nullptr);
    StepSeconds(0.4f);
    EXPECT_FALSE(Match3::TutorialView::Instance().IsBlocking());
}

} // namespace
} // namespace plum
