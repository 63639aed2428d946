#pragma once

#include "engine/base/log.h"
#include "engine/game.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace plum {

/// A test with a headless game of its own: empty scene, fresh data folder, fixed seed, and a stepped clock
/// that starts on Monday 1 March 2027 at 10:00. Any error line that the test does not expect fails it.
class GameTest : public testing::Test {
protected:
    GameTest();
    ~GameTest() override;

    void Step(int frames = 1);
    void StepSeconds(float seconds);
    /// Steps until the condition holds; false when the time ran out first.
    [[nodiscard]] bool StepUntil(const std::function<bool()>& condition, float maxSeconds = 30);

    enum class Ending {
        Quit,
        Kill
    };

    /// Ends the game and makes an empty one on the same data, `secondsLater` on the wall clock.
    void NewGame(Ending ending = Ending::Quit, double secondsLater = 0);

    /// Expects error lines that contain `text`: at least one must be logged before the test ends.
    void ExpectError(std::string text);
    /// Whether any line so far, of whatever level, contains `text`.
    bool WasLogged(std::string_view text) const;

    /// Used by the next `NewGame`.
    GameOptions options;
    std::unique_ptr<Game> game;

private:
    struct ExpectedError {
        std::string text;
        bool seen = false;
    };

    void OnLog(LogLevel level, std::string_view line);

    std::string scratchFolder;
    std::vector<ExpectedError> expectedErrors;
    std::vector<std::string> lines;
    LogSink previousSink;
};

} // namespace plum
