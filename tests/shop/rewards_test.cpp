#include "core/events.h"
#include "core/text/localization.h"
#include "engine/data/resources.h"
#include "shop/rewards/reward_destination.h"
#include "shop/rewards/reward_popup.h"
#include "shop/shop_test.h"
#include "ui/widgets/currency_bar.h"

namespace plum {

using enum RewardType;
using testing::ElementsAre;
using testing::IsEmpty;

class RewardsTest : public ShopTest {
protected:
    /// Each item notes its kind in `landed` when it completes.
    PopupReward* ShowItems(const std::vector<RewardType>& kinds) {
        auto* popup = dynamic_cast<PopupReward*>(OpenPopup(PopupType::PopupReward));
        for (const RewardType kind : kinds) {
            items.emplace_back(popup->Add(kind, 1));
            items.back()->CompleteAction = [this, kind] { landed.push_back(kind); };
        }
        popup->Align(1.5f, 3.5f);
        popup->PostAnimateHideEvent = [this] { ++timesHidden; };
        return popup;
    }

    std::vector<Ref<RewardItemController>> items;
    std::vector<RewardType> landed;
    int timesHidden = 0;
};

TEST_F(RewardsTest, TimedAmountsReadInWholeMinutesOrHours) {
    const std::pair<Reward, const char*> cases[] = {{{CurrencyStaminaInf, 59}, "0m"},
                                                    {{CurrencyStaminaInf, 3599}, "59m"},
                                                    {{HeadStartBoosterMoveInfi, 5400}, "1h"},
                                                    {{HeadStartBoosterBombInfi, 7200}, "2h"},
                                                    {{CurrencyStamina, 5}, "x5"},
                                                    {{seasonPassTicket, 3600}, "x3600"}};
    for (const auto& [reward, text] : cases) {
        EXPECT_EQ(RewardAmountText(reward), text);
    }

    CustomLocalization::SetLanguage(LanguageType::GERMAN);
    EXPECT_EQ(RewardAmountText({CurrencyStaminaInf, 1800}), "30 Min.");
}

TEST_F(RewardsTest, ARewardThatComesWhileAnotherWaitsIsShownFirst) {
    ShowRewards({{CurrencyGem, 20}});
    StepSeconds(1);
    ShowRewards({{CurrencyCoin, 300}});
    StepSeconds(1);
    EXPECT_THAT(ShownAmounts(), ElementsAre("x300"));

    Collect();
    StepSeconds(5);
    EXPECT_THAT(ShownAmounts(), ElementsAre("x20"));
    Collect();
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(RewardsTest, EachKindGoesToItsOwnCounter) {
    PlayerMatch3Data& boosters = Player().match3Data;
    boosters.headStartBoosterCounts = {0, 0, 0};
    Player().stamina.count = 1;
    for (int kind = 0; kind <= static_cast<int>(collectorItem); ++kind) {
        const auto type = static_cast<RewardType>(kind);
        Trade({.goods = {{type, (kind + 1) * (IsTimedReward(type) ? 60 : 1)}}});
    }

    EXPECT_EQ(Holdings(), (Rewards{{CurrencyCoin, 1},
                                   {CurrencyGem, 2},
                                   {CurrencyStaminaInf, 240},
                                   {IngameBoosterHammer, 5},
                                   {IngameBoosterBomb, 6},
                                   {IngameBoosterLighting, 7},
                                   {freeSpinTicket, 9}}));
    EXPECT_EQ(Player().stamina.count, 4);
    EXPECT_THAT(boosters.headStartBoosterCounts, ElementsAre(10, 11, 12));
    EXPECT_NEAR(boosters.GetInfinityRemainingTime(HeadStartBoosterType::Rocket), 14 * 60, 1);
}

TEST_F(RewardsTest, ItemsFormTwoRowsAndCurrenciesFlyFirstThenTheRestInReverse) {
    ShowItems({IngameBoosterHammer, CurrencyStamina, IngameBoosterBomb, freeSpinTicket});
    EXPECT_EQ(Vec2(items[0]->Owner()->WorldPosition()), Vec2(-1.5f, -1.75f));
    EXPECT_EQ(Vec2(items[1]->Owner()->WorldPosition()), Vec2(0, 1.75f));
    EXPECT_EQ(Vec2(items[3]->Owner()->WorldPosition()), Vec2(1.5f, -1.75f));

    driver.Tap("Collect");
    EXPECT_EQ(Top(), PopupType::PopupReward) << "it is still fading in";

    Collect();
    EXPECT_THAT(landed, ElementsAre(CurrencyStamina, freeSpinTicket, IngameBoosterBomb, IngameBoosterHammer));
    EXPECT_EQ(timesHidden, 1);
    StepSeconds(5);
    EXPECT_THAT(PopupSystem::Instance().effectsTransform->Children(), IsEmpty());
}

TEST_F(RewardsTest, AnItemThatShrinksWhileThePlayerLeavesTheLevelDoesNotStayInTheAir) {
    ShowItems({IngameBoosterHammer});
    StepSeconds(1);
    PopupSystem::Instance().TopPopup()->Dismiss();
    Step();
    KillAllTweens();
    StepSeconds(2);
    EXPECT_EQ(items[0], nullptr);
    EXPECT_THAT(landed, ElementsAre(IngameBoosterHammer));
}

TEST_F(RewardsTest, EveryItemCompletesOnceHoweverTheScreenEnds) {
    const std::function<void(PopupReward*)> endings[] = {
        [](PopupReward* popup) { popup->CloseInternal(); },
        [](PopupReward*) { PopupSystem::Instance().CloseAllPopupsImmediately(); },
        [](PopupReward* popup) {
            popup->playCollectAnimation = false;
            popup->PlayCollectItems();
            popup->PlayCollectItems();
        }};

    for (const auto& end : endings) {
        landed.clear();
        timesHidden = 0;
        PopupReward* popup = ShowItems({CurrencyCoin, IngameBoosterBomb});
        StepSeconds(0.6f);
        end(popup);
        StepSeconds(0.5f);

        EXPECT_THAT(landed, ElementsAre(CurrencyCoin, IngameBoosterBomb));
        EXPECT_EQ(timesHidden, 1);
        EXPECT_THAT(PopupSystem::Instance().effectsTransform->Children(), IsEmpty());
    }
}

TEST_F(RewardsTest, AScreenThatIsClosedWhileItOpensIsNotReachedAgain) {
    ShowItems({CurrencyCoin});
    const Ref<Image> sheet = FindObject("PopupReward/Dark")->GetComponent<Image>();
    StepSeconds(0.4f);
    PopupSystem::Instance().CloseAllPopupsImmediately();
    Step(2);
    ASSERT_TRUE(sheet) << "it should still fade away";
    EXPECT_FALSE(IsTweening(sheet)) << "its end would write into the destroyed screen";
}

TEST_F(RewardsTest, CoinsFlyToWhereTheirCounterWasShownAndAreCountedUp) {
    auto* bar = Instantiate<CurrencyUIView>("ui/currency_bar", PopupSystem::Instance().rootTransform);
    bar->UpdateCoin(0);
    bar->Owner()->position.y = -500;
    Step(3);
    const Vec2 shownPlace = bar->coins.icon->WorldPosition();

    bar->Owner()->position.y = 500;
    GiveRewards({{CurrencyCoin, 700}});
    StepSeconds(0.6f);
    EXPECT_LT(glm::distance(Vec2(RewardDestination::Of(CurrencyCoin)), shownPlace), 0.01f);

    bar->Owner()->position.y = -500;
    driver.Press("Collect");
    EXPECT_EQ(driver.TextOf("Coins/Amount"), "0");
    StepSeconds(1.2f);
    EXPECT_THAT(std::stoi(driver.TextOf("Coins/Amount")), testing::AllOf(testing::Gt(0), testing::Lt(700)));
    StepSeconds(1);
    EXPECT_EQ(driver.TextOf("Coins/Amount"), "700");
}

TEST_F(RewardsTest, AKindWithoutAnItemIsLoggedAndStillShown) {
    resources::Override(RewardItemTable::kResource, R"({"data": {}})");
    ExpectError("has no item for CurrencyGem");
    GiveRewards({{CurrencyGem, 4}});

    EXPECT_EQ(Player().gemCount, 4);
    EXPECT_THAT(ShownAmounts(), ElementsAre("x4"));
}

} // namespace plum
