// The tools that play and check a map level.

#include "map3/map_scene_test.h"
#include "map3/map_test.h"

#include "engine/graphics/atlases.h"
#include "engine/graphics/screenshot.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/chips/chip.h"
#include "tools/bots/map/map_bot.h"
#include "tools/driver/script.h"

namespace plum {

namespace {

using testing::HasSubstr;

class MapBotTest : public MapTest {};

TEST_F(MapBotTest, TheBoardCheckFindsStateThatDisagrees) {
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[] { ChipAt({0, 0})->Owner()->position.x = 3; }, "0,0: the chip is not in the middle"},
        {[] { ChipAt({0, 0})->id = 1; }, "0,0: the chip grid disagrees"},
        {[] { ChipAt({0, 0})->destroying = true; }, "0,0: the chip is half removed"},
        {[] { Cell({8, 8})->SetChip(nullptr); }, "no cell holds"},
        {[] { Cell({1, 1})->gravity = false; }, "1,1: the gravity flag disagrees"},
        {[] { Cell({4, 4})->block->slot = Cell({0, 0}); }, "4,4: the block names another cell"},
        {[] { Cell({2, 2})->Owner()->position.y += 10; }, "2,2: the cell stands beside the grid"},
    };
    for (const auto& [damage, fault] : cases) {
        StartOnFiller("O2.1 4,4");
        damage();
        EXPECT_THAT(FindBoardFaults(), testing::Contains(HasSubstr(fault)));
    }
}

TEST_F(MapBotTest, APauseThatNeverEndsCountsAsAFreezeAndIsNamed) {
    StartOnFiller("");
    Cell({3, 2})->PauseGravity(0);

    EXPECT_EQ(SettleLevel(100), LevelOutcome::Busy);
    EXPECT_THAT(DescribeMachine(), HasSubstr("gravity is paused at 3,2"));
}

TEST_F(MapBotTest, TheBotPrefersTheMatchThatServesAGoal) {
    // Two matches of three are open, one at each side. Only the right one lies on rock candy.
    StartOnFiller("N2 0,1 1,1 2,2 6,6 7,6 8,7; :B1 6,6 7,6", {.goals = "B:3"});

    EXPECT_TRUE(MapBot(1).PlayMove());
    Settle();
    EXPECT_EQ(Goals(), "B:1");
}

class MapScriptTest : public MapSceneTest {};

TEST_F(MapScriptTest, TheBotCommandsPlayAndPrintTheMapLevel) {
    OpenLevel(9);
    Settle();
    const int moves = Level().MoveCount();
    EXPECT_THAT(RunScriptLine("board"), testing::AllOf(HasSubstr(":O1"), HasSubstr("goals O1:12")));

    EXPECT_THAT(RunScriptLine("bot 2"), HasSubstr("2 moves, the board waits"));
    EXPECT_EQ(Level().MoveCount(), moves - 2);

    Level().SetMoveCount(1);
    RunScriptLine("bot-until PopupGameLose");
    EXPECT_EQ(CurrentOutcome(), LevelOutcome::Lost);
}

TEST_F(MapScriptTest, TheBotCommandStopsAtALesson) {
    OpenLevel(2);
    EXPECT_THAT(RunScriptLine("bot"), HasSubstr("0 moves, something covers the board"));
}

class MapPicturesTest : public MapSceneTest {};

TEST_F(MapPicturesTest, OnlyTheMapSceneLoadsTheMapPictures) {
    const auto showsMapPictures = [this](const char* scene) {
        StartInScene(scene, [](PlayerData& player) { player.match3Data.level = 16; });
        StepSeconds(3);
        CaptureScreen();
        return std::ranges::any_of(PerGame<Atlases>().LoadedPages(), [](const std::string& page) {
            return page.find("map_board") != std::string::npos;
        });
    };

    EXPECT_FALSE(showsMapPictures("HomeDesignScene"));
    EXPECT_FALSE(showsMapPictures("Threematch"));
    EXPECT_TRUE(showsMapPictures("MapLevel"));
}

} // namespace

} // namespace plum
