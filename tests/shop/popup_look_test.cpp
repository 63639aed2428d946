#include "core/text/localization.h"
#include "shop/shop_test.h"

namespace plum {

using PopupLookTest = ShopTest;

TEST_F(PopupLookTest, EveryShopCanBeClosed) {
    using enum PopupType;
    for (const PopupType type :
         {PopupGemStore, PopupCoinStore, PopupMiniShop, PopupStaminaStore, PopupRemoveAds, PopupStarterPack,
          PopupWeeklyPack, PopupMonthlyPack, PopupChristmasPack, PopupNewYearPack, PopupValentinePack,
          PopupPiggyBank, PopupDailyBonus, PopupFreeGemAds, PopupSpin}) {
        Open(type);
        driver.Press("Close");
        EXPECT_EQ(Top(), None) << EnumName(type);
    }
}

TEST_F(PopupLookTest, ThePiggyBankTextHasItsThresholdPlaceholderInEveryLanguage) {
    for (const LanguageType language : CustomLocalization::Languages()) {
        EXPECT_THAT(CustomLocalization::Get("piggy_filling", language).value(), testing::HasSubstr("300"));
    }
}

} // namespace plum
