#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "ui/popup_layer_test.h"
#include "ui/widgets/currency_bar.h"

namespace plum {
namespace {

class CurrencyBar : public PopupLayerTest {
protected:
    /// The next life is due in `secondsToGo`.
    void SetLives(int count, int secondsToGo = Stamina::StaminaFillDuration) {
        lives.count = count;
        lives.lastTimeAdded =
            DateTimeUtility::GetUtcNow().AddSeconds(secondsToGo - Stamina::StaminaFillDuration).ToString();
        GlobalEvents().NotifyEvent(GlobalEventId::StaminaChange);
    }

    Stamina& lives = PlayerData::Current().stamina;
    CurrencyUIView* bar = Instantiate<CurrencyUIView>("ui/currency_bar", FindObject("Darkness"));
};

TEST_F(CurrencyBar, ShowsTotalsFromEventsAtOnceOrByCounting) {
    GlobalEvents().NotifyEvent(GlobalEventId::CoinChange, 350);
    GlobalEvents().NotifyEvent(GlobalEventId::GemChange, 7);
    EXPECT_EQ(driver.TextOf("Coins"), "350");

    GlobalEvents().NotifyEvent(GlobalEventId::CoinAnimChange, CountUp{1350, 1000});
    bar->PlayChangeGemAnim(0.5f, -20);
    StepSeconds(0.5f);
    EXPECT_THAT(std::stoi(driver.TextOf("Coins")), testing::AllOf(testing::Gt(350), testing::Lt(1350)));

    StepSeconds(0.6f);
    EXPECT_EQ(driver.TextOf("Coins"), "1350");
    EXPECT_EQ(driver.TextOf("Gems"), "0");
}

TEST_F(CurrencyBar, ANewTotalEndsTheCountToAnOlderOne) {
    GlobalEvents().NotifyEvent(GlobalEventId::CoinChange, 100);
    GlobalEvents().NotifyEvent(GlobalEventId::GemChange, 10);
    GlobalEvents().NotifyEvent(GlobalEventId::CoinAnimChange, CountUp{600, 1000});
    GlobalEvents().NotifyEvent(GlobalEventId::GemAnimChange, CountUp{60, 1000});
    StepSeconds(0.5f);

    GlobalEvents().NotifyEvent(GlobalEventId::CoinChange, 400);
    EXPECT_EQ(driver.TextOf("Coins"), "400");
    bar->PlayChangeGemAnim(0.2f, -20);
    StepSeconds(1);
    EXPECT_EQ(driver.TextOf("Coins"), "400");
    EXPECT_EQ(driver.TextOf("Gems"), "40");
}

TEST_F(CurrencyBar, CountsDownToTheNextLifeAndCreditsItOnce) {
    for (const bool othersAsk : {false, true}) {
        SetLives(3, 5);
        Step();
        EXPECT_EQ(driver.TextOf("Lives/Amount"), "00:04");
        EXPECT_FALSE(driver.IsVisible("Full"));

        for (int frame = 0; frame < 8 * kTicksPerSecond; ++frame) {
            Step();
            if (othersAsk) {
                lives.GetRemainingTime();
            }
        }
        EXPECT_EQ(lives.count, 4);
        EXPECT_EQ(driver.TextOf("LifeCount"), "4");
        EXPECT_THAT(driver.TextOf("Lives/Amount"), testing::StartsWith("29:5"));
    }
}

TEST_F(CurrencyBar, CatchesUpAfterAPause) {
    SetLives(1);
    Step();
    driver.Pause();
    driver.MoveClock(3 * kSecondsPerHour);
    driver.Resume();

    EXPECT_EQ(driver.TextOf("LifeCount"), "5");
    EXPECT_TRUE(driver.IsVisible("Full"));
    EXPECT_EQ(driver.TextOf("Lives/Amount"), "");
}

TEST_F(CurrencyBar, ItsClockIsRightAfterAnAd) {
    SetLives(3, 600);
    {
        const GameHold ad;
        StepSeconds(30);
    }
    StepSeconds(1);
    EXPECT_THAT(driver.TextOf("Lives/Amount"), testing::StartsWith("09:2"));
}

TEST_F(CurrencyBar, AClockThatIsSetBackLeavesNoLivesBelowZero) {
    SetLives(3);
    for (const auto& [hours, count] : {std::pair(-10, "0"), std::pair(10, "3")}) {
        driver.MoveClock(hours * kSecondsPerHour);
        StepSeconds(1);
        EXPECT_EQ(driver.TextOf("LifeCount"), count);
    }
}

TEST_F(CurrencyBar, UnlimitedLivesReplaceTheCount) {
    lives.AddInfinity(2 * kSecondsPerHour);
    SetLives(2);

    EXPECT_EQ(driver.TextOf("Lives/Amount"), "119:59");
    EXPECT_TRUE(driver.IsVisible("Unlimited"));
    EXPECT_FALSE(driver.IsVisible("LifeCount"));
}

TEST_F(CurrencyBar, EachCounterOpensItsShop) {
    const std::tuple<const char*, int, PopupType> cases[] = {{"Coins", 5, PopupType::PopupGemStore},
                                                             {"Gems", 5, PopupType::PopupGemStore},
                                                             {"Lives", 5, PopupType::PopupFullStamina},
                                                             {"Lives", 2, PopupType::PopupStaminaStore}};

    for (const auto& [counter, count, type] : cases) {
        UsePlainPrefab(type);
        SetLives(count);
        driver.Press(counter);
        EXPECT_TRUE(Popups().FindPopup(type)) << counter;
        Popups().CloseAllPopups();
    }
}

} // namespace
} // namespace plum
