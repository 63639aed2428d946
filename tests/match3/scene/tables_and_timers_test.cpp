/*
 * Checks the text tables, whose rows are fields split by bars, and the timers that run on the
 * game's clock. The table tests replace a data file, load it and read the rows or look one up. The
 * timer tests start a level, move the clock by hand and ask again, so they need no real waiting.
 */
#include "core/save/secure_prefs.h"
#include "core/text/date_time.h"
#include "engine/data/preferences.h"
#include "engine/data/resources.h"
#include "harness/level_scene_test.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/older_timers.h"
#include "match3/scene/text_tables.h"

namespace plum {
namespace {

using TablesTest = GameTest;
using TimersTest = LevelSceneTest;

TEST_F(TablesTest, ALoadAppendsRowsUpToAnEmptyOrFaultyLine) {
    TableDataManager& tables = TableDataManager::Instance();
    // Spaces around a number are allowed and a seventh field is ignored. The blank line ends the
    // load, so the row of sevens is never read.
    resources::Override("data/Table/7_mission", "1| 2 |3|4|5|6|ignored\n\n7|7|7|7|7|7\n");
    tables.Load_MissionGold();
    // Loading again adds to the list, so the single row is there twice and index 1 is the second
    // copy.
    tables.Load_MissionGold();
    ASSERT_EQ(tables.m_missiongold.size(), 2u);
    EXPECT_EQ(tables.m_missiongold[1].theme, 2);
    EXPECT_THAT(tables.m_missiongold[1].item, testing::ElementsAre(4, 5, 6));

    ExpectError("Load_GateWay");
    // The x in the third row is not a number. Loading reports it and stops there, which keeps two
    // rows and drops the good fourth one.
    resources::Override("data/Table/1_gateway", "1|2|3|4\n5|6|7|8\n9|10|x|12\n13|14|15|16\n");
    tables.Load_GateWay();
    EXPECT_EQ(tables.m_GateWay.size(), 2u);
}

TEST_F(TablesTest, TextsAreFoundByNumberAndFallBackToEnglish) {
    using enum TableDataManager::Language;
    ExpectError("Error :1  Load_LocalizingTable");
    resources::Override("data/Table/Text", "7|ko|en|ja|tw|cn|de|fr|ru|hi|pl|ar\n8|too|short\n");
    for (const auto& [language, text] :
         {std::pair{KO, "ko"}, {EN, "en"}, {FR, "fr"}, {RU, "en"}, {AR, "en"}}) {
        TableDataManager::CurrentLanguage() = language;
        EXPECT_EQ(TableDataManager::GetLocalizeText(7), text);
    }

    // Row 8 has too few fields to be loaded, so its number is unknown at lookup.
    ExpectError("8 : Localizing Data NULL");
    EXPECT_EQ(TableDataManager::GetLocalizeText(8), "NULL Data");
}

TEST_F(TablesTest, AnAdPresentIsDrawnByItsShare) {
    TableDataManager& tables = TableDataManager::Instance();
    // The shares 50, 30 and 20 add up to 100. Draws 0 to 49 give the first row, 50 to 79 the
    // second and 80 to 99 the third; 100 is past the end and gives null.
    resources::Override("data/Table/14_adbonus", "0|2|a|50\n1|5|b|30\n2|6|c|20\n");
    tables.Load_ADPresent();
    EXPECT_EQ(tables.total_prob, 100);
    EXPECT_EQ(tables.GetADPresent(49)->item_type, ItemType::Line_X);
    EXPECT_EQ(tables.GetADPresent(50)->item_type, ItemType::Bomb);

    ExpectError("Index Not Hit");
    EXPECT_EQ(tables.GetADPresent(100), nullptr);
}

TEST_F(TimersTest, TheFirstLevelStartsTheMissionDaysWhichEndAfterThree) {
    // Before the first level no start is saved, and that counts as ended.
    EXPECT_TRUE(TimeManager::MissionDayChk());
    Start({});
    // Compares only up to the minute, since the seconds depend on how long the start takes.
    EXPECT_THAT(PlayerPreferences().GetString("MissionDay"), testing::StartsWith("2027/03/04 10:00:"));

    // Stops a minute short of three days; the 120 s that follow end a minute past them.
    driver.MoveClock(3 * kSecondsPerDay - 60);
    EXPECT_FALSE(TimeManager::MissionDayChk());
    driver.MoveClock(120);
    EXPECT_TRUE(TimeManager::MissionDayChk());
}

TEST_F(TimersTest, AnEndedFreeCoinCountdownMovesOnToTheNextRewardOnce) {
    Start({});
    // 90061 s is 25 h, 1 min and 1 s, so the hours must run past 24 instead of turning into a day.
    const WallTicks end = DateTimeUtility::GetNow().AddSeconds(90061).ticks;
    SecurityPlayerPrefs::SetLong("FreeCoinTime", end);
    TimeManager& timers = TimeManager::Instance();
    timers.Init();
    EXPECT_EQ(timers.RefreshTimer(end, TimeManager::kFreeCoinTimer), "25:01:01");
    EXPECT_EQ(TimeManager::MakeTimeFromSecond(3599), "59:59");

    int& reward = GameManager::Instance()->m_GameData.FreeRewardnowindex;
    // Begins at the last reward, so that moving on has to wrap round to 0. The second call in the
    // loop must not move it again.
    reward = std::ssize(TableDataManager::Instance().m_FreeRewardlist) - 1;
    driver.MoveClock(90061);
    for (int call = 0; call < 2; ++call) {
        EXPECT_EQ(timers.RefreshTimer(end, TimeManager::kFreeCoinTimer), std::nullopt);
        EXPECT_EQ(reward, 0);
    }
}

} // namespace
} // namespace plum
