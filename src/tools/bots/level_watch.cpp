/*
 * Answers questions about the running level through whichever of two `RunningBoard` views says
 * that it is running, the stage's before the map's. The view is looked up anew on each call, so a
 * level that starts or ends between frames is noticed. `SettleLevel` builds on this: it ticks the
 * game until the outcome is no longer `Busy`.
 */
#include "tools/bots/level_watch.h"

#include "engine/game.h"
#include "tools/bots/map/map_watch.h"
#include "tools/bots/stage_watch.h"
#include "tools/driver/driver.h"

namespace plum {

namespace {

constexpr auto kNoLevel = "no level is running";
constexpr float kDragSeconds = 0.1f;

} // namespace

const RunningBoard* CurrentBoard() {
    static const StageWatch kStage;
    static const MapWatch kMap;

    if (kStage.IsRunning()) {
        return &kStage;
    }
    return kMap.IsRunning() ? &kMap : nullptr;
}

LevelOutcome CurrentOutcome() {
    const RunningBoard* board = CurrentBoard();
    return board ? board->Outcome() : LevelOutcome::Busy;
}

LevelOutcome SettleLevel(int maxFrames) {
    // The outcome is read before the first tick, so a board that already waits costs no frame.
    // Without a level, it ticks all `maxFrames`.
    LevelOutcome outcome = CurrentOutcome();
    for (int frame = 0; frame < maxFrames && outcome == LevelOutcome::Busy; ++frame) {
        Game::Current().Tick();
        outcome = CurrentOutcome();
    }
    return outcome;
}

std::string DescribeLevel() {
    return CurrentBoard() ? CurrentBoard()->DescribeLevel() : kNoLevel;
}

std::string DescribeMachine() {
    return CurrentBoard() ? CurrentBoard()->DescribeMachine() : kNoLevel;
}

std::vector<std::string> FindBoardFaults() {
    return CurrentBoard() ? CurrentBoard()->FindFaults() : std::vector<std::string>{kNoLevel};
}

void MakeFingerMove(const FingerMove& move, Driver& driver) {
    if (move.isTwoTaps) {
        driver.Tap(move.from);
        driver.Tap(move.to);
    } else {
        driver.Drag(move.from, move.to, kDragSeconds);
    }
}

} // namespace plum
