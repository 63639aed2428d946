#include "ads/advertisement_manager.h"
#include "engine/scene/prefab.h"
#include "shop/offers/bonus_ladder.h"
#include "shop/offers/offer_products.h"
#include "shop/offers/timed_packs.h"
#include "shop/shop_test.h"
#include "shop/store/selling.h"
#include "shop/store/store_manager.h"

namespace plum {

class OffersTest : public ShopTest {
protected:
    void RestartWithBanner() {
        NewGame();
        TurnAdsOn();
        SetUp();
        Ads().ShowBannerAd("test");
        // The first request only loads it.
        Ads().ShowMrecAdOverBanner("test");
        ASSERT_TRUE(StepUntil([] { return Ads().IsBannerAdShowing(); }));
    }

    SceneObject* AddHomeButton(const std::string& name) {
        SceneObject* button = Instantiate("home/" + name, PopupSystem::Instance().rootTransform);
        Step(2);
        return button;
    }
};

TEST_F(OffersTest, EachPackIsOfferedOnItsDatesInLocalOrUniversalTime) {
    using enum PackId;
    // Local times, five hours ahead of the universal ones.
    const std::tuple<PackId, const char*, bool> cases[] = {
        {Christmas, "2027-11-24 23:59:59", false}, {Christmas, "2027-11-25 00:00:00", true},
        {Christmas, "2027-12-31 00:00:00", true},  {Christmas, "2027-12-31 00:00:01", false},
        {NewYear, "2028-01-01 00:00:00", true},    {NewYear, "2028-02-04 00:00:01", false},
        {Valentine, "2028-02-04 12:00:00", false}, {Valentine, "2028-02-15 00:00:00", true},
        {Monthly, "2027-03-20 04:59:59", false},   {Monthly, "2027-03-20 05:00:00", true},
        {Monthly, "2027-04-01 04:59:59", true},    {Weekly, "2027-03-05 04:59:59", false},
        {Weekly, "2027-03-05 05:00:00", true},     {Weekly, "2027-03-08 04:59:59", true},
        {Weekly, "2027-03-08 05:00:00", false}};
    GameClock().SetUtcOffset(5 * kSecondsPerHour);
    for (const auto& [pack, time, offered] : cases) {
        SetLocalTime(time);
        EXPECT_EQ(TimedPack::Of(pack).Available(), offered) << EnumName(pack) << " at " << time;
    }

    Player().match3Data.level = 15;
    EXPECT_FALSE(TimedPack::Of(Starter).Available());
    Player().match3Data.level = 16;
    EXPECT_TRUE(TimedPack::Of(Starter).Available());
}

TEST_F(OffersTest, APurchaseBlocksItsPackForTheSeasonMonthOrWeek) {
    using enum PackId;
    const std::tuple<PackId, const char*, const char*, bool> cases[] = {
        {Christmas, "2027-11-26", "2027-12-30", false}, {Christmas, "2027-12-30", "2028-11-25", true},
        {Monthly, "2027-03-21", "2027-04-21", true},    {Monthly, "2027-03-21", "2028-03-21", false},
        {Weekly, "2027-03-05", "2027-03-07", false},    {Weekly, "2027-03-07", "2027-03-12", true},
        {Weekly, "2027-12-31", "2028-01-01", true},     {Starter, "2027-03-01", "2030-03-01", false}};
    for (const auto& [pack, bought, later, offered] : cases) {
        SetLocalTime(bought + std::string(" 12:00:00"));
        TimedPack::Of(pack).MarkPurchased(Player());
        SetLocalTime(later + std::string(" 12:00:00"));
        EXPECT_EQ(TimedPack::Of(pack).Available(), offered) << EnumName(pack) << " on " << later;
    }
}

TEST_F(OffersTest, APacksTimeLeftRunsToTheEndOfItsOffer) {
    SetLocalTime("2027-12-24 12:00:00");
    EXPECT_EQ(TimedPack::Of(PackId::Weekly).GetRemainingTimeInSeconds(), 2.5 * kSecondsPerDay);
    EXPECT_EQ(TimedPack::Of(PackId::Christmas).GetRemainingTimeInSeconds(), 6.5 * kSecondsPerDay);
    EXPECT_EQ(TimedPack::Of(PackId::Monthly).GetRemainingTimeInSeconds(), 7.5 * kSecondsPerDay);

    const TimedPack& starter = TimedPack::Of(PackId::Starter);
    EXPECT_EQ(starter.GetRemainingTimeInSeconds(), kSecondsPerDay);
    driver.MoveClock(kSecondsPerDay - 10);
    EXPECT_EQ(starter.GetRemainingTimeInSeconds(), 10);
    driver.MoveClock(10);
    EXPECT_EQ(starter.GetRemainingTimeInSeconds(), kSecondsPerDay);
}

TEST_F(OffersTest, APackBoughtFromItsButtonPaysRemovesAdsAndHidesButtonAndBanner) {
    RestartWithBanner();
    SetLocalTime("2027-12-01 10:00:00");
    const SceneObject* button = AddHomeButton("pack_christmas_button");
    driver.Press("pack_christmas_button");
    StepSeconds(0.5f);
    const TimedPack& pack = TimedPack::Of(PackId::Christmas);
    EXPECT_EQ(driver.TextOf("OldPrice"),
              IAPManager::GetFakePrice(PriceText("pellum_noel"), pack.discountPercent));
    Buy("Buy");

    EXPECT_EQ(Holdings(SavedPlayer()), Sum({pack.contents}));
    EXPECT_TRUE(SavedPlayer().noAds);
    EXPECT_FALSE(button->IsActive());
    Collect();
    EXPECT_FALSE(Ads().IsBannerAdShowing());
}

TEST_F(OffersTest, APackButtonCountsDownAndHidesAtTheEndEvenAfterAPause) {
    SetLocalTime("2027-03-06 22:30:00");
    const SceneObject* button = AddHomeButton("pack_weekly_button");
    EXPECT_EQ(driver.TextOf("CaptionText"), "1d:01h");
    driver.MoveClock(2 * kSecondsPerHour);
    Step();
    EXPECT_EQ(driver.TextOf("CaptionText"), "23:30:00");

    driver.Pause();
    driver.MoveClock(kSecondsPerDay);
    driver.Resume();
    Step(2);
    EXPECT_FALSE(button->IsActive());
}

TEST_F(OffersTest, ThreeAdsBuyAnHourWithoutAds) {
    RestartWithBanner();
    Open(PopupType::PopupRemoveAds);
    for (int ad = 0; ad < 3; ++ad) {
        EXPECT_FALSE(AdvertisementManager::IsFreeAdsTime());
        StepSeconds(2);
        driver.Press("WatchAd");
        if (ad == 2) {
            // Its reward may come late, when the card of a level is open.
            Ads().ShowMrecAdOverBanner("test");
        }
        WatchRewardedAd();
    }
    EXPECT_NEAR(AdvertisementManager::GetRemainingFreeAdsTime(), 3600, 10);
    EXPECT_EQ(SavedPlayer().removeAds1dCount, 0);
    EXPECT_FALSE(Ads().IsBannerAdShowing());
    EXPECT_FALSE(Ads().IsMrecAdShowing());
    EXPECT_FALSE(driver.IsVisible("WatchAd"));

    driver.MoveClock(3600);
    Step(2);
    EXPECT_TRUE(driver.CanPress("WatchAd"));
}

TEST_F(OffersTest, BuyingNoAdsClosesTheOfferAndHidesTheBanner) {
    RestartWithBanner();
    bool accepted = false;
    Open(PopupType::PopupRemoveAds)->AcceptEvent = [&](PopupValue) { accepted = true; };
    Buy("Buy");

    EXPECT_TRUE(SavedPlayer().noAds);
    EXPECT_TRUE(accepted);
    EXPECT_EQ(Top(), PopupType::None);
    EXPECT_FALSE(Ads().IsBannerAdShowing());
    EXPECT_EQ(Sent("analytics", "remove_ads_popup").size(), 1u);
}

TEST_F(OffersTest, NoAdsThatArePaidLateTakeTheRectangleFromTheCardOfALevel) {
    RestartWithBanner();
    Ads().ShowMrecAdOverBanner("test");
    ASSERT_TRUE(Ads().IsMrecAdShowing());
    EndOfferOfProduct(kNoAdsProduct);
    EXPECT_FALSE(Ads().IsMrecAdShowing());
}

TEST_F(OffersTest, TheBonusLadderShowsItsStepAndWrapsAfterTheSixth) {
    Player().adsIAPBonusCounter = 4;
    Instantiate("shop/bonus_ladder", PopupSystem::Instance().rootTransform);
    Step(2);
    EXPECT_TRUE(driver.IsVisible("Step4/Claimed"));
    EXPECT_TRUE(driver.IsVisible("Step5/Current"));
    EXPECT_TRUE(driver.IsVisible("Step6/Locked"));
    EXPECT_EQ(driver.TextOf("Timer"), "24:00:00");

    ADsIAPBonusUtility::IncreaseADsIAPBonusCounter();
    ADsIAPBonusUtility::IncreaseADsIAPBonusCounter();
    EXPECT_EQ(ADsIAPBonusUtility::GetCurrentBonusCounter(), 0);
}

} // namespace plum
