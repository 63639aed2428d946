/*
 * Turns a whole-game test into a long, repeatable session that explains its own failures. While
 * the test object lives, its log sink keeps the latest lines. Each launch takes its seed from the
 * test's generator and hooks the new game's frames, so the popups seen and the gains they brought
 * gather in `met` and `paid` across launches. A logged error or a driver error fails the test and
 * prints the kept lines.
 */
#include "whole/soak_test.h"

#include "engine/base/text.h"
#include "whole/screen.h"

#include <fmt/ranges.h>

#include <cstdlib>
#include <numeric>

namespace plum {

namespace {

constexpr auto kSeedsVariable = "PLUMTARROW_SOAK";
constexpr size_t kRememberedLines = 60;
constexpr ptrdiff_t kLongestLoop = 3;

std::vector<int> Holdings() {
    const PlayerData& player = PlayerData::Current();
    const auto sum = [](const std::vector<int>& counts) { return std::reduce(counts.begin(), counts.end()); };
    return {player.cointCount, player.gemCount, sum(player.match3Data.ingameBooster),
            sum(player.match3Data.headStartBoosterCounts)};
}

} // namespace

bool IsLongSoak() {
    return std::getenv(kSeedsVariable) != nullptr;
}

std::vector<int> SoakSeeds(int count) {
    const std::string range = IsLongSoak() ? std::getenv(kSeedsVariable) : fmt::format("1-{}", count);
    // The pieces are views into `range`, so it must outlive them. Both ends count: a `count` of 1
    // gives "1-1" and the single seed 1.
    const std::vector<std::string_view> ends = Split(range, '-');

    std::vector<int> seeds;
    for (int seed = ParseInt(ends.front()).value(); seed <= ParseInt(ends.back()).value(); ++seed) {
        seeds.push_back(seed);
    }
    return seeds;
}

std::string SoakTest::NameOf(const testing::TestParamInfo<int>& seed) {
    return fmt::format("Seed{}", seed.param);
}

SoakTest::SoakTest() {
    testSink = SetLogSink([this](LogLevel level, std::string_view line) { Remember(level, line); });
    TurnAdsOn();
}

SoakTest::~SoakTest() {
    // The sink set by the constructor captures `this`, so it must not outlive the object.
    SetLogSink(testSink);
}

// Only a DriverError becomes a report here. Logged errors are reported from Remember, as they
// happen.
void SoakTest::Play(const std::function<void()>& body) {
    try {
        body();
    } catch (const DriverError& error) {
        Report(error.what());
    }
}

void SoakTest::Launch(Ending ending, double secondsLater) {
    LogInfo("> {} the game, and starts it {} s later", ending == Ending::Kill ? "kills" : "quits",
            secondsLater);
    options.seed = random.Next();
    NewGame(ending, secondsLater);
    StartGame();
    WatchPopups();
}

void SoakTest::WatchPopups() {
    // The reward screen only shows what the popup before it has paid.
    game->frameBegan.Add(nullptr, [this, before = Holdings(), payer = PopupType::None]() mutable {
        const PopupType top = TopPopupType();
        // The payer stays the same once its popup closes, so a later gain still counts as its own.
        if (top != PopupType::None && top != PopupType::PopupReward && top != payer) {
            LogInfo("> sees {}", EnumName(top));
            payer = top;
        }
        met.insert(top);

        const std::vector<int> now = Holdings();
        // True when any count rose: coins going from 100 to 150 fail 150 <= 100, even if gems fell
        // in the same frame.
        if (!std::ranges::equal(now, before, std::less_equal<>())) {
            paid.insert(payer);
        }
        before = now;
    });
}

void SoakTest::Remember(LogLevel level, std::string_view line) {
    // Skips repeated lines: a stuck player repeats the same actions, which would fill the report.
    const auto isSame = [line](const std::string& earlier) { return earlier.ends_with(line); };
    // The bound keeps the start inside a deque of fewer than three lines. The match is on the
    // ending because kept lines begin with a time.
    if (std::any_of(lastLines.end() - std::min(std::ssize(lastLines), kLongestLoop), lastLines.end(),
                    isSame)) {
        return;
    }

    lastLines.push_back(fmt::format("{:9.2f} {}", Game::Exists() ? GameClock().RealTime() : 0, line));
    if (lastLines.size() > kRememberedLines) {
        lastLines.pop_front();
    }
    // `&&` leaves the flag alone for ordinary lines, so the first error kept is the one reported.
    if (level == LogLevel::Error && !std::exchange(isReported, true)) {
        ADD_FAILURE() << fmt::format("An error was logged. The last lines:\n{}", fmt::join(lastLines, "\n"));
    }
}

void SoakTest::Report(std::string_view fault) {
    const std::string picture = fmt::format("soak_{}.png", GetParam());
    ADD_FAILURE() << fmt::format("{}\n{}\nIts picture is {} in the build folder. The last lines:\n{}", fault,
                                 DescribeScreen(), picture, fmt::join(lastLines, "\n"));
    driver.Shot(picture);
}

} // namespace plum
