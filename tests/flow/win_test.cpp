#include "core/scenes/scene_loader.h"
#include "core/tables/progression.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "events/garden/race_rules.h"
#include "flow/flow_test.h"
#include "match3/scene/captions.h"
#include "match3/scene/level_screen.h"
#include "screens/level/after_win.h"
#include "screens/level/level_flow.h"
#include "shop/rewards/reward_popup.h"
#include "ui/popup/popup_system.h"

namespace plum {
namespace {

using enum PopupType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class WinTest : public FlowTest {
protected:
    WinTest() {
        resources::Override("data/prices", R"({"win": {
            "coins": 150, "coinsPerMoveLeft": 5, "gems": 1,
            "adMultiplier": {"min": 3, "max": 4}, "adGems": {"min": 1, "max": 3}
        }})");
    }

    /// The win popup alone, with a bonus of 150.
    void ShowWinPopup(const Prepare& prepare = {}) {
        StartWithoutScene(prepare);
        Player().match3Data.winBonus = {.coins = 150, .gems = 1};
        SceneObject::Create("Flow")->AddComponent<PopupLevelFlow>()->ShowWin();
    }

    int NumberOf(std::string_view name) const {
        return ParseInt(ReplaceAll(driver.TextOf(name), "+", "")).value();
    }
};

TEST_F(WinTest, AWinPaysOnceAndLeadsIntoTheNextLevel) {
    WinLevel();
    EXPECT_THAT(finishes, ElementsAre(Finish{true, 2}));
    EXPECT_EQ(Player().match3Data.level, kLevel + 1);
    EXPECT_THAT(Sent("analytics", "level_tracking").back().Dump(), HasSubstr(R"("tracking_turn_play":"1")"));

    StepSeconds(2);
    TapOutside();
    EXPECT_EQ(Player().cointCount, kCoins) << "continue has not appeared yet";

    Hammer("PopupGameWin/Continue");
    TapOutside();
    StepSeconds(1.2f);
    EXPECT_EQ(NumberOf("CoinCounter/Amount"), kCoins + 160);
    EXPECT_EQ(NumberOf("GemCounter/Amount"), kGems + 1);

    EXPECT_EQ(SavedPlayer().cointCount, kCoins + 160);
    EXPECT_EQ(SavedPlayer().match3Data.level, kLevel + 1);

    driver.Until("ButtonNext");
    TapOutside();
    EXPECT_EQ(driver.TextOf("PopupGameStart/Title"), "Level 72");
    Hammer("ButtonNext");
    WaitForBoard();

    EXPECT_EQ(MovesLeft(), 3);
    EXPECT_EQ(Player().cointCount, kCoins + 160);
    EXPECT_EQ(Player().gemCount, kGems + 1);
    EXPECT_EQ(Player().m3LevelCounter, 1);
    EXPECT_EQ(Lives(), 5);
}

TEST_F(WinTest, ALateRewardIsCollectedBeforeTheGameLeadsOn) {
    const auto openReward = [] { ShowRewards({{RewardType::CurrencyGem, 5}}); };
    const auto collectReward = [this] {
        StepSeconds(15);
        driver.Press("PopupReward/Collect");
    };

    TurnAdsOn();
    ChangeServices(R"({"remoteValues": {"showadsall": 0, "appOpenAd": false}})");
    EnterLevel(kWinnable, [](PlayerData& player) { player.piggyBankData.removed = false; });
    MakeOpeningMove();
    openReward();
    collectReward();

    WaitForPopup(PopupGameComplete);
    openReward();
    collectReward();

    driver.Until("AdClose");
    openReward();
    CloseInterstitial();
    collectReward();

    WaitForPopup(PopupPiggyBankCollect);
    openReward();
    collectReward();

    WaitForPopup(PopupGameWin);
    driver.Press("PopupGameWin/Continue");
    openReward();
    collectReward();

    WaitForPopup(PopupGameStart);
    EXPECT_FALSE(PopupSystem::Instance().FindPopup(PopupGameWin)) << "it would stand behind the card";
}

TEST_F(WinTest, ALevelsFixedWaitsTakeNoMoreThanTwelveAndAHalfSeconds) {
    const auto secondsUntil = [this](const std::function<bool()>& condition) {
        const double start = GameClock().Time();
        EXPECT_TRUE(StepUntil(condition));
        return GameClock().Time() - start;
    };
    const auto isGone = [](const char* name) { return [name] { return !FindObject(name); }; };

    SetLevel(kWinnable);
    StartWithoutScene();
    Open(PopupGameStart);
    driver.Press("ButtonPlay");
    secondsUntil([] { return Top() == PopupGameMessageStart; });
    double waits = secondsUntil(isGone("PopupGameMessageStart"));

    WaitForBoard();
    MakeOpeningMove();
    secondsUntil([] { return Top() == PopupGameComplete; });
    waits += secondsUntil(isGone("PopupGameComplete"));

    secondsUntil([] { return Top() == PopupGameWin; });
    waits += secondsUntil([this] { return driver.IsVisible("PopupGameWin/Continue"); });
    driver.Press("PopupGameWin/Continue");
    waits += secondsUntil([] { return Top() != PopupGameWin; });
    EXPECT_LE(waits, 12.5);
}

TEST_F(WinTest, ThePraiseForACascadeIsHiddenWhenTheWinBannerShows) {
    EnterLevel(kWinnable);
    const auto isPraising = [] {
        return FindComponent<Text_Ani>() && FindComponent<Text_Ani>()->IsActiveAndEnabled();
    };
    UI_ThreeMatch::Instance()->ComboText(9);
    Step();
    ASSERT_TRUE(isPraising());

    OpenPopup(PopupGameComplete);
    EXPECT_FALSE(isPraising());
}

TEST_F(WinTest, ANewBoosterIsExplainedOnTheOfferOfTheNextLevel) {
    for (const auto& [level, booster] : {std::pair{14, 1}, {16, 2}}) {
        SCOPED_TRACE(level);
        NewGame(Ending::Kill);
        resources::Override("data/progression", R"({"headStartBoosters": [5, 14, 16]})");
        WinLevel();
        PlayerMatch3Data& progress = Player().match3Data;
        progress.level = level;
        progress.headStartBoosterCounts[booster] = 1;
        progress.showTutorialStartBooster[booster] = false;
        driver.Press("PopupGameWin/Continue");

        driver.Until("TutorialTrigger");
        driver.Tap(fmt::format("Booster{}", booster));
        StepSeconds(0.5f);
        driver.Until("TutorialTrigger");
        driver.Tap("ButtonNext");
        StepSeconds(3);
        EXPECT_TRUE(progress.showTutorialStartBooster[booster]);
        EXPECT_EQ(progress.headStartBoosterCounts[booster], 0);
        EXPECT_FALSE(driver.IsVisible("TutorialTrigger"));
    }
}

TEST_F(WinTest, AWinOnTheLastMoveShowsAdAndPiggyBankAndTheHouseLeadsHome) {
    TurnAdsOn();
    ChangeServices(R"({"remoteValues": {"showadsall": 0, "appOpenAd": false}})");
    EnterLevel("moves 1\ngoal orange 3", [](PlayerData& player) { player.piggyBankData.removed = false; });
    MakeOpeningMove();
    ASSERT_TRUE(StepUntil(IsAdShowing, 60));
    CloseInterstitial();

    WaitForPopup(PopupPiggyBankCollect);
    driver.Press("PopupGameWin/Continue", 20);
    EXPECT_EQ(Player().cointCount, kCoins + 150);
    EXPECT_THAT(finishes, ElementsAre(Finish{true, 0}));

    driver.Press("NextRow/Home");
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    EXPECT_EQ(Lives(), 5);
}

TEST_F(WinTest, TheCollectorCountsAndSavesThePiecesOfBonusTimeAsTheyBurst) {
    EnterLevel("moves 3\ngoal orange 3\nput g- 0,8\nput r. 1-8,8");
    MakeOpeningMove();
    ASSERT_TRUE(StepUntil([] { return Player().collectorData.itemCount >= 8; }, 30));
    EXPECT_EQ(SavedPlayer().collectorData.itemCount, Player().collectorData.itemCount);
}

TEST_F(WinTest, MovesThatStillCountUpWithTheLastGoalArePaid) {
    EnterLevel(kWinnable);
    MakeOpeningMove();
    Step(30);
    driver.Press("MoreMoves");
    WatchRewardedAd();
    WaitForPopup(PopupGameWin);
    EXPECT_EQ(Player().match3Data.winBonus.coins, 175);
    EXPECT_THAT(finishes, ElementsAre(Finish{true, 5}));
}

TEST_F(WinTest, APiggyBankThatGotNoGemsStaysAway) {
    ShowWinPopup([](PlayerData& player) { player.piggyBankData.removed = false; });
    EXPECT_EQ(Top(), PopupGameWin);
}

TEST_F(WinTest, ItStaysNightFromThePiggyBankToTheWinPopup) {
    EnterLevel(kWinnable, [](PlayerData& player) { player.piggyBankData.removed = false; });
    MakeOpeningMove();
    WaitForPopup(PopupPiggyBankCollect);
    StepSeconds(1);

    const auto night = [] {
        const SceneObject* dusk = FindObject("Dusk");
        return dusk ? dusk->GetComponent<Image>()->color.a * CanvasGroup::Above(dusk).alpha : 0.0f;
    };
    ASSERT_TRUE(StepUntil([&] { return night() < 1 || driver.IsVisible("PopupGameWin/Continue"); }, 20));
    EXPECT_EQ(night(), 1);
}

TEST_F(WinTest, TheInterstitialCanFollowThePayoutInstead) {
    TurnAdsOn();
    ChangeServices(
        R"({"remoteValues": {"showadsall": 0, "appOpenAd": false, "showAdsBeforeShowWin": false}})");
    WinLevel();
    driver.Press("PopupGameWin/Continue");
    ASSERT_TRUE(StepUntil(IsAdShowing));
    EXPECT_EQ(Top(), PopupGameWin);

    CloseInterstitial();
    driver.Press("ButtonNext");
    EXPECT_EQ(Player().cointCount, kCoins + 160);
    EXPECT_FALSE(StepUntil(IsAdShowing, 5)) << "one is enough";
}

TEST_F(WinTest, TheLevelRisesWithTheLastGoalHoweverTheLeaderboardAnswers) {
    for (const char* mode : {"works", "fails", "slow", "silent"}) {
        SCOPED_TRACE(mode);
        NewGame(Ending::Kill);
        EnterLevel(kWinnable);
        ChangeServices(fmt::format(R"({{"modes": {{"accounts": "{}"}}}})", mode));

        MakeOpeningMove();
        WaitForPopup(PopupGameComplete);
        EXPECT_EQ(Player().match3Data.level, kLevel + 1);
        TapOutside();
        EXPECT_EQ(Top(), PopupGameComplete);
        StepSeconds(30);
        EXPECT_EQ(Player().match3Data.level, kLevel + 1);
    }
}

TEST_F(WinTest, TheRewardOfASlowAdHidesNeitherTheWinNorItsReport) {
    EnterLevel(kWinnable);
    ChangeServices(R"({"modes": {"admob": "slow", "max": "slow"}, "slowSeconds": 2})");
    MakeOpeningMove();
    driver.Press("FreeHammer");
    StepSeconds(4);
    driver.Press("AdCollect");
    WaitForPopup(PopupReward);
    StepSeconds(1);
    driver.Press("PopupReward/Collect");
    WaitForPopup(PopupGameWin);
    EXPECT_THAT(finishes, ElementsAre(Finish{true, 2}));

    driver.Press("PopupGameWin/Continue");
    driver.Until("ButtonNext");
}

TEST_F(WinTest, TheMultiplyAdPaysWhatItPromisedAndContinueWaitsForIt) {
    ShowWinPopup();
    driver.Press("MultiplyAd");
    LeaveRewardedAdEarly();
    driver.Until("Continue");
    const int gems = 1 + NumberOf("MoreGems");
    const int coins = 150 + NumberOf("MoreCoins");
    EXPECT_THAT(gems, testing::AnyOf(3, 4));
    EXPECT_EQ(coins, 150 * gems);

    driver.Press("MultiplyAd");
    TapOutside();
    WatchRewardedAd();
    driver.Tap("Continue");
    EXPECT_EQ(Player().cointCount, kCoins);
    EXPECT_FALSE(driver.IsVisible("MultiplyAd") || driver.IsVisible("GemAd"));

    while (Top() == PopupGameWin) {
        TapOutside();
    }
    EXPECT_EQ(Player().cointCount, kCoins + coins);
    EXPECT_EQ(Player().gemCount, kGems + gems);
}

TEST_F(WinTest, ABeginnerGetsOnlyTheGemAd) {
    ShowWinPopup([](PlayerData& player) {
        player.match3Data.level = Progression::Instance().features.winBonusAd - 1;
    });
    driver.Until("GemAd");
    EXPECT_FALSE(driver.IsVisible("MultiplyAd"));

    driver.Press("GemAd");
    WatchRewardedAd();
    const int gems = NumberOf("BonusGems/Amount");
    EXPECT_THAT(gems, testing::AnyOf(2, 3, 4));
    TapOutside();
    EXPECT_EQ(Player().gemCount, kGems + gems);
    EXPECT_EQ(Player().cointCount, kCoins + 150);
}

TEST_F(WinTest, TheHiddenOfferRemovesAds) {
    ShowWinPopup();
    FindObject("PopupGameWin/RemoveAds")->SetActive(true);
    driver.Press("RemoveAds");
    AnswerStore(true);

    EXPECT_TRUE(Player().noAds);
    EXPECT_FALSE(driver.IsVisible("RemoveAds"));
    EXPECT_THAT(Sent("analytics", "remove_ads_win_game"), SizeIs(1));
}

TEST_F(WinTest, ANewBoosterLeadsHome) {
    ShowWinPopup([](PlayerData& player) { player.match3Data.level = 9; });
    driver.Press("Continue");
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    EXPECT_EQ(Player().cointCount, kCoins + 150);
}

TEST_F(WinTest, TheMultiplyAdsLateRewardReachesTheHomeScreensCounters) {
    ShowWinPopup([](PlayerData&) { ScriptedKit::Install(); });
    const auto ad = WatchInVain([this] { driver.Press("MultiplyAd"); });
    driver.Press("Continue");
    driver.Press("PopupGameStart/Close");
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    StepSeconds(1);

    // Another level has been won meanwhile.
    Player().match3Data.winBonus = {.coins = 160, .gems = 1};
    ad->reward("prize");
    Step(2);
    EXPECT_EQ(Player().match3Data.winBonus.coins, 160);
    EXPECT_GT(Player().cointCount, kCoins + 150);
    // The day's first popup covers them.
    const auto shown = [](const char* counter) { return FindObject(counter)->GetComponent<Label>()->Text(); };
    EXPECT_EQ(shown("CurrencyBar/Coins/Amount"), std::to_string(Player().cointCount));
    EXPECT_EQ(shown("CurrencyBar/Gems/Amount"), std::to_string(Player().gemCount));
}

TEST_F(WinTest, AWinLeadsHomeOnlyWhenTheHomeScreenHasSomethingToShow) {
    StartWithoutScene();
    const std::pair<const char*, Prepare> news[] = {
        {"booster", [](PlayerData& player) { player.match3Data.level = 27; }},
        {"season pass", [](PlayerData& player) { player.seasonPassData.isIntroduce = false; }},
        {"collector", [](PlayerData& player) { player.collectorData.isIntroduce = false; }},
        {"race", [](PlayerData& player) { player.gardenRaceData.isIntroduced = false; }},
        {"quest", [](PlayerData& player) { player.gardenQuestData.isIntroduced = false; }},
        {"won race",
         [](PlayerData& player) {
             player.gardenRaceData.isStartedRace = true;
             player.raceCount = GardenRaceUtility::RaceLength();
         }},
        {"lost quest",
         [](PlayerData& player) {
             player.gardenQuestData.isStartedQuest = true;
             player.gardenQuestData.ApplyLoseQuest();
         }},
    };

    EXPECT_FALSE(CheckReturnHome());
    const PlayerData usual = Player();
    for (const auto& [name, happen] : news) {
        happen(Player());
        EXPECT_TRUE(CheckReturnHome()) << name;
        Player() = usual;
    }

    Player().match3Data.level = Player().itemUnlocked = 27;
    EXPECT_FALSE(CheckReturnHome());
}

TEST_F(WinTest, TheLevelThatWasPlayedIsReportedAsWon) {
    WinLevel();
    ASSERT_EQ(Player().match3Data.level, kLevel + 1);

    const std::vector<Json> reports = Sent("analytics", "level_complete");
    ASSERT_THAT(reports, SizeIs(1));
    EXPECT_EQ(reports[0]["level"].AsText(), std::to_string(kLevel));
}

TEST_F(WinTest, MilestoneLevelsAreReported) {
    StartWithoutScene();
    for (const int level : {43, 50, 51, 900, 950}) {
        Player().match3Data.level = level;
        LogLevelMilestones(Player());
    }

    for (const char* name : {"feature_selected_level_unlock_44", "unlock_level_50", "unlock_level_900_end"}) {
        EXPECT_THAT(Sent("analytics", name), SizeIs(1)) << name;
    }
    for (const char* name : {"unlock_level_51", "unlock_level_900", "unlock_level_950"}) {
        EXPECT_THAT(Sent("analytics", name), IsEmpty()) << name;
    }
}

} // namespace
} // namespace plum
