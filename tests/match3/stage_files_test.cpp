#include "core/records/player_data.h"
#include "core/save/secure_prefs.h"
#include "core/util/data_manager.h"
#include "engine/base/files.h"
#include "match3/stage/file_manager.h"
#include "match3/stage/notation/level_text.h"
#include "match3/stage/stage_checker.h"
#include "match3/stage/stage_data.h"
#include "match3/stage/stage_saves.h"
#include "support/game_test.h"
#include "tools/bots/bare_level.h"

namespace plum {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr auto kEveryToken = R"(r. y- g| bx pb of *t *? *c
*k *j *m @@ GH () SP ++ !!
F1 F2 F3 F4 F5 F6 __ .. ##
B5 I3 IC T2 Cr C* Og O* vv
ff ss tt kk fs ft st kf kt
KK KK JJ JJ *. *. *. *. *.
KK KK JJ JJ *. *. *. *. *.
)";

std::string FaultOfText(std::string_view text) {
    try {
        ParseLevel(text);
        return "none";
    } catch (const LevelTextError& error) {
        return error.what();
    }
}

using StageFilesTest = GameTest;

TEST_F(StageFilesTest, LevelTextSurvivesJsonAndPrintsAsItWasWritten) {
    constexpr auto kTiles =
        "bottle 8,6 6\ncover 4,5 5,5 2\nice 6,5 7,5 3\njam 8,5\nstele 4,5 2x1\nwafer 6,5 1\n";
    const Stage written = ParseLevel(std::string(kEveryToken) + kTiles);

    const Stage read = DataManager::Deserialize<Stage>(DataManager::Serialize(written));

    EXPECT_EQ(FormatGrid(read), kEveryToken);
    EXPECT_EQ(FormatTiles(read), kTiles);
    EXPECT_TRUE(read.panels[(Point{3, 6}.Index())].Find(PanelType::JewelTree_D));
}

TEST_F(StageFilesTest, RuleLinesOfALevelTextSetTheFieldsOfTheStage) {
    const Stage stage = ParseLevel(R"(
        moves 12   # a comment
        colors red b o g
        goal bomb+line 2
        gate donut min 1 max 4 every 3 count 2 columns 0 7-8
        spread 2 3
        fall 0,8 right down
        chain-ends 0,8
        belt 0,0 > 1,0 > 1,1
        warp 0-1,8 > 5-4,0)");

    EXPECT_EQ(stage.limit_Move, 12);
    EXPECT_THAT(stage.appearColor, ElementsAre(true, false, true, true, false, true));
    EXPECT_THAT(stage.missionInfo, ElementsAre(MissionInfo{MissionType::OrderS, MissionKind::Bomb_Line, 2}));
    EXPECT_TRUE(stage.isOrderSMission && stage.isUseGravity);
    EXPECT_THAT(
        (std::array{stage.Donut_MinExist, stage.Donut_MaxExist, stage.Donut_Interval, stage.Donut_SpawnCnt}),
        ElementsAre(1, 4, 3, 2));
    EXPECT_EQ(std::ranges::count(stage.DonutSpawnLine, true), 3);
    EXPECT_EQ(stage.IceCreamCreator_Interval, 3);
    EXPECT_THAT(stage.DropDirs[72], ElementsAre(DROP_DIR::L, DROP_DIR::U, DROP_DIR::List));
    EXPECT_EQ(stage.panels[1].Find(PanelType::ConveyerBelt)->addData,
              R"({"Type":1,"Dir_In":0,"Dir_Out":3,"WaropIndex":1})");
    EXPECT_EQ(stage.FindWarp(PanelType::Warp_Out, stage.panels[73].Find(PanelType::Warp_In)->value), 4);
}

TEST_F(StageFilesTest, AnErrorInALevelTextNamesItsLine) {
    const std::pair<const char*, const char*> texts[] = {
        {"moves 5\nmvoes 6", "line 2: \"mvoes\""},
        {"r. zz", "\"zz\" is neither"},
        {"ice 3,9", "names no cells"},
        {"goal pink 3", "is no goal"},
        {"gate bear count 2", "no \"count\""},
        {"belt 0,0 > 1,1", "no straight belt"},
        {"warp 0-1,8 > 0,0", "needs one exit"},
        {"KK KK\nKK *.", "2 x 2"},
        {"stele 8,8 2x2", "outside the field"},
        {"wafer\n111", "nine rows"},
        {"jam 1,1 2", "not understood"},
        {"wafer 0,0\nr. g.", "grid must come"},
    };
    for (const auto& [text, fault] : texts) {
        EXPECT_THAT(FaultOfText(text), HasSubstr(fault));
    }
}

TEST_F(StageFilesTest, TheCheckerSaysWhyALevelCannotBePlayedOrWon) {
    const std::pair<const char*, const char*> levels[] = {
        {"goal red 5\nmoves 6", "no move is left"},
        {"goal red 5\ncolors r g b", "at least 4 colours"},
        {"", "no goal"},
        {"goal red 1\ngoal green 1\ngoal blue 1\ngoal yellow 1\nstele 0,0 2x1", "5 goals"},
        {"goal score 100", "can never be met"},
        {"goal orange 5", "not in play"},
        {"goal wafer", "met from the start"},
        {"goal wafer\nwafer 0,8 4", "out of range: 0,8"},
        {"goal wafer\nwafer 0,8\nblock 0,8", "never goes: 0,8"},
        {"goal cracker\nput C* 0,0\nput vv 0,0", "never goes: 0,0"},
        {"goal donut 3\nput () 0,0", "too few donuts"},
        {"goal bottle\nbottle 0,8 2\nput *k 0,0", "too few keys"},
        {"goal bear 1\ngate bear", "too few bears"},
        {"goal food1 1\nexit *,8", "no more can enter"},
        {"goal food1 1\ngate food columns 3-4\nexit 4,8", "no exit from: 3,0"},
        {"goal jam", "some jam to start"},
        {"goal jam\njam 0,0\nhole 7,*", "cannot spread to: 8,0"},
        {"goal red 5\nspawn 1-8", "ever comes to: 0,0"},
        {"goal red 5\nblock 3-5,4", "ever comes to: 4,5"},
        {"goal red 5\nchain-ends 0-7,8", "not marked, although others are: 8,8"},
        {"goal red 5\nbelt 0,4 > 4,4\nhole 2,4", "does not meet its neighbours: 1,4 3,4"},
        {"goal red 5\nput r. 0-2,0", "ready line"},
        {"goal red 5\n*. *.\n*. *.", "allow no move"},
        {"goal red 5\nput B1 0,8\nput T1 0,8", "layers"},
    };
    for (const auto& [text, fault] : levels) {
        EXPECT_THAT(CheckStage(ParseLevel(text), 1), ElementsAre(HasSubstr(fault))) << text;
    }

    EXPECT_THAT(CheckStage(ParseLevel("goal food1 2\ngate food\nexit *,8\nhole 4,4\nput B2 *,6"), 1),
                IsEmpty());
    EXPECT_THAT(CheckStage(Stage(), 1), ElementsAre(HasSubstr("layers")));
}

TEST_F(StageFilesTest, TheCheckerFindsFaultsThatOnlyAJsonLevelCanHave) {
    const std::pair<void (*)(Stage&), const char*> breaches[] = {
        {[](Stage& stage) { stage.isOrderNMission = false; }, "flag"},
        {[](Stage& stage) { stage.missionInfo = {{MissionType::OrderS, static_cast<MissionKind>(99), 1}}; },
         "99 of family OrderS can never be met"},
        {[](Stage& stage) { stage.colors[5] = ColorType::None; }, "wrong kind of colour: 5,0"},
        {[](Stage& stage) { stage.items[72] = ItemType::Rainbow; }, "bars it: 0,8"},
        {[](Stage& stage) { stage.DropDirs[3] = {DROP_DIR::List, DROP_DIR::U}; }, "drop directions"},
        {[](Stage& stage) { stage.panels[72].listinfo.pop_back(); }, "lacks a quarter"},
        {[](Stage& stage) { stage.panels[72].listinfo.back().defence = 2; }, "out of range"},
        {[](Stage& stage) { stage.panels[41].listinfo[1].value = 41; }, "stele is not whole"},
        {[](Stage& stage) { stage.panels[80].listinfo.back().value = 9; }, "one partner"},
    };
    for (const auto& [breach, fault] : breaches) {
        Stage stage = ParseLevel("goal red 5\ncake 0-1,7-8\nstele 4,4 2x1\nwarp 8,8 > 7,0");
        ASSERT_THAT(CheckStage(stage, 1), IsEmpty());
        breach(stage);
        EXPECT_THAT(CheckStage(stage, 1), testing::Contains(HasSubstr(fault)));
    }
}

TEST_F(StageFilesTest, LevelsAfterTheLastFileRepeatTheSecondHalfWithTheirOwnMoves) {
    const int last = DataManager::CountStages() + 4;
    for (int stage = 1; stage <= last; ++stage) {
        BareLevel::Author(stage, fmt::format("moves 25\ngoal red {}", stage));
    }
    const auto recordOf = [](int level) {
        return DataManager::LoadLevelStage(level).missionInfo.front().count;
    };

    EXPECT_FALSE(DataManager::LoadStage(last + 1));
    EXPECT_EQ(recordOf(last), last);
    EXPECT_EQ(recordOf(last + 1), last / 2 + 1);
    EXPECT_EQ(recordOf(last + 2), last / 2 + 2);
    for (const int level : {1, last + 1, 500}) {
        PlayerData::Current().giam_limitmove = MoveReductionOf(level);
        EXPECT_EQ(DataManager::LoadStageOfLevel(level).LimitMove(), 25);
    }

    ExpectError("Stage/1: line 1");
    BareLevel::Author(1, "moves many");
    EXPECT_GT(recordOf(1), last / 2) << "a broken record has a stand-in too";
}

TEST_F(StageFilesTest, WhatTheEditorSavesInTheFirstSetIsPlayed) {
    const std::string folder = game->Options().dataFolder;

    ASSERT_TRUE(DataManager::SaveStage(900, ParseLevel("moves 31"), 1));
    EXPECT_TRUE(files::Read(folder + "/Assets/Data/Stage/B/900.txt")->starts_with("\xEF\xBB\xBF{\n"));
    EXPECT_FALSE(DataManager::LoadStage(900, 1));

    ASSERT_TRUE(JFileMgr::Directory_Create(folder + "\\Assets\\Data\\Stage\\A"));
    ASSERT_TRUE(JFileMgr::File_Move(folder + "\\Assets\\Data\\Stage\\B\\900.txt",
                                    folder + "/Assets/Data/Stage/A/900.txt"));
    EXPECT_EQ(DataManager::LoadStage(900)->limit_Move, 31);

    const WorldData gathered = DataManager::LoadWorld().value();
    EXPECT_EQ(std::ssize(gathered.m_DicMissionType), DataManager::CountStages());
    EXPECT_EQ(gathered.m_DicMissionType.at(10), DataManager::LoadStage(10)->missionType);

    DataManager::SaveGame_Mission(900, MissionType::Jam);
    EXPECT_EQ(DataManager::LoadWorld()->m_DicMissionType.at(900), MissionType::Jam);
}

TEST_F(StageFilesTest, WeightTablesDrawOnlyWhatTheirRowAllows) {
    const MysteryData shipped = DataManager::LoadMysteryData().value();
    EXPECT_THAT(shipped.List_Prob, testing::AllOf(testing::SizeIs(10), testing::Each(testing::SizeIs(21))));
    EXPECT_THAT(DataManager::LoadSTreeData().value().List_Prob,
                testing::AllOf(testing::SizeIs(5), testing::Each(testing::SizeIs(15))));

    MysteryData table;
    EXPECT_EQ(table.Draw(MysterySettingType::Mystery_Basic, false), MysteryItemType::Normal);
    table.List_Prob[0][static_cast<int>(MysteryItemType::Bread2)] = 1000;
    EXPECT_EQ(table.Draw(MysterySettingType::Mystery_Basic, false), MysteryItemType::Bread2);
    table.List_Prob[0][static_cast<int>(MysteryItemType::Spiral)] = 1;
    EXPECT_EQ(table.Draw(MysterySettingType::Mystery_Basic, true), MysteryItemType::Spiral);
}

TEST_F(StageFilesTest, StatisticsSurviveARestartAndBrokenOnesAreReset) {
    EXPECT_EQ(GameData::SSD_TotalFailCnt_Plus(3), 1);
    NewGame();
    EXPECT_EQ(GameData::SSD_TotalFailCnt_Plus(3), 2);
    EXPECT_EQ(
        SecurityPlayerPrefs::GetString("SSD_3", ""),
        R"({"BestScore":0,"BestStartCnt":0,"FailCount":0,"TotalPlayCnt":0,"TotalClearCnt":0,"TotalFailCnt":2})");

    ExpectError("SSD_3");
    SecurityPlayerPrefs::SetString("SSD_3", "{broken");
    EXPECT_EQ(GameData::SSD_GetData(3).TotalFailCnt, 0);
}

TEST_F(StageFilesTest, SavedValuesAreReadWithTheirDefaultsAndWrittenBack) {
    SecurityPlayerPrefs::SetString("BestStartData", "312");
    SecurityPlayerPrefs::SetInt("CurrentStage", 120);
    SecurityPlayerPrefs::SetBool("ItemTutorial2", true);
    PlayerData::Current().match3Data.ingameBooster = {4, 5, 6};

    GameData data;
    data.LoadData_PlayerPrefs();
    data.SetBestStarCount(1, 2);

    EXPECT_EQ(data.GetBestStarCount(1), 3);
    EXPECT_EQ(std::pair(data.CurrentPart, data.CurrentStage), std::pair(2, 20));
    EXPECT_THAT(data.ItemTutorial, ElementsAre(false, true, false));
    EXPECT_THAT(data.MyItemCnt, ElementsAre(4, 5, 6));
    EXPECT_TRUE(data.GamePlayFirst && data.Bg_Snd);
    EXPECT_EQ(data.RatePopupStage, 24);

    data.SaveData_PlayerPrefs();
    EXPECT_EQ(SecurityPlayerPrefs::GetInt("CurrenPart", 0), 2);
    EXPECT_EQ(GameData::SSD_GetData(3).BestStartCnt, 2);
}

} // namespace

} // namespace plum
