#include "ads/advertisement_manager.h"
#include "core/events.h"
#include "decor/dialogue/dialogue_controller.h"
#include "decor/home_test.h"
#include "engine/base/files.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

using HomeCovers = HomeTest;

TEST_F(HomeCovers, TheHomeButtonsReturnWhenACoverEndsAndNotWhenAPopupOverItCloses) {
    struct Cover {
        const char* name;
        std::function<void()> begin;
        std::function<void()> end;
        bool keepsCounters;
    };

    StartHome(1, 3);
    const Vec2 sofa(850, 620);
    const Cover covers[] = {
        {"edit mode", [&] { driver.Press("Hud/Edit"); }, [&] { driver.Press("EditMode/Done"); }, false},
        {"picker", [&] { driver.Tap(sofa); }, [&] { driver.Press("Picker/Exit"); }, true},
        {"room pages", [&] { driver.Press("Hud/Rooms"); }, [&] { driver.Press("RoomPages/Leave"); }, false},
        {"dialogue", [] { FindComponent<DialogueController>()->ShowDialogues({{"room1_start_2"}}, 0); },
         [&] { SkipDialogue(); }, false},
    };

    for (const Cover& cover : covers) {
        cover.begin();
        StepSeconds(1);
        driver.Back();
        driver.Press("PopupQuitGame/Close");
        StepSeconds(1);
        EXPECT_EQ(TopPopupType(), PopupType::None);
        EXPECT_FALSE(driver.IsVisible("Hud/Play")) << cover.name;
        EXPECT_EQ(driver.IsVisible("CurrencyBar"), cover.keepsCounters) << cover.name;

        cover.end();
        driver.Until("Hud/Play");
        driver.Until(Offers().front() + "/icon");
    }
}

TEST_F(HomeCovers, APopupClosesThePricePanelButNotThePickerOfAnItemThatIsBeingPaid) {
    StartHome(1, 3);
    const std::string offer = Offers().front();
    driver.Press(offer + "/icon");
    StepSeconds(0.5f);
    EXPECT_FALSE(driver.IsVisible("Hud/Play"));
    OpenPopup(PopupType::PopupSetting);
    StepSeconds(1);
    PopupSystem::Instance().TopPopup()->Dismiss();
    driver.Until("Hud/Play");
    EXPECT_FALSE(driver.IsVisible("PricePanel"));

    Order(offer);
    Step(5);
    OpenPopup(PopupType::PopupSetting);
    StepSeconds(1.5f);
    PopupSystem::Instance().TopPopup()->Dismiss();
    driver.Press("Picker/Apply");
    SkipDialogue();
    driver.Until("Hud/Play");
    EXPECT_TRUE(Item(offer).IsUnlocked());
}

TEST_F(HomeCovers, NoBannerCoversTheWordsWhenAPopupOverThemCloses) {
    TurnAdsOn();
    StartHome(1, 3);
    Player().match3Data.level = 12;
    Ads().ShowBannerAd("test");
    ASSERT_TRUE(StepUntil([] { return Ads().IsBannerAdShowing(); }));

    FindComponent<DialogueController>()->ShowDialogues({{"room1_start_2"}}, 0);
    StepSeconds(1);
    driver.Back();
    driver.Press("PopupQuitGame/Close");
    StepSeconds(1);
    EXPECT_FALSE(driver.IsVisible("AdBanner"));
    SkipDialogue();
    EXPECT_TRUE(driver.IsVisible("AdBanner"));
}

TEST_F(HomeCovers, ALateOrderWaitsUntilTheTalkIsOver) {
    ChangeServices(R"({"modes": {"store": "slow"}, "slowSeconds": 4})");
    files::Replace(options.dataFolder + "/store.json", R"({"pending": {"1": "coinpack_1"}})");
    StartHome(1, 3);
    FindComponent<DialogueController>()->ShowDialogues({{"room1_start_2"}}, 0);
    StepSeconds(12);
    EXPECT_EQ(TopPopupType(), PopupType::None);

    SkipDialogue();
    EXPECT_TRUE(StepUntil([] { return TopPopupType() == PopupType::PopupReward; }, 3));
}

} // namespace

} // namespace plum
