#include "core/save/secure_prefs.h"
#include "engine/base/files.h"
#include "engine/data/resources.h"
#include "engine/graphics/label.h"
#include "engine/input/touch_area.h"
#include "older/older_shell_test.h"
#include "older/shell/native_bridge.h"
#include "older/shell/platform_managers.h"
#include "older/shell/popup_manager.h"
#include "older/shell/text_widgets.h"
#include "older/shell/widgets.h"

namespace plum {

namespace {

using OlderStartTest = WholeGameTest;

TEST_F(OlderStartTest, TheMovieLeadsOverTheLogoToTheLevelOnAScreenOfNineToSixteen) {
    game->SetScreenSize({1080, 2400});
    StartInScene("LogoMovie");
    StepSeconds(1.9f);
    EXPECT_EQ(GameScenes().ActiveName(), "LogoMovie");
    EXPECT_EQ(Sent("movies", "play").at(0)["file"].AsText(), "play.mp4");

    WaitForScene("Threematch", 1);
    EXPECT_EQ(game->ScreenSize(), Vec2(1080, 1920));
}

class OlderPlatformTest : public OlderShellTest {
protected:
    template <class Manager>
    static Manager& Make() {
        return *SceneObject::Create("Manager")->AddComponent<Manager>();
    }
};

TEST_F(OlderPlatformTest, ResumingTakesBackOneReasonForHoldingAdsAtATime) {
    StartShell();
    Root().freemovechk = Root().m_ratechk = Root().m_add_displaychk = true;

    driver.Pause();
    driver.Resume();
    EXPECT_FALSE(Root().freemovechk || Root().m_add_displaychk);
    EXPECT_TRUE(Root().m_ratechk);

    FindComponent<Native_Brige>()->onResume("");
    EXPECT_FALSE(Root().m_ratechk);
}

TEST_F(OlderPlatformTest, ThePopupManagerOutlivesTheLevelAndThenDoesNothing) {
    StartShell();
    GameScenes().LoadNow("OlderParts");

    driver.Back();
    driver.Pause();
    driver.Resume();
    Popup_Manager::Existing()->Init();
    EXPECT_EQ(TopPopupType(), PopupType::None);
}

TEST_F(OlderPlatformTest, OnlyASignInThatWorksIsRemembered) {
    StartShell();
    auto& manager = Make<AndroidGameServiceManager>();

    for (const bool works : {false, true}) {
        ChangeServices(fmt::format(R"({{"modes": {{"gameServices": "{}"}}}})", works ? "works" : "fails"));
        Root().m_LeadBoardloginchk = true;
        manager.Login();
        Step(3);

        EXPECT_EQ(manager.bLogin, works);
        EXPECT_EQ(manager.GetPlayerName().has_value(), works);
        EXPECT_EQ(Root().m_GameData.LoginChk, works);
        EXPECT_EQ(SecurityPlayerPrefs::GetBool("Login", false), works);
        EXPECT_FALSE(Root().m_LeadBoardloginchk);
    }
}

TEST_F(OlderPlatformTest, ASignedInPlayerIsNotAskedAgainAndCanReportAndSeeAchievements) {
    StartShell();
    auto& manager = Make<IosGameServiceManager>();
    for (int attempt = 0; attempt < 2; ++attempt) {
        manager.Login();
        Step(3);
    }
    EXPECT_THAT(Sent("gameServices", "signIn"), testing::SizeIs(1));

    Root().m_Achivementloginchk = true;
    manager.LoginCallback(false);
    EXPECT_THAT(Sent("gameServices", "showAchievements"), testing::SizeIs(1));

    manager.ReportScore("best", 12);
    Step(3);
    EXPECT_TRUE(WasLogged("ReportScore Success : best"));

    for (const int popup : {35, 0}) {
        Popup_Manager::Instance().popup_index = popup;
        manager.OpenSavedGame(0, false);
        EXPECT_EQ(driver.IsVisible("Overlay/Plum"), popup == 0);
    }
    EXPECT_FALSE(driver.IsVisible("Overlay/Circle"));
}

TEST_F(OlderPlatformTest, AnOpenedGoldBoxHoldsTheTouchesForASecond) {
    StartShell();
    const SceneObject* box = Make<OpenGoldBox>().Owner();

    StepSeconds(0.9f);
    EXPECT_FALSE(Root().m_isTouch);
    StepSeconds(0.2f);
    EXPECT_TRUE(Root().m_isTouch && !box->IsActive());
}

using OlderGalleryTest = WholeGameTest;

TEST_F(OlderGalleryTest, SigningInWithoutALevelStillStoresTheLogin) {
    StartInScene("OlderParts");
    driver.Press("SignInButton");
    StepSeconds(2);

    EXPECT_TRUE(SecurityPlayerPrefs::GetBool("Login", false));
    EXPECT_THAT(driver.TextOf("Lines"), testing::EndsWith("again.\nSigned in as Gardener."));
}

TEST_F(OlderGalleryTest, ACaptureIsWrittenUnderTheLocalTime) {
    game->SetScreenSize({270, 480});
    StartInScene("OlderParts");
    driver.Press("Capture");
    Step(2);

    EXPECT_THAT(files::List(options.dataFolder + "/ScreenShot"),
                testing::ElementsAre(testing::MatchesRegex("capture_2027-03-01_10-00-0.\\.png")));
    EXPECT_TRUE(WasLogged("Capture Success"));
}

TEST_F(OlderGalleryTest, ANativeAdsTextTakesTouchesOnlyWhereItIsPrinted) {
    StartInScene("OlderParts");
    Step(2);
    NativeAdWindow* ad = FindComponent<NativeAdWindow>();
    const SceneObject* header = ad->Header->Owner();

    const Rect area = header->GetComponent<TouchArea>()->Bounds();
    EXPECT_NEAR(area.min.x, header->LocalRect().min.x, 0.01f);
    EXPECT_NEAR(area.Size().x, ad->Header->PreferredSize().x, 12);

    ad->CleanUP();
    EXPECT_FALSE(driver.IsVisible("AdBoard"));
}

} // namespace

} // namespace plum
