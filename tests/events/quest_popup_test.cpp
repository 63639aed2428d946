#include "events/daily_quests_test.h"

#include "ads/advertisement_manager.h"
#include "core/scenes/scene_loader.h"
#include "core/tables/progression.h"
#include "shop/gifts/gift_rules.h"
#include "shop/rewards/reward_popup.h"

namespace plum {

using namespace testing;

class QuestPopupTest : public DailyQuestsTest {
protected:
    void SetUp() override { StartServices(); }

    void OpenQuests() {
        OpenPopup(PopupType::PopupDailyQuest);
        StepSeconds(1.6f);
    }

    static int InGameBoosters() {
        const PlayerMatch3Data& stock = Player().match3Data;
        return stock.GetIngameBoosterCount(BoosterType::Hammer) +
               stock.GetIngameBoosterCount(BoosterType::Bomb) +
               stock.GetIngameBoosterCount(BoosterType::Lighting);
    }

    static void ClaimFirst(int count) {
        for (int row = 0; row < std::ssize(Today().allQuest); ++row) {
            Row(row).claimed = row < count;
            Row(row).currentCount = row < count ? Row(row).GetConfig().targetCount : 0;
        }
    }
};

TEST_F(QuestPopupTest, RowsAreSortedAndShowTheButtonOfTheirState) {
    Deal({{"spin_1", 1}, {"decorate_3", 0}, {"rockets_10", 5}, {"win_levels_3", 3}});
    Row(0).claimed = true;
    OpenQuests();

    EXPECT_EQ(List(), (Names{"win_levels_3", "rockets_10", "decorate_3", "spin_1"}));
    EXPECT_EQ(driver.TextOf("Quest1/Progress/Caption"), "5/10");
    const std::string shown[] = {"Claim", "Swap", "Swap", "Tick"};
    for (int row = 0; row < 4; ++row) {
        for (const auto part : {"Claim", "Swap", "Tick"}) {
            EXPECT_EQ(driver.IsVisible(fmt::format("Quest{}/{}", row, part)), part == shown[row])
                << row << part;
        }
    }
}

TEST_F(QuestPopupTest, TheAdBannerIsHiddenWhileThePopupIsOpen) {
    NewGame();
    TurnAdsOn();
    StartServices(MakeVeteran);
    Ads().ShowBannerAd("test");
    Step(5);
    ASSERT_TRUE(driver.IsVisible("AdBanner"));

    OpenQuests();
    EXPECT_FALSE(driver.IsVisible("AdBanner"));
    driver.Tap("Close");
    Step(5);
    EXPECT_TRUE(driver.IsVisible("AdBanner"));
}

TEST_F(QuestPopupTest, AClaimPaysOnceAndHoldsThePopupUntilItsGemsHaveLanded) {
    Deal({{"win_levels_7", 7}, {"spin_1", 1}, {"earn_gems_5", 0}});
    OpenQuests();
    const Vec2 claim = driver.MiddleOf(driver.Find("Quest0/Claim"));
    driver.Tap(claim);
    driver.Tap(claim);
    driver.Tap("Quest1/Claim");
    driver.Tap("Close");
    EXPECT_EQ(Top(), PopupType::PopupDailyQuest);
    EXPECT_EQ(SavedPlayer().gemCount, 5);
    EXPECT_EQ(driver.TextOf("GemCounter/Amount"), "0");

    StepSeconds(2);
    EXPECT_EQ(driver.TextOf("GemCounter/Amount"), "5");
    EXPECT_EQ(List(), (Names{"spin_1", "earn_gems_5", "win_levels_7"}));
    EXPECT_TRUE(driver.CanPress("Quest1/Claim")) << "the claimed gems completed it";
    driver.Tap("Close");
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(QuestPopupTest, GemsThatAreCollectedAboveItAreCounted) {
    OpenQuests();
    GiveRewards({{RewardType::CurrencyGem, 30}});
    StepSeconds(1);
    driver.Press("PopupReward/Collect");
    StepSeconds(1);
    EXPECT_EQ(driver.TextOf("GemCounter/Amount"), "30");
}

TEST_F(QuestPopupTest, AnAdSwapsAQuestForTheNextOfItsGroup) {
    Deal({{"spend_coins_2000", 1500}, {"decorate_1", 0}});
    OpenQuests();
    driver.Press("Quest0/Swap");
    LeaveRewardedAdEarly();
    EXPECT_EQ(Row(0).currentCount, 1500);

    StepSeconds(3);
    driver.Press("Quest0/Swap");
    WatchRewardedAd();
    EXPECT_EQ(List(), (Names{"spend_coins_500", "decorate_1"}));
    EXPECT_EQ(SavedPlayer().questData.types, List());
    EXPECT_EQ(driver.TextOf("Quest0/Progress/Caption"), "0/500");
    Player().AddCoin(-40);
    EXPECT_EQ(Row(0).currentCount, 40);
}

TEST_F(QuestPopupTest, ASwapFindsItsQuestAfterAClaimHasSortedTheRows) {
    Deal({{"spin_1", 1}, {"decorate_1", 0}, {"rockets_5", 0}});
    OpenQuests();
    driver.Tap("Quest0/Claim");
    driver.Tap("Quest1/Swap");
    QuestUtility::SortQuests(Player().questData);
    WatchRewardedAd();
    StepSeconds(2);
    EXPECT_EQ(List(), (Names{"decorate_2", "rockets_5", "spin_1"}));

    EXPECT_FALSE(QuestUtility::SwapQuest(Player().questData, &Row(2)))
        << "a completed quest is never taken away";
}

TEST_F(QuestPopupTest, EachChestOpensOnceFromItsThresholdOn) {
    for (const auto& [threshold, boosters] : {std::pair{3, 1}, {7, 1}, {10, 5}}) {
        SCOPED_TRACE(threshold);
        const std::string chest = fmt::format("Gift{}/Chest", threshold);
        const int before = InGameBoosters();
        ClaimFirst(threshold - 1);
        OpenQuests();
        driver.Press(chest);
        EXPECT_EQ(Top(), PopupType::PopupDailyQuest);

        ClaimFirst(threshold);
        OpenQuests();
        driver.Press(chest);
        EXPECT_EQ(Top(), PopupType::PopupReward);
        StepSeconds(1);
        driver.Press("Collect");
        StepSeconds(3);
        EXPECT_EQ(Top(), PopupType::None);
        EXPECT_EQ(InGameBoosters(), before + boosters);

        OpenQuests();
        EXPECT_FALSE(driver.IsVisible(chest));
    }
    EXPECT_EQ(SavedPlayer().spinCount, 3);
    EXPECT_TRUE(SavedPlayer().questData.unboxProgress3);
    EXPECT_THAT(QuestUtility::OpenChest(Player().questData, 2), IsEmpty());
}

TEST_F(QuestPopupTest, ATouchDuringTheOpeningScrollDoesNotLockThePopupAndMidnightClosesIt) {
    driver.MoveClock(SecondsUntilLocalMidnight() - 10);
    PopupBase* popup = OpenPopup(PopupType::PopupDailyQuest);
    StepSeconds(1);
    EXPECT_FALSE(popup->CanClose());
    const Vec2 list = driver.MiddleOf(driver.Find("List"));
    driver.Drag(list, list + Vec2(0, 60));
    StepSeconds(1);
    EXPECT_TRUE(popup->CanClose());
    EXPECT_THAT(driver.TextOf("Timer/Time"), StartsWith("00:00:0"));

    ShowRewards({{RewardType::CurrencyGem, 5}});
    StepSeconds(9);
    driver.Press("PopupReward/Collect");
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(QuestPopupTest, TheHomeButtonShowsABadgeUntilAllIsClaimed) {
    NewGame();
    StartInScene(LoadSceneUtility::HomeDesignSceneName, [](PlayerData& player) {
        player.match3Data.level = Progression::Instance().features.quests;
        player.lastReceiveDailyBonusTime = DateTimeUtility::GetNow().ToString();
        player.questData.currentDateTime = DateTimeUtility::GetUtcNow().ToString();
        player.homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
        Deal({{"spin_1", 1}});
    });
    driver.Until("quests_button");
    EXPECT_TRUE(driver.IsVisible("quests_button/Badge"));

    driver.Press("quests_button");
    driver.Press("Quest0/Claim");
    StepSeconds(2);
    driver.Press("PopupDailyQuest/Close");
    driver.Until("quests_button");
    EXPECT_FALSE(driver.IsVisible("quests_button/Badge"));
}

} // namespace plum
