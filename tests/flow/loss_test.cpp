#include "ads/advertisement_manager.h"
#include "core/scenes/scene_loader.h"
#include "engine/audio/audio_mixer.h"
#include "engine/data/resources.h"
#include "engine/graphics/canvas_group.h"
#include "flow/flow_test.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/root/game_manager.h"
#include "shop/rewards/reward_popup.h"
#include "ui/popup/popup_system.h"

namespace plum {
namespace {

using enum PopupType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class LossTest : public FlowTest {
protected:
    LossTest() {
        resources::Override("data/prices", R"({"gemPrices": {"fiveMoves": 50, "threeMoves": 30}})");
    }

    /// A board of four pieces, which has no move after the first.
    void RunOutOfShuffles() {
        WriteLevels("goal orange 99\no. o. y. o.\nspawn none");
        StartWithoutScene();
        Open(PopupGameStart);
        driver.Press("ButtonPlay");
        WaitForBoard();
        MakeMove();
    }
};

TEST_F(LossTest, APriceChangedInTheTableIsShownAndCharged) {
    resources::Override("data/prices", R"({"gemPrices": {"fiveMoves": 73}})");
    StartWithoutScene();
    Open(PopupOutofMoves);
    EXPECT_EQ(driver.TextOf("MovesForGems/Caption"), "73");

    driver.Press("MovesForGems");
    EXPECT_EQ(Player().gemCount, kGems - 73);
}

TEST_F(LossTest, GemsBuyFiveMovesOnceUnderFastTaps) {
    RunOutOfMoves();
    for (int frame = 0; Top() == PopupOutofMoves; ++frame) {
        ASSERT_LT(frame, 60);
        driver.Tap(FindObject("MovesForGems"));
    }
    StepSeconds(0.2f);
    MakeMove();
    WaitForBoard();

    EXPECT_EQ(MovesLeft(), 5) << "the board takes no move before the moves are in";
    EXPECT_EQ(Player().gemCount, kGems - 50);
    MakeMove();
    EXPECT_EQ(MovesLeft(), 4);
    EXPECT_EQ(Lives(), 5);
    EXPECT_THAT(finishes, IsEmpty());
}

TEST_F(LossTest, AnOfferThatAnAdHasPaidTakesNoGems) {
    RunOutOfMoves();
    driver.Press("MovesForAd");
    driver.Press("AdCollect");
    while (SceneObject* button = FindObject("MovesForGems")) {
        driver.Tap(button);
    }
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 3);
    EXPECT_EQ(Player().gemCount, kGems);
}

TEST_F(LossTest, ARewardIsCollectedBeforeMovesAreOffered) {
    EnterLevel(kLosing);
    MakeOpeningMove();
    ShowRewards({{RewardType::CurrencyGem, 5}});
    StepSeconds(5);
    driver.Press("PopupReward/Collect");
    WaitForPopup(PopupOutofMoves);
}

TEST_F(LossTest, RefusedOffersLeaveTheOthersOpen) {
    RunOutOfMoves([](PlayerData& player) { player.gemCount = 49; });

    driver.Press("MovesForGems");
    EXPECT_EQ(Top(), PopupCoinStore);
    driver.Press("PopupCoinStore/Close");

    driver.Press("BuyRescuePack");
    AnswerStore(false);
    driver.Press("MovesForAd");
    TapOutside();
    LeaveRewardedAdEarly();
    EXPECT_EQ(Top(), PopupOutofMoves);
    EXPECT_EQ(MovesLeft(), 0);

    StepSeconds(2);
    Hammer("MovesForAd");
    WatchRewardedAd();
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 3);
    EXPECT_EQ(Player().gemCount, 49);
    EXPECT_EQ(Player().tempData.extra3MovesRewardCount, 1);
}

TEST_F(LossTest, ThePaidOfferDoesNotShowAgainWhenItsRewardIsCollected) {
    RunOutOfMoves();
    BuyRescuePackThatComesAfter(0);
    WaitForPopup(PopupReward);
    StepSeconds(1);
    const Ref<CanvasGroup> offer = FindObject("PopupOutofMoves")->GetComponent<CanvasGroup>();
    driver.Tap(FindObject("PopupReward/Collect"));

    for (Step(); offer; Step()) {
        const SceneObject* reward = FindObject("FadingReward");
        ASSERT_TRUE(reward) << "it is gone while the offer beneath it still shows";
        EXPECT_GE(reward->GetComponent<CanvasGroup>()->alpha, offer->alpha);
    }
    StepSeconds(0.3f);
    EXPECT_FALSE(FindObject("FadingReward"));
}

TEST_F(LossTest, GemsThatAreCollectedAboveTheOfferAreCounted) {
    RunOutOfMoves();
    GiveRewards({{RewardType::CurrencyGem, 30}});
    StepSeconds(1);
    driver.Press("PopupReward/Collect");
    StepSeconds(1);
    EXPECT_EQ(driver.TextOf("GemBalance/Amount"), "130");
}

TEST_F(LossTest, TheRescuePackAddsBoostersToThisLevelAndMovesAfterTheRewardScreen) {
    RunOutOfMoves();
    Hammer("BuyRescuePack");
    AnswerStore(true);
    WaitForPopup(PopupReward);
    StepSeconds(2);

    EXPECT_EQ(Player().gemCount, kGems + InRescuePack(RewardType::CurrencyGem));
    const auto boosters = ElementsAre(2 + InRescuePack(RewardType::IngameBoosterHammer),
                                      2 + InRescuePack(RewardType::IngameBoosterBomb),
                                      2 + InRescuePack(RewardType::IngameBoosterLighting));
    EXPECT_THAT(Player().match3Data.ingameBooster, boosters);
    EXPECT_THAT(GameManager::Instance()->m_GameData.MyItemCnt, boosters);
    EXPECT_EQ(MovesLeft(), 0);

    Hammer("PopupReward/Collect");
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 5);
}

TEST_F(LossTest, APackThatIsPaidAtTheNextOfferBringsItsMovesThen) {
    RunOutOfMoves();
    BuyRescuePackThatComesAfter(40);
    driver.Press("MovesForGems");
    for (int moves = 5; moves > 0; --moves) {
        WaitForBoard();
        MakeMove();
    }
    WaitForPopup(PopupOutofMoves);

    CollectRescuePack();
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 5);
    EXPECT_EQ(Top(), None);
}

TEST_F(LossTest, APackThatIsCollectedAfterTheLastMoveSparesTheNextOffer) {
    RunOutOfMoves();
    BuyRescuePackThatComesAfter(5);
    driver.Press("MovesForGems");
    WaitForPopup(PopupReward);
    StepSeconds(3);

    // The last move ends behind the reward.
    MissionManager::Instance()->MoveAddCnt({}, -MovesLeft());
    MatchManager::Instance()->SetStep(StepType::Mission);
    driver.Press("PopupReward/Collect");
    EXPECT_FALSE(StepUntil([] { return Top() == PopupOutofMoves; }, 5));
    EXPECT_EQ(MovesLeft(), 5);
}

TEST_F(LossTest, AnAdStillBringsItsMovesAfterAPackHasClosedTheOffer) {
    RunOutOfMoves();
    BuyRescuePackThatComesAfter(3);
    ChangeServices(R"({"modes": {"admob": "slow", "max": "slow"}, "slowSeconds": 8})");
    driver.Press("MovesForAd");
    CollectRescuePack();
    WatchRewardedAd();
    StepSeconds(15);
    EXPECT_EQ(MovesLeft(), 8);
}

TEST_F(LossTest, AnAdThatIsRewardedOnlyWhenTheNextIsAwaitedStillBringsItsMoves) {
    RunOutOfMoves([](PlayerData&) { ScriptedKit::Install(); });
    const auto first = WatchInVain([this] { driver.Press("MovesForAd"); });
    const auto second = WatchInVain([&] {
        driver.Press("MovesForAd");
        first->reward("");
    });
    second->reward("");
    StepSeconds(2);
    EXPECT_EQ(MovesLeft(), 6);
}

TEST_F(LossTest, AdsThatAreRewardedDuringAShuffleOrAPauseStillBringTheirMoves) {
    RunOutOfMoves([](PlayerData&) { ScriptedKit::Install(); });
    const auto first = WatchInVain([this] { driver.Press("MovesForAd"); });
    const auto second = WatchInVain([this] { driver.Press("MovesForAd"); });
    driver.Press("MovesForGems");
    WaitForBoard();

    MatchManager::Instance()->SetStep(StepType::Shuffling);
    first->reward("");
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 8);

    driver.Press("Pause");
    driver.Until("Resume");
    second->reward("");
    driver.Press("Resume");
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 11);
}

TEST_F(LossTest, AnAdThatIsRewardedAtTheQuestionAfterTheOfferStillSavesTheLevel) {
    RunOutOfMoves([](PlayerData&) { ScriptedKit::Install(); });
    const auto ad = WatchInVain([this] { driver.Press("MovesForAd"); });
    driver.Press("PopupOutofMoves/Close");
    driver.Until("PopupGiveup/Retry");
    ad->reward("");
    Step(2);
    EXPECT_EQ(Top(), None) << "a late press would cost a life";
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 3);
}

TEST_F(LossTest, APackPaidAfterGivingUpBringsItsGoodsButNoMoves) {
    RunOutOfMoves();
    BuyRescuePackThatComesAfter(5);
    driver.Press("PopupOutofMoves/Close");
    driver.Press("PopupGiveup/Retry");

    CollectRescuePack();
    driver.Until("ButtonPlay");
    StepSeconds(3);
    EXPECT_EQ(Player().gemCount, kGems + InRescuePack(RewardType::CurrencyGem));
    EXPECT_EQ(MovesLeft(), 0);
}

TEST_F(LossTest, BoughtMovesDefuseATimeBomb) {
    EnterLevel("moves 9\ngoal orange 99\nput ot 0,8\nfuse 1");
    MakeOpeningMove();
    WaitForText("The bomb went off!");
    driver.Press("MovesForGems");
    WaitForBoard();
    MakeMove();
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 12);
}

TEST_F(LossTest, TapsOutsideGiveUpAndTheRetryCostsOneLife) {
    RunOutOfMoves([](PlayerData& player) { player.match3Data.headStartBoosterCounts = {0, 1, 0}; });
    TapOutside();
    EXPECT_EQ(Top(), PopupOutofMoves) << "it is still opening";

    for (int tap = 0; tap < 40; ++tap) {
        TapOutside();
    }
    EXPECT_EQ(Top(), PopupGiveup);
    EXPECT_EQ(Lives(), 5);
    EXPECT_EQ(GameAudio().TimesPlayed("GameFail"), 1);

    Hammer("PopupGiveup/Retry");
    driver.Until("ButtonPlay");
    TapOutside();
    EXPECT_EQ(driver.TextOf("ButtonPlay"), "Retry");
    EXPECT_TRUE(driver.IsVisible("Booster1/Arrow"));
    EXPECT_FALSE(driver.IsVisible("Booster0/Arrow"));
    driver.Press("ButtonPlay");
    WaitForBoard();

    EXPECT_EQ(MovesLeft(), 1);
    EXPECT_EQ(Lives(), 4);
    EXPECT_EQ(Player().tempData.loseLevelCount, 1);
    EXPECT_THAT(finishes, ElementsAre(Finish{false, 0}));
}

TEST_F(LossTest, ALifeThatCameBackDuringTheLevelsStartsTheNextTry) {
    RunOutOfMoves([](PlayerData& player) { player.AddStamina(-4); });
    driver.Press("PopupOutofMoves/Close");
    driver.Press("PopupGiveup/Retry");
    driver.Until("ButtonPlay");
    EXPECT_EQ(Lives(), 0);

    driver.MoveClock(Stamina::StaminaFillDuration + 1);
    driver.Press("ButtonPlay");
    WaitForBoard();
    EXPECT_EQ(Lives(), 1);
}

TEST_F(LossTest, GoingHomeCostsOneLifeAndTheGardenQuestAfterTheInterstitial) {
    TurnAdsOn();
    ChangeServices(R"({"remoteValues": {"showadsall": 0, "appOpenAd": false}})");
    RunOutOfMoves();
    EXPECT_FALSE(Ads().IsBannerAdShowing());
    Player().gardenQuestData.isStartedQuest = true;

    driver.Press("PopupOutofMoves/Close");
    EXPECT_TRUE(Player().gardenQuestData.isLoseQuest);
    Player().gardenQuestData.isStartedQuest = false;
    Hammer("PopupGiveup/Home");
    CloseInterstitial();
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);

    EXPECT_EQ(Lives(), 4);
    EXPECT_THAT(finishes, SizeIs(1));
    EXPECT_EQ(FindObject("PopupGiveup"), nullptr);
}

TEST_F(LossTest, AFailedShuffleCostsOneLifeWithRetryOrHome) {
    RunOutOfShuffles();
    WaitForPopup(PopupGameFail);
    // An ad's late moves do not help, and must not lose the level again.
    MissionManager::Instance()->AD_MoveAddCnt(3);
    StepSeconds(6);
    TapOutside();
    EXPECT_EQ(Lives(), 4);

    Hammer("PopupGameFail/Retry");
    driver.Press("ButtonPlay");
    WaitForBoard();
    EXPECT_EQ(Lives(), 4);

    MakeMove();
    driver.Until("PopupGameFail/Home", 30);
    Hammer("PopupGameFail/Home");
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    EXPECT_EQ(Lives(), 3);
    EXPECT_THAT(finishes, SizeIs(2));
    EXPECT_THAT(Sent("analytics", "lose_popup"), SizeIs(2));
    EXPECT_THAT(Sent("analytics", "game_over_50_100"), SizeIs(2));
}

TEST_F(LossTest, ALateRewardIsCollectedBeforeAFailedShuffleEndsTheLevel) {
    RunOutOfShuffles();
    ShowRewards({{RewardType::CurrencyGem, 5}});
    StepSeconds(10);
    driver.Press("PopupReward/Collect");
    WaitForPopup(PopupGameFail);
}

TEST_F(LossTest, UnlimitedLivesAreNotTakenButTheLossCounts) {
    StartWithoutScene([](PlayerData& player) {
        player.stamina.AddInfinity(3600);
        player.countgameover = 40;
    });
    Open(PopupGameFail);
    Open(PopupGameFail);

    EXPECT_EQ(Lives(), 5);
    EXPECT_THAT(finishes, SizeIs(2));
    EXPECT_FALSE(driver.IsVisible("-1"));
    Open(PopupGiveup);
    EXPECT_TRUE(driver.IsVisible("So close! Have another go."));
    driver.MoveClock(3600);
    StepSeconds(0.1f);
    EXPECT_TRUE(driver.IsVisible("PopupGiveup/Cost/Life")) << "the next one is taken";
    EXPECT_THAT(Sent("analytics", "40_times_Gameover"), SizeIs(1));
}

TEST_F(LossTest, TheMapEngineGetsEitherMovesOrTheDenyEvent) {
    StartWithoutScene();
    std::vector<PopupValue> answers;
    const auto offer = [&] {
        PopupBase* popup = OpenPopup(PopupGameLose);
        popup->AcceptEvent = popup->DenyEvent = [&](PopupValue value) { answers.push_back(value); };
        StepSeconds(0.5f);
    };

    offer();
    FindObject("FewMovesForGems")->SetActive(true);
    Hammer("FewMovesForGems");
    StepSeconds(1);
    offer();
    TapOutside();
    StepSeconds(1);

    EXPECT_THAT(answers, ElementsAre(PopupValue(3), PopupValue()));
    EXPECT_EQ(Player().gemCount, kGems - 30);
}

TEST_F(LossTest, APackPaidAfterAnotherOfferStillBringsItsMoves) {
    RunOutOfMoves();
    EXPECT_EQ(driver.TextOf("GemBalance/Amount"), "100");
    BuyRescuePackThatComesAfter(5);
    driver.Press("MovesForGems");

    CollectRescuePack();
    StepSeconds(6);
    EXPECT_EQ(MovesLeft(), 10);
    EXPECT_EQ(Player().gemCount, kGems - 50 + InRescuePack(RewardType::CurrencyGem));
}

} // namespace
} // namespace plum
