// Reaches each shop and gift from the home screen by taps.

#include "core/scenes/scene_loader.h"
#include "core/tables/progression.h"
#include "shop/shop_test.h"

namespace plum {

class ReachTest : public ShopTest {
protected:
    void SetUp() override {}

    void StartHome(int level, const std::string& date = "2027-03-01") {
        NewGame();
        GameClock().SetUtcOffset(0);
        SetLocalTime(date + "T12:00:00");
        StartInScene(LoadSceneUtility::HomeDesignSceneName, [level](PlayerData& player) {
            MakeVeteran(player);
            player.match3Data.level = player.itemUnlocked = level;
            player.piggyBankData.removed = false;
            player.appRated = true;
            player.next3DaysGiftTime.clear();
            player.homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
        });
        CloseGreetings();
    }

    void ExpectToOpenAndLeave(std::string_view button, PopupType popup) {
        driver.Press(button);
        StepSeconds(2);
        EXPECT_EQ(Top(), popup);

        driver.Press(EnumName(popup) + "/Close");
        EXPECT_NE(Top(), popup);
    }
};

TEST_F(ReachTest, EachShopButtonAppearsAtItsLevelAndDate) {
    const Progression::Features levels = Progression::Instance().features;
    const std::tuple<const char*, int, const char*, PopupType> features[] = {
        {"free_gifts_button", levels.freeGifts, "2027-03-01", PopupType::PopupFreeGemAds},
        {"daily_bonus_button", levels.dailyBonus, "2027-03-01", PopupType::PopupDailyBonus},
        {"quests_button", levels.quests, "2027-03-01", PopupType::PopupDailyQuest},
        {"wheel_button", 6, "2027-03-01", PopupType::PopupSpin},
        {"piggy_bank_button", 20, "2027-03-01", PopupType::PopupPiggyBank},
        {"pack_starter_button", 16, "2027-03-01", PopupType::PopupStarterPack},
        {"pack_weekly_button", 19, "2027-03-05", PopupType::PopupWeeklyPack},
        {"pack_monthly_button", 18, "2027-03-20", PopupType::PopupMonthlyPack},
        {"pack_christmas_button", 18, "2027-11-25", PopupType::PopupChristmasPack},
        {"pack_new_year_button", 18, "2028-01-01", PopupType::PopupNewYearPack},
        {"pack_valentine_button", 18, "2028-02-05", PopupType::PopupValentinePack},
    };

    for (const auto& [button, level, date, popup] : features) {
        SCOPED_TRACE(button);
        StartHome(level - 1, date);
        EXPECT_FALSE(driver.IsVisible(button));

        StartHome(level, date);
        ExpectToOpenAndLeave(button, popup);
    }
}

TEST_F(ReachTest, TheCountersAndTheSettingsLeadToTheShops) {
    StartHome(2);
    ExpectToOpenAndLeave("CurrencyBar/Coins", PopupType::PopupGemStore);
    ExpectToOpenAndLeave("CurrencyBar/Gems", PopupType::PopupGemStore);

    Player().AddStamina(-1);
    ExpectToOpenAndLeave("CurrencyBar/Lives", PopupType::PopupStaminaStore);

    driver.Press("Settings");
    ExpectToOpenAndLeave("PopupSetting/RemoveAds", PopupType::PopupRemoveAds);
}

TEST_F(ReachTest, ATimeZoneChangeMovesLocalTimersButNotUniversalOnes) {
    StartHome(16);
    driver.Press("daily_bonus_button");
    driver.Press("Claim");
    Collect();
    driver.Press("daily_bonus_button");
    StepSeconds(0.5f);
    EXPECT_THAT(driver.TextOf("PopupDailyBonus/Timer"), testing::StartsWith("11:59"));

    driver.Pause();
    GameClock().SetUtcOffset(5 * kSecondsPerHour);
    driver.Resume();
    EXPECT_THAT(driver.TextOf("PopupDailyBonus/Timer"), testing::StartsWith("06:59"));

    driver.Press("Close");
    driver.Until("pack_starter_button");
    EXPECT_THAT(driver.TextOf("pack_starter_button"), testing::StartsWith("23:59"));
}

} // namespace plum
