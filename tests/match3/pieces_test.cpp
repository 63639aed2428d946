#include "boards/decoration.h"
#include "boards/piece_sprite.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/label.h"
#include "engine/graphics/screenshot.h"
#include "harness/level_test.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/effects/line_effect.h"
#include "match3/pieces/items/item_kinds.h"
#include "match3/pieces/items/item_manager.h"
#include "match3/pieces/items/jelly_monster.h"

#include <set>

namespace plum {

namespace {

class PieceTest : public LevelTest {
protected:
    static Item* PieceAt(Point cell) { return Cell(cell)->Piece(); }

    static JellyMon* MonsterAt(Point cell) { return dynamic_cast<JellyMon*>(PieceAt(cell)); }

    /// Fills the monster and sends it off by two taps.
    void StartJump(Point monster, Point target) {
        MonsterAt(monster)->CopyJellyMon(JellyMon::MaxEatCnt);
        Tap(monster);
        Tap(target);
    }

    /// Asks the spiral gate until it refuses. The result has one digit for each move: the number of spirals
    /// let in.
    std::string SpiralsInMoves(int moves) {
        std::string spawns;
        for (int move = 0; move < moves; ++move) {
            int count = 0;
            for (; ItemManager::Instance()->IsCreateSpiral(Cell({0, 0}), true); ++count) {
                Cell({0, 0})->CreateItem(ItemType::Spiral, ColorType::None);
            }
            spawns += std::to_string(count);
            ItemManager::Instance()->IntervalApply();
        }
        return spawns;
    }
};

TEST_F(PieceTest, ASpawnGateFollowsItsLimitsFromMoveToMove) {
    // The first character is the refill before any move.
    const std::pair<const char*, const char*> gates[] = {
        {"max 0", "0000000"},
        {"max 9", "0111111"},
        {"max 9 every 0", "1111111"},
        {"max 9 every 3", "0001001"},
        {"max 5 count 2", "0221000"},
        {"min 3 max 9 count 1", "0311111"},
        {"min 3 max 2 count 0", "0200000"},
        {"max 9 columns 1-8", "0000000"},
    };
    for (const auto& [gate, spawns] : gates) {
        StartOnFiller(fmt::format("gate spiral {}", gate));
        EXPECT_EQ(SpiralsInMoves(7), spawns) << gate;
    }
}

TEST_F(PieceTest, SpawnGatesDependOnCreatorsBottlesAndBonusTime) {
    constexpr auto kGates = "gate key max 9 every 0 count 9 columns none\n"
                            "gate donut max 9 every 0\ngate mystery max 9 every 0";
    StartOnFiller(kGates);
    EXPECT_FALSE(ItemManager::Instance()->IsCreateKey(Cell({0, 0}), false)) << "there is no bottle";

    StartOnFiller(fmt::format("{}\nbottle 4,4", kGates));
    ItemManager& gates = *ItemManager::Instance();
    EXPECT_FALSE(gates.IsCreateKey(Cell({0, 0}), true));
    EXPECT_TRUE(gates.IsCreateKey(Cell({0, 0}), false)) << "a creator needs no spawn column";

    Match().m_MatchState = MatchState::BonusTime;
    EXPECT_FALSE(gates.IsCreateMystery(Cell({0, 0})));
    EXPECT_TRUE(gates.IsCreateDonut(Cell({0, 0})));
}

TEST_F(PieceTest, TheRareColourIsOnlyDrawnWhereItIsAllowed) {
    StartOnFiller("");
    Match().m_AppearColor = {ColorType::RED, ColorType::BLUE};
    Match().m_CrazyColorProb = 3;
    Item* red = PieceAt({0, 0});

    int rare = 0;
    for (int draw = 0; draw < 1000; ++draw) {
        ASSERT_EQ(red->GetColorRandom(false), ColorType::RED);
        rare += red->GetColorRandom(true) == ColorType::BLUE;
    }
    EXPECT_NEAR(rare, 150, 40);
    EXPECT_EQ(red->GetColorRandomOther(true), ColorType::BLUE);

    Match().m_AppearColor = {ColorType::RED};
    EXPECT_EQ(red->GetColorRandomOther(true), ColorType::RED) << "there is no other";
}

TEST_F(PieceTest, APieceWithoutAColourKeepsItsPicture) {
    StartOnFiller("");

    for (const ItemType type :
         {ItemType::Normal, ItemType::Butterfly, ItemType::Chameleon, ItemType::JellyMon}) {
        Item* piece = Cell({0, 0})->CreateItem(type, ColorType::GREEN);
        const Sprite green = piece->m_SpriteRender->sprite;

        piece->SetColor(ColorType::None);
        piece->SetSprite(-1);
        piece->SetSprite(99);
        EXPECT_EQ(piece->m_SpriteRender->sprite, green) << EnumName(type);
    }
}

TEST_F(PieceTest, OnlyADragOntoASideNeighbourStartsASwap) {
    StartOnFiller("");

    PieceAt({4, 4})->OnTouchBegin();
    PieceAt({5, 5})->OnTouchEnter();
    PieceAt({4, 4})->OnTouchRelease();
    PieceAt({5, 4})->OnTouchEnter();
    EXPECT_EQ(view.Count("blockchange"), 0);

    Drag({4, 4}, {5, 4});
    PieceAt({0, 0})->OnTouchBegin();
    PieceAt({1, 0})->OnTouchEnter();
    EXPECT_EQ(view.Count("blockchange"), 1) << "a second finger waits for the first swap";
}

TEST_F(PieceTest, AFingerLiftedWhileTheBoardIsBusyEndsItsGesture) {
    StartOnFiller("");

    PieceAt({4, 4})->OnTouchBegin();
    Match().EnsureMatching();
    PieceAt({4, 4})->OnTouchRelease();
    Settle();

    Move({0, 0}, {1, 0});
    EXPECT_EQ(view.Count("blockchange"), 1);
}

TEST_F(PieceTest, AColumnFallsWithoutStoppingAtEveryCellAndSquashesOnceItLands) {
    Start("r. .. @@ g.\ng.\nb.\nB1\n__\n__\n__\n__\n__\nspawn none");
    const Item* top = PieceAt({0, 0});
    const auto* picture = static_cast<const PieceSprite*>(top->m_SpriteRender);

    Booster(CashItem::Hammer, {0, 3});
    ASSERT_TRUE(StepUntil([&] { return top->m_Board == Cell({0, 1}); }));
    EXPECT_TRUE(
        StepUntil([&] { return top->m_Board == Cell({0, 6}) && !top->m_Board->IsPieceMoving(); }, 0.9f));

    Step(4);
    EXPECT_LT(picture->Pose().yAxis.y, 0.9f);
    EXPECT_EQ(top->Owner()->scale, Vec2(1)) << "the squash is only drawn";
}

TEST_F(PieceTest, AFallingPieceIsNotSeenInAHole) {
    Start("r. .. @@ g.\n..\n..\ng.\nspawn none");
    const Item* piece = PieceAt({0, 0});

    Booster(CashItem::Hammer, {0, 3});
    ASSERT_TRUE(StepUntil([&] { return piece->Owner()->WorldPosition().y < Cell({0, 1})->GetBoardPos().y; }));
    EXPECT_TRUE(IsClippedAway(piece->m_SpriteRender->Owner(), piece->Owner()->WorldPosition()));

    Settle();
    EXPECT_FALSE(IsClippedAway(piece->m_SpriteRender->Owner(), piece->Owner()->WorldPosition()));
}

TEST_F(PieceTest, AFallThatCannotStartStillEnds) {
    StartOnFiller("");
    Item* gone = Cell({0, 0})->CreateItem(ItemType::Normal, ColorType::RED);
    gone->Destroy();

    bool ended = false;
    Cell({0, 0})->StartRoutine(
        gone->DropAnim(Vec3(0), false, false, nullptr, [&] { ended = true; }, DROP_DIR::U));

    EXPECT_TRUE(ended);
}

TEST_F(PieceTest, TimeBombsCountEveryMoveAndTickFromFiveDown) {
    Start("o. o. p. o. .. rt gt .. @@\n.. .. .. .. .. .. .. .. b.\nspawn none\nfuse 6");
    EXPECT_EQ(view.Count("timebomb_ticking"), 0);

    Move({3, 0}, {2, 0});

    EXPECT_EQ(PieceAt({5, 0})->m_Value, 5);
    EXPECT_EQ(PieceAt({6, 0})->Owner()->GetComponentInChildren<Label>()->Text(), "5");
    EXPECT_EQ(view.Count("timebomb_ticking"), 2);
}

TEST_F(PieceTest, AMonsterEatsItsMatchAndIsFullAfterEleven) {
    Start("om o. p. o. .. @@ g.\nspawn none");
    MonsterAt({0, 0})->m_EatCnt = 9;

    Move({3, 0}, {2, 0});

    EXPECT_EQ(BoardText(), "om __ __ p. .. @@ g.\n");
    EXPECT_EQ(MonsterAt({0, 0})->m_EatCnt, 11);
    EXPECT_EQ(PieceAt({0, 0})->m_SpriteRender->sprite.Name(), "board/jelly_mon_full_orange");
}

TEST_F(PieceTest, ATapSelectsAFullMonsterAndASecondTapMakesItJump) {
    Start("om .. ym .. g. b. p. .. @@\n.. .. .. .. .. .. .. .. r.\nspawn none\njam 0,0");

    Tap({0, 0});
    EXPECT_EQ(Match().m_TouchState, TouchState::Switching) << "it is hungry";

    MonsterAt({0, 0})->CopyJellyMon(JellyMon::MaxEatCnt);
    Tap({0, 0});
    Tap({0, 0});
    EXPECT_EQ(Match().m_TouchState, TouchState::Switching) << "the second tap lets go";

    Tap({0, 0});
    Tap({2, 0});
    EXPECT_EQ(view.Count("jellymon_jump"), 0) << "another monster is no target";

    Tap({5, 0});
    Settle();
    EXPECT_THAT(BoardText(), testing::ContainsRegex(R"(^__ \.\. ym \.\. __ .m __)"));
    EXPECT_EQ(MonsterAt({5, 0})->m_EatCnt, 0);
    EXPECT_TRUE(Cell({5, 0})->m_IsJamBoard);
    EXPECT_EQ(Moves(), 20);
    EXPECT_EQ(Match().m_TouchState, TouchState::Switching);
}

TEST_F(PieceTest, ALevelLeftInMidJumpLeavesNothingBehind) {
    Start("om g. @@ SP I1\nspawn none");
    MonsterAt({0, 0})->CopyJellyMon(JellyMon::MaxEatCnt);
    Tap({0, 0});
    Tap({1, 0});
    ASSERT_FALSE(Pieces().JellyMon_Fly.IsIdle());

    StartOnFiller("");

    EXPECT_TRUE(Pieces().JellyMon_Fly.IsIdle());
    EXPECT_EQ(LiveCount(ItemType::Spiral), 0);
    EXPECT_EQ(Pieces().live.iceCreams, 0);
}

TEST_F(PieceTest, TheBoardTakesNoTouchDuringAJumpAndKeepsTheAimOfABooster) {
    Start("om .. y. .. @@ g.\nspawn none");
    int boosterTouches = 0;
    view.onBoosterTouch = [&boosterTouches](Board*) { ++boosterTouches; };
    StartJump({0, 0}, {2, 0});

    Match().SetTouchState(TouchState::CashItemUse);
    Tap({5, 0});
    Settle();
    EXPECT_EQ(boosterTouches, 0);

    Tap({5, 0});
    EXPECT_EQ(boosterTouches, 1);
}

TEST_F(PieceTest, AJumpingMonsterLandsWhateverHappensToItsOwnCell) {
    const std::pair<const char*, std::function<void()>> accidents[] = {
        {"a booster makes room behind its warp", [this] { Booster(CashItem::Hammer, {2, 0}); }},
        {"its piece is removed", [] { Cell({0, 0})->ItemDestroy(); }},
    };

    for (const auto& [name, happen] : accidents) {
        SCOPED_TRACE(name);
        Start("om .. y. .. b. .. @@ g.\nwarp 0,0 > 2,0\nspawn none");
        StartJump({0, 0}, {4, 0});

        happen();

        EXPECT_EQ(Settle(), LevelOutcome::Waiting);
        EXPECT_TRUE(MonsterAt({4, 0}));
        EXPECT_EQ(CountOf("*m"), 1);
    }
}

TEST_F(PieceTest, AMonsterWhoseTargetIsTakenDuringTheJumpSmashesItAndReturns) {
    const std::tuple<const char*, const char*, std::function<void(Board*)>> takers[] = {
        {"bread", "B2", [](Board* cell) { cell->GenPanel(PanelType::Bread_Block, 3); }},
        {"a monster", "bm", [](Board* cell) { cell->GenItem(ItemType::JellyMon, ColorType::BLUE); }},
    };

    for (const auto& [name, token, take] : takers) {
        SCOPED_TRACE(name);
        Start("om .. y. r. .. @@ g.\nspawn none");
        StartJump({0, 0}, {2, 0});

        Cell({2, 0})->ItemDestroy();
        take(Cell({2, 0}));

        EXPECT_EQ(Settle(), LevelOutcome::Waiting);
        ASSERT_TRUE(MonsterAt({0, 0}));
        EXPECT_EQ(MonsterAt({0, 0})->m_EatCnt, 0);
        EXPECT_EQ(TokenAt({2, 0}), token);
        EXPECT_EQ(TokenAt({3, 0}), "__");
    }
}

TEST_F(PieceTest, EveryEffectDrawsAndReturnsToThePool) {
    game->SetScreenSize({135, 240});
    StartOnFiller("");
    EffectManager& effects = *EffectManager::Instance();
    const int atRest = Match().GameField->ChildCount();
    const std::set kNoParticles{BoardEffect::DefaultEffect, BoardEffect::LineEffect,
                                BoardEffect::RainbowEffect, BoardEffect::OwlEffect,
                                BoardEffect::ChameleonEffect};

    for (const BoardEffect effect : EnumValues<BoardEffect>()) {
        if (!kNoParticles.contains(effect)) {
            const int before = Match().GameField->ChildCount();
            effects.Play(effect, Vec3(0), 99);
            EXPECT_EQ(Match().GameField->ChildCount(), before + 1) << EnumName(effect);
        }
    }
    effects.SwitchEffect(Vec3(0));
    effects.PounderEffect(Vec3(0), ColorType::None);
    effects.ChameleonEffect(Vec3(0));
    effects.RainbowEffect(PieceAt({8, 8})->Owner(), PieceAt({0, 0}), 0.5f);
    effects.GetLineEffect()->LineCEffect(Vec3(0), ColorType::None, true);
    LineEffect* charge = effects.GetLineEffect();
    charge->CombineBrust_Sprite2(Vec3(0), true);
    charge->LineShotBigEffect(Vec3(0), ColorType::None, LineType::LineX);

    StepSeconds(0.35f);
    CaptureScreen();
    StepSeconds(3);
    EXPECT_EQ(Match().GameField->ChildCount(), atRest);

    SetShowsDecoration(false);
    effects.BombEffect(Vec3(0), ColorType::RED);
    EXPECT_EQ(Match().GameField->ChildCount(), atRest);
}

TEST_F(PieceTest, TheFirstFullMonsterIsExplainedOnItsOwnStageOnly) {
    struct Pages : Object, LevelTutorial {
        void StartJellyMonPage(Board* monsterCell) override { shownAt.push_back(monsterCell->X); }

        std::vector<int> shownAt;
    } pages;

    ConnectView<LevelTutorial>(&pages);
    for (const int level : {322, 323}) {
        Start("om .. ym .. @@ g.\nspawn none", level);
        MonsterAt({2, 0})->CopyJellyMon(JellyMon::MaxEatCnt);
        MonsterAt({0, 0})->CopyJellyMon(JellyMon::MaxEatCnt);
        Step();
    }
    EXPECT_THAT(pages.shownAt, testing::ElementsAre(2));
}

TEST_F(PieceTest, AMonsterKeepsItsEatenCountThroughAWarp) {
    Start("om .. y. .. @@ g.\nwarp 0,0 > 2,0\nspawn none");
    MonsterAt({0, 0})->CopyJellyMon(7);

    Booster(CashItem::Hammer, {2, 0});
    Settle();

    ASSERT_TRUE(MonsterAt({2, 0}));
    EXPECT_EQ(MonsterAt({2, 0})->m_EatCnt, 7);
}

TEST_F(PieceTest, AMonsterThatLandsOnAFoodCountsIt) {
    Start("om .. F1 .. @@ g.\nspawn none\ngoal food1 2");
    MonsterAt({0, 0})->CopyJellyMon(JellyMon::MaxEatCnt);

    Tap({0, 0});
    Tap({2, 0});
    Settle();

    EXPECT_EQ(Goals(), "food1 1");
}

} // namespace

} // namespace plum
