#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "core/util/board_sides.h"
#include "core/util/data_manager.h"
#include "core/util/execute_utility.h"
#include "core/util/utils.h"
#include "engine/base/text.h"
#include "support/game_test.h"

namespace plum {
namespace {

using testing::ElementsAre;

class UtilitiesTest : public GameTest {
protected:
    Component* host = SceneObject::Create("Host")->AddComponent<Component>();
};

TEST_F(UtilitiesTest, TimesAreStoredInOneFormAndKnowTheCalendar) {
    const DateTime leapDay = DateTime::Of(2028, 2, 29, 7, 5, 9);
    EXPECT_EQ(leapDay.ToString(), "2028-02-29 07:05:09");
    EXPECT_EQ(DateTimeUtility::Get(leapDay.ToString()), leapDay);
    EXPECT_EQ(leapDay.DayOfYear(), 60);
    EXPECT_EQ(leapDay.DayOfWeek(), 2);
    EXPECT_EQ(leapDay.AddMonths(12), DateTime::Of(2029, 2, 28, 7, 5, 9));
    EXPECT_EQ(DateTimeUtility::LastOfWeek(leapDay), DateTime::Of(2028, 2, 28));

    for (const char* unreadable : {"", "tomorrow", "2027-02-30 10:00:00", "99999-01-01 00:00:00"}) {
        EXPECT_EQ(DateTimeUtility::Get(unreadable).ToString(), "0001-01-01 00:00:00") << unreadable;
    }
}

TEST_F(UtilitiesTest, NumbersAndCountdownsAreFormatted) {
    const std::pair<std::string, const char*> cases[] = {
        {DateTimeUtility::ToMinuteSecond(75), "01:15"},
        {DateTimeUtility::ToMinuteSecond(6000), "100:00"},
        {DateTimeUtility::ToHourMinuteSecond(3725), "01:02:05"},
        {DateTimeUtility::ToDayHour(3599), "00d:00h"},
        {DateTimeUtility::ToDayHour(200000), "2d:07h"}};
    for (const auto& [text, expected] : cases) {
        EXPECT_EQ(text, expected);
    }
}

TEST_F(UtilitiesTest, OnlyAWholeTextIsReadAsANumber) {
    const std::pair<const char*, std::optional<double>> cases[] = {
        {"0.1", 0.1}, {" +2e3 ", 2000}, {"-.5", -0.5}, {"1,5", {}}, {"1.5x", {}},
        {"0x10", {}}, {"nan", {}},      {"1e999", {}}, {"", {}}};
    for (const auto& [text, expected] : cases) {
        EXPECT_EQ(ParseDouble(text), expected) << text;
    }
}

TEST_F(UtilitiesTest, SidesMirrorAndStep) {
    for (const Side side : Utils::allSides) {
        const Side mirrored = Utils::MirrorSide(side);
        EXPECT_NE(mirrored, side);
        EXPECT_EQ(Utils::MirrorSide(mirrored), side);
        EXPECT_EQ(Utils::SideOffsetY(side) > 0, EnumName(side).starts_with("Top"));
        EXPECT_EQ(Utils::SideHorizontal(side) == Side::Left, EnumName(side).ends_with("Left"));
    }
    EXPECT_EQ(Utils::MirrorSide(Side::Null), Side::Null);
    EXPECT_EQ(Utils::GetRescueGingerManSize(3, 6), RescueGingerManSize::Size3x6);
    EXPECT_EQ(Utils::GetRescueGingerManSize(3, 3), RescueGingerManSize::Null);
}

TEST_F(UtilitiesTest, DelayedCallsNeedGameTimeAndALivingHost) {
    std::vector<std::string> calls;
    GameClock().timeScale = 0;
    ExecuteUtility::ExecuteAfterSeconds(host, 0.1f, [&] { calls.push_back("seconds"); });
    ExecuteUtility::ExecuteNextFrame(host, [&] { calls.push_back("frame"); });
    ExecuteUtility::ExecuteNextFrame(host, {});
    ExecuteUtility::ExecuteWithCondition(
        host, [&] { return calls.size() == 2; }, [&] { calls.push_back("then"); });
    ExecuteUtility::ExecuteAfterSeconds(host, 5, [&] { calls.push_back("never"); });
    Step(30);
    EXPECT_THAT(calls, ElementsAre("frame"));

    GameClock().timeScale = 1;
    Step(30);
    host->Owner()->Destroy();
    StepSeconds(6);
    EXPECT_THAT(calls, ElementsAre("frame", "seconds", "then"));
}

TEST_F(UtilitiesTest, WaitForStartsOverWhenTheConditionFails) {
    int asked = 0;
    const RoutineHandle wait = host->StartRoutine(Utils::WaitFor([&] { return ++asked != 5; }, 0.1f));
    Step(30);
    EXPECT_FALSE(wait.IsRunning());
    EXPECT_EQ(asked, 5 + 7);
}

TEST_F(UtilitiesTest, DataManagerReadsPreferencesAndResourcesAndReportsBadJson) {
    EXPECT_FALSE(DataManager::LoadFromPlayerPrefs<User>("user"));
    DataManager::SaveToPlayerPrefs("user", User{"Ada", 4});
    EXPECT_EQ(DataManager::LoadFromPlayerPrefs<User>("user")->avId, 4);

    ExpectError("error Load Data");
    SecurityPlayerPrefs::SetString("user", "{");
    EXPECT_FALSE(DataManager::LoadFromPlayerPrefs<User>("user"));

    ExpectError("File not found: missing");
    EXPECT_THAT(ResourceHelper::Load<int>("missing"), ElementsAre());
    EXPECT_THAT(ResourceHelper::FromJsonArray<int>("[1, 2]"), ElementsAre(1, 2));
    EXPECT_THAT(ResourceHelper::FromJsonArray<int>(R"({"Items":[1, 2]})"), ElementsAre(1, 2));
}

} // namespace
} // namespace plum
