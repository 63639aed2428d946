// Each offer is paid exactly once, despite a late answer, a kill or the end of its period.

#include "core/save/model.h"
#include "engine/base/files.h"
#include "engine/data/resources.h"
#include "shop/gifts/gift_rules.h"
#include "shop/offers/offer_products.h"
#include "shop/offers/piggy_bank.h"
#include "shop/offers/timed_packs.h"
#include "shop/shop_test.h"
#include "shop/store/selling.h"
#include "shop/store/store_manager.h"
#include "tools/staging/staging.h"

namespace plum {

class PaidOnceTest : public ShopTest {
protected:
    static constexpr auto kFriday = "2027-03-05 10:00:00";

    void SetUp() override {}

    void StartAtHome(int level, const Prepare& prepare = {}) {
        StartInScene("HomeDesignScene", [&](PlayerData& player) {
            MakeVeteran(player);
            player.match3Data.level = level;
            player.gemCount = 0;
            Furnish(player, 1, 2);
            Invoke(prepare, player);
        });
    }

    static void FillBank(int level, int gems) {
        Player().piggyBankData = {.level = level};
        PiggyBankUtility::OnStash(gems);
    }

    void SetStoreMode(const std::string& mode) {
        ChangeServices(R"({"modes": {"store": ")" + mode + R"("}})");
    }
};

TEST_F(PaidOnceTest, APackBoughtFromTheHomeOfferLosesItsHomeButtonAndIsNotSoldAgain) {
    StartAtHome(16);
    WaitForPopup(PopupType::PopupStarterPack);
    Buy("Buy");
    Collect();
    const int gems = Player().gemCount;
    ASSERT_GT(gems, 0);
    StepSeconds(2);
    EXPECT_FALSE(driver.IsVisible("StarterPack"));

    Open(PopupType::PopupStarterPack);
    driver.Press("Buy");
    StepSeconds(2);
    EXPECT_EQ(Player().gemCount, gems);
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(PaidOnceTest, ALatePaymentClosesThePopupThatWasOpenedAgain) {
    ShopTest::SetUp();
    SetLocalTime(kFriday);
    FillBank(3, 450);
    SetStoreMode("slow");

    for (const PopupType offer :
         {PopupType::PopupPiggyBank, PopupType::PopupWeeklyPack, PopupType::PopupRemoveAds}) {
        SCOPED_TRACE(EnumName(offer));
        const size_t confirmed = Sent("store", "confirmed").size();
        Open(offer);
        Buy("Buy");
        PopupSystem::Instance().CloseAllPopupsImmediately();
        OpenPopup(offer);
        ASSERT_EQ(Sent("store", "confirmed").size(), confirmed) << "the store is not slow enough";

        ASSERT_TRUE(StepUntil([&] { return Sent("store", "confirmed").size() > confirmed; }));
        EXPECT_FALSE(PopupSystem::Instance().FindPopup(offer));
    }
}

TEST_F(PaidOnceTest, OrdersPaidBeforeAKillAreDeliveredOnceAtTheNextHomeScreen) {
    SetLocalTime("2027-03-07 10:00:00");
    StartAtHome(22);
    StepSeconds(2);
    CloseGreetings();
    FillBank(3, 451);
    const int stash = Player().piggyBankData.gemCount;

    SetStoreMode("silent");
    for (const PopupType offer : {PopupType::PopupPiggyBank, PopupType::PopupWeeklyPack}) {
        Open(offer);
        Buy("Buy");
    }
    SetStoreMode("works");
    Restart(Ending::Kill, 25 * kSecondsPerHour);

    for (int order = 0; order < 2; ++order) {
        WaitForPopup(PopupType::PopupReward);
        Collect();
    }
    const Rewards& pack = TimedPack::Of(PackId::Weekly).contents;
    const int gems = stash + std::ranges::find(pack, RewardType::CurrencyGem, &Reward::type)->amount;
    EXPECT_EQ(SavedPlayer().gemCount, gems);
    EXPECT_EQ(SavedPlayer().piggyBankData.level, 4);
    EXPECT_EQ(Sent("store", "confirmed").size(), 2u);

    Restart(Ending::Kill);
    StepSeconds(3);
    EXPECT_EQ(Player().gemCount, gems);
}

TEST_F(PaidOnceTest, TwoOpenOrdersOfOnePackEachGiveTheBoosterThatWasChosen) {
    files::Replace(options.dataFolder + "/store.json",
                   R"({"pending": {"1": "minishop_booster", "2": "minishop_booster"}})");
    StartAtHome(22, [](PlayerData& player) {
        player.match3Data.ingameBooster = {0, 0, 0};
        player.purchaseNotes = {{"minishop_booster", {{RewardType::IngameBoosterLighting, 5}}},
                                {"minishop_booster", {{RewardType::IngameBoosterBomb, 5}}}};
    });
    for (int order = 0; order < 2; ++order) {
        WaitForPopup(PopupType::PopupReward);
        Collect();
    }
    EXPECT_THAT(SavedPlayer().match3Data.ingameBooster, testing::ElementsAre(0, 5, 5));
    EXPECT_THAT(SavedPlayer().purchaseNotes, testing::IsEmpty());
}

TEST_F(PaidOnceTest, ABoosterPackArrivesAlthoughItsPurchaseWasFirstReportedAsFailed) {
    const auto boosters = [](RewardType kind) { return Rewards{{kind, 5}}; };
    ChangeServices(R"({"options": {"store": {"answer": "refuse"}}})");
    StartAtHome(22, [&](PlayerData& player) {
        player.match3Data.ingameBooster = {0, 0, 0};
        player.purchaseNotes = {{"buy_item_1", boosters(RewardType::IngameBoosterHammer)}};
    });
    for (int refused = 0; refused < 25; ++refused) {
        Sell({.productId = "minishop_booster", .goods = boosters(RewardType::IngameBoosterBomb)});
        Step(3);
    }
    Sell({.productId = "minishop_booster", .goods = boosters(RewardType::IngameBoosterLighting)});
    Step(3);

    NewGame();
    files::Replace(options.dataFolder + "/store.json",
                   R"({"pending": {"1": "minishop_booster", "2": "buy_item_1"}})");
    StartInScene("HomeDesignScene");
    for (int order = 0; order < 2; ++order) {
        WaitForPopup(PopupType::PopupReward);
        Collect();
    }
    EXPECT_THAT(SavedPlayer().match3Data.ingameBooster, testing::ElementsAre(5, 0, 5));
    EXPECT_THAT(SavedPlayer().purchaseNotes, testing::IsEmpty());
}

TEST_F(PaidOnceTest, AnOrderDeliveredAtHomeSendsTheSpendingMilestone) {
    files::Replace(options.dataFolder + "/store.json", R"({"pending": {"1": "bundle_2"}})");
    StartAtHome(22);
    WaitForPopup(PopupType::PopupReward);
    EXPECT_EQ(Sent("analytics", "Feature_selected_in_app_purchase_5").size(), 1u);
}

TEST_F(PaidOnceTest, ASeasonPassPaidOnAnEarlierPhoneWaitsUntilThePlayerCanUseIt) {
    files::Replace(options.dataFolder + "/store.json", R"({"pending": {"1": "season_pass_bundle_1"}})");
    StartAtHome(20);
    StepSeconds(3);
    EXPECT_EQ(Sent("store", "confirmed").size(), 0u);

    Player().match3Data.level = 21;
    Restart(Ending::Quit, 10 * kSecondsPerDay);
    StepSeconds(3);
    EXPECT_EQ(Sent("store", "confirmed").size(), 1u);
    EXPECT_TRUE(SavedPlayer().seasonPassData.seasonPassActive);
}

TEST_F(PaidOnceTest, ARestoredStarterPackIsOnlyConfirmed) {
    ChangeServices(R"({"options": {"store": {"canRestore": true, "answer": "confirm"}}})");
    StartAtHome(16);
    WaitForPopup(PopupType::PopupStarterPack);
    StepSeconds(1);
    driver.Press("Buy");
    StepSeconds(1);
    Collect();
    const int gems = Player().gemCount;
    ASSERT_GT(gems, 0);

    IAPManager::Instance().RestorePurchases();
    StepSeconds(3);
    EXPECT_EQ(Sent("store", "confirmed").size(), 2u);
    EXPECT_EQ(Player().gemCount, gems);
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(PaidOnceTest, AnOrderThatASlowStoreReportsLateIsDeliveredWhileThePlayerIsAtHome) {
    files::Replace(options.dataFolder + "/store.json", R"({"pending": {"1": "coinpack_1"}})");
    SetStoreMode("slow");
    StartAtHome(22);
    StepSeconds(2);
    CloseGreetings();
    ASSERT_EQ(Player().gemCount, 0);

    ASSERT_TRUE(StepUntil([] { return Top() == PopupType::PopupReward; }, 30));
    EXPECT_EQ(SavedPlayer().gemCount, GoodsOfProduct("coinpack_1")->at(0).amount);
}

TEST_F(PaidOnceTest, APackPaidAfterItsOfferEndedDoesNotUseUpTheNextOffer) {
    ShopTest::SetUp();
    for (const PackId id : {PackId::Weekly, PackId::Monthly}) {
        SCOPED_TRACE(EnumName(id));
        const TimedPack& pack = TimedPack::Of(id);
        // A Sunday, and the last day of its month.
        SetLocalTime("2027-02-28 23:59:00");
        Open(pack.popup);
        driver.Press("Buy");
        driver.MoveClock(120);
        AnswerStore(true);
        Collect();
        EXPECT_TRUE(pack.IsPurchased(Player()));

        SetLocalTime(id == PackId::Weekly ? kFriday : "2027-03-20 10:00:00");
        EXPECT_TRUE(pack.Available());
    }
}

TEST_F(PaidOnceTest, RemoveAdsIsNotSoldAfterALatePackHasRemovedTheAds) {
    ShopTest::SetUp();
    Open(PopupType::PopupRemoveAds);
    EndOfferOfProduct(TimedPack::Of(PackId::Monthly).productId);
    driver.Press("Buy");
    StepSeconds(1);

    EXPECT_THAT(PurchaseReports(), testing::IsEmpty());
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(PaidOnceTest, AnOrderWithoutSavedGoodsGetsTheGoodsOfItsProduct) {
    files::Replace(
        options.dataFolder + "/store.json",
        R"({"pending": {"1": "coinpack_1", "2": "no_ads", "3": "season_pass_bundle_1", "4": "buy_item_1"}})");
    StartAtHome(22);
    WaitForPopup(PopupType::PopupReward);
    Collect();
    StepSeconds(3);

    EXPECT_EQ(Player().gemCount, GoodsOfProduct("coinpack_1")->at(0).amount);
    EXPECT_TRUE(Player().noAds);
    EXPECT_TRUE(Player().seasonPassData.seasonPassActive);
    EXPECT_EQ(Sent("store", "confirmed").size(), 3u)
        << "which booster was chosen is unknown, so that order waits";
}

TEST_F(PaidOnceTest, ABankPaidAfterItsPeriodIsSmashedAtTheLevelItWasSoldAt) {
    ShopTest::SetUp();
    for (const int level : {1, 4}) {
        FillBank(level, 10000);
        Player().piggyBankData.missingCount = 5;
        Open(PopupType::PopupPiggyBank);
        driver.Press("Buy");

        driver.MoveClock(kSecondsPerDay + 5);
        PiggyBankUtility::Initialize();
        ASSERT_EQ(Player().piggyBankData.missingCount, 6);
        AnswerStore(true);
        Collect();

        EXPECT_EQ(Player().piggyBankData.level, level + 1);
        EXPECT_EQ(Player().piggyBankData.missingCount, 0);
        EXPECT_FALSE(Player().piggyBankData.removed);
    }
}

TEST_F(PaidOnceTest, LivesBoughtWhileTheClockIsSetBackCountFromZero) {
    resources::Override("data/prices", R"({"gemPrices": {"livesRefill": 50}})");
    ShopTest::SetUp();
    Player().gemCount = 50;
    driver.MoveClock(kSecondsPerDay);
    LoseLife();
    driver.MoveClock(-kSecondsPerDay);

    Open(PopupType::PopupStaminaStore);
    ASSERT_LT(Player().stamina.count, 0);
    driver.Press("Refill");
    Player().stamina.GetRemainingTime();
    EXPECT_EQ(Player().stamina.count, 5);
    EXPECT_EQ(Player().gemCount, 0);
}

TEST_F(PaidOnceTest, QuittingJustBeforeTheWelcomeBackGiftKeepsIt) {
    StartAtHome(22);
    StepSeconds(2);
    Restart(Ending::Quit, 4 * kSecondsPerDay);
    const Rewards before = Holdings();
    ASSERT_TRUE(StepUntil([] { return Top() == PopupType::PopupWelcomeBack; }));
    ASSERT_EQ(Holdings(), before);

    Restart();
    WaitForPopup(PopupType::PopupWelcomeBack);
    StepSeconds(1);
    EXPECT_NE(Holdings(SavedPlayer()), before);
    Restart(Ending::Kill);
    EXPECT_FALSE(WelcomeBackUtility::Available());
}

TEST_F(PaidOnceTest, TheStandInStoreRefusesAPurchaseThatItCannotSave) {
    ShopTest::SetUp();
    // A folder in the way fails the write as a full disk does.
    files::Replace(options.dataFolder + "/store.json/file", "");
    ExpectError("Could not write");

    bool failed = false;
    Sell({.productId = "gem1", .goods = {{RewardType::CurrencyGem, 10}}, .onFailed = [&] { failed = true; }});
    AnswerStore(true);
    EXPECT_TRUE(failed);
    EXPECT_EQ(Player().gemCount, 0);
    EXPECT_THAT(Sent("store", "charged"), testing::IsEmpty());
}

} // namespace plum
