#include "events/event_test.h"
#include "events/leaderboard/score_row.h"
#include "events/players/cloud_services.h"

namespace plum {
namespace {

class LeaderboardTest : public EventTest {
protected:
    void SetUp() override { Start(); }

    void PostScore(int level) {
        Player().match3Data.level = level;
        CloudServices::UpdatePlayerScore();
        Step(20);
    }

    void OpenBoards() {
        Open(PopupType::PopupLeaderboard);
        StepSeconds(1.5f);
    }

    static size_t RowsOn(const std::string& page) {
        // One of the rows is the template.
        return FindObject(page)->GetComponentsInChildren<PlayerScoreItemUI>().size() - 1;
    }

    /// The text in the player's own row, which must be in view.
    std::string Own(const std::string& part) { return driver.TextOf("OwnRow/" + part); }
};

TEST(BoardNameTest, ALeaderboardNameIsSplitAtItsLastSeparatorsAndHasNoMarkup) {
    const struct {
        const char* stored;
        const char* name;
        std::optional<int> avatar;
    } cases[] = {{"Fern_7#1234", "Fern", 7},
                 {"a_b#c_12#99", "a_b#c", 12},
                 {"Fern#1", "Fern", {}},
                 {"Fern_x#1", "Fern", {}},
                 {"<<b>b>Fe\nrn</b>_7#1", "b>b>Fern/b>", 7}};

    for (const auto& expected : cases) {
        const BoardName parsed = ParseBoardName(expected.stored).value();
        EXPECT_EQ(parsed.name, expected.name);
        EXPECT_EQ(parsed.avatar, expected.avatar);
    }
    EXPECT_FALSE(ParseBoardName("Fern_7"));
}

TEST_F(LeaderboardTest, ThePlayerIsListedAmongTheBestOrAfterThem) {
    PostScore(11);
    PostScore(10);
    OpenBoards();
    EXPECT_EQ(RowsOn("Weekly"), 41u);
    EXPECT_EQ(Own("Name"), Player().userMainData.name);
    EXPECT_EQ(Own("Score"), "11");

    driver.Press("AllTimeTab");
    EXPECT_FALSE(FindObject("Weekly")->IsActive());
    EXPECT_EQ(RowsOn("AllTime"), 101u);
    EXPECT_GT(std::stoi(Own("Rank")), 101);
}

TEST_F(LeaderboardTest, ThePlayersRowEndsUpInViewAtAnyRank) {
    for (const int level : {5, 25, 45, 80, 200}) {
        PostScore(level);
        OpenBoards();
        for (const auto& [tab, page] : {std::pair{"WeeklyTab", "Weekly"}, {"AllTimeTab", "AllTime"}}) {
            driver.Press(tab);
            const Rect view = FindObject(page)->WorldRect();
            EXPECT_TRUE(view.Contains(Vec2(FindObject(page)->Find("OwnRow")->WorldPosition())))
                << level << page;
        }
        EXPECT_EQ(driver.IsVisible("OwnRow/Medal"), level == 200);
        Close(PopupType::PopupLeaderboard);
    }
}

TEST_F(LeaderboardTest, OnlyTheWeeklyLeaderboardResetsTheScore) {
    PostScore(60);
    NewGame(Ending::Kill, 7 * kSecondsPerDay);
    Start();
    OpenBoards();
    EXPECT_EQ(Own("Rank"), "\u2013");
    EXPECT_EQ(Own("Score"), "\u2013");

    driver.Press("AllTimeTab");
    EXPECT_EQ(Own("Score"), "60");
}

TEST_F(LeaderboardTest, WithoutTheServiceOnlyThePlayerIsListedAndThePopupCanBeClosed) {
    ChangeServices(R"({"modes": {"connectivity": "offline"}})");
    OpenBoards();
    EXPECT_EQ(RowsOn("Weekly"), 1u);
    EXPECT_TRUE(driver.IsVisible("Unreachable/Text"));
    Close(PopupType::PopupLeaderboard);

    ChangeServices(R"({"modes": {"connectivity": "works", "accounts": "slow"}})");
    OpenBoards();
    EXPECT_TRUE(driver.IsVisible("Spinner"));
    Close(PopupType::PopupLeaderboard);
    StepSeconds(11);
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(LeaderboardTest, TheLeaderboardButtonShowsAboveTheUnlockLevel) {
    for (const int level : {10, 11}) {
        Player().match3Data.level = level;
        const SceneObject* button = Instantiate("home/leaderboard_button");
        Step();
        EXPECT_EQ(button->IsActive(), level == 11);
    }
}

} // namespace
} // namespace plum
