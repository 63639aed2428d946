// The editor as a designer uses it: with the mouse, in its scene.

#include "tools/editor/editor_scene.h"

#include "core/scenes/scene_loader.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "engine/graphics/label.h"
#include "engine/ui/toggle.h"
#include "harness/play_test.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/catalogue.h"
#include "match3/stage/notation/level_text.h"
#include "match3/stage/notation/vocabulary.h"
#include "match3/stage/stage_data.h"
#include "match3/stage/stage_saves.h"
#include "tools/driver/script.h"
#include "tools/editor/palette.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class EditorScene : public PlayTest {
protected:
    /// With this text as the shipped file of the player's level, or without any file.
    void OpenEditor(const std::string& levelText) {
        if (!levelText.empty()) {
            resources::Override(fmt::format("{}{}", DataManager::kStageFolder, kLevel), levelText);
        }
        StartInScene("EditorMode", MakeVeteran);
    }

    static std::string Do(std::string_view script) {
        std::string answers;
        for (const std::string_view line : Split(script, '\n')) {
            answers += RunScriptLine(line);
        }
        return answers;
    }

    static const Stage& Edited() { return EditorManager::Instance()->Record(); }

    static Stage Saved() { return DataManager::LoadStage(kLevel).value(); }

    static std::string DraftPath() { return DataManager::DraftPath(kLevel, 0); }

    static void TypeIntoDraft(std::string_view before, std::string_view after) {
        const std::string text = files::Read(DraftPath()).value();
        ASSERT_THAT(text, HasSubstr(std::string(before)));
        files::Replace(DraftPath(), ReplaceAll(text, before, after));
    }

    /// All of it, also what has to be scrolled to.
    static std::string Report() {
        return FindObject("ReportView/Report")->GetComponent<Label>()->PlainText();
    }
};

TEST_F(EditorScene, ThePaletteHasEveryKindOfTheCataloguesAndGoesWithTheScene) {
    OpenEditor("goal red 5");

    for (const ItemType type : EnumValues<ItemType>()) {
        for (const ColorType color : EnumValues<ColorType>()) {
            const bool exists = FindPieceKind(type) && HasColor(type) == (color != ColorType::None);
            EXPECT_EQ(CompManager::GetItemComp(type, color) != nullptr, exists)
                << EnumName(type) << " " << EnumName(color);
        }
    }
    for (const PanelType type : EnumValues<PanelType>()) {
        // The first quarter paints the other three.
        const bool isLaterQuarter = IsQuarterTile(type) && AnchorOf(type, {}) != Point{};
        const TileWord& word = *WordOf(type);
        const int defence = word.number == TileNumber::Shape ? 5
                            : word.strongest                 ? word.strongest
                                                             : word.usual;
        EXPECT_EQ(CompManager::GetPanelComp(type, defence) != nullptr, !isLaterQuarter) << EnumName(type);
    }
    for (const DROP_DIR direction : EnumValues<DROP_DIR>()) {
        EXPECT_TRUE(CompManager::GetDropComp(direction)) << EnumName(direction);
    }
    EXPECT_TRUE(CompManager::GetEtcComp(EtcType::Focus));

    Do("scene HomeDesignScene");
    EXPECT_FALSE(CompManager::GetEtcComp(EtcType::Focus));
}

TEST_F(EditorScene, ALevelPaintedWithTheMouseIsTheOneThatItsTextDescribes) {
    OpenEditor("goal red 5");
    Do(R"(
        tap Palette/Belt
        drag Cell 1,1 > Cell 4,1 > Cell 4,2
        wheel -1 Cell 4,2

        right-tap Palette/Stele
        tap Stele/2x2
        drag Cell 0,6 > Cell 1,6
        tap Palette/Soil
        drag Cell 0,6 > Cell 1,6 > Cell 1,7 > Cell 0,7 > Cell 0,8
        right-tap Cell 0,8

        tap Palette/Cake
        tap Cell 6,4

        tap Palette/Warp entry
        tap Cell 3,8
        tap Palette/Warp exit
        tap Cell 8,0
        hold LeftControl
        wheel -2 Cell 3,8
        wheel 1 Cell 3,8
        wheel 0.5 Cell 8,0
        wheel 0.5 Cell 8,0
        tap Palette/Bomb
        right-tap Cell 5,8
        release LeftControl

        right-tap Palette/Bomb
        tap Bomb/green
        tap Cell 2,3
        tap Palette/Focus
        drag Cell 2,3 > Cell 3,3 > Cell 2,3
        right-tap Cell 3,3

        tap Palette/Fall
        right-drag Cell 0,0 > Cell 2,0
        drag Cell 0,0 > Cell 2,0
        tap SaveStage
    )");

    Stage described = ParseLevel(R"(
        goal red 5
        belt 1,1 > 4,1 > 4,2
        stele 0,6 2x2
        cake 6-7,4-5
        warp 3,8 > 8,0
        put __ 5,8
        put gb 2,3
        focus 2,3
        fall 0-2,0 right
    )");
    described.limit_Move += MoveReductionOf(kLevel);

    // A painted belt has the number of its first cell.
    const std::string expected = ReplaceAll(ToJson(described).Dump(), R"(Index\":1})", R"(Index\":10})");
    EXPECT_EQ(ToJson(Saved()).Dump(1), Json::Parse(expected)->Dump(1));
    EXPECT_THAT(driver.TextOf("TextInfo"), testing::StartsWith("Bomb\n1\nWarp Out\n1\n"));
    EXPECT_THAT(driver.TextOf("TextInfo"), HasSubstr("ConveyerBelt\n5\n"));
}

TEST_F(EditorScene, TakesAClickInItsVeryFirstFrame) {
    StartServices();
    GameScenes().LoadNow("EditorMode");

    Do("tap Palette/Hole\ntap Cell 4,4");
    EXPECT_EQ(FormatCell(Edited(), 40), "..");
}

TEST_F(EditorScene, ArrowsShowOnlyWhileADirectionIsSelectedAndPointWherePiecesGo) {
    OpenEditor("goal red 5\nfall 0,0 right");
    EXPECT_FALSE(driver.IsVisible("Cell 0,0/Drop_R"));

    Do("tap Palette/Fall");
    EXPECT_TRUE(driver.IsVisible("Cell 0,0/Drop_R"));
    EXPECT_FALSE(driver.IsVisible("Cell 0,0/Drop_D"));
    EXPECT_TRUE(driver.IsVisible("Cell 1,0/Drop_D"));
}

TEST_F(EditorScene, TheSecondClickOfADoubleClickDoesNothing) {
    OpenEditor("goal red 5");
    Do("right-tap Palette/Plain piece\nright-tap Palette/Plain piece");
    ASSERT_TRUE(driver.CanPress("Plain piece/orange"));

    // This variant lies over the board, and is gone after the first click.
    const Vec2 variant = driver.MiddleOf("Plain piece/orange") + Vec2(30, 0);
    driver.Tap(variant);
    driver.Tap(variant);
    EXPECT_EQ(EditorManager::Instance()->SelectComp(),
              CompManager::GetItemComp(ItemType::Normal, ColorType::ORANGE));
    EXPECT_FALSE(driver.IsVisible("Unsaved"));

    driver.Wait(1);
    driver.Tap(variant);
    EXPECT_THAT(Edited().colors, testing::Contains(ColorType::ORANGE));
    EXPECT_TRUE(driver.IsVisible("Unsaved"));
}

TEST_F(EditorScene, SpawnTogglesChangeTheLineOfTheChosenAxis) {
    OpenEditor("goal red 5\nfall 0,0 right");
    Do(R"(
        tap DefaultDropSpawn/2
        tap AllCheckGroups/KEY
        tap ToggleSwitch
        tap AllCheckGroups/DEFAULT
        tap DefaultDropSpawn/0
        tap SaveStage
    )");

    const Stage saved = Saved();
    EXPECT_EQ(saved.defaultSpawnLine, (SpawnLine{true, true, false, true, true, true, true, true, true}));
    EXPECT_EQ(saved.defaultSpawnLineY, SpawnLine{true});
    EXPECT_EQ(saved.KeySpawnLine, kEveryLine);
    EXPECT_EQ(driver.TextOf("XroY"), "Y");
    EXPECT_FALSE(driver.Find("DefaultDropSpawn/1")->GetComponent<Toggle>()->IsOn());
    EXPECT_NEAR(driver.MiddleOf("KeyDropSpawn/8").x, driver.MiddleOf("Cell 8,0").x, 1);
}

TEST_F(EditorScene, GoalsAndFaultsFollowWhatIsPainted) {
    OpenEditor("goal bread\nbread 0,0 2");
    EXPECT_THAT(driver.TextOf("Rules"), testing::EndsWith("bread 2"));

    Do("tap Palette/Bread\ntap Cell 1,0");
    EXPECT_THAT(driver.TextOf("Rules"), testing::EndsWith("bread 3"));

    Do("tap Palette/Fall\nright-tap Cell 8,8\ntap Cell 8,8");
    EXPECT_THAT(Report(), HasSubstr("finds no fault"));
    Do("tap Palette/Warp entry\ntap Cell 3,3");
    EXPECT_THAT(Report(), HasSubstr("a warp does not have exactly one partner"));
    Do("right-tap Cell 3,3\ntap AllCheckGroups/DEFAULT");
    EXPECT_THAT(Report(), AllOf(Not(HasSubstr("warp")), HasSubstr("Fault")));
}

TEST_F(EditorScene, AStageWithoutAFileStartsBlankAndIsSavedWithItsFaults) {
    OpenEditor("");
    EXPECT_THAT(Report(), HasSubstr("There is no stage 71 yet"));

    Do("tap SaveStage");
    EXPECT_THAT(Report(), AllOf(HasSubstr("Saved at"), HasSubstr("it has no goal"), HasSubstr(DraftPath())));
    EXPECT_EQ(FormatGrid(Saved()), FormatGrid(ParseLevel("")));
    EXPECT_EQ(Saved().ColorsInPlay().size(), 6);
}

TEST_F(EditorScene, NewStageBlanksTheDraftAndLeavesTheOpenStageAlone) {
    OpenEditor("goal red 5\nput B2 0,0");

    Do("tap SaveStage");
    const std::string earlier = files::Read(DraftPath()).value();
    Do("tap Palette/Fall\nright-tap Cell 8,8\ntap Cell 8,8\ntap NewStage");
    EXPECT_THAT(Report(), HasSubstr("finds no fault"));
    EXPECT_EQ(FormatCell(Saved(), 0), "*.");
    EXPECT_TRUE(Saved().missionInfo.empty());
    EXPECT_EQ(files::Read(DraftPath() + ".old1"), earlier);

    Do("tap SaveStage");
    EXPECT_EQ(FormatCell(Saved(), 0), "B2");
    EXPECT_EQ(FormatGoals(Saved().missionInfo), "red 5");
}

TEST_F(EditorScene, AFailedSaveIsShownStopsTheTestPlayAndLosesNothing) {
    OpenEditor("goal red 5");
    files::Replace(DraftPath() + "/a folder is in the way", "");

    ExpectError("Could not write");
    Do("tap Palette/Bread\ntap Cell 0,0\ntap PlayGame");
    EXPECT_THAT(Report(), AllOf(HasSubstr("Not saved"), Not(HasSubstr("Saved at"))));
    EXPECT_FALSE(LoadSceneUtility::IsChanging());

    files::Remove(DraftPath());
    Do("tap SaveStage");
    EXPECT_EQ(FormatCell(Saved(), 0), "B1");
}

TEST_F(EditorScene, WhatIsTypedIntoTheDraftMeanwhileIsSavedWithWhatIsPainted) {
    OpenEditor("moves 20\ngoal red 5");
    Do("tap SaveStage");

    TypeIntoDraft(R"("limit_Move": 27,)", R"("limit_Move": 40,)");
    TypeIntoDraft(R"("kind":1,)", R"("kind":"Blue",)");
    Do("tap Palette/Bread\ntap Cell 0,0\ntap SaveStage");

    EXPECT_EQ(Saved().limit_Move, 40);
    EXPECT_EQ(FormatCell(Saved(), 0), "B1");
    EXPECT_THAT(driver.TextOf("Rules"), AllOf(HasSubstr("33 moves"), HasSubstr("blue 5")));
    EXPECT_FALSE(files::Exists(DraftPath() + ".old1"));
}

TEST_F(EditorScene, PaintingThatIsNotInTheDraftIsKeptBesideIt) {
    OpenEditor("goal red 5");
    Do("tap SaveStage");
    const std::string older = files::Read(DraftPath()).value();
    Do("tap Palette/Bread\ntap Cell 0,0\ntap SaveStage");
    const std::string painted = files::Read(DraftPath()).value();

    // A text editor still had the older draft open, and saves it.
    files::Replace(DraftPath(), older);
    Do("tap SaveStage");
    EXPECT_EQ(files::Read(DraftPath() + ".old1"), painted);
    EXPECT_THAT(Report(), HasSubstr("71.txt.old1"));

    Do("tap Cell 1,0");
    NewGame(Ending::Quit);
    EXPECT_THAT(files::Read(DraftPath() + ".old2").value_or(""), HasSubstr("0, -1, 0"));
}

TEST_F(EditorScene, ADraftThatCannotBeTakenOverIsShownAndKept) {
    ExpectError("Stage/71");
    files::Replace(DraftPath(), "{\n\"limit_Move\": 2O}");
    OpenEditor("goal red 5");
    EXPECT_THAT(Report(), AllOf(HasSubstr("cannot be read"), HasSubstr("line 2")));

    Do("tap SaveStage");
    EXPECT_THAT(files::Read(DraftPath() + ".old1").value_or(""), HasSubstr("2O"));
    EXPECT_THAT(Report(), HasSubstr("71.txt.old1"));

    // The same member changes in the file and on the screen.
    TypeIntoDraft(R"("focus": [])", R"("focus": [5])");
    Do("tap Palette/Focus\ntap Cell 0,0\ntap SaveStage");
    EXPECT_THAT(Saved().focus, ElementsAre(0));
    EXPECT_THAT(files::Read(DraftPath() + ".old2").value_or(""), HasSubstr("[5]"));
}

TEST_F(EditorScene, ATestPlayWaitsUntilTheTroubleWithTheDraftHasBeenRead) {
    OpenEditor("moves 20\ngoal red 5");
    Do("tap SaveStage");

    ExpectError("Stage/71");
    TypeIntoDraft(R"("limit_Move": 27,)", R"("limit_Move": 4O,)");
    Do("tap PlayGame\nwait 1");
    ASSERT_EQ(GameScenes().ActiveName(), "EditorMode");
    EXPECT_THAT(Report(), HasSubstr("cannot be read"));

    Do("tap PlayGame");
    EXPECT_TRUE(LoadSceneUtility::IsChanging());
}

TEST_F(EditorScene, TestPlayShowsTheDraftAndLeadsBackToTheSameStageAfterAWin) {
    OpenEditor(OneMoveLevel("moves 2\ngoal orange 3"));
    Do("tap Palette/Wall\ntap Cell 8,8");

    for (const char* round : {"first", "second"}) {
        SCOPED_TRACE(round);
        Player().giam_limitmove = 1;
        Do("tap PlayGame");
        WaitForScene(LoadSceneUtility::Match3SceneName);
        WaitForBoard();
        EXPECT_THAT(Do("board"), HasSubstr("##"));
        EXPECT_EQ(Saved().LimitMove(), 2);

        MakeOpeningMove();
        ASSERT_TRUE(StepUntil([] { return Player().match3Data.level == kLevel + 1; }));
        driver.Press("BackToEditor");
        WaitForScene("EditorMode");
        driver.Wait(5);

        EXPECT_EQ(driver.TextOf("Status/Title"), "Stage 71");
        EXPECT_EQ(Top(), PopupType::None);
        EXPECT_FALSE(driver.IsVisible("BackToEditor"));
    }
}

TEST_F(EditorScene, TheWayBackFromATestPlayAlsoLeadsPastTheCardThatStartsALevel) {
    OpenEditor("goal red 5");
    Do("tap PlayGame");
    WaitForScene(LoadSceneUtility::Match3SceneName);
    WaitForBoard();

    Do("press Pause\npress Restart");
    WaitForPopup(PopupType::PopupGameStart);
    driver.Press("BackToEditor");
    driver.Wait(8);
    EXPECT_EQ(GameScenes().ActiveName(), "EditorMode");
    EXPECT_TRUE(driver.CanPress("SaveStage"));
}

TEST_F(EditorScene, EarlierTestPlaysDoNotMakeTheStageEasier) {
    OpenEditor("moves 20\ngoal red 5");
    GameData::SSD_Save(kLevel, {.FailCount = 11});

    Do("tap PlayGame");
    WaitForScene(LoadSceneUtility::Match3SceneName);
    WaitForBoard();
    EXPECT_EQ(MatchManager::Instance()->m_AppearColor, Saved().ColorsInPlay());
    EXPECT_EQ(MovesLeft(), 20);
}

TEST_F(EditorScene, NoBannerCoversThePaletteOrATestPlay) {
    TurnAdsOn();
    OpenEditor("goal red 5");
    driver.Wait(5);
    EXPECT_FALSE(driver.IsVisible("AdBanner"));

    Do("tap PlayGame\nwait 5");
    EXPECT_FALSE(driver.IsVisible("AdBanner"));
}

} // namespace
} // namespace plum
