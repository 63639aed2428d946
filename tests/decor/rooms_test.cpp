#include "core/save/model.h"
#include "core/text/localization.h"
#include "decor/dialogue/dialogue.h"
#include "decor/home/touch_effect.h"
#include "decor/home_test.h"
#include "decor/room/camera_setup.h"
#include "decor/room/room_data.h"
#include "engine/data/resources.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screenshot.h"
#include "engine/graphics/sprite_renderer.h"
#include "tools/driver/script.h"

#include <set>

namespace plum {

namespace {

using testing::ElementsAre;

class EveryRoom : public HomeTest, public testing::WithParamInterface<int> {
protected:
    static std::vector<DesignItemView*> Items() {
        return FindObject("items")->GetComponentsInChildren<DesignItemView>();
    }

    /// Whether that item can only be offered once `first` has been bought.
    static bool LeadsTo(const DesignItemView& first, const DesignItemView& later) {
        const std::string& previous = later.Data().previousId;
        return !previous.empty() && (previous == first.GetId() || LeadsTo(first, Item(previous)));
    }

    void StartFinishedRoom(int roomId, const Prepare& prepare = {}) {
        const int count = RoomDataTable::Instance().GetRoomDataWithId(roomId)->maxItemCount;
        StartHome(roomId, count, [&](PlayerData& player) {
            player.homeDesignData.GetCurrentUnlockedRoomData()->decorAwards = {count};
            Invoke(prepare, player);
        });
    }
};

INSTANTIATE_TEST_SUITE_P(Rooms, EveryRoom, testing::Values(1, 2, 3));

TEST_P(EveryRoom, FollowsTheRulesForRoomFiles) {
    StartHome(GetParam());
    const RoomData& room = *RoomDataTable::Instance().GetRoomDataWithId(GetParam());
    EXPECT_GE(Items().size(), Model::kMinRoomItems);
    EXPECT_FALSE(WasLogged("are not match"));
    EXPECT_TRUE(Sprite::Exists(room.circleSprite));

    std::vector<Dialogue> lines = room.startDialogs;
    lines.insert(lines.end(), room.completeDialogs.begin(), room.completeDialogs.end());
    std::set<std::string> ids{""};

    CustomLocalization::SetLanguage(LanguageType::RUSSIAN);
    for (const DesignItemView* item : Items()) {
        const DesignItemData& data = item->Data();
        SCOPED_TRACE(data.id);
        EXPECT_TRUE(ids.contains(data.previousId));
        EXPECT_TRUE(ids.insert(data.id).second);
        EXPECT_NE(item->LocalizedName(), data.displayName);

        const Currency& price = data.costToUnlock;
        const bool inMoney = price.type == CurrencyType::Coin || price.type == CurrencyType::Gem;
        EXPECT_TRUE(inMoney ? price.value >= 2 : price.type == CurrencyType::Ads && price.value == 1);

        EXPECT_EQ(data.variantIndex, -1);
        EXPECT_EQ(item->GetVariantCount(), 3);
        EXPECT_TRUE(data.IsVariantUnlocked(0));
        for (const Currency& look : data.variantCosts) {
            EXPECT_THAT(look.type, testing::AnyOf(CurrencyType::None, CurrencyType::Gem, CurrencyType::Ads));
        }

        const auto& own = item->Owner()->GetComponent<DesignItemDialogue>()->dialogues;
        lines.insert(lines.end(), own.begin(), own.end());
    }

    for (const Dialogue& line : lines) {
        EXPECT_NE(line.GetContent(), "") << line.content;
    }
}

TEST_P(EveryRoom, IsFinishedInAnyOrderOfPurchases) {
    for (uint64_t seed = 1; seed <= 3; ++seed) {
        NewGame(Ending::Kill);
        StartHome(GetParam(), 0, [](PlayerData& player) {
            player.homeDesignData = {};
            Furnish(player, GetParam(), 0);
        });

        Random random(seed);
        int coins = kCoins;
        for (size_t bought = 0; bought < Items().size(); ++bought) {
            const std::vector<std::string> offers = Offers();
            ASSERT_FALSE(offers.empty());
            EXPECT_LE(offers.size(), 4u);

            const std::string id = random.Pick(offers);
            const Currency price = Item(id).Data().costToUnlock;
            Buy(id);
            coins -= price.type == CurrencyType::Coin ? price.value : 0;
            ASSERT_TRUE(Item(id).IsUnlocked()) << id;
        }

        EXPECT_EQ(Player().cointCount, coins);
        EXPECT_EQ(Player().homeDesignData.unlockedRoomData.size(), std::min(GetParam() + 1, 3));
        EXPECT_TRUE(StepUntil([] { return TopPopupType() == PopupType::PopupRewardDecorComplete; }));
    }
}

TEST_P(EveryRoom, HasOfferIconsThatOverlapNeitherEachOtherNorTheBars) {
    TurnAdsOn();
    StartFinishedRoom(GetParam(), [](PlayerData& player) { player.match3Data.level = 12; });
    const float top = FindObject("Hud/Progress")->WorldRect().min.y;
    const float bottom = FindObject("Hud/Play")->WorldRect().max.y;

    for (const DesignItemView* item : Items()) {
        SCOPED_TRACE(item->GetId());
        EXPECT_LT(item->GetIcon()->WorldRect().max.y, top);
        EXPECT_GT(item->GetSpriteRenderers().front()->Owner()->WorldPosition().y, bottom);

        for (const DesignItemView* other : Items()) {
            const Vec2 apart = glm::abs(Vec2(item->GetIcon()->position - other->GetIcon()->position));
            EXPECT_TRUE(other == item || glm::length(apart) >= 6) << other->GetId();

            const bool neverTogether = other == item || LeadsTo(*item, *other) || LeadsTo(*other, *item);
            EXPECT_TRUE(neverTogether || apart.x >= 7.5f || apart.y >= 7) << other->GetId();
        }
    }
}

TEST_P(EveryRoom, KeepsANewItemInViewDuringItsDialogue) {
    const char* const inTheLowerCorner[] = {"fountain", "basket", "armchair"};
    const std::string id = inTheLowerCorner[GetParam() - 1];
    StartHome(GetParam(), GetParam() == 3 ? 8 : 14);
    Pay(id);
    driver.Press("Picker/Apply");
    WaitForWholeLine();

    EXPECT_GT(FindObject("Dialogue/BottomBar")->WorldRect().min.y, Item(id).WorldBounds().max.y);
}

TEST_P(EveryRoom, KeepsItsFurnitureBetweenTheSideButtons) {
    StartFinishedRoom(GetParam());
    const float left = FindObject("Hud/LeftColumn")->WorldRect().max.x;
    const float right = FindObject("Hud/RightColumn")->WorldRect().min.x;
    const float lowestButton = FindObject("Hud/LeftColumn")->WorldRect().min.y;

    for (const DesignItemView* item : Items()) {
        // Floors and walls run behind the buttons, and so may the glow of a lamp.
        const Rect bounds = item->WorldBounds();
        if (bounds.Size().x < 30 && item->GetId() != "lamp" && bounds.max.y > lowestButton) {
            EXPECT_GT(bounds.min.x, left - 0.5f) << item->GetId();
            EXPECT_LT(bounds.max.x, right + 0.5f) << item->GetId();
        }
    }
}

TEST_F(HomeTest, OnlyTheShownLookIsAnimated) {
    const auto isAlive = [](const char* look) {
        return FindObject(fmt::format("{}_life", look))->IsActive();
    };
    StartHome(2, 3);
    EXPECT_FALSE(isAlive("stove_1"));
    EXPECT_FALSE(isAlive("basket_1"));

    Buy("stove");
    EXPECT_TRUE(isAlive("stove_1"));

    OpenPicker("stove");
    driver.Tap("Picker/Look2");
    EXPECT_FALSE(isAlive("stove_1"));
    EXPECT_TRUE(isAlive("stove_2"));

    driver.Tap("Picker/Exit");
    EXPECT_TRUE(isAlive("stove_1"));
    EXPECT_FALSE(isAlive("stove_2"));
}

TEST_P(EveryRoom, FillsEveryShapeOfScreenWithinTheDrawingBudget) {
    StartFinishedRoom(GetParam());
    const auto* background = FindObject("room/background")->GetComponent<SpriteRenderer>();

    for (const Vec2 screen : {Vec2(600, 800), Vec2(450, 800), Vec2(360, 840)}) {
        game->SetScreenSize(screen);
        Step(2);
        const Rect view = Camera::Main()->WorldView();
        EXPECT_EQ(view.Intersection(background->WorldBounds()), view);
        EXPECT_GE(view.Size().x, 39.3f);
        EXPECT_GE(view.Size().y, 69.9f);
    }

    CaptureScreen();
    EXPECT_THAT(CurrentDrawStatistics().drawCalls, testing::AllOf(testing::Gt(0), testing::Le(80)));
    EXPECT_LE(CurrentDrawStatistics().textureMegabytes, 200);
}

TEST_F(HomeTest, TheFirstFourItemsWhosePrerequisitesAreBoughtAreOffered) {
    StartHome();
    EXPECT_THAT(Offers(), ElementsAre("platform"));
    Buy("platform");
    EXPECT_THAT(Offers(), ElementsAre("wall", "sofa", "rug", "plants"));
    Buy("wall");
    EXPECT_THAT(Offers(), ElementsAre("sofa", "rug", "plants", "window"));
}

TEST_F(HomeTest, ABrokenRoomFallsBackToTheFirstAndKeepsItsItems) {
    ExpectError("Load assetbundle failed : room_2");
    ExpectError("Room 2 cannot be shown");
    StartHome(2, 5, [](PlayerData&) { resources::Override("data/rooms/room_2", "{\"items\": ["); });

    EXPECT_THAT(Offers(), ElementsAre("platform"));
    driver.Pause();
    PlayerData saved = SavedPlayer();
    EXPECT_EQ(saved.homeDesignData.currentRoomId, 1);
    EXPECT_EQ(saved.homeDesignData.GetUnlockedRoomData(2)->boughtItemData.size(), 5u);
    EXPECT_EQ(saved.homeDesignData.GetUnlockedRoomData(3), nullptr);
}

TEST_F(HomeTest, AnUnknownRoomFallsBackToTheFirst) {
    ExpectError("Room 9 cannot be shown");
    StartHome(1, 1, [](PlayerData& player) { player.homeDesignData.currentRoomId = 9; });
    EXPECT_EQ(Player().homeDesignData.currentRoomId, 1);
    EXPECT_TRUE(Item("platform").IsUnlocked());
}

TEST_F(HomeTest, ABundleIsReadOnceUntilItIsUnloaded) {
    auto& bundles = RoomAssetBundleManager::Instance();
    const RoomBundle* bundle = bundles.GetRoomAssetBundle("room_1");
    ASSERT_NE(bundle, nullptr);

    resources::Override("data/rooms/room_1", "");
    EXPECT_EQ(bundles.GetRoomAssetBundle("room_1"), bundle);

    ExpectError("Load assetbundle failed : room_1");
    ExpectError("Assetbundle not been loaded before : room_1");
    bundles.UnloadRoomAssetBundle("room_1", true);
    EXPECT_EQ(bundles.GetRoomAssetBundle("room_1"), nullptr);
    bundles.UnloadRoomAssetBundle("room_1", true);
}

TEST_F(HomeTest, TheFurnishCommandAlsoChangesTheRoomOnTheScreenAndTheNextSave) {
    StartHome(1, 1);

    RunScriptLine("furnish 1 3");
    RunScriptLine("pause");
    EXPECT_EQ(SavedItem(1, "sofa").id, "sofa");

    RunScriptLine("resume");
    RunScriptLine("scene HomeDesignScene");
    EXPECT_TRUE(Item("sofa").Data().unlocked);
}

TEST_F(HomeTest, ARoomCanSetItsOwnCameraLimits) {
    Json room = resources::LoadJson("data/rooms/room_1");
    room.Set("fitScreen", Json::Map{{"maxCameraOrthoSize", 40}});
    StartHome(1, 1, [&room](PlayerData&) { resources::Override("data/rooms/room_1", room.Dump()); });
    EXPECT_EQ(Camera::Main()->halfHeight, 40);
}

TEST_F(HomeTest, ATapSparklesUnderTheFingerForAMoment) {
    StartHome();
    const auto* sparks = TouchEffect::Instance().Owner()->GetComponentInChildren<ParticleSystem>();
    const Vec2 finger(300, 1500);

    driver.Tap(finger);
    const Vec2 place = Camera::For(sparks->Owner())->WorldToScreen(sparks->Owner()->WorldPosition());
    EXPECT_LT(glm::distance(place, finger), 1);
    EXPECT_TRUE(sparks->IsPlaying());

    StepSeconds(2);
    EXPECT_FALSE(sparks->IsPlaying());
}

TEST(CameraLimits, RestrictTheVisibleHeightAndWidth) {
    EXPECT_EQ(CameraLimits().HalfHeightFor(9.0f / 16), 35);
    EXPECT_NEAR(CameraLimits().HalfHeightFor(16.0f / 9), 32.8f, 0.05f);
}

} // namespace

} // namespace plum
