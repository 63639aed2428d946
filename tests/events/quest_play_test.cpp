// Every kind of quest in the pool, advanced by nothing but taps in the running game.

#include "events/daily_quests_test.h"

#include "core/scenes/scene_loader.h"
#include "match3/engine/match_manager.h"
#include "tools/bots/bot.h"

namespace plum {

class QuestPlayTest : public DailyQuestsTest {
protected:
    static void Regular(PlayerData& player) {
        MakeVeteran(player);
        player.cointCount = 5000;
        player.gemCount = 100;
        player.lastReceiveDailyBonusTime = DateTimeUtility::GetNow().ToString();
        player.homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
    }

    void Enter(const std::string& levelText) {
        WriteLevels(levelText);
        OpenPopup(PopupType::PopupGameStart);
        driver.Press("ButtonPlay");
        WaitForBoard();
    }

    void LeavePopups() {
        StepSeconds(3);
        while (Top() != PopupType::None) {
            driver.Press(Top() == PopupType::PopupReward ? "Collect" : "Close");
            StepSeconds(3);
        }
    }

    void Strike(const std::string& slot, int x, int y) {
        driver.Press(slot + "/Booster");
        driver.Tap(ScreenPointOf(MatchManager::Instance()->GetBoard(x, y)));
        StepSeconds(2);
        WaitForBoard();
    }

    static void ExpectAllAdvanced() {
        for (const std::shared_ptr<Quest>& quest : Today().allQuest) {
            EXPECT_GT(quest->currentCount, 0) << quest->GetConfig().name;
        }
    }
};

TEST_F(QuestPlayTest, BoostersAndSpecialPiecesAdvanceTheirQuests) {
    StartServices(Regular);
    Deal({{"hammer_2", 0}, {"bomb_2", 0}, {"lightning_2", 0}, {"rockets_10", 0}, {"butterflies_10", 0}});
    Enter("moves 20\ngoal orange 999\nput r- 0,0\nput gf 8,8");
    Strike("HammerSlot", 0, 0);
    Strike("BombSlot", 8, 8);
    Strike("LightningSlot", 4, 1);
    ExpectAllAdvanced();
}

TEST_F(QuestPlayTest, AWonLevelAdvancesTheWinningAndEarningQuests) {
    StartServices(Regular);
    Deal({{"win_levels_7", 0},
          {"win_streak_3", 0},
          {"spare_moves_3", 0},
          {"earn_coins_1000", 0},
          {"earn_gems_10", 0}});
    Enter(OneMoveLevel("moves 12\ngoal orange 3"));
    MakeOpeningMove();
    driver.Press("PopupGameWin/Continue", 90);
    StepSeconds(3);

    ExpectAllAdvanced();
    EXPECT_EQ(Row(0).currentCount, 1);
}

TEST_F(QuestPlayTest, TheHomeScreenAdvancesFurnishingSpendingAndWheelQuests) {
    StartInScene(LoadSceneUtility::HomeDesignSceneName, [](PlayerData& player) {
        Regular(player);
        player.match3Data.level = 6;
        player.stamina.count = 0;
    });
    Deal({{"decorate_3", 0}, {"spend_coins_2000", 0}, {"spin_1", 0}, {"spend_gems_50", 0}});

    OpenPopup(PopupType::PopupStaminaStore);
    driver.Press("Refill");
    LeavePopups();

    driver.Press("wheel_button");
    driver.Press("Spin");
    driver.Press("Collect", 20);
    LeavePopups();

    driver.Press("platform/icon");
    StepSeconds(0.3f);
    driver.Tap("PricePanel");
    driver.Until("Picker/Apply");
    ExpectAllAdvanced();
}

} // namespace plum
