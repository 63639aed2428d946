#include "ads/ad_remote_config.h"
#include "core/tables/progression.h"
#include "core/text/date_time.h"
#include "decor/home/home_hud.h"
#include "decor/home/popup_chain.h"
#include "decor/home_test.h"
#include "engine/graphics/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "events/collector/collector.h"
#include "events/event_time.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "events/quests/quest.h"
#include "shop/rewards/reward_destination.h"
#include "tools/driver/script.h"
#include "ui/popup/popup_system.h"

#include <set>

namespace plum {

namespace {

using enum PopupType;

class Greeting : public HomeTest {
protected:
    /// Starts a new game on that day, as a player who has seen all introductions.
    void StartOn(const char* day, int level, const Prepare& prepare = {}) {
        options.dataFolder += "_";
        NewGame(Ending::Kill);
        GameClock().SetLocalNow(*ParseWallTime(std::string(day) + "T12:00:00"));

        StartHome(1, 1, [&](PlayerData& player) {
            player.match3Data.level = player.itemUnlocked = level;
            IntroduceAllEvents(player);
            Invoke(prepare, player);
        });
    }

    /// Closes each popup that comes up, until none does.
    std::vector<PopupType> PopupsShown() {
        std::vector<PopupType> shown;
        while (shown.size() < 12 && StepUntil([] { return TopPopupType() != None; }, 3)) {
            StepSeconds(2.5f);
            if (TopPopupType() == PopupIntroduceSeasonPass || TopPopupType() == PopupIntroduceCollector) {
                PopupSystem::Instance().TopPopup()->Dismiss();
            }
            shown.push_back(TopPopupType());
            if (shown.back() == PopupItemUnlocked) {
                driver.Tap("PopupItemUnlocked/Claim");
            }
            PopupSystem::Instance().TopPopup()->Dismiss();
        }
        return shown;
    }

    static constexpr auto kPlainMonday = "2027-03-01";
};

TEST_F(Greeting, AGardenButtonReturnsAfterItsCoolDown) {
    StartOn(kPlainMonday, 31, [](PlayerData& player) {
        player.gardenQuestData.nextActiveGardenQuest = EventTime::NewGardenCoolDown();
    });
    PopupsShown();
    EXPECT_FALSE(driver.IsVisible("garden_quest_button"));

    RunScriptLine("clock 86400");
    StepSeconds(1.5f);
    EXPECT_TRUE(driver.IsVisible("garden_quest_button"));
}

TEST_F(Greeting, TheCollectorsButtonLeavesWithItsEvent) {
    StartOn(kPlainMonday, 31);
    PopupsShown();
    ASSERT_TRUE(driver.IsVisible("collector_button"));

    driver.MoveClock(CollectorUtility::expiredDuration);
    StepSeconds(1.5f);
    EXPECT_FALSE(driver.IsVisible("collector_button"));
    driver.MoveClock(CollectorUtility::delayTime);
    StepSeconds(1.5f);
    EXPECT_TRUE(driver.IsVisible("collector_button"));
}

TEST_F(Greeting, TheButtonsShowTheEventsThatBeganWhileTheGameWasAway) {
    StartOn(kPlainMonday, 31, [](PlayerData& player) {
        player.collectorData.itemCount = player.collectorData.claimedItemCountTemp = 400;
    });
    PopupsShown();
    const Slider* progress = driver.Find("collector_button")->GetComponentInChildren<Slider>();
    EXPECT_EQ(progress->Value(), 1) << "two prizes wait";

    driver.Pause();
    driver.MoveClock(7 * kSecondsPerDay);
    driver.Resume();
    Step();
    EXPECT_EQ(progress->Value(), 0);
    EXPECT_EQ(driver.TextOf("season_pass_button/CaptionText"), "6d:23h");

    OpenPopup(PopupSetting);
    StepSeconds(1);
    driver.Pause();
    driver.MoveClock(8 * kSecondsPerDay);
    driver.Resume();
    driver.Press("PopupSetting/Close");
    StepSeconds(1);
    EXPECT_EQ(driver.TextOf("season_pass_button/CaptionText"), "6d:23h") << "behind a popup";

    driver.MoveClock(8 * kSecondsPerDay);
    StepSeconds(1);
    EXPECT_EQ(driver.TextOf("season_pass_button/CaptionText"), "6d:23h") << "before the player's eyes";
}

TEST_F(Greeting, TheQuestsAndTheWheelAreMarkedAsSoonAsSomethingWaits) {
    StartOn(kPlainMonday, 31, [](PlayerData& player) {
        player.spinCount = 0;
        player.lastSpinTime = DateTimeUtility::GetNow().ToString();
    });
    PopupsShown();
    EXPECT_FALSE(driver.IsVisible("quests_button/Badge"));
    EXPECT_FALSE(driver.IsVisible("wheel_button/Badge"));

    Player().questData.allQuest.front()->currentCount = 1000000;
    driver.MoveClock(kSecondsPerDay);
    Step();
    EXPECT_TRUE(driver.IsVisible("quests_button/Badge"));
    EXPECT_TRUE(driver.IsVisible("wheel_button/Badge"));
}

TEST_F(Greeting, APackThatReturnsCountsItsOwnTime) {
    StartOn("2027-03-05", 31);
    PopupsShown();
    ASSERT_EQ(driver.TextOf("pack_weekly_button/CaptionText"), "2d:11h");

    // The next weekend's offer is on when the popup closes.
    OpenPopup(PopupSetting);
    StepSeconds(1);
    driver.MoveClock(8 * kSecondsPerDay);
    StepSeconds(1);
    driver.Press("PopupSetting/Close");
    StepSeconds(1);
    EXPECT_EQ(driver.TextOf("pack_weekly_button/CaptionText"), "1d:11h");
}

TEST_F(Greeting, TheTicketsOfASeasonThatIsOverAreNotCelebrated) {
    for (const auto& [seasonEnd, isOver] :
         {std::pair("2027-03-02 10:00:00", false), {"2027-02-28 10:00:00", true}}) {
        StartOn(kPlainMonday, 31, [end = seasonEnd](PlayerData& player) {
            player.nextSeasonPassTime = end;
            player.seasonPassData.itemCount = 3;
        });
        EXPECT_EQ(testing::Value(PopupsShown(), testing::Contains(PopupReward)), !isOver) << seasonEnd;
    }
}

TEST_F(Greeting, WonTicketsFlyToTheWheelAndBoostersToPlay) {
    const auto target = [](RewardType kind) {
        const Vec2 place(RewardDestination::Of(kind));
        return PopupSystem::Instance().popupCamera->WorldToScreen(place);
    };

    for (const Vec2 screen : {Vec2(1080, 1920), Vec2(1080, 2520), Vec2(1440, 1920)}) {
        options.screenSize = screen;
        NewGame(Ending::Kill);
        StartAsReturningPlayer([](PlayerData& player) {
            Furnish(player, 1, 1);
            player.match3Data.level = player.itemUnlocked = 31;
            IntroduceAllEvents(player);
        });
        ASSERT_TRUE(StepUntil([] { return TopPopupType() != None; }));
        StepSeconds(1);
        const Vec2 ticket = target(RewardType::freeSpinTicket);
        const Vec2 booster = target(RewardType::HeadStartBoosterMove);

        PopupsShown();
        driver.Until("Hud/Play");
        EXPECT_LT(glm::distance(ticket, driver.MiddleOf("wheel_button")), 1);
        EXPECT_LT(glm::distance(booster, driver.MiddleOf("Hud/Play")), 1);
    }
}

TEST_F(Greeting, TheFirstRuleThatAppliesOpensItsPopup) {
    struct Case {
        const char* day;
        int level;
        std::vector<PopupType> shown;
    };

    const Case cases[] = {
        {kPlainMonday, 2, {}},
        {kPlainMonday, 8, {PopupDailyBonus}},
        {kPlainMonday, 13, {PopupRating}},
        {kPlainMonday, 16, {PopupStarterPack}},
        {kPlainMonday, 23, {PopupRating}},
        {"2027-03-05", 20, {PopupWeeklyPack}},
        {"2027-03-26", 20, {PopupMonthlyPack}},
        {"2027-12-24", 20, {PopupDailyBonus}},
        {"2027-12-24", 22, {PopupChristmasPack}},
        {"2028-01-10", 22, {PopupNewYearPack}},
        {"2028-02-10", 22, {PopupValentinePack}},
    };
    for (const Case& visit : cases) {
        StartOn(visit.day, visit.level);
        EXPECT_EQ(PopupsShown(), visit.shown) << visit.day << ", level " << visit.level;
        EXPECT_TRUE(driver.CanPress("Hud/Play"));
    }
}

TEST_F(Greeting, APlayerWhoGaveFewerStarsIsAskedAgainOnlyAtALaterLevel) {
    StartOn(kPlainMonday, 13);
    driver.Press("FewerStars");
    Restart();
    EXPECT_THAT(PopupsShown(), testing::IsEmpty());

    Player().match3Data.level = 23;
    Restart();
    EXPECT_THAT(PopupsShown(), testing::ElementsAre(PopupRating));
}

TEST_F(Greeting, NewsPopupsOpenOnceInOrderAndAnOfferEndsTheChain) {
    StartOn(kPlainMonday, 27, [](PlayerData& player) {
        player.itemUnlocked = 0;
        player.next3DaysGiftTime = "2027-02-01 10:00:00";
        player.gardenQuestData.isIntroduced = player.gardenRaceData.isIntroduced = false;
        player.seasonPassData.isIntroduce = player.collectorData.isIntroduce = false;
        CollectorUtility::Available();
        player.collectorData.itemCount = 7;
    });
    EXPECT_THAT(PopupsShown(),
                testing::ElementsAre(PopupReward, PopupItemUnlocked, PopupWelcomeBack, PopupGardenQuest,
                                     PopupGardenRace, PopupSeasonPass, PopupCollector, PopupDailyBonus));

    Restart();
    EXPECT_THAT(PopupsShown(), testing::ElementsAre(PopupDailyBonus));

    for (int visit = 0; visit < 2; ++visit) {
        Restart(Ending::Quit, 2 * kSecondsPerDay);
        EXPECT_THAT(PopupsShown(), testing::Not(testing::Contains(PopupWelcomeBack)));
    }
}

TEST_F(Greeting, TheChainWaitsForAPopupThatTheNewsOpened) {
    StartOn(kPlainMonday, 14, [](PlayerData& player) { player.collectorData.isIntroduce = false; });
    StepSeconds(2);
    ASSERT_EQ(TopPopupType(), PopupCollector);
    OpenPopup(PopupGemStore, CurrentPopupBehaviour::HideTemporary);
    EXPECT_THAT(PopupsShown(), testing::ElementsAre(PopupGemStore, PopupCollector, PopupDailyBonus));
}

TEST_F(Greeting, TheChainGoesOnAfterALostQuestAndEndsWithALostRace) {
    StartOn(kPlainMonday, 26, [](PlayerData& player) {
        GardenQuestUtility::GenerateGardenQuestData();
        player.gardenQuestData.isStartedQuest = player.gardenQuestData.isLoseQuest = true;
    });
    ASSERT_TRUE(StepUntil([] { return TopPopupType() == PopupGardenQuestMap; }));
    driver.Press("PopupLoseQuest/Continue", 30);
    EXPECT_THAT(PopupsShown(), testing::Contains(PopupDailyBonus));
    EXPECT_TRUE(driver.CanPress("Hud/Play"));

    StartOn(kPlainMonday, 26, [](PlayerData& player) {
        GardenRaceUtility::GenerateGardenRace(std::vector<DataLevel>(20, {1, 60}));
        player.nextGardenRaceTime = "2027-02-28 12:00:00";
    });
    ASSERT_TRUE(StepUntil([] { return TopPopupType() == PopupGardenRaceMap; }));
    driver.Press("PopupLoseRaceMassage/Continue", 30);
    EXPECT_THAT(PopupsShown(), testing::Not(testing::Contains(PopupDailyBonus)));
    EXPECT_TRUE(driver.CanPress("Hud/Play"));
}

TEST_F(Greeting, TheStoresReviewDialogCanReplaceTheRatingPopup) {
    const auto useStoreReview = [](PlayerData&) { AdSettings().useIAR = true; };
    StartOn(kPlainMonday, 13, useStoreReview);
    EXPECT_THAT(PopupsShown(), testing::IsEmpty());
    EXPECT_EQ(Sent("review", "launch").size(), 1u);

    ChangeServices(R"({"modes": {"review": "fails"}})");
    StartOn(kPlainMonday, 13, useStoreReview);
    EXPECT_THAT(PopupsShown(), testing::IsEmpty());
    EXPECT_TRUE(WasLogged("In-app review: the request failed"));
    EXPECT_TRUE(driver.CanPress("Hud/Play"));
}

TEST_F(Greeting, TheFanPageButtonShowsWithFewCoinsAndAtEveryFifthLevel) {
    struct Case {
        int level;
        int coins;
        bool liked;
        bool shown;
    };

    StartOn(kPlainMonday, 2);
    const Case cases[] = {
        {5, 300, false, true}, {6, 251, false, false}, {6, 250, false, true}, {5, 0, true, false}};
    for (const Case& visit : cases) {
        Player().match3Data.level = visit.level;
        Player().cointCount = visit.coins;
        Player().fbLiked = visit.liked;
        FindComponent<DirectUIView>()->Show();
        Step(2);
        EXPECT_EQ(driver.IsVisible("like_page_button"), visit.shown) << "case " << &visit - cases;
    }
}

TEST_F(Greeting, TheRandomPopupIsAlwaysOneThatThePlayerCanUse) {
    StartOn(kPlainMonday, 13, [](PlayerData& player) { player.appRated = player.fbLiked = true; });
    std::set<PopupType> picked;
    for (int run = 0; run < 30; ++run) {
        FindComponent<HomePopupChain>()->HandleStartPopups(true);
        picked.insert(TopPopupType());
        PopupSystem::Instance().CloseAllPopupsImmediately();
        Step();
    }
    EXPECT_THAT(picked, testing::UnorderedElementsAre(None, PopupFreeGemAds, PopupRemoveAds));
}

TEST_F(Greeting, HomeButtonsAppearAtTheirUnlockLevels) {
    StartOn(kPlainMonday, 2);
    const Progression::Features& features = Progression::Instance().features;
    const std::pair<const char*, int> gates[] = {
        {"free_gifts", features.freeGifts},
        {"daily_bonus", features.dailyBonus},
        {"quests", features.quests},
        {"wheel", 6},
        {"collector", 14},
        {"garden_race", 17},
        {"season_pass", 21},
        {"garden_quest", 25},
    };
    for (const auto& [button, level] : gates) {
        for (const int playerLevel : {level - 1, level}) {
            Player().match3Data.level = playerLevel;
            FindComponent<DirectUIView>()->Show();
            Step(2);
            EXPECT_EQ(driver.IsVisible(std::string(button) + "_button"), playerLevel == level) << button;
        }
    }
    EXPECT_EQ(driver.TextOf("Play/Level"), "Level 25");
    EXPECT_FALSE(driver.IsVisible("remove_ads_button"));
}

TEST_F(Greeting, NoHomeButtonCoversAnotherOnAnyScreen) {
    StartOn("2027-03-26", 35);
    PopupsShown();

    for (const Vec2 screen : {Vec2(1440, 1920), Vec2(1080, 1920), Vec2(1080, 2520)}) {
        game->SetScreenSize(screen);
        Step(2);

        std::vector<const SceneObject*> buttons;
        for (const Button* button : FindObject("Hud")->GetComponentsInChildren<Button>()) {
            if (button->IsActiveAndEnabled()) {
                buttons.push_back(button->Owner());
            }
        }
        EXPECT_GE(buttons.size(), 21u);

        for (const SceneObject* one : buttons) {
            const Rect area = one->WorldRect();
            EXPECT_EQ(area.Intersection(Camera::Main()->WorldView()), area) << one->name;
            for (const SceneObject* other : buttons) {
                const bool related = one->IsInside(other) || other->IsInside(one);
                EXPECT_TRUE(related || area.Intersection(other->WorldRect()).IsEmpty())
                    << one->name << " covers " << other->name;
            }
        }
    }
}

TEST_F(Greeting, PlayWithoutALifeOpensTheLivesShopAndBackAsksToQuit) {
    StartOn(kPlainMonday, 2, [](PlayerData& player) { player.AddStamina(-5); });
    driver.Press("Hud/Play");
    EXPECT_THAT(PopupsShown(), testing::ElementsAre(PopupStaminaStore));
    driver.Back();
    EXPECT_THAT(PopupsShown(), testing::ElementsAre(PopupQuitGame));
}

} // namespace

} // namespace plum
