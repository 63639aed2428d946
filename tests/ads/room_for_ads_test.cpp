// Widgets do not move away from ads, so every screen must leave room for them.

#include "ads/advertisement_manager.h"
#include "core/scenes/scene_loader.h"
#include "engine/data/resources.h"
#include "engine/graphics/camera.h"
#include "engine/input/pointer_router.h"
#include "engine/ui/scroll_view.h"
#include "harness/play_test.h"
#include "services/local/ads/ad_surface.h"
#include "tools/staging/staging.h"
#include "ui/popup/popup_system.h"

#include <set>

namespace plum {
namespace {

using testing::IsEmpty;
using enum PopupType;

constexpr int kShippedLevel = 31;
constexpr int kRooms = 3;

struct Shape {
    const char* name;
    Vec2 pixels;
    /// The width of a 9:16 screen, in the units in which ads are measured. The fewer, the larger the ads.
    int units;
};

void PrintTo(const Shape& shape, std::ostream* out) {
    *out << shape.name;
}

/// Every other popup is opened over the home screen.
const std::set kPopupsOfALevel = {PopupBuyItem, PopupMiniShop,         PopupPause,
                                  PopupGiveup,  PopupOutofMoves,       PopupGameFail,
                                  PopupGameWin, PopupGameMessageStart, PopupGameComplete};
const std::set kPopupsOfTheMapEngine = {PopupGetMoreGems, PopupPurchaseBooster, PopupSelectJewel,
                                        PopupMission, PopupGameLose};

Rect ScreenRectOf(const TouchArea& area) {
    const Camera* camera = Camera::For(area.Owner());
    const Rect world = area.Owner()->LocalToWorld().BoundsOf(area.Bounds());
    return {camera->WorldToScreen(world.min), camera->WorldToScreen(world.max)};
}

/// A backdrop that takes a tap anywhere may lie under an ad. A list may not: its last row would be hidden.
bool IsBackdrop(const TouchArea& area) {
    const Vec2 share = ScreenRectOf(area).Size() / Viewport().Size();
    return share.x > 0.9f && share.y > 0.6f && !area.Owner()->GetComponent<ScrollView>();
}

/// The controls that a touch somewhere on this ad would reach if the ad were not there.
std::set<std::string> ControlsUnder(const AdPanel& ad) {
    constexpr float kProbeDistance = 8;
    TouchArea& cover = *ad.Owner()->GetComponent<TouchArea>();
    const Rect place = ScreenRectOf(cover);

    std::set<std::string> controls;
    cover.SetEnabled(false);
    for (float y = place.max.y - 1; y > place.min.y; y -= kProbeDistance) {
        for (float x = place.min.x + 1; x < place.max.x; x += kProbeDistance) {
            const TouchArea* area = HitTest({x, y}).area;
            if (area && HandlerObjectOf(area->Owner()) && !IsBackdrop(*area)) {
                controls.insert(area->Owner()->Path());
            }
        }
    }
    cover.SetEnabled(true);
    return controls;
}

/// The home screen's bottom row is the only thing that makes way for an ad.
class HomeRowTest : public PlayTest {
protected:
    void StartAtHome(const std::string& services, int level = kLevel) {
        ChangeServices(R"({"remoteValues": {"appShowAds": true, "fullAd": false}})");
        ChangeServices(services);
        StartAsReturningPlayer([level](PlayerData& player) {
            MakeVeteran(player);
            player.match3Data.level = level;
            player.lastReceiveDailyBonusTime = DateTimeUtility::GetNow().ToString();
            Furnish(player, 1, 3);
        });
    }

    /// Up to the first frame after the loading screen.
    void ReturnHome() {
        LoadSceneUtility::LoadScene(LoadSceneUtility::HomeDesignSceneName);
        WaitForScene(LoadSceneUtility::HomeDesignSceneName);
        Step();
    }

    /// On the banner if there is one, else on the edge of the screen.
    void ExpectRowOnGround(bool hasBanner) const {
        const auto placeOf = [this](std::string_view name) {
            return ScreenRectOf(*driver.Find(name)->GetComponent<TouchArea>());
        };
        ASSERT_EQ(driver.IsVisible("AdBanner"), hasBanner);
        const float ground = hasBanner ? placeOf("AdBanner").max.y : 0;
        EXPECT_THAT(placeOf("Hud/Play").min.y - ground, testing::AllOf(testing::Gt(0), testing::Lt(40)));
    }
};

TEST_F(HomeRowTest, StandsOnTheFirstBannerOrElseOnTheEdgeOfTheScreen) {
    struct Start {
        const char* services;
        int level;
        bool hasBanner;
    };

    const Start starts[] = {
        {"{}", kLevel, true},
        // There are no ads before the server's answer, although the built-in values begin them earlier.
        {R"({"modes": {"remoteConfig": "slow"}})", kLevel, true},
        {R"({"modes": {"remoteConfig": "slow"}})", 4, false},
        {R"({"modes": {"admob": "fails", "max": "fails"}})", kLevel, false},
    };

    for (const Start& start : starts) {
        SCOPED_TRACE(start.services);
        StartAtHome(start.services, start.level);
        StepSeconds(10);
        ASSERT_EQ(TopPopupType(), None) << "closing it would bring the banner";
        ExpectRowOnGround(start.hasBanner);

        ReturnHome();
        ExpectRowOnGround(start.hasBanner);
    }
}

TEST_F(HomeRowTest, KeepsItsPlaceForABannerThatIsLoadedAnewForEachScene) {
    StartAtHome(R"({"remoteValues": {"bannerHideInsteadOfDestroy": false}})");
    StepSeconds(4);
    ReturnHome();
    ExpectRowOnGround(true);
}

TEST_F(HomeRowTest, RisesAndSinksWithTheBannerWhileThePlayerIsAtHome) {
    StartAtHome("{}");
    const float place = driver.MiddleOf("Hud/Play").y;
    StepSeconds(1);
    EXPECT_EQ(driver.MiddleOf("Hud/Play").y, place) << "it would jump away from the finger";
    Player().removeAds1dExpiredTime = DateTimeUtility::GetUtcNow().AddHours(1).ToString();
    Ads().HideBannerAd();
    StepSeconds(1);
    ExpectRowOnGround(false);

    // The hour is over, but only a closed popup brings the banner back.
    driver.MoveClock(kSecondsPerHour);
    driver.Press("Hud/Edit");
    driver.Press("Done");
    StepSeconds(1);
    ExpectRowOnGround(false);

    OpenPopup(PopupSetting);
    driver.Press("PopupSetting/Close");
    StepSeconds(1);
    ExpectRowOnGround(true);
}

class RoomForAdsTest : public PlayTest, public testing::WithParamInterface<Shape> {
protected:
    /// A player who has every feature, and the first items of a room.
    void StartIn(const std::string& scene, int roomId = 1, int bought = 3) {
        NewGame();
        TurnAdsOn();
        constexpr float kUnitsPerInch = 160;
        ChangeServices(fmt::format(R"({{"options": {{"device": {{"screenWidthInches": {}}}}}}})",
                                   GetParam().units / kUnitsPerInch));
        // Late in December a seasonal pack adds its button.
        GameClock().MoveWallClock((DateTime::Of(2027, 12, 25) - DateTimeUtility::GetUtcNow()).TotalSeconds());
        game->SetScreenSize(GetParam().pixels);
        StartInScene(scene, [=](PlayerData& player) {
            MakeVeteran(player);
            player.match3Data.level = kShippedLevel;
            player.piggyBankData.removed = false;
            player.cointCount = 20000;
            player.homeDesignData = {};
            Furnish(player, roomId, bought);
        });
        StepSeconds(2);
        CloseAllPopups();
    }

    static const Json& ItemsOfRoom(int roomId) {
        return resources::LoadJson(fmt::format("data/rooms/room_{}", roomId))["items"];
    }

    void EnterLevel() {
        StartIn("Threematch");
        ASSERT_TRUE(StepUntil([this] { return driver.CanPress("Pause") || driver.CanPress("SkipPages"); }));
        StepSeconds(2);
        if (driver.IsVisible("SkipPages")) {
            ExpectRoomOn("tutorial page");
            driver.Press("SkipPages");
        }
        driver.Until("Pause");
    }

    void CloseAllPopups() {
        // The home screen opens several popups in a row.
        while (PopupBase* popup = PopupSystem::Instance().TopPopup()) {
            popup->Dismiss();
            StepSeconds(2);
        }
    }

    /// Closing any popup shows the banner again, so every screen must expect it.
    void ExpectRoomOn(const std::string& screen) {
        Ads().ShowBannerAd(screen);
        StepSeconds(1.5f);
        ASSERT_TRUE(driver.IsVisible("AdBanner")) << screen;

        for (const AdPanel* ad : AdSurface::Instance().Owner()->GetComponentsInChildren<AdPanel>()) {
            if (ad->IsActiveAndEnabled()) {
                EXPECT_THAT(ControlsUnder(*ad), IsEmpty()) << ad->Owner()->name << " on " << screen;
            }
        }
    }

    void ExpectRoomOnPopup(PopupType type) {
        // Those that ask for a connection would close at once.
        const bool offline = type == PopupNoConnection || type == PopupRequiredInternet;
        ChangeServices(
            fmt::format(R"({{"modes": {{"connectivity": "{}"}}}})", offline ? "offline" : "works"));

        ASSERT_TRUE(OpenPopup(type));
        ExpectRoomOn(EnumName(type));

        // Some popups show their buttons only after a while.
        StepSeconds(3);
        ExpectRoomOn(EnumName(type) + ", later");
    }
};

TEST_P(RoomForAdsTest, NoAdCoversAControlOnTheHomeScreenOrItsPopups) {
    StartIn(LoadSceneUtility::HomeDesignSceneName);
    ExpectRoomOn("home");

    driver.Press("Hud/Rooms");
    ExpectRoomOn("room pages");
    driver.Press("Leave");

    for (const PopupType type : EnumValues<PopupType>()) {
        const bool hasLook = resources::Exists("prefabs/popups/" + EnumName(type) + ".json");
        if (hasLook && !kPopupsOfALevel.contains(type) && !kPopupsOfTheMapEngine.contains(type)) {
            ExpectRoomOnPopup(type);
            CloseAllPopups();
        }
    }
}

TEST_P(RoomForAdsTest, NoAdCoversAControlWhileFurnishingAnyRoom) {
    for (int roomId = 1; roomId <= kRooms; ++roomId) {
        SCOPED_TRACE(fmt::format("room {}", roomId));
        const int items = static_cast<int>(ItemsOfRoom(roomId).Items().size());

        for (int bought = 0; bought < items; ++bought) {
            StartIn(LoadSceneUtility::HomeDesignSceneName, roomId, bought);
            const std::string id = ItemsOfRoom(roomId)[bought]["id"].AsText();
            ExpectRoomOn("the offer of " + id);
            driver.Press(id + "/icon");
            ExpectRoomOn("the price of " + id);
        }

        StartIn(LoadSceneUtility::HomeDesignSceneName, roomId, items);
        driver.Press("Hud/Edit");
        ExpectRoomOn("edit mode");
        driver.Press("edit_" + ItemsOfRoom(roomId)[0]["id"].AsText());
        ExpectRoomOn("picker");
    }
}

using RoomForRectangleTest = RoomForAdsTest;

TEST_P(RoomForRectangleTest, NoAdCoversAControlOfTheLevelStartPopup) {
    StartIn(LoadSceneUtility::HomeDesignSceneName);
    driver.Press("Hud/Play");
    driver.Press("PopupGameStart/Close");
    driver.Press("Hud/Play");
    ExpectRoomOn("level start");
    // On a small phone there is no room for the rectangle, so it must not come.
    const bool isShort = GetParam().pixels.y < 2 * GetParam().pixels.x;
    EXPECT_EQ(driver.IsVisible("AdRectangle"), GetParam().units == 480 || !isShort);

    // Checks the probe itself: it must find a button that is moved under the ad.
    const SceneObject* banner = driver.Find("AdBanner");
    SceneObject* play = driver.Find("ButtonPlay");
    play->SetWorldPosition(Camera::For(play)->ScreenToWorld(driver.MiddleOf(banner)));
    EXPECT_THAT(ControlsUnder(*banner->GetComponent<AdPanel>()), testing::Contains(play->Path()));

    // A booster that the player can neither use nor pay for leads to the shop.
    Player().match3Data.headStartBoosterCounts = {0, 0, 0};
    driver.Press("Booster0");
    ExpectRoomOn("the shop over the level start");
    EXPECT_TRUE(driver.IsVisible("PopupGemStore"));
}

TEST_P(RoomForAdsTest, NoAdCoversAControlInALevelOrItsPopups) {
    EnterLevel();
    ExpectRoomOn("level");

    for (const PopupType type : kPopupsOfALevel) {
        // Most of them lead out of the level when they close.
        EnterLevel();
        ExpectRoomOnPopup(type);
    }
}

// With the largest banner of any phone.
INSTANTIATE_TEST_SUITE_P(Shapes, RoomForAdsTest,
                         testing::Values(Shape{"Tablet", {768, 1024}, 320}, Shape{"Phone", {540, 960}, 320},
                                         Shape{"TallPhone", {540, 1260}, 320}),
                         testing::PrintToStringParamName());

INSTANTIATE_TEST_SUITE_P(
    Shapes, RoomForRectangleTest,
    testing::Values(Shape{"Tablet", {768, 1024}, 480}, Shape{"Phone480", {540, 960}, 480},
                    Shape{"Phone411", {540, 960}, 411}, Shape{"Phone360", {540, 960}, 360},
                    Shape{"Phone320", {540, 960}, 320}, Shape{"TallPhone411", {540, 1260}, 411},
                    Shape{"TallPhone360", {540, 1260}, 360}, Shape{"TallPhone320", {540, 1260}, 320}),
    testing::PrintToStringParamName());

} // namespace
} // namespace plum
