// The script commands that play and print the running level of either engine.

#include "engine/base/random.h"
#include "engine/game.h"
#include "tools/bots/level_watch.h"
#include "tools/driver/script.h"

#include <climits>

namespace plum {

namespace {

/// The level scene may still be loading.
void WaitForLevel(Driver& driver) {
    constexpr int kPatienceFrames = 5 * kTicksPerSecond;

    for (int frame = 0; frame < kPatienceFrames && !CurrentBoard(); ++frame) {
        driver.Step();
    }
    if (!CurrentBoard()) {
        throw DriverError("no level is running");
    }
}

/// Waits for a popup or a tutorial page that is closing.
bool WaitUntilTouchable(Driver& driver, Vec2 screen) {
    constexpr int kPatienceFrames = 2 * kTicksPerSecond;

    for (int frame = 0; frame < kPatienceFrames; ++frame) {
        if (CurrentBoard() && CurrentBoard()->TakesTouchAt(screen)) {
            return true;
        }
        driver.Step();
    }
    return false;
}

std::string_view PlayMoves(Driver& driver, int moves, int& made) {
    Random random(LooksRandom().Next());
    for (; SettleLevel() == LevelOutcome::Waiting && made < moves; ++made) {
        const std::optional<FingerMove> move = CurrentBoard()->ChooseMove(random);
        if (!move || !WaitUntilTouchable(driver, move->from)) {
            return "something covers the board";
        }
        MakeFingerMove(*move, driver);
    }

    switch (CurrentOutcome()) {
    case LevelOutcome::Won: return "won";
    case LevelOutcome::Lost: return "lost";
    case LevelOutcome::Waiting: return "the board waits";
    default: throw DriverError("the board does not settle: " + DescribeMachine());
    }
}

/// `bot [MOVES]`
void LetBotPlay(ScriptCall& call) {
    WaitForLevel(call.driver);
    int made = 0;
    const std::string_view end =
        PlayMoves(call.driver, call.words.empty() ? INT_MAX : static_cast<int>(call.Number(0)), made);
    call.Print(fmt::format("{} moves, {}", made, end));
}

/// `bot-until NAME` stops in the first frame in which NAME is visible, even if the board is moving.
void LetBotPlayUntil(ScriptCall& call) {
    constexpr int kPatienceFrames = 600 * kTicksPerSecond;

    WaitForLevel(call.driver);
    Random random(LooksRandom().Next());
    for (int frame = 0; !call.driver.IsVisible(call.rest); ++frame) {
        if (frame > kPatienceFrames || !CurrentBoard()) {
            throw DriverError(fmt::format("\"{}\" did not show", call.rest));
        }

        const bool waits = CurrentOutcome() == LevelOutcome::Waiting;
        if (const std::optional<FingerMove> move =
                waits ? CurrentBoard()->ChooseMove(random) : std::nullopt) {
            MakeFingerMove(*move, call.driver);
        }
        call.driver.Step();
    }
}

/// `board`
void PrintBoard(ScriptCall& call) {
    WaitForLevel(call.driver);
    call.Print(DescribeLevel());
    call.Print(DescribeMachine());
}

} // namespace

REGISTER_SCRIPT_COMMAND("bot", LetBotPlay);
REGISTER_SCRIPT_COMMAND("bot-until", LetBotPlayUntil);
REGISTER_SCRIPT_COMMAND("board", PrintBoard);

} // namespace plum
