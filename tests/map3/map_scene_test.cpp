#include "map3/map_scene_test.h"

#include "engine/graphics/camera.h"
#include "map3/map_test.h"
#include "tools/bots/map/map_bot.h"
#include "tools/bots/map/map_text.h"
#include "ui/popup/popup_system.h"
#include "ui/tutorial/tutorial_queue.h"

namespace plum {

void MapSceneTest::OpenLevel(int level, const Prepare& prepare) {
    StartInScene("MapLevel", [&](PlayerData& player) {
        player.match3Data.level = level;
        Invoke(prepare, player);
    });
    WaitForOpening();
}

void MapSceneTest::OpenFiller(std::string_view puts, MapLevelText level, const Prepare& prepare) {
    level.rows = MapTest::FillerRows(puts);
    StartInScene("MapLevel", [&](PlayerData& player) {
        MapData::ReceiveServerGameData({level.LevelRecord()});
        MapData::ReceiveServerMapData({level.BoardRecord()});
        player.match3Data.level = level.gid;
        player.match3Data.ingameBooster = {2, 2, 2};
        Invoke(prepare, player);
    });
    Level().shuffleOrder = kNoShuffles;
    WaitForOpening();
    Settle();
}

void MapSceneTest::WaitForOpening() {
    ASSERT_TRUE(StepUntil([] { return Level().canSwap; })) << "The level does not open.";
}

void MapSceneTest::FollowLessonStep() {
    ASSERT_TRUE(StepUntil([this] { return driver.IsVisible("LessonText"); })) << "The lesson shows no step.";

    const TutorialTask* task = TutorialManager::Instance().CurrentTask();
    if (const auto* drag = dynamic_cast<const MoveTask*>(task)) {
        const SceneObject* hand = FindObject("HandRoot");
        const Vec2 from = Camera::For(hand)->WorldToScreen(hand->WorldPosition());
        driver.Drag(from, from + (drag->side == MoveTask::Side::Left ? Vec2(-100, 0) : Vec2(0, -100)));
    } else if (dynamic_cast<const PressButtonTask*>(task)) {
        driver.Press("TutorialTrigger");
    } else {
        driver.Tap("LessonText");
    }
    Step(2);
}

void MapSceneTest::FollowLesson() {
    constexpr int kMostSteps = 2;
    const auto showsStepOrIsOver = [this] { return driver.IsVisible("LessonText") || !Level().isTutorial; };

    for (int step = 0; step < kMostSteps && StepUntil(showsStepOrIsOver) && Level().isTutorial; ++step) {
        FollowLessonStep();
    }
    ASSERT_TRUE(StepUntil([] { return !Level().isTutorial; })) << "The lesson does not end.";
}

void MapSceneTest::TapCell(BoardPosition cell) {
    driver.Tap(ScreenPointOf(cell));
}

void MapSceneTest::DragCell(BoardPosition from, BoardPosition to) {
    driver.Drag(ScreenPointOf(from), ScreenPointOf(to));
}

LevelOutcome MapSceneTest::Settle() {
    const LevelOutcome outcome = SettleLevel();
    EXPECT_NE(outcome, LevelOutcome::Busy) << DescribeMachine();
    if (outcome == LevelOutcome::Waiting) {
        EXPECT_THAT(FindBoardFaults(), testing::IsEmpty()) << DescribeLevel();
    }
    return outcome;
}

std::string MapSceneTest::ItemAt(BoardPosition cell) {
    return FormatMapCell(BoardManager::Main()->GetSlot(cell));
}

bool MapSceneTest::IsOpen(PopupType type) {
    return PopupSystem::Instance().FindPopup(type) != nullptr;
}

} // namespace plum
