#include "ads/advertisement_manager.h"
#include "core/events.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "core/text/localization.h"
#include "engine/data/resources.h"
#include "engine/graphics/camera.h"
#include "flow/flow_test.h"
#include "match3/engine/match_manager.h"
#include "shop/rewards/reward_popup.h"
#include "ui/popup/popup_system.h"

namespace plum {
namespace {

using enum PopupType;
using testing::ElementsAre;
using testing::SizeIs;

class LevelStartTest : public FlowTest {
protected:
    void OpenAt(int level) {
        PopupSystem::Instance().CloseAllPopupsImmediately();
        Player().match3Data.level = level;
        Open(PopupGameStart);
    }

    static std::vector<int>& Stock() { return Player().match3Data.headStartBoosterCounts; }
};

TEST_F(LevelStartTest, AtHomeThePopupClosesForFreeAndPlayStartsWithTheLevelsOwnMoves) {
    SetLevel(kWinnable);
    StartWithoutScene();
    Player().match3Data.level = 1;
    Player().homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
    LoadSceneUtility::LoadScene(LoadSceneUtility::HomeDesignSceneName);
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    // Only now, so that the home screen opens no offers.
    driver.Until("Play");
    Player().match3Data.level = kLevel;

    driver.Press("Play");
    driver.Until("ButtonPlay");
    EXPECT_EQ(driver.TextOf("ButtonPlay"), "Play");
    TapOutside();
    EXPECT_EQ(Top(), None);
    EXPECT_FALSE(LoadSceneUtility::IsChanging());

    driver.Press("Play");
    driver.Press("ButtonPlay");
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 3);
    EXPECT_EQ(AudioManager::Instance().MusicSource().volume, 0);
}

TEST_F(LevelStartTest, ARewardThatOpensOnTheWayIntoALevelCanBeCollectedThere) {
    EnterLevel(kWinnable);
    Open(PopupGameStart);
    driver.Press("ButtonPlay");
    ShowRewards({{RewardType::CurrencyGem, 5}});
    WaitForPopup(PopupGameMessageStart);
    WaitForPopup(PopupReward);
}

TEST_F(LevelStartTest, ARewardThatOpensBeforeTheAdForMovesIsCollectedFirst) {
    SetLevel(kWinnable);
    StartWithoutScene();
    Open(PopupGameStart);
    ChangeServices(R"({"modes": {"admob": "slow", "max": "slow"}, "slowSeconds": 2})");
    driver.Press("ButtonPlayAd");
    ShowRewards({{RewardType::CurrencyGem, 5}});
    WatchRewardedAd();
    StepSeconds(2);
    driver.Press("PopupReward/Collect");
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 6);
}

TEST_F(LevelStartTest, AnAdBringsItsMovesHoweverLateItIsRewarded) {
    SetLevel(kWinnable);
    StartWithoutScene([](PlayerData&) { ScriptedKit::Install(); });
    Open(PopupGameStart);
    const auto pressAd = [this] { driver.Press("ButtonPlayAd"); };
    const auto first = WatchInVain(pressAd);
    const auto second = WatchInVain([&] {
        pressAd();
        first->reward("");
    });
    const auto third = WatchInVain(pressAd);
    const auto fourth = WatchInVain(pressAd);

    driver.Press("ButtonPlay");
    second->reward("");
    ASSERT_TRUE(StepUntil([] { return MatchManager::Instance(); }));
    third->reward("");
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 12);

    fourth->reward("");
    StepSeconds(2);
    EXPECT_EQ(MovesLeft(), 15);
}

TEST_F(LevelStartTest, BoostersAndTheAdButtonUnlockAtTheirLevels) {
    resources::Override("data/progression",
                        R"({"headStartBoosters": [5, 15, 17], "features": {"startMovesAd": 5}})");
    StartWithoutScene();

    for (const auto& [level, open] : {std::pair{4, 0}, {5, 1}, {14, 1}, {15, 2}, {16, 2}, {17, 3}}) {
        SCOPED_TRACE(level);
        OpenAt(level);
        EXPECT_EQ(driver.TextOf("Title"), fmt::format("Level {}", level));
        EXPECT_EQ(driver.IsVisible("ButtonPlayAd"), level >= 5);
        for (int index = 0; index < 3; ++index) {
            EXPECT_EQ(driver.IsVisible(fmt::format("Booster{}/Lock", index)), index >= open);
        }
    }

    OpenAt(14);
    driver.Press("Booster1");
    WaitForText("Unlocks at level 15");
    EXPECT_EQ(Player().gemCount, kGems);
}

TEST_F(LevelStartTest, TheCardNamesTheLevelAsTheBoardDoes) {
    StartWithoutScene();
    CustomLocalization::SetLanguage(LanguageType::CHINESE);
    OpenAt(30);
    EXPECT_EQ(driver.TextOf("Title"), "第 30 关");
}

TEST_F(LevelStartTest, AMissingBoosterIsBoughtOnceAndKept) {
    resources::Override("data/prices", R"({"gemPrices": {"headStartBooster": 20}})");
    StartWithoutScene([](PlayerData& player) { player.gemCount = 20; });
    Stock() = {0, 0, 0};
    Open(PopupGameStart);

    driver.Press("Booster1");
    EXPECT_TRUE(driver.IsVisible("Booster1/Tick"));
    driver.Press("Booster1");
    EXPECT_EQ(driver.TextOf("Booster1/Count"), "1");
    driver.Press("Booster1");

    driver.Press("Booster2");
    EXPECT_EQ(Top(), PopupGemStore);
    EXPECT_EQ(Player().gemCount, 0);
    EXPECT_THAT(Stock(), ElementsAre(0, 1, 0));

    Stock()[2] = 4;
    driver.Press("PopupGemStore/Close");
    driver.Until("Booster2");
    EXPECT_TRUE(driver.IsVisible("Booster1/Tick")) << "the choice outlasts the shop";
    EXPECT_EQ(driver.TextOf("Booster2/Count"), "4") << "and what was bought there shows";

    GiveRewards({{RewardType::HeadStartBoosterMoveInfi, 1800}});
    StepSeconds(2);
    driver.Press("PopupReward/Collect");
    driver.Until("Booster0");
    EXPECT_TRUE(driver.IsVisible("Booster0/Unlimited")) << "and so does a late payment";
}

TEST_F(LevelStartTest, ChosenAndUnlimitedBoostersReachTheLevelOnce) {
    SetLevel("moves 10\ngoal orange 99\ngoal red 500");
    StartWithoutScene();
    Stock() = {2, 2, 2};
    Player().match3Data.AddHeadStartBoosterInfinity(HeadStartBoosterType::Bomb, 3600);
    std::vector<HeadStartBoosterType> used;
    GlobalEventObserver::Instance().UseHeadStartBoosterEvent.Add(
        &PopupSystem::Instance(), [&](HeadStartBoosterType type) { used.push_back(type); });

    Open(PopupGameStart);
    EXPECT_TRUE(driver.IsVisible("99") && driver.IsVisible("500"));
    driver.Press("Booster1");
    driver.Press("Booster2");
    // The card still shows the bomb as unlimited, and not yet the rocket.
    driver.MoveClock(2 * kSecondsPerHour);
    driver.Press("Booster0");
    Player().match3Data.AddHeadStartBoosterInfinity(HeadStartBoosterType::Rocket, 3600);
    driver.Press("Booster2");
    Hammer("ButtonPlay");

    WaitForPopup(PopupGameMessageStart);
    StepSeconds(1.5f);
    EXPECT_TRUE(driver.IsVisible("PopupGameMessageStart/Banner"));
    TapOutside();
    EXPECT_EQ(Top(), PopupGameMessageStart);

    EXPECT_TRUE(StepUntil([] { return MovesLeft() == 13; }));
    EXPECT_THAT(used, ElementsAre(HeadStartBoosterType::Move, HeadStartBoosterType::Rocket,
                                  HeadStartBoosterType::Bomb));
    EXPECT_THAT(Stock(), ElementsAre(1, 2, 2));
    EXPECT_EQ(Lives(), 5);
}

TEST_F(LevelStartTest, OnlyAWatchedAdStartsWithThreeMoreMoves) {
    SetLevel(kWinnable);
    StartWithoutScene([](PlayerData& player) { player.tempData.extra3MovesRewardCount = 4; });
    Open(PopupGameStart);

    driver.Press("ButtonPlayAd");
    LeaveRewardedAdEarly();
    EXPECT_EQ(Top(), PopupGameStart);
    EXPECT_FALSE(LoadSceneUtility::IsChanging());

    StepSeconds(2);
    Hammer("ButtonPlayAd");
    WatchRewardedAd();
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 6);
    EXPECT_THAT(Sent("analytics", "5_ads_3_moves"), SizeIs(1));
}

TEST_F(LevelStartTest, NoLevelStartsWithoutALifeOrARequiredConnection) {
    ChangeServices(R"({"modes": {"connectivity": "offline"}})");
    StartWithoutScene();
    Player().AddStamina(-5);

    const std::tuple<int, const char*, PopupType> cases[] = {
        {70, "ButtonPlay", PopupRequiredInternet},
        {71, "ButtonPlay", PopupStaminaStore},
        {71, "ButtonPlayAd", PopupRequiredInternet},
    };
    for (const auto& [level, button, asked] : cases) {
        OpenAt(level);
        driver.Press(button);
        EXPECT_EQ(Top(), asked) << level << " " << button;
        EXPECT_FALSE(LoadSceneUtility::IsChanging());
    }
}

TEST_F(LevelStartTest, TheCardIsRaisedOnlyAboveAnAdThatShows) {
    constexpr float kRectangleTop = 833;
    TurnAdsOn();
    StartWithoutScene();
    StepSeconds(5);
    OpenAt(kLevel);
    StepSeconds(3);
    EXPECT_EQ(driver.Find("PopupGameStart/Card")->position.y, 0) << "the first request only loads the ad";

    OpenAt(kLevel);
    int controls = 0;
    for (const Driver::Widget& widget : driver.Tree()) {
        if (widget.object->name.starts_with("ButtonPlay") || widget.object->name == "Close") {
            ++controls;
            EXPECT_GT(widget.screenRect.min.y, kRectangleTop) << widget.object->name;
            EXPECT_LT(widget.screenRect.max.y, Viewport().max.y) << widget.object->name;
        }
    }
    EXPECT_EQ(controls, 3);

    ShowRewards({{RewardType::CurrencyGem, 5}});
    StepSeconds(0.5f);
    EXPECT_FALSE(driver.IsVisible("AdRectangle")) << "it would hide the reward";
    EXPECT_EQ(driver.Find("PopupGameStart/Card")->position.y, 0);
}

TEST_F(LevelStartTest, TheHomeScreensOffersStartTheLevelDirectly) {
    resources::Override("data/prices", R"({"adCoins": 200, "adGems": 2})");
    SetLevel(kWinnable);
    StartWithoutScene([](PlayerData& player) { player.AddStamina(-5); });

    Open(PopupRequirePlayMatch3);
    driver.Press("CoinAd");
    WatchRewardedAd();
    EXPECT_EQ(Player().cointCount, kCoins + 200);
    EXPECT_EQ(Top(), PopupStaminaStore);

    Player().AddStamina(5);
    driver.Press("PopupStaminaStore/Close");
    StepSeconds(2);
    driver.Press("GemAd");
    WatchRewardedAd();
    WaitForBoard();
    EXPECT_EQ(Player().gemCount, kGems + 2);

    Player().stamina.AddInfinity(60);
    Open(PopupFullStamina);
    EXPECT_FALSE(driver.IsVisible("PopupFullStamina/Count")) << "lives are unlimited";
    Player().stamina.infinityTime = 0;
    Open(PopupFullStamina);
    EXPECT_EQ(driver.TextOf("PopupFullStamina/Count"), "5");
    Hammer("PopupFullStamina/Play");
    EXPECT_TRUE(LoadSceneUtility::IsChanging());
    WaitForBoard();
    EXPECT_EQ(Lives(), 5);
}

} // namespace
} // namespace plum
