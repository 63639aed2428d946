// A phone may end the game at any moment. Whatever a won level has earned must survive that, once.

#include "core/tables/prices.h"
#include "events/event_test.h"
#include "events/quests/daily_quests.h"
#include "shop/offers/piggy_bank.h"

namespace plum {
namespace {

using enum PopupType;

class WonLevelTest : public EventTest {
protected:
    static constexpr int kCoins = 1000;
    static constexpr int kGems = 100;

    /// With every event running, up to the move that wins. It collects three red pieces and leaves two moves.
    void PlayUpToTheLastMove() {
        TurnAdsOn();
        ChangeServices(R"({"remoteValues": {"showadsall": 0, "appOpenAd": false}})");
        WriteLevels(OneMoveLevel("moves 3\ngoal red 3", 'r'));
        Start([](PlayerData& player) {
            player.cointCount = kCoins;
            player.gemCount = kGems;
            player.collectorData = {.isIntroduce = true};
            player.seasonPassData = {.isIntroduce = true};
            player.piggyBankData = {};
        });
        RunQuest(0);
        RunRace(0, {1, 2, 3, 4, 5});
        Player().questData.types = {"win_levels_7", "earn_coins_1500"};
        Player().questData.data = {"{}", "{}"};
        QuestUtility::RestoreQuests(Player().questData);
        QuestUtility::UpdateQuestList();

        OpenPopup(PopupGameStart);
        EnterLevel();
        MakeOpeningMove();
    }

    /// What a win with two moves left pays.
    static int WonCoins() {
        const Prices::Win& payout = Prices::Instance().win;
        return payout.coins + 2 * payout.coinsPerMoveLeft;
    }

    /// The ad multiplies coins and gems.
    static void ExpectTheWin(int multiplier) {
        const int coins = WonCoins() * multiplier;
        const IntegerRange gemsOfAWin = PiggyBankUtility::GetBonusRange(1);
        EXPECT_EQ(Player().match3Data.level, kLevel + 1);
        EXPECT_EQ(Player().cointCount, kCoins + coins);
        EXPECT_EQ(Player().gemCount, kGems + Prices::Instance().win.gems * multiplier);
        EXPECT_EQ(Player().questCount, 1);
        EXPECT_EQ(Player().raceCount, 1);
        EXPECT_EQ(Season().itemCount, 1);
        EXPECT_EQ(Collector().itemCount, 3);
        EXPECT_EQ(Player().questData.allQuest.at(0)->currentCount, 1);
        EXPECT_EQ(Player().questData.allQuest.at(1)->currentCount, coins);
        EXPECT_THAT(Player().piggyBankData.gemCount,
                    testing::AllOf(testing::Ge(gemsOfAWin.min), testing::Le(gemsOfAWin.max)));
        EXPECT_EQ(Player().stamina.count, 5);
    }
};

TEST_F(WonLevelTest, TheNextStartHasAllThatAWinEarnedWheneverTheGameWasKilled) {
    struct Moment {
        const char* name;
        std::function<void()> reach;
    };

    int multiplier = 1;
    const Moment moments[] = {
        {"the banner", [] {}},
        {"bonus time", [this] { WaitForPopup(None); }},
        {"the ad", [this] { EXPECT_TRUE(StepUntil(IsAdShowing, 60)); }},
        {"the piggy bank",
         [this] {
             CloseInterstitial();
             WaitForPopup(PopupPiggyBankCollect);
         }},
        {"the win popup", [this] { WaitForPopup(PopupGameWin); }},
        {"the multiplying ad",
         [this] {
             driver.Press("MultiplyAd");
             EXPECT_TRUE(StepUntil(IsAdShowing));
         }},
        {"its reward",
         [&] {
             WatchRewardedAd();
             multiplier = Player().match3Data.winBonus.coins / WonCoins();
             EXPECT_GT(multiplier, 1);
         }},
        {"continue", [this] { driver.Press("PopupGameWin/Continue"); }},
        {"the next level's card", [this] { driver.Until("ButtonNext"); }},
    };

    for (const bool pauses : {false, true}) {
        for (size_t last = 0; last < std::size(moments); ++last) {
            SCOPED_TRACE(fmt::format("{}{}", moments[last].name, pauses ? ", after a pause" : ""));
            multiplier = 1;
            PlayUpToTheLastMove();
            WaitForPopup(PopupGameComplete);
            for (size_t moment = 0; moment <= last; ++moment) {
                moments[moment].reach();
            }
            if (pauses) {
                game->SetPaused(true);
            }

            for (const char* start : {"the next start", "the one after it"}) {
                SCOPED_TRACE(start);
                NewGame(Ending::Kill);
                StartServices();
                ExpectTheWin(multiplier);
            }
            NewGame(Ending::Kill);
        }
    }
}

} // namespace
} // namespace plum
