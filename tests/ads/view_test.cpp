#include "ads/ads_loading.h"
#include "ads/managers/format_managers.h"
#include "ads/native/native_ad_ui.h"
#include "ads_test.h"
#include "core/hooks.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/render_target.h"
#include "ui/popup/popup_system.h"

namespace plum {
namespace {

using testing::Contains;
using testing::Not;

class AdViewTest : public AdsTest {
protected:
    void ShowBanner() {
        Ads().ShowBannerAd("test");
        Step(5);
    }

    void ShowRectangle() {
        Ads().ShowMrecAdOverBanner("test");
        Step(5);
    }

    /// In design pixels, from the bottom of the screen.
    Rect PlaceOf(std::string_view name) const {
        const SceneObject* panel = driver.Find(name);
        const Camera* camera = Camera::For(panel);
        const float scale = panel->Parent()->RectSize().x / game->ScreenSize().x;
        return {camera->WorldToScreen(panel->WorldRect().min) * scale,
                camera->WorldToScreen(panel->WorldRect().max) * scale};
    }
};

TEST_F(AdViewTest, TheBannerComesFromItsLevelAndMakesWayForTheLoadingScreen) {
    StartAtLevel(2);
    ShowBanner();
    EXPECT_FALSE(driver.IsVisible("AdBanner"));

    Player().match3Data.level = 3;
    ShowBanner();
    EXPECT_TRUE(driver.IsVisible("AdBanner"));
    EXPECT_THAT(Sent("max", "load"), Not(Contains(Json("second-banner"))));

    for (const bool hides : {true, false}) {
        AdSettings().bannerHideInsteadOfDestroy = hides;
        Hooks().loadingScreenShown.Raise();
        Step();
        EXPECT_FALSE(driver.IsVisible("AdBanner"));
        EXPECT_EQ(Ads().IsBannerAvailable(), hides);

        Hooks().loadingScreenHidden.Raise("HomeDesignScene");
        Step(5);
        EXPECT_TRUE(driver.IsVisible("AdBanner"));
    }
}

TEST_F(AdViewTest, TheSecondNetworkIsAskedWhenTheFirstHasGivenUp) {
    ChangeServices(R"({"modes": {"admob": "fails"}, "remoteValues": {"adRetryMax": 2, "adRetryDelay": 1}})");
    StartAtLevel();

    // The second request finds the first network's view, which has no picture yet.
    Ads().ShowBannerAd("test");
    ShowBanner();
    EXPECT_FALSE(driver.IsVisible("AdBanner"));

    StepSeconds(1.5f);
    EXPECT_TRUE(driver.IsVisible("AdBanner"));
    EXPECT_THAT(Sent("max", "load"), Contains(Json("second-banner")));
}

TEST_F(AdViewTest, ALoadThatFindsABannerAlreadyThereEndsAndLetsTheNextOneRun) {
    StartAtLevel();
    BannerAdManager& manager = *FindComponent<BannerAdManager>();
    ShowBanner();
    manager.LoadAd();
    Step(2);

    manager.Destroy();
    ShowBanner();
    EXPECT_TRUE(driver.IsVisible("AdBanner"));
}

TEST_F(AdViewTest, ABannerThatIsHiddenAtOnceCanComeBack) {
    StartAtLevel();
    Ads().ShowBannerAd("test");
    ASSERT_TRUE(StepUntil([this] { return driver.IsVisible("AdBanner"); }));

    // The kit's report that it was seen is still on its way.
    Ads().HideBannerAd();
    Step(5);
    EXPECT_FALSE(Ads().IsBannerAdShowing());
    ShowBanner();
    EXPECT_TRUE(driver.IsVisible("AdBanner"));
}

TEST_F(AdViewTest, ADelayedHideWaitsForItsTime) {
    StartAtLevel();
    ShowBanner();
    BannerAdManager& manager = *FindComponent<BannerAdManager>();
    manager.StartRoutine(manager.IEHide(2));

    StepSeconds(1.9f);
    EXPECT_TRUE(driver.IsVisible("AdBanner"));
    StepSeconds(0.2f);
    EXPECT_FALSE(driver.IsVisible("AdBanner"));
}

TEST_F(AdViewTest, ABannerIsAskedToBeCollapsibleOnlyWhenTheServerSaysSo) {
    StartAtLevel();
    AdSettings().bannerHideInsteadOfDestroy = false;
    ShowBanner();
    EXPECT_THAT(Sent("admob", "extra"), testing::IsEmpty());

    Ads().HideBannerAd();
    AdSettings().collapsibleBannerAd = true;
    ShowBanner();
    EXPECT_THAT(Sent("admob", "extra"), testing::ElementsAre(Json("collapsible=bottom")));
}

TEST_F(AdViewTest, TheOverlayGoesAfterThreeSecondsOrAfterFourRealOnesIfAllowed) {
    StartAtLevel();
    AdsLoading& overlay = *Ads().Owner()->GetComponentInChildren<AdsLoading>();
    overlay.Show(false);
    StepSeconds(2.9f);
    EXPECT_TRUE(overlay.Owner()->IsActive());
    StepSeconds(0.2f);
    EXPECT_FALSE(overlay.Owner()->IsActive());

    GameClock().timeScale = 0;
    for (const bool autoDismiss : {false, true}) {
        overlay.Show(autoDismiss);
        overlay.StartRoutine(overlay.LoadingAdsCoroutine());
        StepSeconds(4.1f);
        EXPECT_EQ(overlay.Owner()->IsActive(), !autoDismiss);
    }
}

TEST_F(AdViewTest, ABannerThatIsHiddenWhileItLoadsStaysHidden) {
    for (const bool hides : {true, false}) {
        SCOPED_TRACE(hides);
        NewGame();
        StartAtLevel();
        AdSettings().bannerHideInsteadOfDestroy = hides;
        ASSERT_TRUE(StepUntil([] { return FindComponent<BannerAdManager>()->IsInitialized(); }));

        // The second request finds the view, and tells it to show its picture as soon as that comes.
        Ads().ShowBannerAd("test");
        Ads().ShowBannerAd("test");
        Ads().HideBannerAd();
        StepSeconds(1);
        EXPECT_FALSE(driver.IsVisible("AdBanner"));

        Ads().ShowBannerAd("test");
        EXPECT_TRUE(StepUntil([this] { return driver.IsVisible("AdBanner"); }));
    }
}

TEST_F(AdViewTest, TheRectangleShowsFromItsSecondRequestUntilAPopupCloses) {
    StartAtLevel();
    ShowRectangle();
    EXPECT_FALSE(driver.IsVisible("AdRectangle"));
    ShowRectangle();
    EXPECT_TRUE(driver.IsVisible("AdRectangle"));

    Ads().OnPopupHide();
    Step(5);
    EXPECT_FALSE(driver.IsVisible("AdRectangle"));
    EXPECT_TRUE(driver.IsVisible("AdBanner"));
}

TEST_F(AdViewTest, TheBannerComesBackOnlyWhenThePopupThatHidItCloses) {
    StartAtLevel();
    ShowBanner();
    for (const PopupType type :
         {PopupType::PopupDailyQuest, PopupType::PopupSetting, PopupType::PopupOutofMoves}) {
        SCOPED_TRACE(EnumName(type));
        PopupBase* popup = OpenPopup(type);
        OpenPopup(PopupType::PopupLanguage, CurrentPopupBehaviour::KeepShowing)->Dismiss();
        StepSeconds(1);
        EXPECT_FALSE(driver.IsVisible("AdBanner"));

        popup->Dismiss();
        StepSeconds(1);
        EXPECT_TRUE(driver.IsVisible("AdBanner"));
    }
}

TEST_F(AdViewTest, ABannerHasItsUsualHeightOnAPhoneThatDoesNotKnowItsDensity) {
    StartAtLevel();
    // They make the density 0, endless, negative, far too low and far too high.
    for (const char* inches : {"1e39", "0", "-3", "1000", "0.05"}) {
        ChangeServices(fmt::format(R"({{"options": {{"device": {{"screenWidthInches": {}}}}}}})", inches));
        EXPECT_NEAR(Ads().HeightOfBanner(), 50 * 9 / 320.0f / 16, 0.001f) << inches;
    }
}

TEST_F(AdViewTest, ABannerKeepsItsHeightInAThirdOfAPhonesScreen) {
    StartAtLevel();
    // Of 1080 x 2340 pixels, with 480 to the inch. A phone as high as that third is 0.914 inches wide.
    game->SetScreenSize({1080, 780});
    ChangeServices(R"({"options": {"device": {"screenWidthInches": 0.914}}})");
    EXPECT_NEAR(Ads().HeightOfBanner(), 50 * 3 / 780.0f, 0.001f);
}

TEST_F(AdViewTest, ViewsStayInTheirReservedAreaOnEveryScreenShape) {
    StartAtLevel();
    ShowBanner();
    ShowRectangle();

    for (const Vec2 screen : {Vec2(1536, 2048), Vec2(540, 960), Vec2(1080, 2520)}) {
        SCOPED_TRACE(screen.y);
        game->SetScreenSize(screen);
        Ads().HideMrecAd();
        ShowRectangle();

        EXPECT_NEAR(PlaceOf("AdBanner").max.y, 168.75f, 1);
        EXPECT_NEAR(PlaceOf("AdRectangle").min.y, 270, 3);
        EXPECT_NEAR(PlaceOf("AdRectangle").max.y, 833, 3);
    }
}

TEST_F(AdViewTest, ANativeAdReplacesItsPlaceholderOnlyWhereItIsWanted) {
    StartAtLevel();
    SceneObject* place = SceneObject::Create("Place");
    Ads().ShowNativeAd("test", place, NativeAdUIType::Big, 0);
    StepSeconds(2);
    EXPECT_EQ(place->ChildCount(), 0);

    AdSettings().nativeAd = true;
    SceneObject* doomed = SceneObject::Create("Doomed");
    Ads().ShowNativeAd("test", place, NativeAdUIType::Big, 0);
    Ads().ShowNativeAd("test", doomed, NativeAdUIType::Small, 0);
    StepSeconds(0.8f);
    EXPECT_TRUE(place->Find("NativeAdPlaceholder"));
    doomed->Destroy();

    StepSeconds(0.5f);
    ASSERT_EQ(place->ChildCount(), 1);
    EXPECT_EQ(place->GetComponentInChildren<NativeAdUI>()->adCallToAction->Text(), "Visit");
    EXPECT_THAT(Sent("analytics", "in_house_ad"), testing::SizeIs(1));

    Ads().HideAllNativeAd();
    EXPECT_FALSE(place->Child(0)->IsActive());
    Ads().DestroyAllNativeAd();
    EXPECT_EQ(Ads().GetNativeAdManager(place), nullptr);
}

TEST_F(AdViewTest, ABlurredCopyIsDrawnSmallerByItsRatio) {
    StartAtLevel();
    const auto blurred = NativeAdUtility::BlurTexture(Sprite("ads/rectangle_1"), 4);
    driver.Shot(options.dataFolder + "/frame.png");

    EXPECT_TRUE(blurred->Picture());
    EXPECT_EQ(blurred->Size(), Viewport().Size() / 4.0f);
}

TEST_F(AdViewTest, ARatingFillsWholeStarsAndAPartOfTheNext) {
    SceneObject* row = SceneObject::Create("Stars");
    std::vector<Ref<Image>> stars;
    for (int index = 0; index < 5; ++index) {
        stars.emplace_back(SceneObject::Create("Star", row)->AddComponent<Image>());
    }

    NativeAdUtility::LoadStarRating(stars, row, 3.5f);
    EXPECT_EQ(Vec3(stars[2]->fill, stars[3]->fill, stars[4]->fill), Vec3(1, 0.5f, 0));
    NativeAdUtility::LoadStarRating(stars, row, 0);
    EXPECT_FALSE(row->IsActive());
}

} // namespace
} // namespace plum
