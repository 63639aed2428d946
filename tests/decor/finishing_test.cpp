#include "core/scenes/scene_loader.h"
#include "decor/home/decor_progress.h"
#include "decor/home_test.h"
#include "engine/audio/audio_mixer.h"
#include "engine/audio/sound_mix.h"
#include "engine/effects/idle_motion.h"
#include "engine/ui/slider.h"
#include "shop/rewards/reward_popup.h"

namespace plum {

namespace {

class Finishing : public HomeTest {
protected:
    static int AfterFountain() { return kCoins - CostOf("fountain"); }

    void WaitForReward() {
        driver.Until("PopupRewardDecorComplete/Double", 30);
        StepSeconds(0.6f);
    }

    void TapCorner() { driver.Tap(Vec2(20, 1000)); }
};

TEST_F(Finishing, AFinishedRoomPlaysItsAnimationPaysAndLeadsToTheNextRoom) {
    StartHome(1, 14);
    Buy("fountain");
    const double start = GameClock().Time();
    ASSERT_TRUE(StepUntil([] { return TopPopupType() == PopupType::PopupRewardDecorComplete; }));
    EXPECT_NEAR(GameClock().Time() - start, 18.1, 0.2);
    EXPECT_EQ(Sent("analytics", "unlock_room_1").size(), 1u);

    WaitForReward();
    TapCorner();
    EXPECT_EQ(Player().cointCount, AfterFountain() + 500);
    EXPECT_NEAR(Player().stamina.GetInfinityRemainingTime(), 1800, 2);
    EXPECT_FALSE(FindObject("Twinkle")->IsActiveSelf()) << "the gift has been collected";

    for (int step = 0; step < 3; ++step) {
        driver.Press("Tutorial/Trigger");
    }
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    EXPECT_THAT(Offers(), testing::ElementsAre("floor"));
    EXPECT_EQ(SavedPlayer().homeDesignData.currentRoomId, 2);
    EXPECT_EQ(SavedItem(1, "fountain").id, "fountain");
    driver.Until("Hud/Play");
}

TEST_F(Finishing, ALateRewardIsCollectedBeforeTheRoomsReward) {
    StartHome(1, 14);
    Buy("fountain");
    StepSeconds(14);
    ShowRewards({{RewardType::CurrencyGem, 5}});
    StepSeconds(10);
    driver.Press("PopupReward/Collect");
    WaitForReward();
}

TEST_F(Finishing, TheAnimationIsNeverSilentForASecond) {
    constexpr float kAudible = 0.005f;

    StartHome(1, 14);
    SoundMix& mix = GameAudio().MixWithoutCard();
    Buy("fountain");
    int silentFrames = 0;
    int longestSilence = 0;
    ASSERT_TRUE(StepUntil([&] {
        const float peak = std::ranges::max(mix.RecordFrame(), {}, &StereoSample::left).left;
        silentFrames = peak < kAudible ? silentFrames + 1 : 0;
        longestSilence = std::max(longestSilence, silentFrames);
        return TopPopupType() == PopupType::PopupRewardDecorComplete;
    }));
    EXPECT_LT(longestSilence, kTicksPerSecond);
}

TEST_F(Finishing, QuittingDuringTheAnimationKeepsTheLooksAndTheRewardIsPaidOnce) {
    StartHome(1, 14, [](PlayerData& player) {
        player.homeDesignData.GetCurrentUnlockedRoomData()->boughtItemData[0].variantIndex = 1;
    });
    Buy("fountain");
    ASSERT_TRUE(StepUntil([] { return Item("platform").Data().variantIndex == -1; }));

    Restart();
    EXPECT_EQ(Item("platform").Data().variantIndex, 1);
    WaitForReward();
    TapCorner();
    driver.Until("Hud/Play");

    Restart(Ending::Kill);
    StepSeconds(2);
    EXPECT_EQ(TopPopupType(), PopupType::None);
    EXPECT_EQ(Player().cointCount, AfterFountain() + 500);
}

TEST_F(Finishing, OnlyAWatchedAdDoublesTheReward) {
    StartHome(1, 15);
    WaitForReward();
    driver.Tap("Double");
    LeaveRewardedAdEarly();
    StepSeconds(5);

    driver.Tap("Double");
    WatchRewardedAd();
    StepSeconds(1.1f);
    EXPECT_TRUE(driver.IsVisible("60m"));
    EXPECT_TRUE(driver.IsVisible("x1000"));
    EXPECT_FALSE(driver.IsVisible("Double"));
    EXPECT_TRUE(driver.IsVisible("Prompt"));

    TapCorner();
    StepSeconds(3);
    EXPECT_EQ(driver.TextOf("Coins"), std::to_string(kCoins + 1000));
    EXPECT_EQ(Player().cointCount, kCoins + 1000);
    EXPECT_NEAR(Player().stamina.GetInfinityRemainingTime(), 3600, 5);
}

TEST_F(Finishing, AnAdsLateRewardForACollectedGiftReachesTheCounters) {
    StartHome(1, 15, [](PlayerData&) { ScriptedKit::Install(); });
    WaitForReward();
    const auto ad = WatchInVain([this] { driver.Tap("Double"); });
    TapCorner();
    StepSeconds(3);
    EXPECT_EQ(driver.TextOf("Coins"), std::to_string(kCoins + 500));

    ad->reward("prize");
    Step(2);
    EXPECT_EQ(driver.TextOf("Coins"), std::to_string(kCoins + 1000));
    EXPECT_EQ(Player().cointCount, kCoins + 1000);
}

TEST_F(Finishing, ADoubledRewardIsPaidEvenIfTheGameIsKilledBeforeTheTap) {
    StartHome(1, 15);
    WaitForReward();
    driver.Tap("Double");
    WatchRewardedAd();

    Restart(Ending::Kill);
    StepSeconds(2);
    EXPECT_EQ(TopPopupType(), PopupType::None);
    EXPECT_EQ(Player().cointCount, kCoins + 1000);
}

TEST_F(Finishing, TheRoomsButtonInvitesToARoomThatWaitsForItsFirstItem) {
    const auto invites = [] { return FindObject("Hud/Rooms")->GetComponent<Breathe>()->IsEnabled(); };
    StartHome(2, 14);
    EXPECT_FALSE(invites());
    Buy("basket");
    WaitForReward();
    TapCorner();
    driver.Until("Hud/Play");
    EXPECT_TRUE(invites());

    driver.Press("Hud/Rooms");
    StepSeconds(0.5f);
    driver.Drag({900, 1100}, {300, 1100});
    driver.Press("RoomPages/Enter");
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    EXPECT_FALSE(invites());
}

TEST_F(Finishing, TheProgressBarFollowsPurchasesAndMarksAThird) {
    StartHome(1, 4);
    EXPECT_EQ(DecorProgressUtility::DecorAwardAvailable(), -1);
    Buy("plants");
    EXPECT_EQ(driver.TextOf("Progress/Caption"), "5/15");
    EXPECT_EQ(DecorProgressUtility::DecorAwardAvailable(), 30);

    driver.Press("Hud/Progress");
    EXPECT_TRUE(WasLogged("Award 30% decor item"));
    EXPECT_FALSE(FindObject("Twinkle")->IsActive());

    StepSeconds(1);
    driver.Tap("Progress/Gift");
    EXPECT_NEAR(FindObject("Hud/Progress")->GetComponent<Slider>()->Value(), 1 / 3.0f, 0.001f)
        << "a touch does not move the bar";
}

using RoomPages = HomeTest;

TEST_F(RoomPages, ALockedRoomCannotBeEnteredAndTheCurrentOneOnlyClosesThePages) {
    StartHome(2, 3);
    driver.Press("Hud/Rooms");
    StepSeconds(0.3f);
    EXPECT_EQ(driver.TextOf("RoomPage2"), "3/15");

    driver.Drag({900, 1100}, {300, 1100});
    StepSeconds(1);
    EXPECT_TRUE(driver.IsVisible("The Attic"));
    EXPECT_FALSE(driver.IsVisible("RoomPages/Enter"));

    driver.Tap(Vec2(40, 1090));
    driver.Press("RoomPages/Enter");
    EXPECT_FALSE(LoadSceneUtility::IsChanging());
    driver.Until("Hud/Play");
}

TEST_F(RoomPages, APauseDuringARoomChangeKeepsEachRoomsItemsApart) {
    StartHome(2, 2, [](PlayerData& player) {
        player.homeDesignData.GetUnlockedRoomData(1)->boughtItemData = {{"platform", 2, 0b111}};
    });
    Buy("counter");
    driver.Press("Hud/Rooms");
    StepSeconds(0.3f);
    driver.Tap(Vec2(40, 1090));
    StepSeconds(0.5f);
    driver.Tap("RoomPages/Enter");
    ASSERT_TRUE(LoadSceneUtility::IsChanging());
    driver.Pause();

    Restart(Ending::Kill);
    EXPECT_EQ(Item("platform").Data().variantIndex, 2);
    EXPECT_FALSE(Item("wall").IsUnlocked());
    EXPECT_EQ(SavedItem(2, "counter").id, "counter");
}

} // namespace

} // namespace plum
