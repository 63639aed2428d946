#include "engine/scene/prefab.h"
#include "shop/offers/piggy_bank.h"
#include "shop/shop_test.h"

namespace plum {

using namespace PiggyBankUtility;

class PiggyBankRulesTest : public ShopTest {
protected:
    static PiggyBankData& Bank() { return Player().piggyBankData; }

    /// Opens a period.
    static void Fill(int level, int gems) {
        Bank() = {.level = level};
        OnStash(gems);
    }

    SceneObject* AddHomeButton() {
        SceneObject* button = Instantiate("home/piggy_bank_button", PopupSystem::Instance().rootTransform);
        Step(2);
        return button;
    }
};

TEST_F(PiggyBankRulesTest, ThePeriodOpensAtTheThresholdAndTheStashIsCapped) {
    OnStash(55);
    EXPECT_FALSE(CanSmash());
    EXPECT_FALSE(Bank().enterPeriod);

    OnStash(10);
    EXPECT_TRUE(CanSmash());
    EXPECT_NEAR(Get_RemainingTime_To_PeriodExpired(), 86400, 1);
    EXPECT_NEAR(Get_RemainingTime_To_PeriodAvailable(), 129600, 1);

    driver.MoveClock(1000);
    OnStash(50);
    EXPECT_EQ(Bank().gemCount, 80);
    EXPECT_NEAR(Get_RemainingTime_To_PeriodExpired(), 85400, 1);

    EXPECT_TRUE(Available());
    Player().match3Data.level = 11;
    EXPECT_FALSE(Available());
}

TEST_F(PiggyBankRulesTest, ASmashRaisesTheBankLevelAndHidesTheBankForAWhile) {
    const std::tuple<int, int, float> cases[] = {
        {1, 2, 0}, {2, 3, 86400}, {3, 4, 172800}, {4, 5, 259200}, {5, 5, 86400}};
    for (const auto& [level, nextLevel, rest] : cases) {
        SCOPED_TRACE(level);
        Bank() = {.level = level, .gemCount = 70, .missingCount = 2};
        OnSmashSucessful();

        EXPECT_EQ(Bank().level, nextLevel);
        EXPECT_EQ(Bank().gemCount + Bank().missingCount, 0);
        EXPECT_EQ(Bank().smashLvl5Flag, level == 5);
        EXPECT_NEAR(Get_RemainingTime_To_NextLevelCountDown(), rest, 1);
        EXPECT_EQ(Available(), rest == 0);
    }

    driver.MoveClock(-30 * kSecondsPerDay);
    EXPECT_TRUE(Available()) << "the rest began while the clock was ahead";
}

TEST_F(PiggyBankRulesTest, AMissDemotesOrRemovesTheBank) {
    const std::pair<PiggyBankData, PiggyBankData> cases[] = {
        {{.level = 1, .gemCount = 70, .missingCount = 4}, {.level = 1, .gemCount = 70, .missingCount = 5}},
        {{.level = 1, .missingCount = 5}, {.removed = true, .level = 1, .missingCount = 6}},
        {{.level = 2, .gemCount = 220}, {.level = 2, .gemCount = 220, .missingCount = 1}},
        {{.level = 3, .gemCount = 450}, {.level = 2, .missingCount = 1}},
        {{.level = 4, .gemCount = 600}, {.level = 2, .missingCount = 1}},
        {{.level = 5, .gemCount = 900, .missingCount = 2}, {.level = 4, .gemCount = 650, .missingCount = 3}},
        {{.smashLvl5Flag = true, .level = 5, .missingCount = 2}, {.level = 2, .missingCount = 3}}};
    for (const auto& [before, after] : cases) {
        Bank() = before;
        OnSmashMissed();
        EXPECT_EQ(ToJson(Bank()).Dump(), ToJson(after).Dump());
    }
}

TEST_F(PiggyBankRulesTest, AMissIsCountedOnceAndTheNextPeriodFollowsTheCooldown) {
    Fill(1, 70);
    driver.MoveClock(86401);
    Initialize();
    Initialize();
    EXPECT_EQ(Bank().missingCount, 1);
    EXPECT_FALSE(Available());

    driver.MoveClock(43200);
    Initialize();
    EXPECT_EQ(Bank().missingCount, 1);
    EXPECT_NEAR(Get_RemainingTime_To_PeriodExpired(), 86400, 1);
}

TEST_F(PiggyBankRulesTest, TheShownGemsArePaidEvenIfThePeriodEndsWhileThePopupIsOpen) {
    Fill(3, 450);
    const SceneObject* button = AddHomeButton();
    driver.Press("piggy_bank_button");
    StepSeconds(0.5f);

    driver.MoveClock(86400);
    Step(2);
    EXPECT_FALSE(button->IsActive());
    EXPECT_EQ(Bank().gemCount, 0);
    EXPECT_EQ(Bank().missingCount, 1);

    Buy("Buy");
    EXPECT_EQ(SavedPlayer().gemCount, 450);
    EXPECT_EQ(PurchaseReports().back(), "popup_piggy_bank piggy_bank_3 _success");
}

TEST_F(PiggyBankRulesTest, TheButtonCountsNoMissForABankBoughtElsewhere) {
    Fill(1, 70);
    AddHomeButton();
    Open(PopupType::PopupPiggyBank);
    Buy("Buy");
    driver.MoveClock(86400);
    Step(2);

    EXPECT_EQ(Bank().level, 2);
    EXPECT_EQ(Bank().missingCount, 0);
}

TEST_F(PiggyBankRulesTest, ABankWithTooFewGemsShowsItsThresholdAndIsNotForSale) {
    Fill(3, 100);
    Open(PopupType::PopupPiggyBank);
    EXPECT_THAT(driver.TextOf("Filling/Text"), testing::HasSubstr("400"));
    EXPECT_FALSE(driver.IsVisible("Buy"));
}

TEST_F(PiggyBankRulesTest, AWinsGemsFlyInUpToTheCapAndTheScreenClosesByItself) {
    Fill(1, 78);
    int timesHidden = 0;
    PiggyBankUtility::OnGameWin();
    OpenPopup(PopupType::PopupPiggyBankCollect)->PostAnimateHideEvent = [&] { ++timesHidden; };
    StepSeconds(3.7f);
    EXPECT_EQ(driver.TextOf("Stash"), "80");
    EXPECT_EQ(Bank().gemCount, 80);
    EXPECT_EQ(timesHidden, 0);

    StepSeconds(0.8f);
    EXPECT_EQ(timesHidden, 1);
    EXPECT_EQ(Top(), PopupType::None);
}

} // namespace plum
