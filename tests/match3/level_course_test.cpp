#include "core/analytics/analytics.h"
#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "engine/data/resources.h"
#include "harness/level_test.h"
#include "match3/engine/piece_search.h"
#include "match3/engine/relief.h"
#include "match3/engine/root/game_manager.h"
#include "match3/stage/notation/vocabulary.h"
#include "tools/driver/script.h"

namespace plum {

namespace {

using testing::Contains;
using testing::ElementsAre;

constexpr auto kWonByOneMove = "put o. 0,0 1,0 2,1\ngoal orange 3\n";

struct WinLog : EventTracker {
    void LogEvent(const std::string&) override {}

    void LogRecord(const Json&) override {}

    void SetUserProperties(const Analytics::USER_PROPERTIES&) override {}

    void TrackLevelStart(int) override {}

    void TrackLevelWin(int level, DateTime) override { levels.push_back(level); }

    void TrackLevelFail(int, int, DateTime) override {}

    std::vector<int> levels;
};

class LevelCourseTest : public LevelTest {
protected:
    LevelCourseTest() {
        resources::Override("data/prices", R"({"win": {"coins": 150, "coinsPerMoveLeft": 5}})");
    }
};

TEST_F(LevelCourseTest, PlayBeginsOnlyWhenTheBannerHasHidden) {
    view.held["banner"];
    Load("");
    Step(6);
    EXPECT_FALSE(Match().m_CSD);
    Step();
    ASSERT_TRUE(Match().m_CSD);

    StepSeconds(2);
    EXPECT_FALSE(Match().AcceptsTouch());
    view.Answer("banner");
    EXPECT_EQ(Settle(), LevelOutcome::Waiting);
    EXPECT_EQ(PlayerData::Current().match3Data.turnPlay, 1);
}

TEST_F(LevelCourseTest, TheFirstBoardHasAMoveAndOnlyTheMatchesThatTheLevelSets) {
    for (int round = 0; round < 10; ++round) {
        Start("colors r y g b\nput Or 4,8\nhole *,0-1");

        EXPECT_FALSE(Match().ShufflingCheck());
        EXPECT_EQ(TokenAt({4, 8}), "Or");
        EXPECT_THAT(view.sounds, testing::IsEmpty());
        EXPECT_TRUE(std::ranges::all_of(Match().m_ListBoard,
                                        [](Board* cell) { return cell->FindMatchesAround().empty(); }));
    }
    EXPECT_EQ(Match().TopEmptyCnt, 2);
    EXPECT_EQ(Match().BottomEmptyCnt, 0);

    StartOnFiller("put o. 0-2,0");
    EXPECT_EQ(CountOf("o."), 3);

    Start("colors r");
    EXPECT_EQ(CountOf("r."), kCellCount) << "with one colour, repainting gives up";
}

TEST_F(LevelCourseTest, ABoardWithoutASwapIsShuffledAndFailsWhenThatDoesNotHelp) {
    StartOnFiller("put o. 0,0 1,0 2,1\nput () 7-8,7-8");
    EXPECT_EQ(Move({2, 1}, {2, 0}), LevelOutcome::Waiting);
    EXPECT_THAT(view.events, Contains("shuffling"));
    EXPECT_FALSE(Match().ShufflingCheck());
    EXPECT_EQ(CountOf("()"), 4);
    EXPECT_TRUE(std::ranges::all_of(Match().m_ListBoard,
                                    [](Board* cell) { return cell->FindMatchesAround().empty(); }));

    Start("o. o. y. o.\nspawn none", 2);
    EXPECT_EQ(Move({2, 0}, {3, 0}), LevelOutcome::Lost);
    EXPECT_THAT(view.events, ElementsAre("banner", "shuffling", "fail"));
    EXPECT_EQ(GameData::SSD_GetData(2).FailCount, 1);

    Start("*. *.", 2);
    StepSeconds(1);
    EXPECT_THAT(view.events, ElementsAre("banner", "fail"));
    EXPECT_EQ(GameData::SSD_GetData(2).FailCount, 2);
}

TEST_F(LevelCourseTest, TheFocusPulsesUntilTheFirstMoveAndThenHintsComeAfterFiveSeconds) {
    StartOnFiller("put o. 0,0 1,0 2,1 6,1 7,0 8,0\nfocus 4,4");
    const auto isPulsing = [](Point cell) { return Cell(cell)->Piece()->Owner()->scale.x > 1; };
    StepSeconds(6);
    EXPECT_TRUE(isPulsing({4, 4}));
    EXPECT_FALSE(Match().hints.IsHintShown());

    Move({6, 1}, {6, 0});
    StepSeconds(4.5f);
    EXPECT_FALSE(isPulsing({4, 4}) || isPulsing({2, 1}));

    StepSeconds(1);
    EXPECT_TRUE(isPulsing({0, 0}) && isPulsing({1, 0}) && isPulsing({2, 1}));
    EXPECT_FALSE(isPulsing({8, 8})) << "a line is hinted before a combination";
}

TEST_F(LevelCourseTest, RepeatedFailsAddMovesAndThinOutTheColoursThatAreNoGoal) {
    struct Attempt {
        int fails;
        const char* level;
        int moves;
        const char* colors;
        int rareChance;
    };

    for (const Attempt& attempt : {
             Attempt{2, "", 20, "rygbpo", 0},
             Attempt{3, "", 23, "rygbpo", 0},
             Attempt{4, "goal orange 5", 23, "rygbop", 7},
             Attempt{7, "", 23, "rygbp", 0},
             Attempt{9, "", 25, "rygbp", 5},
             Attempt{12, "", 25, "rygb", 0},
             Attempt{12, "colors r y g b", 25, "rygb", 0},
         }) {
        SCOPED_TRACE(attempt.fails);
        GameData::SSD_Save(1, {.FailCount = attempt.fails});
        Start(fmt::format("colors r y g b p o\n{}", attempt.level));

        std::string colors;
        std::ranges::transform(Match().m_AppearColor, std::back_inserter(colors), ColorLetter);
        EXPECT_EQ(Moves(), attempt.moves);
        EXPECT_EQ(colors, attempt.colors);
        EXPECT_EQ(Match().m_CrazyColorProb, attempt.rareChance);
    }
}

TEST_F(LevelCourseTest, BonusTimeFiresEverySpareMoveAndSpecialPieceAndPaysForTheMoves) {
    StartOnFiller(std::string(kWonByOneMove) + "moves 5");

    EXPECT_EQ(Move({2, 1}, {2, 0}), LevelOutcome::Won);
    StepSeconds(0.6f);

    EXPECT_EQ(view.shownMoves, 0);
    EXPECT_EQ(GetSpecialItem(Match().m_ListBoard), nullptr);
    EXPECT_EQ(CountOf("@@"), 0);
    EXPECT_THAT(view.events, testing::IsSupersetOf({"won 170", "complete", "win ad", "win"}));
}

TEST_F(LevelCourseTest, BonusTimeEndsWhenNoPieceIsLeftForIt) {
    Start("o. o. y. o.\nspawn none\ngoal orange 3");

    EXPECT_EQ(Move({2, 0}, {3, 0}), LevelOutcome::Won);
}

TEST_F(LevelCourseTest, AWinIsShownOnceAndReportedForTheLevelThatWasPlayed) {
    auto log = std::make_shared<WinLog>();
    Provide<EventTracker>(log);
    view.held["complete"];
    StartOnFiller(kWonByOneMove, 7);

    Drag({2, 1}, {2, 0});
    ASSERT_TRUE(StepUntil([this] { return view.Count("complete") > 0; }));
    ++PlayerData::Current().match3Data.level;
    view.Answer("complete");
    StepSeconds(2);
    Match().bonusRound.StopBonusTime();
    StepSeconds(5);
    Match().bonusRound.StopBonusTime();
    StepSeconds(1);

    EXPECT_EQ(view.Count("won 245"), 1);
    EXPECT_EQ(view.Count("win"), 1);
    EXPECT_EQ(view.Count("win ad"), 1);
    EXPECT_THAT(log->levels, ElementsAre(7));
}

TEST_F(LevelCourseTest, HeadStartBoostersTakeDifferentCellsAndAddMoves) {
    view.held["banner"];
    Load("r. @@ g.\nspawn none");
    Step(10);
    Match().headStartBooster = {1, 1, 1};

    view.Answer("banner");
    Settle();

    EXPECT_EQ(Moves(), 23);
    EXPECT_EQ(CountOf("*b"), 1);
    EXPECT_EQ(CountOf("*-") + CountOf("*|"), 1);
}

TEST_F(LevelCourseTest, AFullGaugeMakesBombsAndNeverFreezesTheBoard) {
    float& capacity = GameRemoteConfigHandler::Instance().thunderEnergyCapa;
    const auto settleWithGauge = [this](float energy) {
        view.energy = energy;
        Match().EnsureMatching();
        Step();
        return Settle();
    };

    StartOnFiller("");
    EXPECT_EQ(settleWithGauge(2.5f * capacity), LevelOutcome::Waiting);
    EXPECT_EQ(CountOf("*b"), 2);
    EXPECT_EQ(view.energy, 0);

    Start("r- b|\nspawn none");
    EXPECT_EQ(settleWithGauge(capacity), LevelOutcome::Waiting) << "no plain piece";

    capacity = 0;
    StartOnFiller("");
    EXPECT_EQ(settleWithGauge(5), LevelOutcome::Waiting);
    EXPECT_EQ(CountOf("*b"), 0);
}

TEST_F(LevelCourseTest, AGaugeBombWhoseCellIsBurstingGoesToAnotherCell) {
    Start("r. .. g. .. b- y|\nspawn none");
    view.energy = GameRemoteConfigHandler::Instance().thunderEnergyCapa;
    Cell({2, 0})->Piece()->m_ItemType = ItemType::Key;
    Match().placer.ColorBombChargeGen();
    Cell({2, 0})->Piece()->m_ItemType = ItemType::Normal;

    StepSeconds(0.8f);
    Booster(CashItem::Hammer, {0, 0});
    Settle();

    EXPECT_EQ(BoardText(), Rows("__ .. gb .. b- y|"));
}

TEST_F(LevelCourseTest, AGiftAvoidsTheFocusCellsAndPrefersPlainPieces) {
    Start("r. gc b. @@\nfocus 0,0\nspawn none");
    size_t announced = 0;

    Match().placer.AD_BonusItem(
        [&announced](const auto& places) { announced = places.size(); }, 1,
        {{ItemType::Bomb, ColorType::ORANGE}, {ItemType::Line_X, ColorType::YELLOW}, {}});
    EXPECT_EQ(announced, 2);
    Settle();

    EXPECT_EQ(BoardText(), Rows("r. y- ob @@"));
}

TEST_F(LevelCourseTest, TheBotPrefersWhatServesTheGoalsAndPlaysByHandInAScript) {
    StartOnFiller("put o. 0,0 1,0 2,1 6,1 7,0 8,0\nput () 7-8,7-8\nwafer 6-8,0\ngoal wafer\nmoves 3");

    EXPECT_EQ(RunScriptLine("bot"), "1 moves, won\n");
    EXPECT_THAT(RunScriptLine("board"), testing::HasSubstr("goals wafer 0\nmoves 2"));
}

} // namespace

} // namespace plum
