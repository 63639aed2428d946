#include "boards/decoration.h"
#include "core/platform/remote_config.h"
#include "engine/base/text.h"
#include "engine/graphics/screenshot.h"
#include "harness/level_test.h"
#include "match3/random_level.h"
#include "match3/stage/stage_data.h"
#include "tools/bots/bot.h"
#include "tools/bots/level_ratings.h"

#include <cstdlib>

namespace plum {

namespace {

/// PLUMTARROW_RANDOM_LEVELS=1-500 makes the run a long one.
std::pair<int, int> SeedsToPlay() {
    const char* wanted = std::getenv("PLUMTARROW_RANDOM_LEVELS");
    const std::vector<std::string_view> ends = Split(wanted ? wanted : "1-30", '-');
    return {ParseInt(ends.front()).value(), ParseInt(ends.back()).value()};
}

class RandomPlayTest : public LevelTest {
protected:
    /// Plays with boosters and gauge bombs at random moments, and returns the text of every settled board.
    std::string Play(int seed) {
        RulesRandom().Seed(seed);
        view.energy = 0;
        Start(RandomLevel(seed));

        Bot bot(seed, seed % 2 == 0 ? Bot::Style::Fair : Bot::Style::Careless);
        Random meddling(seed);
        const int64_t firstFrame = GameClock().Frame();
        std::string history;
        while (CurrentOutcome() == LevelOutcome::Waiting && !HasFailure()) {
            history += fmt::format("frame {}\n{}\n", GameClock().Frame() - firstFrame, DescribeLevel());
            const std::optional<BotMove> move = bot.Choose();
            if (!move) {
                ADD_FAILURE() << "The board waits without a move\n" << DescribeLevel();
                break;
            }

            const int movesBefore = Moves();
            Bot::Make(*move);
            const bool meddles = meddling.Chance(0.15f);
            if (meddles) {
                Meddle(meddling);
            }
            // Four colours that all enter through one cell can cascade for more than a minute.
            SettleLevel(4 * kFreezeFrames);
            if (Settle() == LevelOutcome::Waiting) {
                EXPECT_TRUE(meddles || Moves() == movesBefore - !move->isJump);
                ExpectBoardToRest();
            }
        }
        return history + EnumName(CurrentOutcome());
    }

    void Meddle(Random& random) {
        Step(random.Range(0, 30));
        const Point target = Point::OfIndex(random.Range(0, kCellCount));
        const auto booster = static_cast<CashItem>(random.Range(0, 4));
        const Item* piece = Cell(target)->Piece();

        if (booster == CashItem::ExtraMove) {
            view.energy = 2 * GameRemoteConfigHandler::Instance().thunderEnergyCapa;
        } else if (booster != CashItem::Lightning || (piece && piece->m_Color != ColorType::None)) {
            Booster(booster, target);
        }
    }

    /// Nothing may change any more once the board says that it has settled.
    void ExpectBoardToRest() {
        const std::string settled = DescribeLevel();
        StepSeconds(0.7f);
        EXPECT_EQ(DescribeLevel(), settled);
        EXPECT_EQ(CurrentOutcome(), LevelOutcome::Waiting) << DescribeMachine();
    }
};

TEST_F(RandomPlayTest, ARandomLevelSettlesWithoutAFaultAfterEveryMove) {
    const auto [first, last] = SeedsToPlay();
    for (int seed = first; seed <= last && !HasFailure(); ++seed) {
        SCOPED_TRACE(fmt::format("seed {}\n{}", seed, RandomLevel(seed)));
        SetShowsDecoration(seed % 3 == 0);
        Play(seed);
    }
}

TEST_F(RandomPlayTest, TheSameSeedGivesTheSameGameWithAndWithoutEffects) {
    constexpr int kFramesBetweenPictures = 90;
    game->SetScreenSize({135, 240});

    for (const int seed : {2, 3, 5, 8}) {
        SetShowsDecoration(false);
        const std::string unseen = Play(seed);

        SetShowsDecoration(true);
        LooksRandom().Seed(seed + 100);
        const auto drawing = game->frameBegan.Add(nullptr, [] {
            if (GameClock().Frame() % kFramesBetweenPictures == 0) {
                CaptureScreen();
            }
        });
        EXPECT_EQ(Play(seed), unseen) << "seed " << seed;
        game->frameBegan.Remove(drawing);
    }
}

using ShippedLevelsBotTest = GameTest;

TEST_F(ShippedLevelsBotTest, TheBotPlaysEveryShippedLevelToItsEndWithoutAFault) {
    SetShowsDecoration(false);
    ASSERT_GT(DataManager::CountStages(), 0);
    for (int level = 1; level <= DataManager::CountStages(); ++level) {
        EXPECT_THAT(RateLevel(level, 3).faults, testing::IsEmpty()) << "level " << level;
    }
}

} // namespace

} // namespace plum
