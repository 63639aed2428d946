#include "engine/base/random.h"
#include "engine/data/resources.h"
#include "engine/graphics/label.h"
#include "shop/gifts/gift_rules.h"
#include "shop/gifts/gift_table.h"
#include "shop/rewards/reward_view.h"
#include "shop/shop_test.h"

namespace plum {

using enum RewardType;

class WheelTest : public ShopTest {
protected:
    void SetUp() override {
        resources::Override("data/prices", R"({"gemPrices": {"spinGemCost": 20}})");
        ShopTest::SetUp();
    }

    void SpinTo(int angle) {
        uint64_t seed = 0;
        while (Random(seed).Range(0, 360) != angle) {
            ++seed;
        }
        RulesRandom().Seed(seed);
        driver.Press("Spin");
    }

    /// Spins until the wheel stops at a prize of that kind.
    Reward SpinFor(RewardType type) {
        const auto& prizes = GiftTable::Instance().wheel;
        const auto sector = std::ranges::find(prizes, type, &Reward::type) - prizes.begin();
        const Reward prize = prizes.at(sector);
        SpinTo(static_cast<int>(sector) * 45 + 22);
        return prize;
    }
};

TEST_F(WheelTest, ADayWithoutASpinGrantsOneTicketFromTheUnlockLevelOn) {
    Player().match3Data.level = 5;
    EXPECT_FALSE(SpinUtility::Available());
    Player().match3Data.level = 6;
    EXPECT_TRUE(SpinUtility::Available());
    EXPECT_TRUE(SpinUtility::Available());
    EXPECT_EQ(Player().spinCount, 1);

    Player().spinCount = 0;
    Player().lastSpinTime = DateTimeUtility::GetNow().ToString();
    EXPECT_FALSE(SpinUtility::Available());
    driver.MoveClock(SecondsUntilLocalMidnight() + 1);
    EXPECT_TRUE(SpinUtility::Available());
}

TEST_F(WheelTest, ThePrizeIsThatOfTheSectorTheWheelStopsIn) {
    const std::pair<int, int> cases[] = {{44, 0}, {45, 1}, {135, 3}, {200, 4}, {314, 6}, {359, 7}};
    for (const auto& [angle, sector] : cases) {
        SCOPED_TRACE(angle);
        NewGame(Ending::Kill, kSecondsPerDay);
        SetUp();
        Open(PopupType::PopupSpin);
        SpinTo(angle);
        StepSeconds(9.1f);
        EXPECT_EQ(Holdings(SavedPlayer()), Sum({{GiftTable::Instance().wheel[sector]}}));
        EXPECT_EQ(Top(), PopupType::PopupReward);
    }
}

TEST_F(WheelTest, ThePointerPointsAtThePrizeThatIsPaid) {
    const SceneObject* popup = Open(PopupType::PopupSpin)->Owner();
    const Reward prize = SpinFor(CurrencyCoin);
    StepSeconds(8.2f);

    const std::vector<RewardView*> prizes = popup->Find("Wheel")->GetComponentsInChildren<RewardView>();
    const RewardView* highest =
        std::ranges::max(prizes, {}, [](const RewardView* view) { return view->Owner()->WorldPosition().y; });
    EXPECT_EQ(highest->Owner()->GetComponentInChildren<Label>()->Text(), RewardAmountText(prize));
    StepSeconds(1);
    EXPECT_EQ(Player().cointCount, prize.amount);
}

TEST_F(WheelTest, NoButtonWorksDuringASpinEvenWhenATicketArrivesAtMidnight) {
    SetLocalTime("2027-03-01 23:59:55");
    Player().gemCount = 20;
    Open(PopupType::PopupSpin);
    const Reward prize = SpinFor(IngameBoosterBomb);
    for (const char* control : {"BuyTicket", "WatchAd", "Close"}) {
        driver.Tap(control);
    }

    StepSeconds(5);
    EXPECT_FALSE(driver.CanPress("Spin"));
    StepSeconds(4);
    EXPECT_EQ(Holdings(), (Rewards{{CurrencyGem, 20}, prize, {freeSpinTicket, 1}}));
}

TEST_F(WheelTest, MidnightBringsOneTicketAlthoughTheHomeButtonLooksForItToo) {
    SetLocalTime("2027-03-01 23:59:55");
    Player().lastSpinTime = DateTimeUtility::GetNow().ToString();
    Instantiate("home/wheel_button");
    Open(PopupType::PopupSpin);
    StepSeconds(6);
    EXPECT_EQ(driver.TextOf("Tickets/Amount"), "1");
    EXPECT_TRUE(driver.CanPress("Spin"));
}

TEST_F(WheelTest, TicketsThatAreCollectedAboveItCanBeUsedAtOnce) {
    Player().lastSpinTime = DateTimeUtility::GetNow().ToString();
    Open(PopupType::PopupSpin);
    EXPECT_FALSE(driver.IsVisible("Spin"));
    GiveRewards({{freeSpinTicket, 3}});
    Collect();
    EXPECT_EQ(driver.TextOf("Tickets/Amount"), "3");
    EXPECT_TRUE(driver.CanPress("Spin"));
}

TEST_F(WheelTest, TheTicketAndThePrizeAreInOneSaveWhileTheWheelStillTurns) {
    Player().spinCount = 2;
    Open(PopupType::PopupSpin);
    const Reward prize = SpinFor(freeSpinTicket);
    StepSeconds(2);
    EXPECT_EQ(driver.TextOf("Tickets/Amount"), "1") << "the tickets that are won would show too early";

    NewGame(Ending::Kill);
    StartServices();
    EXPECT_EQ(Holdings(), (Rewards{{freeSpinTicket, 1 + prize.amount}}));
}

TEST_F(WheelTest, TicketsAreBoughtForGemsOrEveryFourHoursForAnAd) {
    Player().lastSpinTime = DateTimeUtility::GetNow().ToString();
    Open(PopupType::PopupSpin);
    driver.Press("WatchAd");
    WatchRewardedAd();
    EXPECT_EQ(std::exchange(Player().spinCount, 0), 1);

    Player().gemCount = 19;
    Open(PopupType::PopupSpin);
    EXPECT_FALSE(driver.IsVisible("WatchAd"));
    driver.Press("BuyTicket");
    EXPECT_EQ(Top(), PopupType::PopupGemStore);

    Player().gemCount = 20;
    driver.MoveClock(4 * kSecondsPerHour);
    Open(PopupType::PopupSpin);
    EXPECT_TRUE(driver.IsVisible("WatchAd"));
    driver.Press("BuyTicket");
    EXPECT_EQ(Holdings(SavedPlayer()), (Rewards{{freeSpinTicket, 1}}));
    EXPECT_EQ(Player().gemCount, 0);
}

} // namespace plum
