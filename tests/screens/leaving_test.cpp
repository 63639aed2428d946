#include "core/build_settings.h"
#include "screens/popups_test.h"

namespace plum {

using namespace testing;
using LeavingTest = PopupsTest;

TEST_F(LeavingTest, TheLikePagePaysOnceOnTheReturnFromItsApp) {
    const int coins = Player().cointCount;
    Open(PopupType::PopupLikeFb);
    driver.Pause();
    driver.Resume();
    EXPECT_EQ(Player().cointCount, coins) << "nothing was pressed";

    driver.Press("Like");
    driver.Pause();
    EXPECT_EQ(Player().cointCount, coins);
    driver.Resume();
    driver.Pause();
    driver.Resume();
    StepSeconds(2);

    EXPECT_EQ(Top(), PopupType::PopupReward);
    EXPECT_EQ(Player().cointCount, coins + 500);
    EXPECT_EQ(SavedPlayer().cointCount, coins + 500);
    EXPECT_TRUE(SavedPlayer().fbLiked);
    EXPECT_THAT(Sent("analytics", "like_fanpage"), SizeIs(1));
    EXPECT_THAT(OpenedUrls(), ElementsAre(BuildSettings::Instance().socialAppLink));
}

TEST_F(LeavingTest, TheSettingsDoNotOfferTheLikeRewardAgain) {
    Player().fbLiked = true;
    Open(PopupType::PopupSetting);
    EXPECT_TRUE(driver.IsVisible("RemoveAds"));
    EXPECT_FALSE(driver.IsVisible("Fanpage"));
}

TEST_F(LeavingTest, WithoutTheAppTheBrowserOpensEvenAfterAnEarlierPause) {
    const int coins = Player().cointCount;
    Open(PopupType::PopupLikeFb);
    driver.Pause();
    driver.Resume();

    driver.Press("Like");
    StepSeconds(3);
    EXPECT_THAT(OpenedUrls(), ElementsAre(_, BuildSettings::Instance().socialPageUrl));
    EXPECT_EQ(Player().cointCount, coins + 500);
}

TEST_F(LeavingTest, OnlyFiveStarsCountAsRatedAndOpenTheStore) {
    for (const auto button : {"FewerStars", "Star4"}) {
        Open(PopupType::PopupRating);
        driver.Press(button);
        EXPECT_EQ(Top(), PopupType::None);
    }
    EXPECT_FALSE(Player().appRated);
    EXPECT_THAT(OpenedUrls(), IsEmpty());

    Open(PopupType::PopupRating);
    driver.Press("FiveStars");
    EXPECT_EQ(Top(), PopupType::None);
    EXPECT_TRUE(Player().appRated);
    EXPECT_THAT(OpenedUrls(), ElementsAre(EndsWith("?id=" + BuildSettings::Instance().applicationId)));
}

TEST_F(LeavingTest, TheQuitPopupResumesOrQuits) {
    int hidings = 0;
    Open(PopupType::PopupQuitGame)->PreAnimateHideEvent = [&] { ++hidings; };
    driver.Press("Resume");
    EXPECT_EQ(Top(), PopupType::None);
    EXPECT_EQ(hidings, 1);
    EXPECT_FALSE(game->IsQuitRequested());

    Open(PopupType::PopupQuitGame);
    driver.Press("Quit");
    EXPECT_TRUE(game->IsQuitRequested());
}

TEST_F(LeavingTest, BothPromotionsOpenTheOtherGamesPage) {
    for (const PopupType type : {PopupType::PopupQuitGame, PopupType::PopupMoreGames}) {
        Open(type);
        driver.Press("TryNewGame");
        StepSeconds(1);
    }
    EXPECT_THAT(OpenedUrls(), AllOf(SizeIs(2), Each(BuildSettings::Instance().promotedGameUrl)));
}

} // namespace plum
