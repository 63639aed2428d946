#include "ads/ad_button.h"
#include "ads/adapters/ad_adapter.h"
#include "ads_test.h"
#include "core/scenes/scene_loader.h"
#include "core/text/localization.h"
#include "harness/rough_services.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

using FullScreenTest = AdsTest;

TEST_F(FullScreenTest, ARewardedAdPaysOnlyWhenWatchedToItsEnd) {
    StartAtLevel();
    Player().noAds = true;
    Player().tempData.rewardedVideoCount = 6;

    AskForRewarded();
    LeaveRewardedAdEarly();
    EXPECT_EQ(Heard(), "fail");

    AskForRewarded();
    StepSeconds(10);
    EXPECT_EQ(Heard(), "") << "the reward waits until the player is back";
    WatchRewardedAd();
    EXPECT_EQ(Heard(), "success");

    EXPECT_EQ(Player().tempData.rewardedVideoCount, 7);
    EXPECT_THAT(Sent("analytics", "feature_selected_7_ads"), SizeIs(1));
    EXPECT_EQ(Sent("analytics", "ads_log").at(0).Dump(),
              R"({"level":"10","ad_type":"REWARDED","ad_placement":"test"})");
    EXPECT_EQ(Sent("analytics", "ad_impression").at(0)["ad_format"].AsText(), "REWARDED_VIDEO");
    EXPECT_THAT(Sent("attribution", "aj_rewarded_displayed"), SizeIs(1));
}

TEST_F(FullScreenTest, AnInterstitialHoldsTheGameAndIsReloaded) {
    StartAtLevel();
    AskForInterstitial();
    Step(3);
    const double heldAt = GameClock().Time();
    StepSeconds(20);
    EXPECT_EQ(GameClock().Time(), heldAt);

    CloseInterstitial();
    EXPECT_EQ(Heard(), "close success");
    EXPECT_THAT(Sent("analytics", "ad_inter_show"), SizeIs(2));

    AskForInterstitial();
    CloseInterstitial();
    EXPECT_THAT(Sent("admob", "show"), SizeIs(2));
}

TEST_F(FullScreenTest, TheSecondNetworkServesWhenTheFirstHasNothing) {
    ChangeServices(R"({"modes": {"admob": "fails"}})");
    StartAtLevel();

    AskForInterstitial();
    CloseInterstitial();
    AskForRewarded();
    WatchRewardedAd();

    EXPECT_EQ(Heard(), "close success success");
    EXPECT_THAT(Sent("max", "show"), ElementsAre(Json("second-interstitial"), Json("second-rewarded")));
    EXPECT_THAT(Sent("analytics", "ad_inter_show"), SizeIs(1));
}

TEST_F(FullScreenTest, EverySdkFailureEndsTheRequestAndHidesTheOverlay) {
    for (const char* trouble : {R"({"options": {"admob": {"failsToDisplay": true}}})",
                                R"({"options": {"admob": {"notReady": true}, "max": {"notReady": true}}})",
                                R"({"modes": {"admob": "silent"}})"}) {
        SCOPED_TRACE(trouble);
        NewGame();
        ChangeServices(R"({"modes": {"admob": "works"}})");
        SetOnBothNetworks(R"("failsToDisplay": false, "notReady": false)");
        StartAtLevel();
        ChangeServices(trouble);

        AskForInterstitial();
        StepSeconds(3.1f);
        EXPECT_FALSE(driver.IsVisible("AdsLoadingCover"));
        StepSeconds(20);
        EXPECT_EQ(Heard(), "close fail");
    }
}

TEST_F(FullScreenTest, ARequestDuringAnotherFailsAndLeavesTheFirstAlone) {
    StartAtLevel();
    AskForRewarded();
    AskForRewarded();
    AskForInterstitial();
    Step(3);
    EXPECT_EQ(Heard(), "fail close fail");

    WatchRewardedAd();
    EXPECT_EQ(Heard(), "success");
    EXPECT_FALSE(driver.IsVisible("AdsLoadingCover"));
}

TEST_F(FullScreenTest, WithoutAnAdAndAFailActionThePlayerIsTold) {
    SetOnBothNetworks(R"("neverFills": true)");
    StartAtLevel();

    Ads().ShowRewardedAd("test", Hear("success"));
    StepSeconds(0.5f);
    EXPECT_TRUE(driver.IsVisible(Localize("load_ads_fail")));
    EXPECT_EQ(Heard(), "");
}

TEST_F(FullScreenTest, ARequestWakesNetworksThatHaveGivenUp) {
    ChangeServices(R"({"remoteValues": {"adRetryMax": 2, "adRetryDelay": 1}})");
    SetOnBothNetworks(R"("neverFills": true)");
    StartAtLevel();
    StepSeconds(5);

    SetOnBothNetworks(R"("neverFills": false)");
    AskForRewarded();
    EXPECT_EQ(Heard(), "fail");
    StepSeconds(1);
    AskForRewarded();
    WatchRewardedAd();
    EXPECT_EQ(Heard(), "success");
}

TEST_F(FullScreenTest, EachBlockingConditionRefusesAnInterstitial) {
    StartAtLevel(1);
    for (bool* gate : {&AdSettings().appShowAds, &AdSettings().fullAd, &Player().noAds}) {
        *gate = !*gate;
        AskForInterstitial();
        EXPECT_EQ(Heard(), "close fail");
        *gate = !*gate;
    }

    Player().removeAds1dExpiredTime = DateTimeUtility::GetUtcNow().AddHours(1).ToString();
    AskForInterstitial();
    EXPECT_EQ(Heard(), "close fail");
    EXPECT_NEAR(Ads().GetRemainingFreeAdsTime(), 3600, 1);

    GameClock().MoveWallClock(3600);
    AskForInterstitial();
    CloseInterstitial();
    EXPECT_EQ(Heard(), "close success");
    EXPECT_THAT(Sent("attribution", "aj_inters_show"), SizeIs(5));
}

TEST_F(FullScreenTest, ARewardedInterstitialFallsBackUntilItIsSwitchedOn) {
    StartAtLevel();
    const auto ask = [this] {
        Ads().ShowRewardedInterstitialAd("test", Hear("close"), Hear("success"), Hear("fail"));
    };

    ask();
    CloseInterstitial();
    AdSettings().rewardedInterAd = true;
    ask();
    LeaveRewardedAdEarly();
    ask();
    WatchRewardedAd();

    EXPECT_EQ(Heard(), "close success close fail close success");
    EXPECT_EQ(Sent("admob", "show").at(0).AsText(), "first-interstitial");
    EXPECT_EQ(Sent("admob", "show").at(1).AsText(), "first-rewarded-inter");
}

TEST_F(FullScreenTest, ResumingShowsAnAdAfterFifteenSecondsButNotOverAnotherAd) {
    const DateTime start = DateTimeUtility::GetNow();
    StartAtLevel();
    LoadSceneUtility::LoadSceneNew(LoadSceneUtility::HomeDesignSceneName);
    const auto returnAt = [&](double second) {
        driver.Pause();
        GameClock().SetLocalNow(start.AddSeconds(second).ticks);
        driver.Resume();
        Step(3);
    };

    returnAt(14.5);
    EXPECT_FALSE(IsAdShowing());

    returnAt(15);
    CloseInterstitial();
    EXPECT_THAT(Sent("analytics", "BackToGame"), SizeIs(1));

    AskForRewarded();
    returnAt(60);
    LeaveRewardedAdEarly();
    EXPECT_THAT(Sent("admob", "show"), SizeIs(2));

    returnAt(90);
    EXPECT_TRUE(IsAdShowing()) << "an ad that was left early must not block the next";
}

TEST_F(FullScreenTest, TheWinAdIsPacedByLevelsOrSeconds) {
    StartAtLevel(2);
    EXPECT_FALSE(Ads().ShouldShowInterAdOnWin());
    Player().match3Data.level = 3;
    EXPECT_TRUE(Ads().ShouldShowInterAdOnWin());

    AskForInterstitial();
    CloseInterstitial();
    AdSettings().winGameAdType = 1;
    GameClock().MoveWallClock(39);
    EXPECT_FALSE(Ads().ShouldShowInterAdOnWin());
    GameClock().MoveWallClock(1);
    EXPECT_TRUE(Ads().ShouldShowInterAdOnWin());

    AdSettings().winGameAdType = 2;
    AdSettings().winGameAdCount = 3;
    EXPECT_FALSE(Ads().ShouldShowInterAdOnWin());
}

using ShippedGameTest = WholeGameTest;

TEST_F(ShippedGameTest, NoAdIsForcedOnAPlayerBeforeLevelEightNorTwiceInFourMinutes) {
    TurnAdsOn();
    StartServices([](PlayerData& player) { player.match3Data.level = 7; });
    GameClock().MoveWallClock(300);
    EXPECT_FALSE(Ads().ShouldShowInterAdOnWin() || AdButtonUtility::ReadyToShowAd(false))
        << "The remote values in services.json should spare new players all ads up to level 7";

    Player().match3Data.level = 20;
    EXPECT_TRUE(Ads().ShouldShowInterAdOnWin());
    EXPECT_TRUE(AdButtonUtility::ReadyToShowAd(false));

    Ads().ShowInterstitialAd("test");
    CloseInterstitial();
    GameClock().MoveWallClock(230);
    EXPECT_FALSE(Ads().ShouldShowInterAdOnWin());
    EXPECT_FALSE(AdButtonUtility::ReadyToShowAd(false));
    GameClock().MoveWallClock(600);
    EXPECT_TRUE(Ads().ShouldShowInterAdOnWin());
}

TEST_F(ShippedGameTest, NoAdGreetsAPlayerWhoStartsTheGameOrReturnsToIt) {
    // `TurnAdsOn` would switch these ads on too.
    ChangeServices(R"({"remoteValues": {"appShowAds": true}})");
    StartAsReturningPlayer([](PlayerData& player) { player.match3Data.level = 30; });
    StepSeconds(20);
    driver.Pause();
    GameClock().MoveWallClock(300);
    driver.Resume();
    StepSeconds(1);
    EXPECT_THAT(Sent("admob", "show"), testing::IsEmpty());
}

/// `AdvertisementManager` on an SDK that misbehaves as the test commands.
class MisbehavingSdkTest : public AdsTest {
protected:
    void SetUp() override {
        SetOnBothNetworks(R"("neverFills": true)");
        TurnAdsOn();
        StartServices([this](PlayerData&) { kit = &ScriptedKit::Install(); });
    }

    std::shared_ptr<ScriptedAd> Fill(AdFormat format) {
        const auto ad = kit->Latest(format).Fill();
        Step(2);
        return ad;
    }

    std::shared_ptr<ScriptedAd> FillAndAskForRewarded() {
        const auto ad = Fill(AdFormat::REWARDED);
        AskForRewarded();
        return ad;
    }

    /// An interstitial that has just opened.
    std::shared_ptr<ScriptedAd> OpenInterstitial() {
        const auto ad = Fill(AdFormat::INTERSTITIAL);
        AskForInterstitial();
        ad->opened.Raise();
        Step();
        return ad;
    }

    ScriptedKit* kit = nullptr;
};

TEST_F(MisbehavingSdkTest, RepeatedEventsCountOnce) {
    const auto first = FillAndAskForRewarded();
    first->closed.Raise();
    first->reward("prize");
    first->reward("prize");
    first->closed.Raise();
    first->failedToShow.Raise("late");
    StepSeconds(2);
    EXPECT_EQ(Heard(), "success");

    FillAndAskForRewarded();
    first->reward("prize");
    first->opened.Raise();
    first->closed.Raise();
    StepSeconds(2);
    EXPECT_EQ(Heard(), "") << "an earlier ad spoke for this one";
    EXPECT_EQ(Player().tempData.rewardedVideoCount, 1);
}

TEST_F(MisbehavingSdkTest, ARewardMayComeASecondAfterTheCloseAndIsPaidEvenLater) {
    const auto punctual = FillAndAskForRewarded();
    punctual->closed.Raise();
    StepSeconds(0.9f);
    EXPECT_EQ(Heard(), "");
    punctual->reward("prize");
    StepSeconds(1);
    EXPECT_EQ(Heard(), "success");

    const auto late = FillAndAskForRewarded();
    late->closed.Raise();
    StepSeconds(5);
    late->reward("prize");
    Step();
    EXPECT_EQ(Heard(), "fail success");
}

TEST_F(MisbehavingSdkTest, AnErrorWhileShowingFailsAndDoesNotBlockTheFormat) {
    Fill(AdFormat::INTERSTITIAL)->throwsOnShow = true;
    AskForInterstitial();
    EXPECT_EQ(Heard(), "close fail");

    OpenInterstitial()->closed.Raise();
    Step();
    EXPECT_EQ(Heard(), "close success");
}

TEST_F(MisbehavingSdkTest, AnOpenAdHoldsTheGameHoweverLongItTakes) {
    const auto ad = OpenInterstitial();
    StepSeconds(600);
    EXPECT_TRUE(game->IsHeld());
    EXPECT_EQ(Heard(), "");

    ad->closed.Raise();
    Step();
    EXPECT_FALSE(game->IsHeld());
    EXPECT_EQ(Heard(), "close success");
}

TEST_F(MisbehavingSdkTest, AnAdThatLosesItsCloseEndsOnceThePlayerIsBack) {
    const std::function<void()> returns[] = {
        [this] {
            driver.Pause();
            StepSeconds(60);
            driver.Resume();
        },
        [this] {
            for (int tap = 0; tap < 5; ++tap) {
                driver.Tap(game->ScreenSize() / 2.0f);
                StepSeconds(1);
            }
        },
    };

    for (const auto& comeBack : returns) {
        const auto ad = OpenInterstitial();
        comeBack();
        EXPECT_TRUE(game->IsHeld());
        StepSeconds(BaseAdAdapter::kSilenceSeconds);
        EXPECT_FALSE(game->IsHeld());

        ad->closed.Raise();
        Step();
        EXPECT_EQ(Heard(), "close success");
    }
}

TEST_F(MisbehavingSdkTest, AnAdThatOpensBehindAPausedGameAndLosesItsCloseEndsToo) {
    const auto ad = Fill(AdFormat::INTERSTITIAL);
    AskForInterstitial();
    driver.Pause();
    ad->opened.Raise();
    driver.Resume();
    Step();
    EXPECT_TRUE(game->IsHeld());

    StepSeconds(BaseAdAdapter::kSilenceSeconds);
    EXPECT_FALSE(game->IsHeld());
    EXPECT_EQ(Heard(), "close success");
}

TEST_F(MisbehavingSdkTest, AnAdThatGreetsAReturningPlayerHoldsTheGameToo) {
    LoadSceneUtility::LoadSceneNew(LoadSceneUtility::HomeDesignSceneName);
    const auto ad = Fill(AdFormat::OPENAD);
    GameClock().MoveWallClock(60);

    driver.Pause();
    driver.Resume();
    ad->opened.Raise();
    StepSeconds(60);
    EXPECT_TRUE(game->IsHeld());
}

TEST_F(MisbehavingSdkTest, ARequestWhileAnAdIsOpeningDoesNotReplaceThatAd) {
    const auto ad = FillAndAskForRewarded();
    AskForRewarded();
    Fill(AdFormat::REWARDED);

    ad->opened.Raise();
    Step();
    EXPECT_TRUE(game->IsHeld());
}

TEST_F(MisbehavingSdkTest, AnAdThatOpensAfterItWasGivenUpDoesNotBlockTheNext) {
    const auto late = FillAndAskForRewarded();
    StepSeconds(BaseAdAdapter::kSilenceSeconds + 0.1f);
    EXPECT_EQ(Heard(), "fail");

    late->opened.Raise();
    late->closed.Raise();
    FillAndAskForRewarded()->reward("prize");
    Step();
    EXPECT_EQ(Heard(), "success");
}

TEST_F(MisbehavingSdkTest, AReturnRightAfterAnAdShowsNoOther) {
    LoadSceneUtility::LoadSceneNew(LoadSceneUtility::HomeDesignSceneName);
    Fill(AdFormat::OPENAD);
    GameClock().MoveWallClock(60);

    const auto ad = OpenInterstitial();
    driver.Pause();
    ad->closed.Raise();
    StepSeconds(1.5f);
    driver.Resume();
    EXPECT_TRUE(Ads().IsOpenAdAvailable());

    driver.Pause();
    StepSeconds(1);
    driver.Resume();
    EXPECT_FALSE(Ads().IsOpenAdAvailable());
}

TEST_F(MisbehavingSdkTest, AnAdThatExpiresBetweenTestAndShowOnlyFails) {
    struct ExpiringAd : ScriptedAd {
        bool CanShow() const override { return std::exchange(fresh, false); }

        mutable bool fresh = true;
    };

    kit->Latest(AdFormat::INTERSTITIAL).done(std::make_shared<ExpiringAd>(), "");
    Step(2);
    AskForInterstitial();
    EXPECT_EQ(Heard(), "close fail");
}

/// Hours of ads that behave as badly as real ones, for which see `ProvideRoughServices`.
TEST_F(FullScreenTest, NoRoughAdFreezesTheGameOrLosesOrDoublesAReward) {
    constexpr int kAds = 200;
    constexpr float kLongestAd = 90;

    const AdsSeen* seen = nullptr;
    TurnAdsOn();
    StartServices([&](PlayerData&) { seen = &ProvideRoughServices(7); });

    int paid = 0;
    for (int asked = 0; asked < kAds; ++asked) {
        ASSERT_TRUE(StepUntil([] { return Ads().IsRewardedVideoAvailable(); }, 300)) << asked;

        bool ended = false;
        const auto end = [&ended] { ended = true; };
        Ads().ShowRewardedAd(
            "test",
            [&] {
                ++paid;
                end();
            },
            end);
        ASSERT_TRUE(StepUntil([&] { return ended && !game->IsHeld() && !game->IsPaused(); }, kLongestAd))
            << asked;
        // Time for the latest of all reports.
        StepSeconds(20);
    }
    EXPECT_EQ(paid, seen->rewardsEarned);
    EXPECT_GT(paid, kAds / 2);
}

} // namespace
} // namespace plum
