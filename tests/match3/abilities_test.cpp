#include "core/events.h"
#include "engine/base/text.h"
#include "harness/level_test.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/items/item.h"

#include <set>

namespace plum {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// Notes the frame in which each cell was first hit.
class HitLog : public Object, public PieceCollector {
public:
    HitLog() { ConnectView<PieceCollector>(this); }

    /// A map of the field, on which cells show the number of the wave that first hit them.
    std::string Waves() const {
        std::set<int64_t> waves;
        for (const auto& [cell, frame] : firstHits) {
            waves.insert(frame);
        }

        std::string map;
        for (int cell = 0; cell < kCellCount; ++cell) {
            const auto hit = firstHits.find(cell);
            const auto wave =
                hit == firstHits.end() ? -1 : std::distance(waves.begin(), waves.find(hit->second));
            map += wave < 0 ? "." : std::to_string(wave);
            map += cell % MatchDefine::MaxX == MatchDefine::MaxX - 1 ? "\n" : "";
        }
        return map;
    }

    float SecondsUntil(Point cell) const {
        return static_cast<float>(firstHits.at(cell.Index()) - start) * kTickSeconds;
    }

    int64_t start = GameClock().Frame();

private:
    void CollectItem(const Board& cell) override { firstHits.emplace(cell.Index(), GameClock().Frame()); }

    std::map<int, int64_t> firstHits;
};

class AbilityTest : public LevelTest {
protected:
    /// Only what `lines` puts there, so nothing falls or matches. Shots cross holes like any other cell.
    void StartAmongHoles(std::string_view lines) { Start(fmt::format("..\nspawn none\n{}", lines)); }

    /// Drags, and steps until the swap has cost its move.
    void SwapPair(Point from, Point to) {
        const int moves = Moves();
        Drag(from, to);
        ASSERT_TRUE(StepUntil([&] { return Moves() < moves; }, 1));
    }
};

struct Shape {
    const char* pieces;
    /// A cell, and the seconds until it is hit.
    Point probe;
    float seconds;
    const char* waves;
};

constexpr float kTwoFrames = 2.1f * kTickSeconds;

TEST_F(AbilityTest, EachSpecialPieceHitsTheRightCellsAtTheRightTime) {
    const Shape shapes[] = {
        {"r-", {0, 4}, 0.24f, R"(
            .........
            .........
            .........
            .........
            321000123
            .........
            .........
            .........
            .........)"},
        {"r|", {4, 8}, 0.24f, R"(
            ....3....
            ....2....
            ....1....
            ....0....
            ....0....
            ....0....
            ....1....
            ....2....
            ....3....)"},
        {"rx", {8, 8}, 0.24f, R"(
            3.......3
            .2.....2.
            ..1...1..
            ...0.0...
            ....0....
            ...0.0...
            ..1...1..
            .2.....2.
            3.......3)"},
        {"rb", {3, 3}, 0.6f, R"(
            .........
            .........
            .........
            ...111...
            ...101...
            ...111...
            .........
            .........
            .........)"},
        {"++", {3, 3}, 0, R"(
            .........
            .........
            .........
            ...0.0...
            ....0....
            ...0.0...
            .........
            .........
            .........)"},
        {"!!", {4, 3}, 0.3f, R"(
            .........
            .........
            .........
            ....1....
            ...101...
            ....1....
            .........
            .........
            .........)"},
    };
    for (const Shape& shape : shapes) {
        SCOPED_TRACE(shape.pieces);
        StartAmongHoles(fmt::format("put {} 4,4\nput @@ 1-2,8", shape.pieces));
        const HitLog log;

        Booster(CashItem::Hammer, {4, 4});
        Settle();

        EXPECT_EQ(log.Waves(), Rows(shape.waves));
        EXPECT_NEAR(log.SecondsUntil(shape.probe), shape.seconds, kTwoFrames);
    }
}

TEST_F(AbilityTest, ACombinationHitsTheRightCellsAroundTheTargetOfTheDrag) {
    const Shape shapes[] = {
        {"r- g-", {4, 0}, 0.24f, R"(
            ....3....
            ....2....
            ....1....
            ....0....
            3210.0123
            ....0....
            ....1....
            ....2....
            ....3....)"},
        {"r| gx", {0, 0}, 0.24f, R"(
            3...3...3
            .2..2..2.
            ..1.1.1..
            ...000...
            3210.0123
            ...000...
            ..1.1.1..
            .2..2..2.
            3...3...3)"},
        {"rb g-", {4, 3}, 1.2f, R"(
            ...434...
            ...323...
            ...212...
            432101234
            3210.0123
            432101234
            ...212...
            ...323...
            ...434...)"},
        {"rx gb", {4, 3}, 1.2f, R"(
            33.....33
            322...223
            .211.112.
            ..10001..
            ...0.0...
            ..10001..
            .211.112.
            322...223
            33.....33)"},
        {"rb gb", {2, 2}, 1.02f, R"(
            .........
            .........
            ..11111..
            ..10001..
            ..10.01..
            ..10001..
            ..11111..
            .........
            .........)"},
        {"@@ @@", {0, 0}, 1.2f, R"(
            333333333
            322222223
            321111123
            321000123
            3210.0123
            321000123
            321111123
            322222223
            333333333)"},
    };
    for (const Shape& shape : shapes) {
        SCOPED_TRACE(shape.pieces);
        const auto tokens = Split(shape.pieces, ' ');
        StartAmongHoles(fmt::format("put {} 3,4\nput {} 4,4", tokens[0], tokens[1]));

        HitLog log;
        SwapPair({3, 4}, {4, 4});
        log.start = GameClock().Frame();
        Settle();

        EXPECT_EQ(log.Waves(), Rows(shape.waves));
        EXPECT_NEAR(log.SecondsUntil(shape.probe), shape.seconds, kTwoFrames);
        EXPECT_EQ(CountOf("__"), 2);
    }
}

TEST_F(AbilityTest, EveryPairCountsTheSameGoalsWhicheverPieceIsTouched) {
    struct Pair {
        const char* first;
        const char* second;
        /// Each starts at 9.
        const char* goalsLeft;
    };

    const Pair pairs[] = {
        {"rf", "g-", "line 8, line+line 9"},
        {"rf", "gx", "cross 8, cross+line 9"},
        {"rf", "gb", "bomb 8, bomb+line 9"},
        {"r-", "g|", "line 7, line+line 8"},
        {"rx", "g-", "cross 8, line 8, cross+line 8, line+line 9"},
        {"rx", "gx", "cross 7, cross+cross 8"},
        {"rb", "g|", "bomb 8, line 8, bomb+line 8"},
        {"rb", "gx", "bomb 8, cross 8, bomb+cross 8"},
        {"rb", "gb", "bomb 7, bomb+bomb 8"},
        {"@@", "g.", "rainbow 8, green 8"},
        // The partner counts once as it is changed, and once more as it bursts.
        {"@@", "g|", "rainbow 8, line 7, rainbow+line 8"},
        {"@@", "gx", "rainbow 8, cross 7, rainbow+cross 8"},
        {"@@", "gb", "rainbow 8, bomb 7, rainbow+bomb 8"},
        {"@@", "@@", "rainbow 7, rainbow+rainbow 8"},
        {"GH", "@@", "rainbow 8, rainbow+rainbow 9"},
    };
    for (const Pair& pair : pairs) {
        std::string goals;
        for (const std::string_view goal : Split(pair.goalsLeft, ',')) {
            goals += fmt::format("goal {} 9\n", Split(Trim(goal), ' ').front());
        }

        for (const int touched : {3, 4}) {
            SCOPED_TRACE(fmt::format("{} {}, touching column {}", pair.first, pair.second, touched));
            StartAmongHoles(fmt::format("put {} 3,4\nput {} 4,4\n{}", pair.first, pair.second, goals));

            Move({touched, 4}, {7 - touched, 4});

            EXPECT_EQ(Goals(), pair.goalsLeft);
            EXPECT_EQ(CountOf("__"), 2);
        }
    }
}

TEST_F(AbilityTest, PiecesThatDoNotAcceptEachOtherSwapBack) {
    for (const char* pair : {"GH GH", "ob o.", "@@ ()", "GH F1"}) {
        SCOPED_TRACE(pair);
        Start(fmt::format("{} .. @@ r.\nspawn none", pair));

        Move({0, 0}, {1, 0});

        EXPECT_EQ(Moves(), 20);
    }
}

TEST_F(AbilityTest, SpiralsAndTreesAreHitByAShotAndStopIt) {
    StartAmongHoles("put g. 0,4 8,4\nput SP 2,4\nput r- 4,4\nput T2 6,4\nput @@ 1,8 0,8");

    Booster(CashItem::Hammer, {4, 4});
    Settle();

    EXPECT_THAT(BoardText(), HasSubstr("g. .. __ .. __ .. T1 .. g."));
}

TEST_F(AbilityTest, TheLastMoveIsNotJudgedWhileAShotIsStillCrossingHoles) {
    StartAmongHoles("put r- 0,3 0,4\nput g. 8,4\nmoves 1\ngoal green 1");

    Move({0, 3}, {0, 4});

    EXPECT_EQ(view.Count("out of moves"), 0);
    EXPECT_EQ(view.Count("complete"), 1);
}

TEST_F(AbilityTest, AShotSpreadsJamUntilACellRefusesIt) {
    for (const auto& [cage, jam] : {std::pair{"", "jam 0,0 1,0 3,0\n"}, {"ice 3,0", "jam 0,0 1,0\n"}}) {
        Start(fmt::format("r- g. ## b. .. y.\n.. .. .. .. .. .. @@ @@\nspawn none\njam 0,0\ngoal jam\n{}",
                          cage));

        Booster(CashItem::Hammer, {0, 0});
        Settle();

        EXPECT_EQ(TilesText(), jam) << "a wall lets it pass, a hole or a cage does not";
    }
}

TEST_F(AbilityTest, WhatStartsOnJamBringsItAlong) {
    for (const char* pair : {"rf gf", "@@ g.", "@@ g-", "@@ @@", "GH r."}) {
        const auto tokens = Split(pair, ' ');
        StartAmongHoles(fmt::format("put {} 3,4\nput {} 4,4\nput g. 8,8\njam 3-4,4", tokens[0], tokens[1]));

        Move({3, 4}, {4, 4});

        EXPECT_EQ(TilesText(), "jam 3,4 4,4 8,8\n") << pair;
    }
}

TEST_F(AbilityTest, ACakesBlastAlsoHitsWhereAnotherCakeWas) {
    Start("put KK 0-1,0-1 5-6,0-1");

    std::string waves;
    for (const int column : {0, 5}) {
        const HitLog log;
        for (const Point quarter : {Point{0, 0}, {0, 0}, {1, 0}, {1, 0}, {0, 1}, {0, 1}, {1, 1}, {1, 1}}) {
            Booster(CashItem::Hammer, quarter + Point{column, 0});
            Settle();
        }
        waves = log.Waves();
    }

    EXPECT_NE(waves.front(), '.');
}

TEST_F(AbilityTest, AColourBombTakesItsPartnersColourOrOneInPlay) {
    StartOnFiller("put o. 7,8 0,0 4,4\nput ot 2,0\ngoal orange 9\ngoal timebomb\ngoal bomb 1");
    Move({8, 8}, {7, 8});
    EXPECT_EQ(Goals(), "orange 6, timebomb 0, bomb 1");
    EXPECT_EQ(view.Count("lightning"), 4);

    Start("@@ .. r. r. y. y. .. @@ g.\nspawn none\ncolors r y");
    Booster(CashItem::Hammer, {0, 0});
    Settle();
    EXPECT_THAT(BoardText(), testing::AnyOf("__ .. __ __ y. y. .. @@ g.\n", "__ .. r. r. __ __ .. @@ g.\n"));
}

TEST_F(AbilityTest, AColourBombChangesOnlyPlainPiecesAndThoseOfItsPartnersKind) {
    Start("@@ gx g. r. g- gt\nspawn none\ngoal green 9\ngoal cross 9");

    SwapPair({0, 0}, {1, 0});
    StepSeconds(0.5f);
    EXPECT_EQ(BoardText(), "__ gx gx r. g- gt\n");

    Settle();
    EXPECT_EQ(Goals(), "green 8, cross 6");
}

TEST_F(AbilityTest, AGhostSendsUpToThreeOwlsThatMakeBombs) {
    for (const auto& [cells, owls] : {std::pair{"0,0 4,0 8,0 0,8 8,8", 3}, {"0,0 8,8", 2}}) {
        StartAmongHoles(fmt::format("put GH 3,4\nput r. 2,4\nput g. {}\ngoal bomb 9\ngoal red 9", cells));

        Move({3, 4}, {2, 4});

        // Its partner is gone before the owls choose.
        EXPECT_EQ(Goals(), fmt::format("bomb {}, red 8", 9 - owls));
    }
}

TEST_F(AbilityTest, BoostersStrikeWithoutSpendingAMove) {
    constexpr auto kLevel = "r. g. b. r.\nB2 y. r. g.\n## ## ## ## .. @@ @@\nspawn none\ngoal red 9";

    Start(kLevel);
    Booster(CashItem::Hammer, {0, 1});
    Settle();
    EXPECT_EQ(TokenAt({0, 1}), "B1");

    Start(kLevel);
    Booster(CashItem::Bomb, {3, 0});
    Settle();
    EXPECT_EQ(Goals(), "red 7");
    EXPECT_EQ(CountOf("*."), 2);

    Start(kLevel);
    Booster(CashItem::Lightning, {3, 0});
    StepSeconds(3);
    Settle();
    EXPECT_EQ(Goals(), "red 6");
    EXPECT_EQ(Moves(), 20);
}

TEST_F(AbilityTest, OnlyRowPiecesAndButterfliesRaiseTheAbilityEventButAllChargeTheGauge) {
    std::vector<ItemType> raised;
    GlobalEventObserver::Instance().TriggerSpecialAbilityEvent.Add(
        &view, [&](ItemType type) { raised.push_back(type); });

    for (const char* piece : {"r|", "r-", "rx", "rb", "rf"}) {
        StartAmongHoles(fmt::format("put {} 4,4\nput @@ 1-2,8\nput B1 7,0", piece));
        Booster(CashItem::Hammer, {4, 4});
        Settle();
        EXPECT_EQ(view.charges, 1) << piece;
    }
    EXPECT_THAT(raised, ElementsAre(ItemType::Line_X, ItemType::Butterfly));
}

} // namespace

} // namespace plum
