#include "events/season_pass/season_pass.h"

#include "events/event_test.h"
#include "shop/store/selling.h"
#include "shop/store/store_manager.h"

namespace plum {
namespace {

using namespace SeasonPassUtility;

constexpr PopupType kPopup = PopupType::PopupSeasonPass;
constexpr int kSeasonSeconds = timeReset * kSecondsPerDay;

class SeasonPassTest : public EventTest {
protected:
    void SetUp() override {
        Start();
        SetTimeResetPack();
    }

    static void Win(int levels) {
        for (int level = 0; level < levels; ++level) {
            Player().OnGameWin();
        }
    }

    static void WinAndSee(int levels) {
        Win(levels);
        ApplyClaimItemCount();
        MarkProgressShown(Player().seasonPassData);
    }

    void PressBuy() {
        driver.Press("Activate");
        driver.Press("Buy");
    }
};

TEST_F(SeasonPassTest, ThePackIndexNeverReachesTheLastTier) {
    for (const auto& [count, index] :
         {std::pair{0, -1}, {1, 0}, {3, 1}, {4, 2}, {155, 22}, {156, 23}, {169, 23}}) {
        EXPECT_EQ(GetPackIndex(count), index) << count;
    }
}

TEST_F(SeasonPassTest, WinsCountAboveTheUnlockLevelAndUpToTheLastTier) {
    Player().match3Data.level = 21;
    Win(1);
    EXPECT_TRUE(Unlocked());
    EXPECT_FALSE(Available());

    Player().match3Data.level = 22;
    WinAndSee(1);
    EXPECT_EQ(Sent("analytics", "unlock_pack_01").size(), 1u);
    EXPECT_TRUE(Available());
    EXPECT_FALSE(Claim(Player().seasonPassData, 1, TypePack::activate));
    EXPECT_FALSE(Claim(Player().seasonPassData, 2, TypePack::free));
    EXPECT_TRUE(Claim(Player().seasonPassData, 1, TypePack::free));
    EXPECT_FALSE(Claim(Player().seasonPassData, 1, TypePack::free));
    EXPECT_FALSE(Available());

    Win(200);
    EXPECT_EQ(Season().itemCount, 169);
    EXPECT_EQ(Sent("analytics", "unlock_pack_231").size(), 14u);
}

TEST_F(SeasonPassTest, ASeasonLastsAWeekAndThePassEndsWithIt) {
    Win(3);
    Activate();
    driver.MoveClock(kSeasonSeconds - 60);
    SetTimeResetPack();
    EXPECT_NEAR(GetRemainingTimeInSeconds(), 60, 1);
    EXPECT_TRUE(Season().seasonPassActive);

    driver.MoveClock(60);
    SetTimeResetPack();
    EXPECT_NEAR(GetRemainingTimeInSeconds(), kSeasonSeconds, 1);
    EXPECT_EQ(Season().itemCount, 0);
    EXPECT_FALSE(Season().seasonPassActive);
    EXPECT_TRUE(Season().isIntroduce);

    Activate();
    driver.MoveClock(-30 * kSecondsPerDay);
    SetTimeResetPack();
    EXPECT_NEAR(GetRemainingTimeInSeconds(), kSeasonSeconds, 1) << "it began while the clock was ahead";
    EXPECT_TRUE(Season().seasonPassActive);
}

TEST_F(SeasonPassTest, TheIntroductionMayBeClosedByATapOutside) {
    Season().isIntroduce = false;
    OpenPopup(kPopup);
    driver.Until("Continue");
    TapOutside();

    Close(kPopup);
    EXPECT_EQ(Top(), PopupType::None);
    EXPECT_TRUE(Season().isIntroduce);
}

TEST_F(SeasonPassTest, NewWinsFillTheBarTierByTier) {
    const struct {
        int seen;
        int added;
        const char* bar;
        int nextTier;
    } cases[] = {{0, 3, "1/2", 3}, {6, 1, "1/3", 5}, {10, 3, "1/4", 7}, {10, 2, "0/4", 7}};

    for (const auto& expected : cases) {
        SCOPED_TRACE(fmt::format("{} + {}", expected.seen, expected.added));
        GenerateSeasonPassData();
        WinAndSee(expected.seen);
        Win(expected.added);

        Open(kPopup);
        StepSeconds(1.2f);
        EXPECT_EQ(driver.TextOf("Bar"), expected.bar);
        EXPECT_EQ(driver.TextOf("NextTier/Number"), std::to_string(expected.nextTier));
        EXPECT_TRUE(IsReady(fmt::format("Tier{}/Free", expected.nextTier - 1)));
        EXPECT_FALSE(IsReady(fmt::format("Tier{}/Free", expected.nextTier)));
        EXPECT_EQ(Season().claimedItemCount, expected.seen + expected.added);
        EXPECT_FALSE(Season().sliderCanMove);
        Close(kPopup);
    }
}

TEST_F(SeasonPassTest, TheLastTierUnlocksItsFreeAndPaidPrizeAtOnce) {
    WinAndSee(168);
    Win(1);
    Open(kPopup);
    EXPECT_TRUE(IsReady("Tier25/Free"));

    PressBuy();
    driver.Press("ConfirmPurchase");
    const int spins = Player().spinCount;
    driver.Press("Tier25/Pass");
    EXPECT_EQ(SavedPlayer().spinCount, spins + 1);
}

TEST_F(SeasonPassTest, BuyingThePassUnlocksThePaidPrizesOfTheReachedTiers) {
    WinAndSee(1);
    Open(kPopup);
    EXPECT_EQ(driver.TextOf("Tier1/Pass/Hint"), "Locked");
    PressBuy();
    driver.Press("RefusePurchase");
    StepSeconds(1);
    EXPECT_FALSE(Season().seasonPassActive);
    const std::string price = PriceText("season_pass_bundle_1");
    EXPECT_EQ(driver.TextOf("Buy"), price);
    EXPECT_EQ(driver.TextOf("OldPrice"), IAPManager::GetFakePrice(price, 50));

    driver.Press("Buy");
    driver.Press("ConfirmPurchase");
    const int gems = Player().gemCount;
    driver.Press("Tier1/Pass");
    Collect();

    EXPECT_EQ(Top(), kPopup);
    EXPECT_EQ(SavedPlayer().gemCount, gems + 15);
    EXPECT_TRUE(SavedPlayer().seasonPassData.seasonPassActive);
    EXPECT_FALSE(IsReady("Tier1/Pass"));
    EXPECT_FALSE(IsReady("Tier2/Pass"));
    EXPECT_TRUE(IsReady("Tier1/Free"));
    EXPECT_FALSE(driver.IsVisible("Activate"));
}

TEST_F(SeasonPassTest, APaymentWhileTheOfferScalesInClosesIt) {
    ChangeServices(R"({"options": {"store": {"answer": "confirm"}}})");
    Open(kPopup);
    driver.Tap("Activate");
    driver.Tap("Buy");
    StepSeconds(0.5f);

    EXPECT_TRUE(Season().seasonPassActive);
    EXPECT_EQ(Top(), kPopup);
}

TEST_F(SeasonPassTest, APaymentAfterThePopupsHaveGoneStillCounts) {
    Open(kPopup);
    PressBuy();
    PopupSystem::Instance().CloseAllPopupsImmediately();
    driver.Press("ConfirmPurchase");
    StepSeconds(1);

    EXPECT_TRUE(SavedPlayer().seasonPassData.seasonPassActive);
}

TEST_F(SeasonPassTest, APaymentAfterTheSeasonsEndCountsForTheNext) {
    WinAndSee(4);
    Open(kPopup);
    PressBuy();
    driver.MoveClock(kSeasonSeconds);
    driver.Press("ConfirmPurchase");
    StepSeconds(1);
    WaitUntilClosable(kPopup);

    SetTimeResetPack();
    EXPECT_TRUE(Season().seasonPassActive);
    EXPECT_EQ(driver.TextOf("Bar"), "0/1");
    EXPECT_FALSE(IsReady("Tier1/Free"));
}

TEST_F(SeasonPassTest, TheCountdownFollowsTheClockAndAnEndedSeasonIsNotSold) {
    Open(kPopup);
    driver.Pause();
    driver.MoveClock(2 * kSecondsPerDay);
    driver.Resume();
    EXPECT_EQ(driver.TextOf("Timer"), "4d:23h");

    driver.MoveClock(kSeasonSeconds);
    PressBuy();
    StepSeconds(1);
    EXPECT_FALSE(driver.IsVisible("ConfirmPurchase"));
    EXPECT_TRUE(driver.IsVisible("This season is over"));
}

} // namespace
} // namespace plum
