#include "events/players/player_services.h"

#include "core/ledger.h"
#include "engine/data/preferences.h"
#include "events/players/cloud_services.h"
#include "harness/play_test.h"
#include "services/local/local_accounts.h"
#include "services/player_accounts.h"

namespace plum {
namespace {

class PlayerServicesTest : public PlayTest {
protected:
    static PlayerServicesManager& Manager() { return PlayerServicesManager::Instance(); }

    void SetAccounts(const std::string& mode) {
        ChangeServices(fmt::format(R"({{"modes": {{"accounts": "{}"}}}})", mode));
    }

    void StartWithALostAnswer() {
        struct ForgetfulAccounts : LocalAccounts {
            using LocalAccounts::LocalAccounts;

            void SignInAnonymously(Done) override {
                LocalAccounts::SignInAnonymously([](bool) {});
            }
        };

        replaceServices = [] {
            Provide<PlayerAccounts>(std::make_shared<ForgetfulAccounts>([](int) { return 20; }));
        };
        StartGame();
        StepSeconds(2);
    }

    /// Plays for that long, meets the goals, and returns the recorded time.
    float WinAfter(float seconds) {
        Manager().CalTimePlay(true);
        StepSeconds(seconds);
        Manager().UpdateDataLevel();
        StepSeconds(1);
        Manager().CalTimePlay(false);
        Step();
        return Player().userMainData.dataLevel.back().time;
    }
};

TEST_F(PlayerServicesTest, ANewPlayerGetsAProfileThatIsSavedUploadedAndKept) {
    StartServices();
    const PlayerData first = SavedPlayer();
    EXPECT_EQ(first.mainId, Service<PlayerAccounts>().PlayerId());
    EXPECT_NE(first.userMainData.name, "");
    EXPECT_THAT(first.userMainData.avId, testing::AllOf(testing::Ge(1), testing::Le(20)));
    EXPECT_EQ(PlayerPreferences().GetInt("push_id_to_UserID"), 1);

    const std::vector<Json> uploads = Sent("accounts", "saveData");
    ASSERT_EQ(uploads.size(), 1u);
    EXPECT_EQ(uploads[0]["name"].AsText(), first.userMainData.name);
    EXPECT_EQ(ParseRecord<std::vector<DataLevel>>(uploads[0]["level"].AsText()).value().size(), 1u);

    NewGame(Ending::Kill);
    StartServices();
    EXPECT_EQ(Service<PlayerAccounts>().PlayerId(), first.mainId);
    EXPECT_EQ(ToJson(Player().userMainData), ToJson(first.userMainData));
}

TEST_F(PlayerServicesTest, AnInvalidAccountIdIsReplacedAtSignIn) {
    StartServices();
    for (const auto& [stored, stays] :
         {std::pair{"123456789", false}, {"abcdefgh", false}, {"12345678x", true}, {"123456789012", true}}) {
        Player().mainId = stored;
        Manager().InitDataUser("fromTheService");
        EXPECT_EQ(Player().mainId, stays ? stored : "fromTheService");
    }
}

TEST_F(PlayerServicesTest, AFailedSignInIsRepeatedAfterTheNextWin) {
    SetAccounts("fails");
    StartServices();
    EXPECT_FALSE(Manager().IsAvailableGetData());
    EXPECT_EQ(Player().userMainData.name, "");

    SetAccounts("works");
    WinAfter(1);
    EXPECT_EQ(Sent("accounts", "saveData").size(), 1u);
    const std::vector<DataLevel>& times = Player().userMainData.dataLevel;
    ASSERT_EQ(times.size(), 2u);
    EXPECT_EQ(times[0].level, 0);
    EXPECT_EQ(times[1].level, 1);
}

TEST_F(PlayerServicesTest, AProfileIsCompletedLaterWhenTheAnswerToTheSignInIsLost) {
    StartWithALostAnswer();
    ASSERT_TRUE(Manager().IsAvailableGetData());
    ASSERT_EQ(Player().mainId, "");
    Player().userMainData.name = "Ann";

    driver.Pause();
    driver.Resume();
    Step(5);
    EXPECT_EQ(Player().userMainData.name, "Ann");
    EXPECT_EQ(Player().mainId, Service<PlayerAccounts>().PlayerId());
    EXPECT_EQ(Sent("accounts", "saveData").size(), 1u);
}

TEST_F(PlayerServicesTest, AProfileThatIsCompletedAtAWinIsSavedTogetherWithTheWin) {
    StartWithALostAnswer();
    ChangeAndSave([] {
        Manager().UpdateDataLevel();
        EXPECT_EQ(SavedPlayer().userMainData.dataLevel.size(), 0u) << "the level has not risen yet";
    });
    EXPECT_EQ(SavedPlayer().userMainData.dataLevel.size(), 2u);
    EXPECT_NE(SavedPlayer().userMainData.name, "");
}

TEST_F(PlayerServicesTest, APictureThatWasChosenOfflineIsKept) {
    SetAccounts("offline");
    StartServices();
    Player().userMainData.avId = 5;

    SetAccounts("works");
    Manager().CheckServiceInit();
    Step(10);
    EXPECT_NE(Player().userMainData.name, "");
    EXPECT_EQ(Player().userMainData.avId, 5);
}

TEST_F(PlayerServicesTest, APlayerWhoComesBackOnlineIsSignedIn) {
    ChangeServices(R"({"modes": {"connectivity": "offline"}})");
    StartServices();
    driver.Pause();
    ChangeServices(R"({"modes": {"connectivity": "works"}})");
    driver.Resume();
    Step(20);

    EXPECT_TRUE(Manager().IsAvailableGetData());
}

TEST_F(PlayerServicesTest, ALevelsTimeIncludesLostTriesButNoEarlierLevel) {
    StartServices();
    Manager().CalTimePlay(true);
    StepSeconds(2);
    EXPECT_NEAR(WinAfter(3), 5, 0.1);
    EXPECT_NEAR(WinAfter(4), 4, 0.1);

    Manager().CalTimePlay(true);
    StepSeconds(2);
    Manager().ResetTimePlay();
    StepSeconds(2);
    EXPECT_NEAR(WinAfter(1), 1, 0.1);
}

TEST_F(PlayerServicesTest, RivalsTimesCoverTheRaceAndASlowAnswerUsesAFallback) {
    StartServices([](PlayerData& player) { player.match3Data.level = 17; });
    SetAccounts("slow");
    int answers = 0;
    Manager().GetDataLevel([&] { ++answers; });

    StepSeconds(3.5f);
    EXPECT_EQ(answers, 0);
    ASSERT_EQ(Manager().listUserId.size(), 1u);
    EXPECT_EQ(Manager().listUserId[0].level, 0);

    StepSeconds(3);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(Manager().listUserId.front().level, 17);
    EXPECT_EQ(Manager().listUserId.back().level, 27);
}

TEST_F(PlayerServicesTest, RivalsTimesAreRealisticForTheMovesOfALevel) {
    StartServices(MakeVeteran);
    for (const int moves : {5, 60}) {
        WriteLevels(OneMoveLevel(fmt::format("moves {}\ngoal orange 3", moves)), 11);
        Manager().GetDataLevel({});
        Step(10);

        ASSERT_EQ(Manager().listUserId.size(), 11u);
        for (const DataLevel& entry : Manager().listUserId) {
            EXPECT_THAT(entry.time, testing::AllOf(testing::Ge(2 * moves), testing::Le(12 * moves)));
        }
    }
}

TEST_F(PlayerServicesTest, AnUnusableAnswerLeavesTheRivalsTimesAsTheyWere) {
    StartServices();
    for (const char* answer : {"nonsense", R"({"dataLevel": []})"}) {
        ChangeServices(R"({"options": {"accounts": {"scriptAnswer": )" + Json(answer).Dump() + "}}}");
        Manager().listUserId = {{5, 50}};
        bool done = false;
        Manager().GetDataLevel([&] { done = true; });
        Step(10);

        EXPECT_TRUE(done);
        EXPECT_EQ(Manager().listUserId.size(), 1u);
    }
}

TEST_F(PlayerServicesTest, PostingTheScoreSendsTheCurrentLevelAndCallsBackOnceOnSuccessOrFailure) {
    StartServices([](PlayerData& player) { player.match3Data.level = 12; });
    int actions = 0;
    CloudServices::UpdatePlayerScore([&] { ++actions; });
    ++Player().match3Data.level;
    Step(20);

    const User& user = Player().userMainData;
    EXPECT_EQ(actions, 1);
    EXPECT_EQ(Sent("accounts", "addScore").at(1)["alltime"].AsReal(), 12);
    EXPECT_EQ(Sent("accounts", "displayName").at(0).AsText(), fmt::format("{}_{}", user.name, user.avId));

    SetAccounts("fails");
    CloudServices::UpdatePlayerScore([&] { ++actions; });
    Step(20);
    EXPECT_EQ(actions, 2);
    EXPECT_EQ(Sent("accounts", "displayName").size(), 1u);
}

} // namespace
} // namespace plum
