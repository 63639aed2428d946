#include "core/localization.h"
#include "engine/graphics/label.h"
#include "engine/graphics/text/text_layout.h"
#include "shop/shop_test.h"

namespace plum {

using PopupLookTest = ShopTest;

TEST_F(PopupLookTest, EveryShopFitsItsTextsInEveryLanguageAndCanBeLeft) {
    using enum PopupType;
    for (const PopupType type :
         {PopupGemStore, PopupCoinStore, PopupMiniShop, PopupStaminaStore, PopupRemoveAds, PopupStarterPack,
          PopupWeeklyPack, PopupMonthlyPack, PopupChristmasPack, PopupNewYearPack, PopupValentinePack,
          PopupPiggyBank, PopupDailyBonus, PopupFreeGemAds, PopupSpin}) {
        const GameObject* popup = Open(type)->Owner();
        for (const LanguageType language : CustomLocalization::Languages()) {
            CustomLocalization::SetLanguage(language);
            Step();
            for (const Label* label : popup->GetComponentsInChildren<Label>()) {
                if (label->Owner()->IsActive()) {
                    EXPECT_TRUE(label->Layout().fits) << label->Owner()->Path() << ": " << label->Text();
                    EXPECT_TRUE(label->Key().empty() || CustomLocalization::Get(label->Key()))
                        << label->Key();
                }
            }
        }

        driver.Press("Close");
        EXPECT_EQ(Top(), None) << EnumName(type);
    }
}

TEST_F(PopupLookTest, EveryLanguageLeavesRoomForThePiggyBanksThreshold) {
    for (const LanguageType language : CustomLocalization::Languages()) {
        EXPECT_THAT(CustomLocalization::Get("piggy_filling", language).value(), testing::HasSubstr("300"));
    }
}

} // namespace plum
