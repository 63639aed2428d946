#include "core/save/secure_prefs.h"
#include "engine/audio/audio_mixer.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/label.h"
#include "match3/pieces/items/item.h"
#include "match3/scene/text_tables.h"
#include "older/motion/tweeners.h"
#include "older/older_shell_test.h"
#include "older/screens/continue_popup.h"
#include "older/screens/mission_popup.h"
#include "older/screens/result_popup.h"
#include "older/screens/reward_box.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

class OlderResultTest : public OlderShellTest {
protected:
    void ShowResult(int stars, int score = 100) {
        result = FindComponent<GameResultPop>();
        result->Owner()->SetActive(true);
        result->starcnt = stars;
        result->rewardstarlist = {10, 20, 0};
        result->totalrewardgold = 30;
        result->nowscore = score;
        result->bestscore = 100;
        GameAudio().ForgetPlayed();
        result->StartRoutine(result->ResultStarAni());
    }

    GameResultPop* result = nullptr;
};

TEST_F(OlderResultTest, EachStarLandsAndPaysBeforeTheButtonsCome) {
    StartShell();
    ShowResult(2);

    StepSeconds(1);
    EXPECT_EQ(result->rewardgold->Text(), "+10");
    EXPECT_FALSE(driver.IsVisible("NextLevel"));

    driver.Until("NextLevel");
    EXPECT_EQ(result->rewardgold->Text(), "+30");
    EXPECT_THAT(GameAudio().Played(), testing::ElementsAre("star1", "coin", "star2", "coin"));
    EXPECT_FALSE(result->m_resultstar[2]->IsActive() || result->newscore->IsActive());

    driver.Press("NextLevel");
    WaitForScene("HomeDesignScene");
    EXPECT_TRUE(IsOpen(PopupType::PopupRequirePlayMatch3));
}

TEST_F(OlderResultTest, ATapShowsTheEndAtOnceAndNothingChangesItAfterwards) {
    StartShell();
    ShowResult(3, 101);
    StepSeconds(0.9f);

    driver.Tap(Vec2(540, 60));
    GameAudio().ForgetPlayed();
    for (int look = 0; look < 2; ++look) {
        EXPECT_EQ(result->rewardgold->Text(), "+30");
        EXPECT_EQ(result->newscore->size.y, 125);
        EXPECT_TRUE(result->m_resultstar[2]->IsActive() && result->nextlevel->IsActive());
        StepSeconds(3);
    }
    EXPECT_THAT(GameAudio().Played(), testing::IsEmpty());
}

TEST_F(OlderResultTest, TheTwoTapSkipShowsTheStarsAndThenTheMark) {
    StartShell();
    ShowResult(2);
    StepSeconds(0.6f);

    result->BgClickEventback();
    EXPECT_TRUE(result->m_resultstar[1]->IsActive() && !result->newscore->IsActive());
    result->BgClickEventback();
    EXPECT_TRUE(result->newscore->IsActive());

    driver.Until("NextLevel");
    EXPECT_EQ(result->nowgold, 30);
}

TEST_F(OlderResultTest, AFourthStarIsLeftOutAndTheButtonsStillCome) {
    StartShell();
    ShowResult(4, 101);

    driver.Until("NextLevel");
    StepSeconds(1.5f);
    EXPECT_EQ(result->newscore->size.y, 122);
    EXPECT_EQ(GameAudio().TimesPlayed("hiscore"), 3);
}

TEST_F(OlderResultTest, TheExtraGoldButtonPaysFourTimesTheTotalOnce) {
    StartShell();
    const int before = Gold();
    ShowResult(1);

    driver.Press("ExtraGold");
    driver.Tap("ExtraGold");
    EXPECT_EQ(result->rewardgold->Text(), "+150");
    EXPECT_EQ(SecurityPlayerPrefs::GetInt("MyGold", 0), before + 120);
}

TEST_F(OlderResultTest, TheOwnTruckAddsItsBonusAndTheStageDecidesTheRewardTruck) {
    StartShell();
    UseTool("ShowResult");
    driver.Until("NextLevel");
    EXPECT_EQ(driver.TextOf("WonGold"), "+65");

    result = FindComponent<GameResultPop>();
    for (const auto& [stage, starsBefore, row] :
         {std::array{15, 0, -1}, {16, 0, 1}, {40, 2, 2}, {40, 3, -1}}) {
        Match().m_StageIndex = stage;
        result->beforestarcnt = starsBefore;
        result->rewardtruckindex = -1;
        result->RewardTruckSetting();
        EXPECT_EQ(result->rewardtruckindex, row) << stage;
    }
}

using OlderContinueTest = OlderShellTest;

TEST_F(OlderContinueTest, StageTwentyContinuesForFreeAndOnlyOnce) {
    StartShell(20);
    Gold() = 0;
    UseTool("ShowContinue");

    driver.Press("ContinueFree");
    FindComponent<GameContinuePop>()->Click_Continue();
    StepSeconds(2);
    EXPECT_EQ(MovesLeft(), 25);
    EXPECT_EQ(Gold(), 0);
    EXPECT_TRUE(driver.CanPress("TopButtons/Pause"));
}

TEST_F(OlderContinueTest, StageTwentyOneCostsGoldAndSendsThePoorToTheStore) {
    StartShell(21);
    Gold() = 80;
    UseTool("ShowContinue");

    driver.Press("ContinueForGold");
    EXPECT_TRUE(IsOpen(PopupType::PopupCoinStore));
    EXPECT_EQ(std::pair(Gold(), MovesLeft()), std::pair(80, 20));

    PopupSystem::Instance().CloseAllPopupsImmediately();
    Gold() = 150;
    driver.Press("ContinueForGold");
    EXPECT_EQ(SecurityPlayerPrefs::GetInt("MyGold", 0), 50);
    EXPECT_EQ(MovesLeft(), 25);
}

TEST_F(OlderContinueTest, GivingUpReplacesTheOfferWithTheFailPopup) {
    StartShell();

    for (const char* button : {"ContinuePopup/GiveUp", "ContinuePopup/Close"}) {
        UseTool("ShowContinue");
        driver.Press(button);
        EXPECT_TRUE(IsOpen(PopupType::PopupGameFail)) << button;
        EXPECT_FALSE(driver.IsVisible("ContinuePopup")) << button;
        PopupSystem::Instance().CloseAllPopupsImmediately();
    }
}

class RewardBoxTest : public OlderShellTest {
protected:
    static std::vector<Board*> CellsWithABomb() {
        std::vector<Board*> cells;
        for (int index = 0; index < 81; ++index) {
            if (Board* cell = Cell(index % 9, index / 9); cell->Holds(ItemType::Bomb)) {
                cells.push_back(cell);
            }
        }
        return cells;
    }
};

TEST_F(RewardBoxTest, AVideoLeftEarlyGivesNothingAndAWatchedOneFliesAPieceToItsCell) {
    StartShell();
    for (ADPresentData& row : TableDataManager::Instance().m_ADPresents) {
        row.item_type = ItemType::Bomb;
    }
    const UI_ADPresent* box = FindComponent<UI_ADPresent>();
    UseTool("ShowBox");
    StepSeconds(0.5f);

    driver.Press("RewardBox");
    LeaveRewardedAdEarly();
    EXPECT_TRUE(driver.IsVisible("Opps! Video error, Please try agaim"));
    StepSeconds(3);

    // The second round shows that `Init` has put the piece back.
    for (int round = 0; round < 2; ++round) {
        driver.Press("RewardBox");
        WatchRewardedAd();
        ASSERT_TRUE(StepUntil([] { return !CellsWithABomb().empty(); }));

        Board* cell = CellsWithABomb().front();
        const Vec2 landed = Root().UICamera->WorldToScreen(box->MoveItems[0]->Owner()->WorldPosition());
        EXPECT_LT(glm::distance(landed, Root().MatchCamera->WorldToScreen(cell->GetBoardPos())), 2);

        Match().StartGame();
        Settle();
        UseTool("ShowBox");
        StepSeconds(0.5f);
    }
}

TEST_F(RewardBoxTest, AnEmptyTableOpensTheBoxWithoutAPiece) {
    StartShell();
    TableDataManager::Instance().m_ADPresents.clear();
    TableDataManager::Instance().total_prob = 0;
    UseTool("ShowBox");

    FindComponent<UI_ADPresent>()->BoxOpenAnimation();
    StepSeconds(0.7f);
    EXPECT_FALSE(driver.IsVisible("Prize"));
    StepSeconds(2);
    EXPECT_FALSE(driver.IsVisible("Chest"));
}

using MissionPopTest = OlderShellTest;

TEST_F(MissionPopTest, ShowsTheGoalsAndSellsThreeMovesForOneVideo) {
    StartShell();
    UseTool("ShowGoals");
    driver.Until("WatchForMoves");
    EXPECT_EQ(driver.TextOf("Row1/Amount"), "50");

    driver.Press("WatchForMoves");
    WatchRewardedAd();
    StepSeconds(1.5f);
    EXPECT_EQ(MovesLeft(), 23);
    EXPECT_FALSE(driver.CanPress("WatchForMoves"));

    bool hasHidden = false;
    PopupSystem::Instance().TopPopup()->PostAnimateHideEvent = [&] { hasHidden = true; };
    driver.Press("MissionPop/Start");
    EXPECT_TRUE(hasHidden);
    EXPECT_FALSE(PopupSystem::Instance().IsShowingPopup());
}

using PopupMissionTest = WholeGameTest;

TEST_F(PopupMissionTest, ShowsAtMostFourGoalsOrAScore) {
    StartServices();
    ExpectError("5");
    auto* popup = PopupSystem::GetOpenBuilder().SetType(PopupType::PopupMission).Open<class PopupMission>();
    Stage stage;
    for (int goal = 1; goal <= 5; ++goal) {
        stage.missionInfo.push_back({MissionType::OrderN, static_cast<MissionKind>(goal), goal * 10});
    }

    popup->MissioninfoSetting(stage);
    StepSeconds(0.5f);
    EXPECT_EQ(driver.TextOf("Row4/Slot4"), "40");

    stage.missionType = MissionType::Score;
    popup->MissioninfoSetting(stage);
    EXPECT_TRUE(driver.IsVisible("10 Score"));
    EXPECT_FALSE(driver.IsVisible("Row4/Slot4"));
}

} // namespace

} // namespace plum
