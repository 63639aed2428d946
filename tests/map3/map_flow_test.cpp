// The ways into a map level and out of it, through the live popups.

#include "core/events.h"
#include "core/records/app_temp_data.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "core/sound/sound_sfx.h"
#include "core/tables/prices.h"
#include "engine/audio/audio_source.h"
#include "engine/graphics/label.h"
#include "map3/board/chips/chip.h"
#include "map3/map_scene_test.h"
#include "map3/map_test.h"
#include "map3/play/boosters/aimed_booster.h"
#include "map3/play/effects/spawn_types.h"
#include "map3/play/hud/booster_panel_view.h"
#include "map3/play/loop/game_scene.h"
#include "map3/play/matching/shuffler.h"
#include "map3/play/results/end_bonus.h"
#include "tools/bots/map/map_bot.h"
#include "ui/popup/popup_system.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class MapFlowTest : public MapSceneTest {
protected:
    static constexpr int kStartLevel = 20;
    static constexpr int kStartGems = 100;

    /// A board with refill, on which `MakeTheMatch` collects the only three orange chips.
    void OpenOneMatchLevel(std::string goals, int moves, const std::string& puts = "") {
        OpenLevel(kStartLevel, [](PlayerData& player) {
            MakeVeteran(player);
            player.match3Data.level = kStartLevel;
            player.match3Data.headStartBoosterCounts = {1, 1, 1};
            player.gemCount = kStartGems;
            player.cointCount = 0;
        });
        ListenForFinishes();

        const MapLevelText level{
            .rows = MapTest::FillerRows("N2 3,7 5,7 4,6; :G 0,8 1,8 2,8 3,8 4,8 5,8 6,8 7,8 8,8; " + puts),
            .goals = std::move(goals),
            .moves = moves,
            .colors = "20,0,20,20,20,20",
            .gid = kStartLevel};
        Level().StartProto(level.Record());
        WaitForOpening();
        Settle();
    }

    void ListenForFinishes() {
        GlobalEventObserver::Instance().FinishLevelEvent.Add(
            &PopupSystem::Instance(),
            [this](bool won, int movesLeft) { finishes.emplace_back(won, movesLeft); });
    }

    void MakeTheMatch() { DragCell({4, 6}, {4, 7}); }

    /// After the press that loads a level.
    void WaitForNextLevel() {
        const Ref<GameMain> last = GameMain::Instance();
        ASSERT_TRUE(StepUntil([&last] { return !last && GameMain::Instance(); }));
        WaitForScene(GameScene::kName);
        WaitForOpening();
    }

    void GiveUpFromTheSettings() {
        driver.Back();
        driver.Press("PopupSetting/Replay");
        driver.Press("PopupGiveup/Retry");
        WaitForPopup(PopupType::PopupGameStart);
    }

    static int Lives() { return Player().stamina.count; }

    static std::string ShownRockets() {
        const Booster* rocket = Hud().boosterPanelView->GetBooster(BoosterType::Lighting);
        return rocket->buttonNumberObj->GetComponentInChildren<Label>()->Text();
    }

    static bool IsMusicPlaying() {
        return FindObject("MapEngine/Sound")->GetComponent<AudioSource>()->IsPlaying();
    }

    static bool AreEffectsMuted() { return SoundSFX::Play(SFXIndex::BlockSwap)->mute; }

    std::vector<std::pair<bool, int>> finishes;
};

TEST_F(MapFlowTest, AWinIsRecordedOncePaysForEveryMoveLeftAndLeadsToTheNextMapLevel) {
    // More moves than coin flights are made in advance.
    OpenOneMatchLevel("N2:3", 41);
    EXPECT_TRUE(IsMusicPlaying());
    MakeTheMatch();
    WaitForPopup(PopupType::PopupGameComplete);
    WaitForPopup(PopupType::PopupGameWin);

    EXPECT_EQ(Player().match3Data.level, kStartLevel + 1);
    EXPECT_THAT(finishes, ElementsAre(Pair(true, 40)));
    EXPECT_FALSE(IsMusicPlaying());
    EXPECT_TRUE(AreEffectsMuted());

    driver.Press("PopupGameWin/Continue");
    driver.Press("ButtonNext");
    WaitForNextLevel();
    EXPECT_EQ(Player().cointCount, 700);
    EXPECT_EQ(MapData::Main().gid, kStartLevel + 1);
    EXPECT_EQ(Lives(), 5);
    EXPECT_FALSE(AreEffectsMuted());
}

TEST_F(MapFlowTest, ASkipPaysTheWholeBonusAndEffectsThatWereOffStayOff) {
    OpenOneMatchLevel("N2:3", 21);
    AudioSettingInterface::StoreSFXEnabled(false);
    MakeTheMatch();
    ASSERT_TRUE(StepUntil([] { return Level().Bonus().currentBonusCoin > EndBonus::kBaseCoins; }));
    driver.Press("SkipBonusTime");

    driver.Press("PopupGameWin/Continue");
    driver.Until("ButtonNext");
    EXPECT_EQ(Player().cointCount, 500);
    EXPECT_THAT(finishes, ElementsAre(Pair(true, 20)));
    EXPECT_TRUE(AreEffectsMuted());
}

TEST_F(MapFlowTest, GemsOrAnAdBuyMovesThatLandAndLetTheLevelGoOn) {
    OpenOneMatchLevel("N2:9", 1);
    MakeTheMatch();
    driver.Press("MovesForGems");
    EXPECT_FALSE(IsMusicPlaying());
    ASSERT_TRUE(StepUntil([] { return !Level().isGameResult; }));
    EXPECT_EQ(Level().MoveCount(), 5);
    EXPECT_EQ(Player().gemCount, kStartGems - Prices::Instance().gemPrices.fiveMoves);
    EXPECT_TRUE(IsMusicPlaying());

    Level().SetMoveCount(0);
    driver.Press("MovesForAd");
    WatchRewardedAd();
    ASSERT_TRUE(StepUntil([] { return Level().AcceptsSwap(); }));
    EXPECT_EQ(Level().MoveCount(), 3);
    EXPECT_EQ(AppTempData::Current().watch_ads_reward_3moves_count, 1);
    EXPECT_EQ(Lives(), 5);
    EXPECT_THAT(finishes, IsEmpty());
}

TEST_F(MapFlowTest, OpeningTheShopOrTheRescuePackDoesNotDeclineTheContinueOffer) {
    OpenOneMatchLevel("N2:9", 1);
    Player().gemCount = 0;
    MakeTheMatch();
    driver.Press("MovesForGems");
    driver.Press("PopupCoinStore/Close");

    driver.Press("BuyRescuePack");
    AnswerStore(true);
    WaitForPopup(PopupType::PopupReward);
    StepSeconds(2);
    driver.Press("PopupReward/Collect");
    ASSERT_TRUE(StepUntil([] { return Level().AcceptsSwap(); }));

    EXPECT_EQ(ShownRockets(), std::to_string(2 + InRescuePack(RewardType::IngameBoosterLighting)));
    EXPECT_EQ(Level().MoveCount(), 5);
    EXPECT_EQ(Lives(), 5);
    EXPECT_THAT(finishes, IsEmpty());
}

TEST_F(MapFlowTest, ALateRescuePackBringsItsMovesAndClosesTheNextOffer) {
    OpenOneMatchLevel("N2:9", 1);
    MakeTheMatch();
    BuyRescuePackThatComesAfter(10);
    driver.Press("MovesForGems");
    ASSERT_TRUE(StepUntil([] { return !Level().isGameResult; }));
    Level().SetMoveCount(0);
    WaitForPopup(PopupType::PopupGameLose);
    CollectRescuePack();

    EXPECT_TRUE(StepUntil([] { return Level().AcceptsSwap(); }));
    EXPECT_EQ(Level().MoveCount(), 5);
    EXPECT_EQ(Lives(), 5);
    EXPECT_EQ(ShownRockets(), std::to_string(2 + InRescuePack(RewardType::IngameBoosterLighting)));
}

TEST_F(MapFlowTest, ALateRescuePackIsCollectedBeforeTheLevelCanBeLost) {
    OpenOneMatchLevel("N2:9", 1);
    MakeTheMatch();
    BuyRescuePackThatComesAfter(10);
    driver.Press("MovesForGems");
    ASSERT_TRUE(StepUntil([] { return !Level().isGameResult; }));
    WaitForPopup(PopupType::PopupReward);
    Level().SetMoveCount(0);
    CollectRescuePack();

    EXPECT_TRUE(StepUntil([] { return Level().AcceptsSwap(); }));
    EXPECT_EQ(Level().MoveCount(), 5);
}

TEST_F(MapFlowTest, MovesThatLandDuringAShuffleDoNotSpoilIt) {
    OpenFiller("");
    Hud().ThrowPurchasedItemEffect(SpawnStringEffectType::SuccessBuyMove, 5);
    StepSeconds(0.7f);
    Level().StartRoutine(Level().Shuffles().Shuffle(false));
    StepSeconds(3);

    EXPECT_EQ(Level().Shuffles().shuffleOccurredCount, 1);
    EXPECT_FALSE(Level().isGameResult);
}

TEST_F(MapFlowTest, ALateRescuePackDoesNotReviveALevelThatWasGivenUp) {
    OpenOneMatchLevel("N2:9", 1);
    MakeTheMatch();
    BuyRescuePackThatComesAfter(5);
    driver.Press("PopupGameLose/Close");
    CollectRescuePack();
    StepSeconds(5);

    EXPECT_TRUE(Level().isGameResult);
    EXPECT_EQ(Lives(), 4);
}

TEST_F(MapFlowTest, ALateRescuePackDoesNotChargeABoardThatNoShuffleCanSaveAgain) {
    OpenOneMatchLevel("N2:9", 1);
    MakeTheMatch();
    BuyRescuePackThatComesAfter(20);
    driver.Press("MovesForGems");
    ASSERT_TRUE(StepUntil([] { return !Level().isGameResult; }));
    Level().StartProto(MapLevelText{.rows = "N1 N3 N4 N5", .moves = 20, .gid = kStartLevel}.Record());
    WaitForPopup(PopupType::PopupGameFail);
    CollectRescuePack();
    StepSeconds(10);

    EXPECT_EQ(Lives(), 4);
    EXPECT_THAT(finishes, ElementsAre(Pair(false, 0)));
}

TEST_F(MapFlowTest, ABoardThatNoShuffleCanSaveIsLostAndSellsNoMoves) {
    OpenOneMatchLevel("N2:9", 20);
    Level().StartProto(MapLevelText{.rows = "N1 N3 N4 N5", .moves = 20, .gid = kStartLevel}.Record());
    WaitForPopup(PopupType::PopupGameFail);

    EXPECT_EQ(Lives(), 4);
    EXPECT_THAT(finishes, ElementsAre(Pair(false, 0)));
    EXPECT_FALSE(IsMusicPlaying());

    driver.Press("PopupGameFail/Retry");
    driver.Press("ButtonPlay");
    WaitForNextLevel();
    EXPECT_EQ(MapData::Main().gid, kStartLevel);
}

TEST_F(MapFlowTest, GivingUpCostsOneLifeAndTheRetryTakesItsHeadStart) {
    OpenOneMatchLevel("N2:9", 1);
    Player().gardenQuestData.isStartedQuest = true;
    MakeTheMatch();
    driver.Until("PopupGameLose/Close");
    TapOutside();
    driver.Press("PopupGameLose/Close");
    WaitForPopup(PopupType::PopupGameStart);

    EXPECT_TRUE(Player().gardenQuestData.isLoseQuest);
    EXPECT_EQ(Lives(), 4);
    EXPECT_EQ(Player().tempData.loseLevelCount, 1);
    EXPECT_THAT(finishes, ElementsAre(Pair(false, 0)));

    driver.Press("Booster0");
    driver.Press("Booster1");
    EXPECT_EQ(driver.TextOf("ButtonPlay"), "Retry");
    driver.Press("ButtonPlayAd");
    WatchRewardedAd();
    WaitForNextLevel();
    Settle();

    const std::vector<Chip*> chips = BoardManager::Main()->AllChips();
    EXPECT_EQ(MapData::Main().gid, kStartLevel);
    EXPECT_EQ(Level().MoveCount(), MapData::Main().moveCount + 6);
    EXPECT_GE(std::ranges::count(chips, ChipType::HBomb, &Chip::chipType), 1);
    EXPECT_GE(std::ranges::count(chips, ChipType::VBomb, &Chip::chipType), 1);
    EXPECT_THAT(Player().match3Data.headStartBoosterCounts, ElementsAre(0, 0, 1));
    EXPECT_EQ(Lives(), 4);
}

TEST_F(MapFlowTest, AnArmedBoosterWaitsUntilTheBoardHasFinishedItsTurn) {
    OpenOneMatchLevel("N2:9", 9, "E:O6.0.1 0,0");
    auto& hammer = dynamic_cast<AimedBooster&>(*Hud().boosterPanelView->GetBooster(BoosterType::Hammer));
    MakeTheMatch();
    ASSERT_TRUE(StepUntil([] { return Level().IsLockDrop(); })) << "the bag shoots";

    hammer.UseBooster(true);
    hammer.SetForceTarget(8, 0);
    const int stock = hammer.Stock();
    ASSERT_TRUE(StepUntil([] { return !Level().IsLockDrop(); }));
    EXPECT_EQ(hammer.Stock(), stock);
    EXPECT_TRUE(StepUntil([&] { return hammer.Stock() < stock; }));
}

TEST_F(MapFlowTest, ANewSkinLoadsTheMapLevelAgainAndCostsNoLife) {
    OpenOneMatchLevel("N2:9", 9);
    driver.Press("Settings");
    driver.Press("Butterflies/Unlock");
    driver.Press("PopupSelectJewel/Select");
    WaitForNextLevel();

    EXPECT_EQ(MapData::Main().gid, kStartLevel);
    EXPECT_EQ(Lives(), 5);
}

TEST_F(MapFlowTest, ALevelGivenUpInTheSettingsIsNotWonBehindThePopup) {
    OpenOneMatchLevel("N2:3", 21);
    MakeTheMatch();
    GiveUpFromTheSettings();
    StepSeconds(60);

    EXPECT_EQ(Top(), PopupType::PopupGameStart);
    EXPECT_EQ(Player().match3Data.level, kStartLevel);
    EXPECT_THAT(finishes, ElementsAre(Pair(false, 0)));
    EXPECT_EQ(Lives(), 4);
}

TEST_F(MapFlowTest, AWonLevelCannotBeGivenUpAndIsPaidAfterAKill) {
    OpenOneMatchLevel("N2:3", 21);
    MakeTheMatch();
    WaitForPopup(PopupType::PopupGameComplete);
    WaitForPopup(PopupType::None);
    driver.Back();
    EXPECT_EQ(Top(), PopupType::None);

    NewGame(Ending::Kill);
    StartServices();
    EXPECT_EQ(Player().match3Data.level, kStartLevel + 1);
    EXPECT_EQ(Player().cointCount, 500);
    EXPECT_EQ(Player().gemCount, kStartGems + Prices::Instance().win.gems);
    EXPECT_EQ(Lives(), 5);
}

/// Plays on from level to level as a player would, and buys moves whenever the bot runs out.
class MapCampaignTest : public MapFlowTest {
protected:
    void PlayToTheWinPopup(MapBot& bot) {
        constexpr int kMostContinues = 40;

        FollowLesson();
        for (int bought = 0; bot.PlayOut() == LevelOutcome::Lost; ++bought) {
            ASSERT_LT(bought, kMostContinues) << DescribeLevel();
            BuyMoves();
        }
        ASSERT_EQ(CurrentOutcome(), LevelOutcome::Won) << DescribeMachine() << "\n" << DescribeLevel();

        WaitForPopup(PopupType::PopupGameComplete);
        ASSERT_TRUE(StepUntil([] { return Top() == PopupType::PopupGameWin; }, 180)) << DescribeMachine();
    }

    void BuyMoves() {
        driver.Press("MovesForGems");
        ASSERT_TRUE(StepUntil([] { return !Level().isGameResult; }));
    }

    void LeaveGreetings() {
        for (StepSeconds(3); Top() != PopupType::None; StepSeconds(3)) {
            switch (Top()) {
            case PopupType::PopupItemUnlocked: driver.Press("Claim"); break;
            case PopupType::PopupReward: driver.Press("Collect"); break;
            default: driver.Press("Close"); break;
            }
        }
    }

    /// An unlocked booster takes the player home between two levels.
    void GoOnToTheNextLevel() {
        const auto isHome = [] { return LoadSceneUtility::CurrentSceneName() != GameScene::kName; };

        driver.Press("PopupGameWin/Continue");
        ASSERT_TRUE(StepUntil([&] { return isHome() || Top() == PopupType::PopupGameStart; }));
        if (isHome()) {
            WaitForScene(LoadSceneUtility::HomeDesignSceneName);
            LeaveGreetings();
            driver.Press("Play");
            driver.Press("ButtonPlay");
        } else {
            driver.Press("ButtonNext");
        }
        WaitForNextLevel();
    }
};

TEST_F(MapCampaignTest, AllThirtyLevelsArePlayedInOneRunWithALossAContinueAndARetry) {
    constexpr int kLastLevel = 30;
    constexpr int kLevelThatIsLost = 7;

    OpenLevel(1, [](PlayerData& player) {
        MakeVeteran(player);
        player.match3Data.level = 1;
        player.gemCount = 100'000;
        // The lessons of the head-start boosters and the room's opening dialogue have been seen.
        player.match3Data.showTutorialStartBooster.assign(3, true);
        player.homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
    });
    ListenForFinishes();
    MapBot bot(1);

    for (int level = 1; level <= kLastLevel; ++level) {
        SCOPED_TRACE(fmt::format("level {}", level));
        ASSERT_EQ(MapData::Main().gid, level);

        if (level == kLevelThatIsLost) {
            Level().SetMoveCount(0);
            BuyMoves();
            Level().SetMoveCount(0);
            driver.Press("PopupGameLose/Close");
            driver.Press("ButtonPlay");
            WaitForNextLevel();
            EXPECT_EQ(Lives(), 4);
        }

        ASSERT_NO_FATAL_FAILURE(PlayToTheWinPopup(bot));
        ASSERT_EQ(Player().match3Data.level, level + 1);
        ASSERT_NO_FATAL_FAILURE(GoOnToTheNextLevel());
    }

    EXPECT_EQ(std::ranges::count(finishes, true, &std::pair<bool, int>::first), kLastLevel);
    EXPECT_EQ(finishes.size(), kLastLevel + 1);
    EXPECT_EQ(MapData::Main().gid, 1) << "past the last level the first one is played";
}

} // namespace
} // namespace plum
