#include "core/events.h"
#include "engine/data/resources.h"
#include "engine/ui/scroll_view.h"
#include "shop/shop_test.h"
#include "shop/shops/bundle_pack.h"
#include "shop/shops/buy_item_popup.h"
#include "shop/shops/level_boosters.h"
#include "shop/shops/purchase_booster_popup.h"
#include "shop/store/product_table.h"

namespace plum {

using enum RewardType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSubsetOf;
using testing::SizeIs;

class ShopsTest : public ShopTest {
protected:
    struct Level : LevelBoosters {
        std::string NameOf(CashItem item) const override { return EnumName(item); }

        int GemPriceOf(CashItem) const override { return 40; }

        void AddToLevel(CashItem item, int count) override { received.push_back({RewardOf(item), count}); }

        Rewards received;
    };

    void SetUp() override {
        resources::Override("data/prices", R"({
            "gemPrices": {"livesRefill": 50, "miniShopCoins": 100}, "boostersForGems": 3, "boostersForAd": 1
        })");
        ShopTest::SetUp();
        Provide<LevelBoosters>(level);
    }

    void OpenBuyItem(CashItem item) {
        dynamic_cast<PopupBuyItem*>(OpenPopup(PopupType::PopupBuyItem))->UpdateUsingItemKind(item);
        StepSeconds(0.5f);
    }

    static const Rewards& GoodsOf(std::string_view product) { return GetProductDefinition(product)->goods; }

    std::shared_ptr<Level> level = std::make_shared<Level>();
};

TEST_F(ShopsTest, TheLargestBundleGivesAndShowsAllItHolds) {
    Open(PopupType::PopupGemStore);
    Buy("RoyalChest/Buy");

    const Rewards& goods = GoodsOf("bundle_2");
    EXPECT_EQ(Holdings(SavedPlayer()), Sum({goods}));
    EXPECT_EQ(ShownAmounts(), AmountTexts(goods));
    EXPECT_EQ(PurchaseReports().back(), "gem_store bundle_2 _success");
    EXPECT_EQ(Sent("analytics", "iap_tracking").back()["tracking_value"].AsText(),
              PriceNumberText(GetPriceInUSD("bundle_2")));
    EXPECT_THAT(level->received, testing::AllOf(SizeIs(3), IsSubsetOf(goods)))
        << "the payment may arrive in a level";
    Collect();
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(ShopsTest, BestValueMarksThePackThatGivesMostForItsPrice) {
    // In gems, at the best rates of the level's shops; lives and tickets make almost no difference.
    const std::map<RewardType, float> worth{{CurrencyGem, 1},
                                            {CurrencyCoin, 1 / 15.0f},
                                            {IngameBoosterHammer, 80},
                                            {IngameBoosterBomb, 80},
                                            {IngameBoosterLighting, 80}};
    const auto valueOf = [&](const BundlePack* pack) {
        float gems = 0;
        for (const Reward& item : pack->contents) {
            gems += worth.contains(item.type) ? worth.at(item.type) * item.amount : 0;
        }
        return pack->productId.empty() ? 0 : gems / GetPriceInUSD(pack->productId);
    };

    std::vector<float> bestValues;
    for (const PopupType shop : {PopupType::PopupGemStore, PopupType::PopupCoinStore}) {
        Open(shop);
        const auto packs = driver.Find(EnumName(shop))->GetComponentsInChildren<BundlePack>();
        const BundlePack* best = std::ranges::max(packs, {}, valueOf);
        for (const BundlePack* pack : packs) {
            EXPECT_EQ(pack->Owner()->Find("Sticker") != nullptr, pack == best) << pack->productId;
        }
        bestValues.push_back(valueOf(best));
    }
    EXPECT_NEAR(bestValues[0] / bestValues[1], 1, 0.25f) << "the two shops disagree";
}

TEST_F(ShopsTest, ALateAnswerStillPaysAndLeavesOtherPopupsOpen) {
    ChangeServices(R"({"modes": {"store": "slow"}})");
    Open(PopupType::PopupGemStore)->Owner()->GetComponentInChildren<ScrollView>()->SetVerticalPosition(0);
    Buy("PocketMoney/Buy");
    driver.Press("Close");
    Open(PopupType::PopupDailyBonus);
    StepSeconds(5);

    EXPECT_EQ(Holdings(), Sum({GoodsOf("bundle_coin_1")}));
    Collect();
    EXPECT_EQ(Top(), PopupType::PopupDailyBonus);
}

TEST_F(ShopsTest, WithoutAStoreOnlyTheAdRowWorksAndPaysTheRemoteAmount) {
    NewGame();
    ChangeServices(R"({"modes": {"store": "offline"}, "remoteValues": {"coinReward": 77}})");
    SetUp();
    Open(PopupType::PopupGemStore);
    EXPECT_FALSE(driver.CanPress("RoyalChest/Buy"));

    driver.Press("FreeCoins/Buy");
    WatchRewardedAd();
    EXPECT_EQ(Player().cointCount, 77);
}

TEST_F(ShopsTest, TheGemShopReportsNothingAndCountsUpByTheAmount) {
    CountUp countUp;
    GlobalEvents().RegisterEvent(GlobalEventId::GemAnimChange, nullptr, [&](const EventArg& argument) {
        countUp = std::any_cast<CountUp>(argument);
    });
    Player().gemCount = 5;
    Player().tempData.spentIAP = 4.99f;
    Open(PopupType::PopupCoinStore);
    Buy("Gems4/Buy");
    Collect();

    const int gems = GoodsOf("coinpack_4")[0].amount;
    EXPECT_EQ(countUp.total, 5 + gems);
    EXPECT_EQ(countUp.milliseconds, gems);
    EXPECT_TRUE(Player().tempData.push_spentIAP_event);
    EXPECT_THAT(Sent("analytics", "Feature_selected_in_app_purchase_5"), IsEmpty());
    EXPECT_THAT(PurchaseReports(), IsEmpty());
}

TEST_F(ShopsTest, ClosingAShopLeavesOtherAnimationsRunning) {
    for (const PopupType type : {PopupType::PopupGemStore, PopupType::PopupFreeGemAds}) {
        Open(type);
        int counted = 0;
        TweenInt(&PopupSystem::Instance(), 0, 500, 1, [&](int value) { counted = value; });
        driver.Press("Close");
        StepSeconds(1.1f);
        EXPECT_EQ(counted, 500) << EnumName(type);
    }
}

TEST_F(ShopsTest, BoostersBoughtInALevelReachThePlayerDataAndTheLevel) {
    int gemEvents = 0;
    GlobalEventObserver::Instance().ChangeGemEvent.Add(nullptr, [&](int) { ++gemEvents; });
    Player().gemCount = 40;

    OpenBuyItem(CashItem::Bomb);
    driver.Press("BuyWithGems");
    Collect();
    OpenBuyItem(CashItem::Lightning);
    Buy("Pack2/Buy");
    EXPECT_THAT(ShownAmounts(), ElementsAre("x15", "x600"));
    Collect();
    OpenBuyItem(CashItem::Hammer);
    driver.Press("WatchAd");
    WatchRewardedAd();
    Collect();

    EXPECT_EQ(level->received,
              (Rewards{{IngameBoosterBomb, 3}, {IngameBoosterLighting, 15}, {IngameBoosterHammer, 1}}));
    EXPECT_EQ(Holdings(SavedPlayer()), (Rewards{{CurrencyCoin, 600},
                                                {IngameBoosterHammer, 1},
                                                {IngameBoosterBomb, 3},
                                                {IngameBoosterLighting, 15}}));
    EXPECT_EQ(gemEvents, 0) << "these gems do not count for quests";

    OpenBuyItem(CashItem::Bomb);
    driver.Press("BuyWithGems");
    EXPECT_EQ(Top(), PopupType::PopupCoinStore);
}

TEST_F(ShopsTest, BoughtExtraMovesChangeNoBoosterCount) {
    OpenBuyItem(CashItem::ExtraMove);
    Buy("Pack1/Buy");
    EXPECT_THAT(Player().match3Data.ingameBooster, ElementsAre(0, 0, 0));
}

TEST_F(ShopsTest, TheMiniShopTakesExactlyItsPriceOnceForADoubleTap) {
    Player().gemCount = 200;
    Open(PopupType::PopupMiniShop);
    const Vec2 button = driver.MiddleOf(driver.Find("GemCoins/Buy"));
    driver.Tap(button);
    driver.Tap(button);
    EXPECT_EQ(Holdings(SavedPlayer()), (Rewards{{CurrencyCoin, 1500}, {CurrencyGem, 100}}));
    Collect();

    Open(PopupType::PopupMiniShop);
    Buy("Lightning/Buy");
    EXPECT_EQ(level->received, (Rewards{{IngameBoosterLighting, 5}}));
    EXPECT_EQ(PurchaseReports().back(), "minishop_booster minishop_booster _success");
}

TEST_F(ShopsTest, QuestsCountTheCoinsFromTheMiniShopButNotTheGemsPaid) {
    std::vector<int> changes;
    const Object listener;
    GlobalEventObserver::Instance().ChangeCoinEvent.Add(&listener,
                                                        [&](int coins) { changes.push_back(coins); });
    GlobalEventObserver::Instance().ChangeGemEvent.Add(&listener, [&](int gems) { changes.push_back(gems); });

    Player().gemCount = 100;
    Open(PopupType::PopupMiniShop);
    driver.Press("GemCoins/Buy");
    EXPECT_EQ(changes, std::vector{1500});
}

TEST_F(ShopsTest, LivesAreRefilledForFiftyGemsOrOneByOneForAds) {
    int accepted = 0;
    Player().stamina.Add(-3, false);
    Player().gemCount = 49;
    Open(PopupType::PopupStaminaStore);
    driver.Press("Refill");
    EXPECT_EQ(Top(), PopupType::PopupGemStore);

    Open(PopupType::PopupStaminaStore)->AcceptEvent = [&](PopupValue) { ++accepted; };
    driver.Press("WatchAd");
    WatchRewardedAd();
    EXPECT_EQ(Player().stamina.count, 3);

    Player().gemCount = 50;
    Open(PopupType::PopupStaminaStore)->AcceptEvent = [&](PopupValue) { ++accepted; };
    driver.Press("Refill");
    EXPECT_EQ(SavedPlayer().stamina.count, 5);
    EXPECT_EQ(SavedPlayer().gemCount, 0);
    EXPECT_EQ(accepted, 2);
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(ShopsTest, TheLivesShopFollowsTheRefillAndSellsNothingOnceFull) {
    Player().stamina.Add(-2, false);
    Open(PopupType::PopupStaminaStore);
    driver.MoveClock(Stamina::StaminaFillDuration);
    Step(2);
    EXPECT_EQ(driver.TextOf("Heart/Count"), "4");
    EXPECT_THAT(driver.TextOf("Timer"), testing::StartsWith("29:5"));

    driver.MoveClock(Stamina::StaminaFillDuration);
    Step(2);
    EXPECT_EQ(driver.TextOf("Timer"), "Full");
    EXPECT_FALSE(driver.CanPress("Refill"));
}

TEST_F(ShopsTest, TheMapEnginesBoosterShopLeadsToItsGemShop) {
    const int gems = GoodsOf("gem1")[0].amount;
    const auto offerBombs = [&] {
        dynamic_cast<PopupPurchaseBooster*>(Open(PopupType::PopupPurchaseBooster))
            ->SetData(BoosterType::Bomb, "Bomb", "Bang", gems, 3, Sprite("ui/booster_bomb"));
        driver.Press("Buy");
    };

    offerBombs();
    ASSERT_EQ(Top(), PopupType::PopupGetMoreGems);
    Buy("Gems1/Buy");
    StepSeconds(2);
    EXPECT_EQ(driver.TextOf("Counter"), std::to_string(gems));

    offerBombs();
    EXPECT_EQ(Holdings(SavedPlayer()), (Rewards{{IngameBoosterBomb, 3}}));
    EXPECT_EQ(Top(), PopupType::None);
}

} // namespace plum
