#include "boards/decoration.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/special_chips.h"
#include "map3/map_scene_test.h"
#include "map3/play/boosters/aimed_booster.h"
#include "map3/play/hud/booster_panel_view.h"
#include "map3/play/results/end_bonus.h"
#include "map3/random_map_level.h"
#include "tools/bots/map/map_bot.h"

#include <cstdlib>

namespace plum {

namespace {

/// PLUMTARROW_RANDOM_LEVELS=1-500 makes the run a long one.
std::pair<int, int> MapSeedsToPlay() {
    const char* wanted = std::getenv("PLUMTARROW_RANDOM_LEVELS");
    const std::vector<std::string_view> ends = Split(wanted ? wanted : "1-30", '-');
    return {ParseInt(ends.front()).value(), ParseInt(ends.back()).value()};
}

class RandomMapPlayTest : public MapSceneTest {
protected:
    /// Plays in the whole scene, with boosters and candies thrown in, and gives all boards that it saw.
    std::string Play(int seed, bool decorated) {
        Open(seed, decorated);
        Random meddling(seed);
        const MapBot::Style style = seed % 2 == 0 ? MapBot::Style::Fair : MapBot::Style::Careless;
        const int64_t firstFrame = GameClock().Frame();

        std::string history;
        for (int turn = 0; turn < kMostTurns && SettleFully() == LevelOutcome::Waiting && !HasFailure();
             ++turn) {
            history += fmt::format("frame {}\n{}\n", GameClock().Frame() - firstFrame, DescribeLevel());
            lastBoard = DescribeLevel();
            const BoardPosition cell = meddling.Pick(kGridPositions);

            if (meddling.Chance(0.2f)) {
                UseBooster(static_cast<BoosterType>(meddling.Range(0, 3)), cell);
            } else if (meddling.Chance(0.1f)) {
                PutCandy(cell);
            } else if (const std::optional<MapDrag> drag = MapBot::Choose(meddling, style)) {
                lastBoard += fmt::format("\ndrag {},{} {}", drag->from.x, drag->from.y, EnumName(drag->side));
                MapBot::Make(*drag);
                // The player may reach for a booster before the turn is over.
                if (meddling.Chance(0.2f)) {
                    Step(meddling.Range(0, 3 * kTicksPerSecond));
                    UseBooster(static_cast<BoosterType>(meddling.Range(0, 3)), cell);
                }
            }
        }

        if (CurrentOutcome() == LevelOutcome::Won) {
            EXPECT_TRUE(StepUntil([] { return !Level().Bonus().isFestivalPlaying; }, 600))
                << DescribeMachine();
        }
        return history + EnumName(CurrentOutcome());
    }

private:
    static constexpr int kMostTurns = 40;

    void Open(int seed, bool decorated) {
        const MapLevelText level = RandomMapLevel(seed);
        NewGame();
        // The start of the services uses the same random numbers as the board, which is built in the first
        // frame.
        const auto seeding = game->frameBegan.Add(nullptr, [seed] { RulesRandom().Seed(seed); });
        StartInScene("MapLevel", [&](PlayerData& player) {
            MapData::ReceiveServerGameData({level.LevelRecord()});
            MapData::ReceiveServerMapData({level.BoardRecord()});
            player.match3Data.level = level.gid;
            player.match3Data.ingameBooster = {kMostTurns, kMostTurns, kMostTurns};
            SetShowsDecoration(decorated);
        });
        game->frameBegan.Remove(seeding);
    }

    /// Four colours that enter through few cells can cascade for minutes.
    LevelOutcome SettleFully() {
        const LevelOutcome outcome = SettleLevel(5 * kFreezeFrames);
        EXPECT_NE(outcome, LevelOutcome::Busy) << DescribeMachine() << "\n"
                                               << DescribeLevel() << "\nafter\n"
                                               << lastBoard;
        if (outcome == LevelOutcome::Waiting) {
            EXPECT_THAT(FindBoardFaults(), testing::IsEmpty()) << DescribeLevel() << "\nafter\n" << lastBoard;
        }
        return outcome;
    }

    void UseBooster(BoosterType type, BoardPosition cell) {
        lastBoard += fmt::format("\n{} at {},{}", EnumName(type), cell.x, cell.y);
        auto* booster = static_cast<AimedBooster*>(Hud().boosterPanelView->GetBooster(type));
        booster->UseBooster(false);
        booster->SetForceTarget(cell.x, cell.y);

        // The booster may refuse the cell.
        StepSeconds(0.3f);
        if (Level().isPlaying) {
            booster->SetForceTarget(-1, -1);
            booster->CancelBooster();
        }
    }

    /// No match makes a candy, so it is put in place of a plain chip. Blasts and swaps then set it rolling.
    static void PutCandy(BoardPosition cell) {
        const BoardManager& board = *BoardManager::Main();
        if (Chip* chip = board.GetChip(cell.x, cell.y);
            chip && chip->chipType == ChipType::SimpleChip && !board.GetBlock(cell.x, cell.y)) {
            chip->HideChip(false);
            board.spawner.GetNewCandyChip(cell.x, cell.y, false);
            Level().EventCounter();
        }
    }

    /// The board before the last action, and that action, for the report of a failure.
    std::string lastBoard;
};

TEST_F(RandomMapPlayTest, AnyLevelSettlesInAValidStateAfterEveryMoveAndBooster) {
    const auto [first, last] = MapSeedsToPlay();
    for (int seed = first; seed <= last && !HasFailure(); ++seed) {
        SCOPED_TRACE(fmt::format("seed {}\n{}", seed, RandomMapLevel(seed).rows));
        Play(seed, seed % 3 == 0);
    }
}

TEST_F(RandomMapPlayTest, TheSameSeedGivesTheSameGameWithAndWithoutDecoration) {
    for (const int seed : {2, 3, 5, 8}) {
        EXPECT_EQ(Play(seed, true), Play(seed, false)) << "seed " << seed;
    }
}

} // namespace

} // namespace plum
