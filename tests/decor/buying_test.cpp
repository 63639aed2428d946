#include "core/events.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/tables/prices.h"
#include "core/text/localization.h"
#include "decor/home_test.h"
#include "engine/audio/audio_mixer.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

using Buying = HomeTest;

const Vec2 kSky{540, 1600};

TEST_F(Buying, ThePickerOfAPaidItemClosesOnlyByApplying) {
    StartHome(1, 1);
    Pay("sofa");
    EXPECT_FALSE(driver.IsVisible("Picker/Exit"));
    driver.Tap(kSky);
    driver.Tap("Picker/Look3");
    StepSeconds(0.5f);
    ASSERT_TRUE(driver.CanPress("Picker/Apply"));

    Restart();
    EXPECT_EQ(Player().cointCount, kCoins - CostOf("sofa"));
    EXPECT_TRUE(Item("sofa").IsUnlocked());
    EXPECT_EQ(Item("sofa").Data().variantIndex, 0);
    EXPECT_FALSE(Item("sofa").Data().IsVariantUnlocked(2));
}

TEST_F(Buying, ThePricePanelStandsTenUnitsFromItsIcon) {
    StartHome(1, 1);
    const float iconY = Item("sofa").GetIcon()->WorldRect().Center().y;
    driver.Press("sofa/icon");
    StepSeconds(0.3f);
    EXPECT_NEAR(driver.Find("PricePanel")->WorldPosition().y, iconY - 10, 0.4f) << "the icon bobs a little";
}

TEST_F(Buying, ADoubleTapOnAnIconLeavesItsPricePanelOpen) {
    StartHome(1, 1);
    driver.Press("sofa/icon");
    const Vec2 icon = driver.MiddleOf("sofa/icon");
    Step(8);
    driver.Tap(icon);
    StepSeconds(0.5f);
    EXPECT_TRUE(driver.IsVisible("PricePanel"));

    driver.Tap(icon);
    StepSeconds(0.5f);
    EXPECT_FALSE(driver.IsVisible("PricePanel"));
}

TEST_F(Buying, ThePickerStaysInReachWhenTheScreenGetsNarrower) {
    game->SetScreenSize({1440, 1920});
    StartHome(1, 14);
    OpenPicker("table");

    game->SetScreenSize({900, 2100});
    Step(2);
    EXPECT_TRUE(driver.CanPress("Picker/Apply"));
}

TEST_F(Buying, BoughtItemsSurviveACrash) {
    StartHome(1, 1);
    Buy("sofa");

    Restart(Ending::Kill);
    EXPECT_TRUE(Item("sofa").IsUnlocked());
    EXPECT_EQ(Player().cointCount, kCoins - CostOf("sofa"));
}

TEST_F(Buying, CoinsAndItemAreSavedTogetherAtEveryMomentOfAPurchase) {
    StartHome(1, 1);
    const int left = kCoins - CostOf("wall");
    Order("wall");
    for (int moment = 0; moment < 12; ++moment) {
        driver.Pause();
        EXPECT_EQ(SavedPlayer().cointCount, SavedItem(1, "wall").id.empty() ? kCoins : left);
        driver.Resume();
        Step(5);
    }

    Restart(Ending::Kill);
    EXPECT_TRUE(Item("wall").IsUnlocked());
    EXPECT_EQ(Player().cointCount, left);
}

TEST_F(Buying, AReturningPlayersFirstPauseSaves) {
    StartAsReturningPlayer([](PlayerData& player) { Furnish(player, 1, 1); });
    Buy("wall");
    driver.Pause();
    EXPECT_EQ(SavedItem(1, "wall").id, "wall");
    EXPECT_EQ(SavedPlayer().cointCount, Prices::Instance().startingCoins - CostOf("wall"));
}

TEST_F(Buying, APreviewIsNeverSavedAndLeavingPutsTheOldLookBack) {
    StartHome(1, 2);
    OpenPicker("wall");
    driver.Tap("Picker/Look3");
    EXPECT_EQ(Item("wall").Data().variantIndex, 2);

    driver.Pause();
    EXPECT_EQ(SavedItem(1, "wall").variantIndex, 0);
    driver.Resume();

    driver.Tap(kSky);
    StepSeconds(0.5f);
    EXPECT_EQ(Item("wall").Data().variantIndex, 0);
    EXPECT_TRUE(driver.CanPress("edit_wall"));
}

TEST_F(Buying, ALookForGemsIsChargedOnceAndNeedsEnoughGems) {
    StartHome(1, 2);
    const int cost = Item("wall").Data().variantCosts[2].value;
    Player().gemCount = cost - 1;
    OpenPicker("wall");
    GameAudio().ForgetPlayed();
    ApplyLook(3);
    EXPECT_TRUE(driver.IsVisible("Picker"));
    EXPECT_FALSE(Item("wall").Data().IsVariantUnlocked(2));
    EXPECT_THAT(GameAudio().Played(), testing::Contains("ClickFailed"));

    Player().gemCount = cost + 7;
    for (int time = 0; time < 2; ++time) {
        ApplyLook(3);
        EXPECT_EQ(Player().gemCount, 7);
        driver.Press("edit_wall");
        StepSeconds(0.3f);
        EXPECT_FALSE(driver.IsVisible("Picker/Look3/Tag"));
    }

    Restart();
    EXPECT_EQ(Item("wall").Data().variantIndex, 2);
    EXPECT_TRUE(Item("wall").Data().IsAllVariantUnlocked());
}

TEST_F(Buying, ALookForAnAdNeedsTheWholeAd) {
    StartHome(1, 3);
    OpenPicker("sofa");
    ApplyLook(3);
    LeaveRewardedAdEarly();
    EXPECT_FALSE(Item("sofa").Data().IsVariantUnlocked(2));

    StepSeconds(5);
    ApplyLook(3);
    WatchRewardedAd();
    driver.Pause();
    EXPECT_EQ(SavedItem(1, "sofa").variantIndex, 2);
    EXPECT_EQ(SavedItem(1, "sofa").variantUnlockedBits, 0b111);
}

TEST_F(Buying, WithoutAnAdALookSaysWhy) {
    ChangeServices(R"({"modes": {"admob": "fails", "max": "fails"}})");
    StartHome(1, 3);
    OpenPicker("sofa");
    ApplyLook(3);
    EXPECT_TRUE(driver.IsVisible(Localize("load_ads_fail")));
    EXPECT_EQ(TopPopupType(), PopupType::None);

    ChangeServices(R"({"modes": {"connectivity": "offline"}})");
    ApplyLook(3);
    EXPECT_EQ(TopPopupType(), PopupType::PopupNoConnection);
}

TEST_F(Buying, AnItemForAnAdNeedsNoCoinsAndAFailedAdFreesTheScreen) {
    StartHome(1, 8, [](PlayerData& player) { player.cointCount = 0; });
    Order("shelf");
    LeaveRewardedAdEarly();
    StepSeconds(5);
    EXPECT_TRUE(driver.CanPress("Hud/Play"));
    EXPECT_FALSE(Item("shelf").Data().paid);

    Buy("shelf");
    EXPECT_TRUE(Item("shelf").IsUnlocked());
}

TEST_F(Buying, AnAdsLateRewardPaysForItsOwnItem) {
    StartHome(1, 8, [](PlayerData&) { ScriptedKit::Install(); });
    const auto ad = WatchInVain([this] { Order("shelf"); });
    driver.Press("shelf/icon");
    ad->reward("prize");
    StepSeconds(0.5f);
    EXPECT_TRUE(Item("shelf").Data().paid);
    driver.Tap(kSky);
    StepSeconds(1);
    driver.Press("shelf/icon");
    driver.Press("Picker/Apply");
    EXPECT_TRUE(StepUntil([] { return Item("shelf").IsUnlocked(); }));
}

TEST_F(Buying, AnUnaffordableItemOffersALevelAndCostsNothing) {
    StartHome(1, 12);
    const int gems = CostOf("teaset") - 1;
    Player().gemCount = gems;
    Order("teaset");
    StepSeconds(1);
    EXPECT_EQ(TopPopupType(), PopupType::PopupRequirePlayMatch3);
    EXPECT_FALSE(driver.IsVisible("PricePanel"));
    EXPECT_EQ(Player().gemCount, gems);
    EXPECT_EQ(Player().cointCount, kCoins);
}

TEST_F(Buying, AnAdsLateRewardFindsItsItemAfterAChangeOfRooms) {
    for (const int roomNow : {1, 2}) {
        SCOPED_TRACE(roomNow);
        NewGame();
        StartHome(1, 8, [](PlayerData& player) {
            player.homeDesignData.SetUnlockRoom(2);
            ScriptedKit::Install();
        });
        const auto adForItem = WatchInVain([this] { Order("shelf"); });
        const auto adForLook = WatchInVain([this] {
            OpenPicker("sofa");
            ApplyLook(3);
        });

        Model::Instance().playRoomData.id = roomNow;
        Model::Instance().UpdatePlayerHomeDesignData();
        LoadSceneUtility::ReloadCurrentScene();
        ASSERT_TRUE(StepUntil([] { return !LoadSceneUtility::IsChanging(); }));
        adForItem->reward("prize");
        adForLook->reward("prize");
        Step();
        EXPECT_EQ(SavedItem(1, "shelf").id, "shelf");
        EXPECT_EQ(SavedItem(1, "sofa").variantUnlockedBits, 0b111);
    }
}

TEST_F(Buying, GemsThatAreSpentElsewhereWhileTheyFlyPayForNothingAndBuyNothing) {
    StartHome(1, 12, [](PlayerData& player) { player.gemCount = 10; });
    const int price = Item("teaset").Data().costToUnlock.value;
    Order("teaset");
    Step(10);
    Player().gemCount = price - 1;
    StepSeconds(2);
    EXPECT_FALSE(driver.IsVisible("Picker"));
    EXPECT_FALSE(Item("teaset").Data().paid);
    EXPECT_EQ(driver.TextOf("CurrencyBar/Gems/Amount"), std::to_string(price - 1));

    Player().gemCount = price + 3;
    Pay("teaset");
    EXPECT_EQ(Player().gemCount, 3);
    EXPECT_EQ(driver.TextOf("CurrencyBar/Gems/Amount"), "3");
}

TEST_F(Buying, ALookThatIsAppliedWhileThePickerOpensClosesIt) {
    StartHome(1, 1);
    Order("wall");
    ASSERT_TRUE(StepUntil([this] { return driver.IsVisible("Picker/Apply"); }));
    Step(6);
    driver.Tap("Picker/Apply");
    ASSERT_TRUE(Item("wall").IsUnlocked());

    SkipDialogue();
    driver.Until("Hud/Play");
    EXPECT_FALSE(driver.IsVisible("Picker"));
}

TEST_F(Buying, ATapOnABoughtItemOpensItsPickerAndOneOnAWornItemDoesNot) {
    StartHome(1, 1);
    driver.Until("Hud/Play");
    driver.Tap(Vec2(430, 1020));
    EXPECT_FALSE(driver.IsVisible("Picker"));
    driver.Tap(Vec2(850, 620));
    EXPECT_TRUE(driver.IsVisible("Picker"));
}

TEST_F(Buying, TheEditModeShowsBoughtAndOfferedItemsAndSurvivesAQuickReopening) {
    StartHome(1, 1);
    driver.Press("Hud/Edit");
    StepSeconds(0.3f);
    EXPECT_TRUE(driver.CanPress("edit_platform"));
    EXPECT_TRUE(driver.CanPress("edit_sofa"));
    EXPECT_FALSE(driver.IsVisible("edit_fountain"));

    driver.Tap("EditMode/Done");
    UITransitionEvents().NotifyEvent(UITransitionEventId::ShowEdit);
    StepSeconds(1);
    EXPECT_TRUE(driver.CanPress("EditMode/Done"));

    driver.Tap("edit_sofa");
    StepSeconds(0.5f);
    EXPECT_EQ(driver.TextOf("PricePanel/Name"), "Sofa");
    EXPECT_FALSE(driver.IsVisible("EditMode/Done"));
}

TEST_F(Buying, RandomTapsNeitherLockTheScreenNorChargeAWrongAmount) {
    StartHome(2);
    const char* const controls[] = {"icon",         "PricePanel",  "Picker/Look1",  "Picker/Look2",
                                    "Picker/Apply", "Picker/Exit", "EditMode/Done", "Hud/Edit",
                                    "edit_floor",   "edit_wall",   "Dialogue/Skip"};
    Random random(7);

    for (int round = 0; round < 150 && Model::Instance().playRoomData.GetUnlockedItemCount() < 12; ++round) {
        for (int tap = 0; tap < 60; ++tap) {
            const char* control = random.Pick(controls);
            if (IsAdShowing()) {
                random.Chance(0.5f) ? WatchRewardedAd() : LeaveRewardedAdEarly();
            } else if (random.Chance(0.1f)) {
                driver.Tap(Vec2(random.Range(200, 880), random.Range(400, 1600)));
            } else if (driver.IsVisible(control)) {
                driver.Tap(control);
            }
            Step(random.Range(0, 8));
        }

        // From any state, ordinary taps must lead back to the home screen.
        for (int attempt = 0; attempt < 20; ++attempt) {
            StepSeconds(0.8f);
            if (IsAdShowing()) {
                WatchRewardedAd();
            } else if (PopupBase* popup = PopupSystem::Instance().TopPopup()) {
                popup->Dismiss();
            } else if (driver.CanPress("Hud/Play")) {
                break;
            }
            for (const char* way : {"Dialogue/Skip", "Picker/Exit", "Picker/Look1", "Picker/Apply", "Done"}) {
                if (driver.CanPress(way)) {
                    driver.Tap(way);
                }
            }
            if (driver.IsVisible("PricePanel")) {
                driver.Tap(Vec2(20, 1000));
            }
        }
        ASSERT_TRUE(driver.CanPress("Hud/Play")) << "round " << round;

        int spent = 0;
        for (const auto& item : Model::Instance().playRoomData.GetDictionary()) {
            EXPECT_EQ(item->paid, item->unlocked) << item->id;
            EXPECT_TRUE(!item->unlocked || item->IsVariantUnlocked(item->variantIndex)) << item->id;
            spent += item->unlocked && item->costToUnlock.type == CurrencyType::Coin
                         ? item->costToUnlock.value
                         : 0;
        }
        ASSERT_EQ(Player().cointCount, kCoins - spent);
    }
    EXPECT_GE(Model::Instance().playRoomData.GetUnlockedItemCount(), 5);
}

} // namespace

} // namespace plum
