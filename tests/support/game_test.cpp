#include "support/game_test.h"

#include "engine/base/files.h"

#include <algorithm>
#include <cmath>

namespace plum {

GameTest::GameTest() : scratchFolder(files::MakeTemporaryFolder()) {
    previousSink = SetLogSink([this](LogLevel level, std::string_view line) { OnLog(level, line); });

    // One level down, because the save file lies beside the data folder.
    options.dataFolder = scratchFolder + "/data";
    options.startTime = ParseWallTime("2027-03-01T10:00:00");
    game = std::make_unique<Game>(options);
}

GameTest::~GameTest() {
    game.reset();
    SetLogSink(previousSink);
    files::Remove(scratchFolder);

    for (const ExpectedError& error : expectedErrors) {
        EXPECT_TRUE(error.seen) << "No error line contained: " << error.text;
    }
}

void GameTest::Step(int frames) {
    for (int frame = 0; frame < frames; ++frame) {
        game->Tick();
    }
}

void GameTest::StepSeconds(float seconds) {
    Step(static_cast<int>(std::lround(seconds * kTicksPerSecond)));
}

bool GameTest::StepUntil(const std::function<bool()>& condition, float maxSeconds) {
    for (long frames = std::lround(maxSeconds * kTicksPerSecond); frames > 0 && !condition(); --frames) {
        game->Tick();
    }
    return condition();
}

void GameTest::NewGame(Ending ending, double secondsLater) {
    const Clock before = GameClock();
    if (ending == Ending::Kill) {
        game->Kill();
    }
    game.reset();

    game = std::make_unique<Game>(options);
    GameClock().SetUtcOffset(
        static_cast<int>((before.LocalNow() - before.UniversalNow()) / kWallTicksPerSecond));
    GameClock().SetLocalNow(before.LocalNow());
    GameClock().MoveWallClock(secondsLater);
}

void GameTest::ExpectError(std::string text) {
    expectedErrors.push_back({std::move(text)});
}

bool GameTest::WasLogged(std::string_view text) const {
    return std::ranges::any_of(lines,
                               [text](const std::string& line) { return line.find(text) != line.npos; });
}

void GameTest::OnLog(LogLevel level, std::string_view line) {
    lines.emplace_back(line);
    if (level != LogLevel::Error) {
        return;
    }

    bool expected = false;
    for (ExpectedError& error : expectedErrors) {
        if (line.find(error.text) != line.npos) {
            error.seen = expected = true;
        }
    }
    EXPECT_TRUE(expected) << "Unexpected error line: " << line;
}

} // namespace plum
