#include "core/save/model.h"
#include "engine/scene/prefab.h"
#include "shop/gifts/gift_rules.h"
#include "shop/gifts/gift_table.h"
#include "shop/shop_test.h"
#include "shop/store/selling.h"
#include "shop/store/store_manager.h"

namespace plum {

using testing::IsEmpty;

class GiftsTest : public ShopTest {
protected:
    static const Rewards& GiftOfDay(int day) {
        return GiftTable::Instance().dailyBonus[day % GiftTable::kDays].contents;
    }

    static const Reward& LadderGift(int step) { return GiftTable::Instance().ladder[step].reward; }
};

TEST_F(GiftsTest, TheDailyBonusIsDueOnEachLaterLocalDate) {
    SetLocalTime("2027-12-31 23:59:00");
    EXPECT_TRUE(DailyBonusUtility::Available());
    DailyBonusUtility::SaveLastReceiveTimeAsPresent();

    const std::pair<const char*, bool> cases[] = {
        {"2027-12-31 23:59:59", false}, {"2027-12-20 12:00:00", false}, {"2028-01-01 00:00:00", true}};
    for (const auto& [time, due] : cases) {
        SetLocalTime(time);
        EXPECT_EQ(DailyBonusUtility::Available(), due) << time;
    }
}

TEST_F(GiftsTest, TheDailyGiftsCycleAndReportEachRetentionDayOnce) {
    for (int day = 0; day < 10; ++day) {
        driver.MoveClock(kSecondsPerDay);
        const Rewards before = Holdings();
        Open(PopupType::PopupDailyBonus);
        driver.Press(day % 2 == 0 ? "Today" : "Claim");
        Collect();
        EXPECT_EQ(Holdings(SavedPlayer()), Sum({before, GiftOfDay(day)}));
    }

    EXPECT_EQ(Sent("analytics", "Feature_selected_retention_day3").size(), 1u);
    EXPECT_EQ(Sent("analytics", "daily_bonus_d3").size(), 2u);
}

TEST_F(GiftsTest, AnAdDoublesTheDailyGiftAndThenThePopupWaitsForMidnight) {
    Player().currentDailyBonusDay = 5;
    Open(PopupType::PopupDailyBonus);
    driver.Press("Double");
    LeaveRewardedAdEarly();
    EXPECT_THAT(Holdings(), IsEmpty());

    StepSeconds(2);
    driver.Press("Double");
    WatchRewardedAd();
    EXPECT_EQ(Holdings(), Sum({GiftOfDay(5), GiftOfDay(5)}));
    const std::vector<SceneObject*>& items = PopupSystem::Instance().effectsTransform->Children();
    EXPECT_NE(items.at(0)->WorldPosition(), items.at(1)->WorldPosition());
    Collect();

    SetLocalTime("2027-03-01 23:59:50");
    Open(PopupType::PopupDailyBonus);
    driver.Tap("Today");
    EXPECT_EQ(Player().gemCount, 0);
    StepSeconds(10);
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(GiftsTest, AnAdsLateRewardStillDoublesADailyGiftThatWasCollected) {
    NewGame();
    StartServices([](PlayerData& player) {
        player.currentDailyBonusDay = 5;
        ScriptedKit::Install();
    });
    const auto ad = WatchInVain([this] {
        Open(PopupType::PopupDailyBonus);
        driver.Press("Double");
    });
    driver.Press("Today");
    Collect();
    EXPECT_EQ(Holdings(), Sum({GiftOfDay(5)}));

    ad->reward("prize");
    Step();
    EXPECT_EQ(Holdings(), Sum({GiftOfDay(5), GiftOfDay(5)}));
}

TEST_F(GiftsTest, TheDailyBonusClosesWhenTheClockWasSetBackAndNothingIsDue) {
    DailyBonusUtility::SaveLastReceiveTimeAsPresent();
    for (const char* button : {"Claim", "Double"}) {
        driver.MoveClock(kSecondsPerDay);
        Open(PopupType::PopupDailyBonus);
        driver.MoveClock(-kSecondsPerDay);
        driver.Press(button);
        StepSeconds(1);
        EXPECT_EQ(Top(), PopupType::None) << button;
        EXPECT_THAT(Holdings(), IsEmpty());
    }
}

TEST_F(GiftsTest, AWaitThatBeganWhileTheClockWasAheadIsOver) {
    driver.MoveClock(30 * kSecondsPerDay);
    FreeGemAdsUtility::EnsurePeriod();
    SpinUtility::StartFreeSpinAdsPause();
    EXPECT_GT(FreeGemAdsUtility::GetRemainingFreeGemAdsDuration(), 0);
    EXPECT_GT(SpinUtility::GetRemainingFreeSpinAdsDuration(), 0);

    driver.MoveClock(-30 * kSecondsPerDay);
    EXPECT_EQ(FreeGemAdsUtility::GetRemainingFreeGemAdsDuration(), 0);
    EXPECT_EQ(SpinUtility::GetRemainingFreeSpinAdsDuration(), 0);
}

TEST_F(GiftsTest, DamagedGiftCountersAreRepairedOnLoading) {
    Player().currentDailyBonusDay = 7;
    Player().freeGemAdCounter = -3;
    Model::Instance().WriteRecord();
    NewGame(Ending::Kill);
    StartServices();

    EXPECT_EQ(Player().currentDailyBonusDay, 0);
    EXPECT_EQ(Player().freeGemAdCounter, 0);
}

TEST_F(GiftsTest, TheLadderPaysItsNineStepsInOrderAndStartsOver) {
    Open(PopupType::PopupFreeGemAds);
    EXPECT_FALSE(driver.CanPress("Next/Card"));
    for (int step = 0; step < 9; ++step) {
        // Until the unlimited lives of an earlier step have run out.
        driver.MoveClock(2 * kSecondsPerHour);
        const Rewards before = Holdings();
        driver.Press("Current/Card");
        if (step == 2 || step == 8) {
            WatchRewardedAd();
        } else if (step == 5) {
            const FreeGemAdsDataPack& offer = GiftTable::Instance().ladder[step];
            EXPECT_EQ(driver.TextOf("Current/OldPrice"),
                      IAPManager::GetFakePrice(PriceText(offer.bundleId), offer.discountPercent));
            AnswerStore(true);
        }
        Collect();
        EXPECT_EQ(Holdings(SavedPlayer()), Sum({before, {LadderGift(step)}}));
    }

    EXPECT_EQ(driver.TextOf("Current/Amount"), RewardAmountText(LadderGift(0)));
    EXPECT_EQ(Sent("analytics", "7free_ads_gem").size(), 1u);
    EXPECT_EQ(Sent("analytics", "free_gem_ad_9").size(), 1u);
}

TEST_F(GiftsTest, AFailedLadderStepStaysCurrentAndThePopupCanBeClosed) {
    FreeGemAdsUtility::EnsurePeriod();
    Player().freeGemAdCounter = 2;
    Open(PopupType::PopupFreeGemAds);
    driver.Press("Current/Card");
    LeaveRewardedAdEarly();

    ChangeServices(R"({"modes": {"connectivity": "offline"}})");
    driver.Press("Current/Card");
    EXPECT_EQ(Top(), PopupType::PopupNoConnection);
    ChangeServices(R"({"modes": {"connectivity": "works"}})");

    driver.Press("PopupFreeGemAds/Close");
    EXPECT_EQ(Top(), PopupType::None);
    EXPECT_EQ(Player().freeGemAdCounter, 2);
    EXPECT_THAT(Holdings(), IsEmpty());
}

TEST_F(GiftsTest, AnOpenLadderStartsOverWhenItsDayEnds) {
    FreeGemAdsUtility::EnsurePeriod();
    Player().freeGemAdCounter = 6;
    Open(PopupType::PopupFreeGemAds);
    EXPECT_EQ(driver.TextOf("Current/Amount"), RewardAmountText(LadderGift(6)));

    driver.MoveClock(kSecondsPerDay);
    Step(2);
    EXPECT_EQ(driver.TextOf("Current/Amount"), RewardAmountText(LadderGift(0)));
    EXPECT_NEAR(FreeGemAdsUtility::GetRemainingFreeGemAdsDuration(), kSecondsPerDay, 2);
}

TEST_F(GiftsTest, AFlightWestMovesTheLaddersEndAndLeavesItsGiftsTaken) {
    FreeGemAdsUtility::EnsurePeriod();
    Player().freeGemAdCounter = 6;
    driver.MoveClock(kSecondsPerHour);
    GameClock().SetUtcOffset(-8 * kSecondsPerHour);

    Open(PopupType::PopupFreeGemAds);
    EXPECT_EQ(Player().freeGemAdCounter, 6);
    EXPECT_NEAR(FreeGemAdsUtility::GetRemainingFreeGemAdsDuration(), kSecondsPerDay, 2);
}

TEST_F(GiftsTest, WelcomeBackIsDueAfterThreeDaysAndPaysOnce) {
    EXPECT_FALSE(WelcomeBackUtility::Available());
    WelcomeBackUtility::Postpone(Player());
    driver.MoveClock(3 * kSecondsPerDay - 60);
    EXPECT_FALSE(WelcomeBackUtility::Available());
    driver.MoveClock(60);
    EXPECT_TRUE(WelcomeBackUtility::Available());

    Open(PopupType::PopupWelcomeBack);
    OpenPopup(PopupType::PopupCoinStore, CurrentPopupBehaviour::HideTemporary);
    EXPECT_THAT(ShownAmounts(), IsEmpty());
    driver.Press("Close");

    const Rewards& gift = GiftTable::Instance().welcomeBack;
    EXPECT_EQ(ShownAmounts(), AmountTexts(gift));
    Collect();
    EXPECT_EQ(Holdings(), Sum({gift}));
}

TEST_F(GiftsTest, TheLikeRewardIsPaidOnce) {
    const Json node = Json::Parse(R"({
        "size": 200, "Button": "PlayCollectCoin", "ContactusButton": {"collectParticles": "CollectParticles"},
        "children": [{"prefab": "ui/collect_particles"}]
    })")
                          .value();
    const SceneObject* button = InstantiateNode(node, PopupSystem::Instance().rootTransform);
    driver.Tap(button);
    driver.Tap(button);
    StepSeconds(1);

    EXPECT_EQ(Player().cointCount, 500);
    EXPECT_FALSE(button->IsActive());
}

} // namespace plum
