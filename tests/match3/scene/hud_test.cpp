#include "match3/scene/hud.h"

#include "core/events.h"
#include "core/platform/remote_config.h"
#include "core/save/secure_prefs.h"
#include "core/tables/progression.h"
#include "engine/data/resources.h"
#include "engine/graphics/image.h"
#include "harness/level_scene_test.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/items/item.h"
#include "match3/scene/level_camera.h"
#include "shop/rewards/reward_popup.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/orb_progress.h"

namespace plum {
namespace {

class HudTest : public LevelSceneTest {
protected:
    static void ExpectStock(CashItem item, int count) {
        EXPECT_EQ(Player().match3Data.ingameBooster[SlotOf(item)], count);
        EXPECT_EQ(BoostersInLevel(item), count);
        EXPECT_EQ(SecurityPlayerPrefs::GetInt(fmt::format("MyItem{}", SlotOf(item)), -1), count);
    }

    static int CountPieces(const std::function<bool(const Item&)>& matches) {
        return std::ranges::count_if(
            Match().m_ListBoard, [&](const Board* cell) { return cell->Piece() && matches(*cell->Piece()); });
    }

    static int Pieces() {
        return CountPieces([](const Item&) { return true; });
    }

    static void SpendMoves(int count) {
        for (int move = 0; move < count; ++move) {
            MissionManager::Instance()->MoveLimitApply();
        }
    }

    void Charge(int times) {
        for (int charge = 0; charge < times; ++charge) {
            Hud().ThunderEnergyCharge(Cell(4, 4));
        }
        StepSeconds(1.6f);
    }

    void TapBalloon() {
        StepSeconds(5);
        driver.Tap("Balloon");
    }
};

TEST_F(HudTest, EachBoosterStrikesOnceAndIsPaidOnce) {
    const std::tuple<CashItem, std::string, int> boosters[] = {{CashItem::Hammer, "HammerSlot", 1},
                                                               {CashItem::Bomb, "BombSlot", 17},
                                                               {CashItem::Lightning, "LightningSlot", 16}};
    for (const auto& [item, slot, leastCleared] : boosters) {
        SCOPED_TRACE(slot);
        NewGame();
        Start({.boosters = 1});
        std::vector<CashItem> reported;
        GlobalEventObserver::Instance().UseIngameBoosterEvent.Add(
            nullptr, [&](CashItem used) { reported.push_back(used); });

        driver.Press(slot + "/Booster");
        TapCell(0, 0);
        TapCell(0, 0);
        ExpectStock(item, 0);
        EXPECT_TRUE(driver.IsVisible(slot + "/Plus"));
        EXPECT_EQ(Pieces(), kCellCount);

        StepSeconds(5);
        EXPECT_LE(Pieces(), kCellCount - leastCleared);
        EXPECT_THAT(reported, testing::ElementsAre(item));
        EXPECT_EQ(Hud().CashUseCnt[SlotOf(item)], 1);
        EXPECT_EQ(MovesLeft(), 20);
    }
}

TEST_F(HudTest, ABoosterThatIsUnderWayDuringTheLastMoveStillCounts) {
    struct Case {
        std::string slot;
        const char* rules;
        bool wins;
        std::string layout;
    };

    // The booster strikes 0,0. The move in the bottom row ends before it does.
    for (const Case& each : {
             Case{"LightningSlot", "moves 1\ngoal red 5\n", true},
             Case{"HammerSlot", "moves 1\ngoal red 1\n", true},
             Case{"BombSlot", "moves 1\ngoal red 2\n", true},
             Case{"LightningSlot", "goal orange 50\nfuse 1\n", false, "put rt 5,0"},
         }) {
        SCOPED_TRACE(each.slot + "\n" + each.rules);
        NewGame();
        // Under the walls nothing falls after the match, so the move is a short one.
        Start({.rules = each.rules, .layout = "put o. 3,8 4,8 6,8\nput r. 5,8\nblock 2-7,7\n" + each.layout});

        driver.Press(each.slot + "/Booster");
        TapCell(0, 0);
        const int movesBefore = Match().m_CSD->LimitMove();
        Match().Switching(Cell(6, 8)->Piece(), Cell(5, 8)->Piece());

        EXPECT_FALSE(StepUntil([] { return MissionManager::Instance()->IsLost(); }, 8));
        EXPECT_EQ(Match().m_MatchState != MatchState::Playing, each.wins);
        EXPECT_EQ(Match().m_CSD->LimitMove(), movesBefore - 1);
    }
}

TEST_F(HudTest, AimingDimsTheBoardAndASecondPressEndsIt) {
    Start({});
    const Graphic* mask = FindObject("BlackMask")->GetComponent<Graphic>();
    driver.Press("HammerSlot/Booster");
    driver.Press("LightningSlot/Booster");
    TapCell(8, 0);
    driver.Tap("Pause");
    StepSeconds(0.5f);
    EXPECT_EQ(Hud().SelectCashItem, CashItem::Lightning);
    EXPECT_EQ(mask->color, kBlack);
    EXPECT_FALSE(IsOpen(PopupType::PopupPause));

    driver.Press("LightningSlot/Booster");
    StepSeconds(0.5f);
    EXPECT_EQ(mask->color, kClear);
    EXPECT_EQ(Match().m_TouchState, TouchState::Switching);
    EXPECT_THAT(Player().match3Data.ingameBooster, testing::Each(2));
}

TEST_F(HudTest, TheLightningSurvivesItsCellBeingEmptiedBeforeTheStrike) {
    Start({});
    driver.Press("LightningSlot/Booster");
    TapCell(3, 0);
    Cell(3, 0)->Brust({});
    StepSeconds(0.5f);
    ASSERT_FALSE(Cell(3, 0)->Piece());
    StepSeconds(5);
    EXPECT_EQ(Pieces(), kCellCount - 1);
    EXPECT_EQ(Hud().CashUseCnt[2], 1);
}

TEST_F(HudTest, BoostersUnlockByTheStage) {
    Start({.level = 18});
    EXPECT_FALSE(FindObject("HammerSlot/New")->IsActive());
    EXPECT_TRUE(FindObject("BombSlot/New")->IsActive());
    EXPECT_FALSE(driver.IsVisible("LightningSlot/Badge"));

    driver.Tap("LightningSlot/Booster");
    StepSeconds(0.5f);
    EXPECT_TRUE(driver.IsVisible("This booster will unlock at level 27"));
    EXPECT_EQ(Hud().SelectCashItem, CashItem::None);

    driver.Press("BombSlot/Booster");
    EXPECT_FALSE(FindObject("BombSlot/New")->IsActive());
    EXPECT_TRUE(SecurityPlayerPrefs::GetBool("ItemTutorial2", false));
}

TEST_F(HudTest, TheLockMessageIsInThePlayersLanguage) {
    Start({.level = 9, .language = LanguageType::FRENCH});
    driver.Tap("LightningSlot/Booster");
    StepSeconds(0.5f);
    EXPECT_TRUE(driver.IsVisible("Ce booster se débloque au niveau 27"));
}

TEST_F(HudTest, ABoosterThatHasRunOutOpensItsShop) {
    Start({.boosters = 0});
    driver.Press("BombSlot/Booster");
    StepSeconds(1);
    EXPECT_TRUE(IsOpen(PopupType::PopupBuyItem));
    EXPECT_TRUE(driver.IsVisible("Bomb"));
    EXPECT_FALSE(Hud().onBoosterUsed);
}

TEST_F(HudTest, AFullOrbMakesABombAndKeepsItsSpareEnergy) {
    Start({});
    const OrbProgress* orb = FindComponent<OrbProgress>();
    Charge(9);
    StepSeconds(9);
    EXPECT_NEAR(orb->Shown(), 0.9, 1e-4);

    Charge(4);
    MakeReadyMove();
    StepSeconds(12);
    EXPECT_TRUE(Hud().ColorBombFull);
    EXPECT_EQ(CountPieces([](const Item& piece) { return piece.m_ItemType == ItemType::Bomb; }), 1);
    EXPECT_EQ(Hud().CurrentEnergy(), 3);
    EXPECT_NEAR(orb->Shown(), 0.3, 1e-4);
}

TEST_F(HudTest, AnOrbWithoutCapacityIsSwitchedOff) {
    Start({});
    GameRemoteConfigHandler::Instance().thunderEnergyCapa = 0;
    Charge(3);
    Hud().ThunderEnergyReset();
    EXPECT_EQ(Hud().CurrentEnergy(), 0);
}

TEST_F(HudTest, BalloonsComeWithTheThirdMoveAndWithFiveLeft) {
    struct Case {
        int level, moves, spent;
        bool flies, carriesMoves;
    };

    const int first = Progression::Instance().features.balloon;
    for (const Case each :
         {Case{first - 1, 20, 3, false, false}, Case{first, 20, 2, false, false},
          Case{first, 20, 3, true, false}, Case{first, 6, 1, true, true}, Case{first, 8, 3, true, false}}) {
        SCOPED_TRACE(fmt::format("level {}, {} of {} moves", each.level, each.spent, each.moves));
        NewGame();
        Start({.level = each.level, .rules = fmt::format("moves {}\ngoal orange 50\n", each.moves)});
        SpendMoves(each.spent);
        StepSeconds(5);
        EXPECT_EQ(driver.CanPress("Balloon"), each.flies);
        EXPECT_EQ(Hud().rabbitBooster == CashItem::ExtraMove, each.carriesMoves);
    }
}

TEST_F(HudTest, ASecondBalloonFliesItsWholeWayWithItsOwnPicture) {
    Start({.level = 5});
    Hud().ShowExtraMoveRabbit();
    StepSeconds(11);
    Hud().ShowSurpriseRabbit();
    StepSeconds(6);
    EXPECT_TRUE(driver.CanPress("Balloon"));
    EXPECT_EQ(driver.Find("Balloon/Gift")->GetComponent<Image>()->sprite.Name(), "ui/coin");

    StepSeconds(8);
    EXPECT_FALSE(FindObject("Balloon")->IsActive());
}

TEST_F(HudTest, TheBalloonFliesBelowTheGoals) {
    Start({.level = 5});
    Hud().ShowExtraMoveRabbit();

    int samples = 0;
    for (int second = 0; second < 12; ++second) {
        StepSeconds(1);
        float envelopeTop = 0;
        float goalBottom = 0;
        for (const Driver::Widget& widget : driver.Tree()) {
            if (widget.object->name == "Envelope") {
                envelopeTop = widget.screenRect.max.y;
            } else if (widget.object->name == "Goal") {
                goalBottom = widget.screenRect.min.y;
            }
        }
        if (envelopeTop > 0) {
            ++samples;
            EXPECT_LT(envelopeTop, goalBottom) << "after " << second + 1 << " s";
        }
    }
    EXPECT_GT(samples, 3);
}

TEST_F(HudTest, ASwipeOnTheBalloonStartsNoAd) {
    Start({.level = 5});
    Hud().ShowSurpriseRabbit();
    StepSeconds(5);
    const Vec2 middle = driver.MiddleOf(driver.Find("Balloon"));
    driver.Drag(middle - Vec2(0, 40), middle + Vec2(0, 70));
    StepSeconds(1);
    EXPECT_TRUE(driver.CanPress("Balloon"));
}

TEST_F(HudTest, TheBalloonLetsASwipeAndABoosterThrough) {
    Start({.level = 20});
    Hud().ShowSurpriseRabbit();
    KillTweens(FindObject("Balloon"));
    const auto floatOver = [](const Board* cell) {
        FindObject("Balloon")->SetWorldPosition(BoardToUi(Vec2(cell->GetBoardPos())));
    };

    floatOver(Cell(4, 8));
    MakeReadyMove();
    Settle();
    EXPECT_EQ(MovesLeft(), 19);

    floatOver(Cell(0, 0));
    driver.Press("HammerSlot/Booster");
    TapCell(0, 0);
    EXPECT_FALSE(IsAdShowing());
    ExpectStock(CashItem::Hammer, 1);
}

TEST_F(HudTest, TheBalloonPaysTheGiftThatWasPressed) {
    resources::Override("data/prices",
                        R"({"balloonCoinStep": 100, "balloonCoinSteps": {"min": 1, "max": 3}})");
    Start({.level = 5});
    const int coins = Player().cointCount;
    Hud().ShowSurpriseRabbit();
    const int gift = Hud().rabbitAmount;
    TapBalloon();
    Hud().ShowExtraMoveRabbit();
    WatchRewardedAd();
    StepSeconds(2);

    EXPECT_THAT(gift, testing::AnyOf(100, 200, 300));
    EXPECT_EQ(SavedPlayer().cointCount, coins + gift);
    EXPECT_EQ(MovesLeft(), 20);
    EXPECT_TRUE(IsOpen(PopupType::PopupReward));
    EXPECT_EQ(Sent("analytics", "feature_rabbit_ads").size(), 1u);
}

TEST_F(HudTest, MovesArePaidOnlyForAnAdWatchedToItsEnd) {
    Start({.rules = "moves 6\ngoal orange 50\n"});
    driver.Press("MoreMoves");
    LeaveRewardedAdEarly();
    StepSeconds(3);
    EXPECT_EQ(MovesLeft(), 6);

    SpendMoves(1);
    TapBalloon();
    EXPECT_FALSE(FindObject("Balloon")->IsActive());
    WatchRewardedAd();
    StepSeconds(3);
    EXPECT_EQ(MovesLeft(), 8);
    EXPECT_FALSE(driver.IsVisible("MoreMoves/Marker/Tip"));

    driver.Press("MoreMoves");
    WatchRewardedAd();
    StepSeconds(2);
    EXPECT_EQ(driver.TextOf("Moves"), "11");
}

TEST_F(HudTest, TheAlarmEndsWhenThereAreMovesEnough) {
    Start({.rules = "moves 7\ngoal orange 50\n"});
    SpendMoves(3);
    MissionManager::Instance()->AD_MoveAddCnt(1);
    StepSeconds(1);
    EXPECT_TRUE(driver.IsVisible("MoveAlarm"));

    MissionManager::Instance()->AD_MoveAddCnt(5);
    StepSeconds(3);
    EXPECT_FALSE(driver.IsVisible("MoveAlarm"));
}

TEST_F(HudTest, TheFreeHammerWaitsUntilHammersAreUnlocked) {
    for (const int level : {8, 9}) {
        NewGame();
        Start({.level = level});
        EXPECT_EQ(driver.IsVisible("FreeHammer"), level == 9);
    }
}

TEST_F(HudTest, TheFreeHammerReplacesThePlusSign) {
    Start({.boosters = 0});
    driver.Press("FreeHammer");
    WatchRewardedAd();
    StepSeconds(1);
    ExpectStock(CashItem::Hammer, 1);
    EXPECT_FALSE(driver.IsVisible("HammerSlot/Plus"));
    EXPECT_EQ(driver.TextOf("HammerSlot/Badge"), "1");
}

TEST_F(HudTest, TheFreeHammerIsShownBeforeARewardThatWaitsAndNotOverIt) {
    Start({});
    driver.Press("FreeHammer");
    ShowRewards({{RewardType::CurrencyCoin, 300}});
    WatchRewardedAd();
    StepSeconds(1);
    EXPECT_TRUE(driver.IsVisible("x1"));
    EXPECT_FALSE(driver.IsVisible("x300"));

    driver.Press("Collect");
    EXPECT_TRUE(StepUntil([this] { return driver.IsVisible("x300"); }));
}

TEST_F(HudTest, BonusTimeEndsTheBalloonAndCanBeSkipped) {
    Start({.rules = "moves 40\ngoal orange 3\n"});
    Hud().ShowSurpriseRabbit();
    MakeReadyMove();
    ASSERT_TRUE(StepUntil([] { return Match().m_MatchState == MatchState::BonusTime; }));
    EXPECT_FALSE(FindObject("Balloon")->IsActive());

    driver.Press("SkipBonusTime", 15);
    EXPECT_EQ(Match().m_MatchState, MatchState::GameClear);
    EXPECT_FALSE(driver.IsVisible("SkipBonusTime"));
    EXPECT_EQ(Hud().CurrentEnergy(), 0);
}

TEST_F(HudTest, AWinDeselectsTheBoosterAndEndsTheAdOffers) {
    Start({.rules = "moves 8\ngoal red 1\n"});
    driver.Press("HammerSlot/Booster");
    TapCell(0, 0);
    driver.Press("BombSlot/Booster");
    ASSERT_TRUE(Hud().onBoosterUsed);

    ASSERT_TRUE(StepUntil([] { return Match().m_MatchState == MatchState::BonusTime; }));
    Hud().ShowSurpriseRabbit();
    EXPECT_FALSE(Hud().onBoosterUsed);
    EXPECT_FALSE(FindObject("Balloon")->IsActive());

    driver.Until("SkipBonusTime", 15);
    ASSERT_TRUE(StepUntil([] { return Match().m_MatchState == MatchState::GameClear; }, 60));
    Step(2);
    EXPECT_FALSE(FindObject("SkipBonusTime")->IsActive());
    EXPECT_EQ(BoostersInLevel(CashItem::Bomb), 2);
}

TEST_F(HudTest, NoButtonAnswersBetweenTheLossAndItsPopup) {
    Start({});
    MissionManager::Instance()->MissionFailAnimation({});
    for (const char* button : {"Pause", "MiniShop", "HammerSlot/Booster", "MoreMoves", "FreeHammer"}) {
        driver.Tap(button);
        StepSeconds(0.5f);
        EXPECT_FALSE(PopupSystem::Instance().IsShowingPopup() || IsAdShowing() || Hud().onBoosterUsed)
            << button;
    }
}

TEST_F(HudTest, AnAdThatPaysAfterTheLastMoveTakesTheQuestionsAway) {
    ChangeServices(R"({"modes": {"admob": "slow", "max": "slow"}, "slowSeconds": 5})");
    for (const bool givesUp : {false, true}) {
        Start({.rules = "moves 1\ngoal orange 50\n"});
        StepSeconds(15);

        driver.Press("MoreMoves");
        StepSeconds(3.2f);
        MakeReadyMove();
        ASSERT_TRUE(StepUntil([] { return IsOpen(PopupType::PopupOutofMoves); }));
        WatchRewardedAd();
        if (givesUp) {
            driver.Press("PopupOutofMoves/Close");
        }
        StepSeconds(10);
        EXPECT_EQ(driver.TextOf("Moves"), "3");
        EXPECT_FALSE(PopupSystem::Instance().IsShowingPopup()) << "its way out costs a life";
    }
}

TEST_F(HudTest, MovesThatComeWhileATimeBombExplodesLeaveNoQuestion) {
    Start({.rules = "moves 9\ngoal orange 50\nfuse 1\n", .layout = "put ot 0,0"});
    MakeReadyMove();
    ASSERT_TRUE(StepUntil([] { return MissionManager::Instance()->IsLost(); }));
    MissionManager::Instance()->AD_MoveAddCnt(3);
    EXPECT_FALSE(StepUntil([] { return IsOpen(PopupType::PopupOutofMoves); }, 10));
    EXPECT_TRUE(Match().AcceptsTouch());
}

} // namespace
} // namespace plum
