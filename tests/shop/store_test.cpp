#include "core/platform/app_review.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/text/localization.h"
#include "engine/base/files.h"
#include "engine/data/resources.h"
#include "engine/ui/button.h"
#include "services/local/local_store.h"
#include "shop/shop_test.h"
#include "shop/store/selling.h"
#include "shop/store/store_manager.h"

namespace plum {

using testing::ElementsAre;
using testing::IsEmpty;

class StoreTest : public ShopTest {
protected:
    /// Starts anew. The only product is gem1, for 4.99 dollars.
    void StartWithOneProduct(std::string_view storeMode = "works") {
        NewGame();
        resources::Override(ProductTable::kResource, R"({"products": [{"id": "gem1", "priceInUSD": 4.99}]})");
        ChangeServices(fmt::format(R"({{"modes": {{"store": "{}"}}}})", storeMode));
        SetUp();
    }

    bool SellGems(const std::string& productId, int gems) {
        return Sell({.productId = productId,
                     .position = "test",
                     .grant = [gems] { Player().AddGem(gems); },
                     .onFailed = [this, productId] { failed.push_back(productId); }});
    }

    void OfferGemForAd() {
        OfferForAd({.placement = "test",
                    .grant = [] { Player().AddGem(1); },
                    .onFailed = [this] { failed.emplace_back("ad"); }});
    }

    bool PlayerWasTold(std::string_view key) { return driver.IsVisible(Localize(key)); }

    std::vector<std::string> failed;
};

TEST_F(StoreTest, PricesComeFromTheStoreOrElseFromTheTable) {
    EXPECT_EQ(GetProductDefinition("no_ads")->type, ProductKind::NonConsumable);

    StartWithOneProduct();
    EXPECT_EQ(IAPManager::Instance().GetPrice("gem1"), "$4.99");
    EXPECT_EQ(IAPManager::Instance().GetPrice("Gem1"), "$ ");
    EXPECT_EQ(GetPriceInUSD("Gem1"), 0.01f);

    StartWithOneProduct("offline");
    EXPECT_EQ(IAPManager::Instance().GetPrice("gem1"), "$ 4.99");
    EXPECT_EQ(PriceText("gem1"), "$4.99");
}

TEST_F(StoreTest, ThePriceBeforeADiscountIsWrittenAsTheStoreWritesPrices) {
    const std::tuple<const char*, float, const char*> cases[] = {
        {"$4.99", 50, "$9.98"},
        {"0.99 $", 80, "4.95 $"},
        {"12,99 €", 50, "25,98 €"},
        {"$600.00", 50, "$1200.00"},
        {"1,299 ¥", 50, "2,598 ¥"},
        {"¥120.", 50, "¥240."},
        {"Rs.500", 50, "Rs.1000"},
        {"45.000 ₫", 50, "90.000 ₫"},
        {"600.000 ₫", 50, "1.200.000 ₫"},
        {"1.234.000 ₫", 50, "2.468.000 ₫"},
        {"1\u00a0299,50 ₽", 50, "2\u00a0599,00 ₽"},
        {"free", 50, "free"},
    };
    for (const auto& [price, discount, before] : cases) {
        EXPECT_EQ(IAPManager::GetFakePrice(price, discount), before);
    }
}

TEST_F(StoreTest, APurchaseIsCreditedSavedAndCountedOnce) {
    StartWithOneProduct();
    EXPECT_TRUE(SellGems("gem1", 10));
    EXPECT_FALSE(SellGems("gem1", 10)) << "a double tap";
    AnswerStore(true);

    EXPECT_EQ(SavedPlayer().gemCount, 10);
    EXPECT_FLOAT_EQ(SavedPlayer().tempData.spentIAP, 4.99f);
    EXPECT_FALSE(driver.IsVisible("ConfirmPurchase"));
    EXPECT_THAT(PurchaseReports(), ElementsAre("test gem1 _start", "test gem1 _success"));
    EXPECT_EQ(Sent("analytics", "iap_tracking").back()["tracking_value"].AsText(), "4.99");
    EXPECT_THAT(Sent("analytics", "Feature_selected_in_app_purchase_5"), IsEmpty());

    for (int purchase = 0; purchase < 2; ++purchase) {
        SellGems("gem1", 10);
        AnswerStore(true);
    }
    EXPECT_EQ(Player().gemCount, 30);
    EXPECT_EQ(Sent("analytics", "Feature_selected_in_app_purchase_5").size(), 1u);
}

TEST_F(StoreTest, OverlappingPurchasesEachGetTheirOwnOutcome) {
    SellGems("gem1", 1);
    SellGems("gem2", 20);
    SellGems("gem3", 300);
    AnswerStore(true);
    AnswerStore(false);
    AnswerStore(true);

    EXPECT_EQ(Player().gemCount, 301);
    EXPECT_THAT(failed, ElementsAre("gem2"));
}

TEST_F(StoreTest, ARefusedPurchaseCostsNothingAndShowsAMessage) {
    SellGems("gem1", 10);
    AnswerStore(false);
    StepSeconds(0.5f);

    EXPECT_EQ(Player().gemCount, 0);
    EXPECT_EQ(Player().tempData.spentIAP, 0);
    EXPECT_TRUE(PlayerWasTold("purchase_fail"));
    EXPECT_EQ(PurchaseReports().back(), "test gem1 _fail");

    Service<AppStore>().purchaseFailed.Raise({"gem1", PurchaseFailureReason::UserCancelled, "again"});
    Step();
    const std::vector<Json> reports = Sent("analytics", "Purchase_Failed");
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0]["failure_reason"].AsText(), "UserCancelled");
    EXPECT_EQ(reports[0]["level"].AsText(), "20");
}

TEST_F(StoreTest, AStoreThatIsNotReadyFailsAtOnceAndConnectsLater) {
    NewGame();
    ChangeServices(R"({"modes": {"store": "offline"}})");
    StartServices();
    SellGems("gem1", 10);
    StepSeconds(0.5f);
    EXPECT_THAT(failed, ElementsAre("gem1"));
    EXPECT_TRUE(PlayerWasTold("purchase_fail"));
    EXPECT_THAT(Sent("analytics", "Purchase_Failed"), IsEmpty());

    ChangeServices(R"({"modes": {"store": "works"}})");
    StepSeconds(6);
    SellGems("gem1", 10);
    AnswerStore(true);
    EXPECT_EQ(Player().gemCount, 10);
}

TEST_F(StoreTest, AnEmptyPriceListIsAskedForAgainAndOrdersOnlyOnce) {
    struct LateList : LocalStore {
        void FetchProducts(std::vector<ProductListing> listings, Callback<> done) override {
            if (++listsAsked < 4) {
                done();
            } else {
                for (ProductListing& listing : listings) {
                    listing.priceInUSD = 7;
                }
                LocalStore::FetchProducts(std::move(listings), done);
            }
        }

        void FetchPurchases(Callback<bool> done) override {
            ++ordersAsked;
            LocalStore::FetchPurchases(done);
        }

        int listsAsked = 0;
        int ordersAsked = 0;
    };

    NewGame();
    files::Replace(options.dataFolder + "/store.json", R"({"pending": {"1": "gem1"}})");
    const auto store = std::make_shared<LateList>();
    replaceServices = [&] { Provide<AppStore>(store); };
    StartGame();
    StepSeconds(3);
    Open(PopupType::PopupCoinStore);
    EXPECT_EQ(driver.TextOf("Gems1/Buy"), PriceText("coinpack_1"));
    EXPECT_FALSE(driver.Find("Gems1/Buy")->GetComponent<Button>()->IsInteractable());
    StepSeconds(30);

    EXPECT_EQ(driver.TextOf("Gems1/Buy"), "$7.00");
    EXPECT_TRUE(driver.Find("Gems1/Buy")->GetComponent<Button>()->IsInteractable());
    EXPECT_EQ(store->listsAsked, 4);
    EXPECT_EQ(store->ordersAsked, 1);
    EXPECT_EQ(IAPManager::Instance().UnclaimedOrders().size(), 1u);
}

TEST_F(StoreTest, WithoutAnyStoreARequestStillGetsItsAnswer) {
    NewGame();
    SellGems("gem1", 10);
    EXPECT_THAT(failed, ElementsAre("gem1"));
}

TEST_F(StoreTest, AnOrderPaidBeforeAKillServesTheNextRequestFreeOfCharge) {
    Model::Instance().WriteRecord();
    ChangeServices(R"({"modes": {"store": "slow"}})");
    SellGems("gem1", 10);
    AnswerStore(true);
    ChangeServices(R"({"modes": {"store": "works"}})");

    // The order stays pending through a run in which nothing requests it.
    for (int run = 0; run < 2; ++run) {
        NewGame(Ending::Kill);
        StartServices();
        EXPECT_EQ(Player().gemCount, 0);
    }
    SellGems("gem1", 10);
    EXPECT_EQ(SavedPlayer().gemCount, 10);
    EXPECT_THAT(Sent("store", "charged"), IsEmpty());

    NewGame(Ending::Kill);
    StartServices();
    SellGems("gem1", 10);
    AnswerStore(false);
    EXPECT_EQ(Player().gemCount, 10);
}

TEST_F(StoreTest, NothingIsSoldBeforeASlowStoreHasReportedItsOpenOrders) {
    NewGame(Ending::Kill);
    files::Replace(options.dataFolder + "/store.json", R"({"pending": {"1": "gem1"}})");
    ChangeServices(R"({"modes": {"store": "slow"}, "options": {"store": {"answer": "confirm"}}})");
    StartServices();
    ASSERT_TRUE(StepUntil([] { return IAPManager::Instance().GetProduct("gem1"); }));
    SellGems("gem1", 10);
    EXPECT_THAT(failed, ElementsAre("gem1"));

    StepSeconds(6);
    SellGems("gem1", 10);
    StepSeconds(6);
    EXPECT_EQ(Player().gemCount, 10);
    EXPECT_THAT(Sent("store", "charged"), IsEmpty());
}

TEST_F(StoreTest, APurchaseWhoseGoodsCannotBeNotedFailsBeforeThePayment) {
    // A folder in the way fails the write as a full disk does.
    files::Replace(PlayerData::GetFilePath() + ".tmp/in_the_way", "");
    ExpectError("Could not write");
    SellGems("gem1", 10);
    StepSeconds(1);

    EXPECT_THAT(failed, ElementsAre("gem1"));
    EXPECT_TRUE(PlayerWasTold("purchase_fail"));
    EXPECT_FALSE(driver.IsVisible("ConfirmPurchase"));
    files::Remove(PlayerData::GetFilePath() + ".tmp");
}

TEST_F(StoreTest, AnOrderSavedButNotConfirmedBeforeAKillIsNotDeliveredAgain) {
    // Both files as they are in the instant after the goods were saved.
    const std::string paths[] = {PlayerData::GetFilePath(), options.dataFolder + "/store.json"};
    std::map<std::string, std::string> atTheKill;
    const auto grantAndSave = [&] {
        Player().AddGem(10);
        Model::Instance().WriteRecord();
        for (const std::string& path : paths) {
            atTheKill[path] = files::Read(path).value();
        }
    };
    Sell({.productId = "gem1", .grant = grantAndSave});
    AnswerStore(true);

    NewGame(Ending::Kill);
    for (const auto& [path, text] : atTheKill) {
        files::Replace(path, text);
    }
    StartServices();
    EXPECT_THAT(Sent("store", "confirmed"), ElementsAre(Json("gem1")));

    SellGems("gem1", 10);
    AnswerStore(false);
    EXPECT_EQ(Player().gemCount, 10);
}

TEST_F(StoreTest, AStoreThatLostItsOrderFileStillDeliversNewOrders) {
    for (int run = 1; run <= 2; ++run) {
        SellGems("gem1", 10);
        AnswerStore(true);
        EXPECT_EQ(Player().gemCount, 10 * run);

        files::Replace(options.dataFolder + "/store.json", "lost");
        NewGame(Ending::Kill, 60);
        StartServices();
    }
}

TEST_F(StoreTest, ThePaymentCardShowsAReadableNameForEveryProduct) {
    for (const ProductDefinition& row : Asset<ProductTable>().products) {
        EXPECT_TRUE(CustomLocalization::Get(row.nameKey)) << row.id;
    }

    SellGems("rescure_pack", 1);
    driver.Until("ConfirmPurchase");
    EXPECT_EQ(driver.TextOf("PurchaseCard/Product"), Localize("flow_rescue_pack"));
    EXPECT_EQ(driver.TextOf("PurchaseCard/Price"), PriceText("rescure_pack"));
}

TEST_F(StoreTest, RestoringAnswersOnlyWhereTheStoreOffersIt) {
    IAPManager::Instance().RestorePurchases();
    StepSeconds(0.5f);
    EXPECT_FALSE(PlayerWasTold("re_purchases_success"));

    ChangeServices(R"({"options": {"store": {"canRestore": true}}})");
    IAPManager::Instance().RestorePurchases();
    StepSeconds(0.5f);
    EXPECT_TRUE(PlayerWasTold("re_purchases_success"));

    ChangeServices(R"({"modes": {"store": "fails"}})");
    IAPManager::Instance().RestorePurchases();
    StepSeconds(0.5f);
    EXPECT_TRUE(PlayerWasTold("re_purchases_fail"));
}

TEST_F(StoreTest, NoAdGreetsAPlayerWhoReturnsFromAPaymentOrARating) {
    NewGame();
    TurnAdsOn();
    ChangeServices(R"({"remoteValues": {"appOpenAd": true}})");
    StartServices();
    LoadSceneUtility::LoadSceneNew(LoadSceneUtility::HomeDesignSceneName);
    GameClock().MoveWallClock(60);

    SellGems("gem1", 10);
    AnswerStore(true);
    EXPECT_EQ(Player().gemCount, 10);
    EXPECT_FALSE(IsAdShowing());

    SceneObject::Create("Rate")->AddComponent<IARManager>()->StartRequest();
    ASSERT_TRUE(StepUntil([] { return !Sent("review", "launch").empty(); }));
    Step(3);
    EXPECT_FALSE(IsAdShowing());

    driver.Pause();
    driver.Resume();
    Step(3);
    EXPECT_TRUE(IsAdShowing()) << "the player had left the game";
}

TEST_F(StoreTest, AnAdPaysOnceAndOnlyWhenWatchedToItsEnd) {
    OfferGemForAd();
    OfferGemForAd();
    WatchRewardedAd();
    StepSeconds(2);
    EXPECT_EQ(SavedPlayer().gemCount, 1);
    EXPECT_THAT(failed, IsEmpty());

    OfferGemForAd();
    LeaveRewardedAdEarly();
    EXPECT_EQ(Player().gemCount, 1);
    EXPECT_THAT(failed, ElementsAre("ad"));

    ChangeServices(R"({"options": {"admob": {"notReady": true}, "max": {"notReady": true}}})");
    OfferGemForAd();
    StepSeconds(0.5f);
    EXPECT_THAT(failed, ElementsAre("ad", "ad"));
    EXPECT_TRUE(PlayerWasTold("load_ads_fail"));
}

TEST_F(StoreTest, AnAdThatFailsToOpenShowsAMessage) {
    ChangeServices(R"({"options": {"admob": {"failsToDisplay": true}}})");
    OfferGemForAd();
    StepSeconds(0.5f);

    EXPECT_THAT(failed, ElementsAre("ad"));
    EXPECT_TRUE(PlayerWasTold("load_ads_fail"));
}

} // namespace plum
