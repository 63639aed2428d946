// The collector, the season pass and the rankings as a player meets them: by taps and won levels alone.

#include "core/scene_loader.h"
#include "engine/base/files.h"
#include "engine/graphics/label.h"
#include "events/collector/collector.h"
#include "events/track_test.h"
#include "match3/bot/bot.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/stage_data.h"

namespace plum {
namespace {

class TrackJourneyTest : public TrackTest {
protected:
    static constexpr int kRedGoal = 60;

    /// At home with nothing else to tell, before two levels that cannot be won without `kRedGoal` red pieces.
    void StartAtLevel(int level) {
        for (const int next : {level, level + 1}) {
            files::Replace(fmt::format("{}/{}A/{}.txt", options.dataFolder, DataManager::Path_Stage, next),
                           fmt::format("moves 40\ncolors r y g b\ngoal red {}", kRedGoal));
        }
        ChangeServices(R"({"remoteValues": {"levelUnlockGardenRace": 99}})");
        StartInScene(LoadSceneUtility::HomeDesignSceneName, [level](PlayerData& player) {
            player.match3Data.level = level;
            player.collectorData.isIntroduce = level > 14;
            player.appRated = true;
            player.piggyBankData.removed = true;
            player.homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
        });
    }

    /// Closes offers and gifts until that popup is up or, for none, the home screen stays clear.
    void WaitAtHomeFor(PopupType wanted) {
        WaitForScene(LoadSceneUtility::HomeDesignSceneName);
        for (int quietSeconds = 0; quietSeconds < 4 && (wanted == PopupType::None || Top() != wanted);) {
            if (Top() == PopupType::None) {
                ++quietSeconds;
            } else {
                PopupSystem::Instance().TopPopup()->Dismiss();
                quietSeconds = 0;
            }
            StepSeconds(1);
        }
        ASSERT_EQ(Top(), wanted);
    }

    void WinFromHome() {
        WaitAtHomeFor(PopupType::None);
        driver.Press("Play");
        driver.Press("ButtonPlay");
        ASSERT_TRUE(StepUntil([] { return MatchManager::Instance() && CurrentOutcome() == LevelOutcome::Waiting; }));
        ASSERT_EQ(Bot(1).PlayOut(), LevelOutcome::Won);
        driver.Press("PopupGameWin/Continue", 120);
    }

    void GoHomeAndCollect() {
        driver.Press("PopupGameStart/Close");
        WaitAtHomeFor(PopupType::PopupReward);
        Collect();
        WaitAtHomeFor(PopupType::None);
    }

    void SeeIntroduction(PopupType popup) {
        WaitAtHomeFor(popup);
        driver.Press("Continue");
        Close(popup);
    }
};

TEST_F(TrackJourneyTest, TheCollectorFromItsIntroductionToItsRenewal) {
    StartAtLevel(13);
    WinFromHome();
    SeeIntroduction(PopupType::PopupCollector);
    const int earlier = Collector().itemCount;

    WinFromHome();
    EXPECT_GE(Collector().itemCount - earlier, kRedGoal / 2);
    EXPECT_GT(Player().userMainData.dataLevel.at(2).time, 1);
    GoHomeAndCollect();

    driver.Press("collector_button");
    WaitUntilClosable(PopupType::PopupCollector);
    const int coins = Player().cointCount;
    driver.Press("Checkpoint1/Prize");
    Collect();
    EXPECT_EQ(Player().cointCount, coins + 100);
    Close(PopupType::PopupCollector);

    driver.Press("leaderboard_button");
    StepSeconds(2);
    EXPECT_EQ(driver.TextOf("OwnRow/Score"), "14");
    Close(PopupType::PopupLeaderboard);

    Restart(Ending::Quit, CollectorUtility::expiredDuration);
    EXPECT_FALSE(driver.IsVisible("collector_button"));
    Restart(Ending::Quit, CollectorUtility::delayTime);
    WaitAtHomeFor(PopupType::None);
    driver.Press("collector_button");
    EXPECT_EQ(driver.TextOf("PopupCollector/Bar"), "0/50");
}

TEST_F(TrackJourneyTest, TheSeasonPassFromItsIntroductionToItsRenewalWithTheAccountServiceSilent) {
    ChangeServices(R"({"modes": {"accounts": "silent"}})");
    StartAtLevel(20);
    WinFromHome();
    WaitAtHomeFor(PopupType::PopupReward);
    Collect();
    SeeIntroduction(PopupType::PopupSeasonPass);
    EXPECT_EQ(Season().itemCount, 0);

    WinFromHome();
    EXPECT_EQ(Season().itemCount, 1);
    GoHomeAndCollect();

    driver.Press("season_pass_button");
    WaitUntilClosable(PopupType::PopupSeasonPass);
    const int coins = Player().cointCount;
    driver.Press("Tier1/Free");
    Collect();
    EXPECT_EQ(Player().cointCount, coins + 100);
    Close(PopupType::PopupSeasonPass);
    EXPECT_FALSE(FindObject("season_pass_button/Badge")->IsActiveSelf());

    Restart(Ending::Quit, 7 * kSecondsPerDay);
    EXPECT_EQ(Season().itemCount, 0);
    EXPECT_EQ(FindObject("season_pass_button/CaptionText")->GetComponent<Label>()->Text(), "6d:23h");
}

} // namespace
} // namespace plum
