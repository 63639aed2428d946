#pragma once

#include "harness/whole_game_test.h"
#include "ui/popup/popup_type.h"

#include <deque>
#include <map>
#include <set>

namespace plum {

/// `./test --soak` is running, and wants the long form of each test.
bool IsLongSoak();
/// Those that `./test --soak` was given, and otherwise 1 to `count`.
std::vector<int> SoakSeeds(int count);

/// The real game with its ads on, played for long. All chance comes from the test's parameter, so a failure
/// comes again with its seed; the report has the screen and the last things that happened.
class SoakTest : public WholeGameTest, public testing::WithParamInterface<int> {
public:
    static std::string NameOf(const testing::TestParamInfo<int>& seed);

protected:
    SoakTest();
    ~SoakTest() override;

    /// Runs the test's body, and reports how things stood if it gets stuck or logs an error.
    void Play(const std::function<void()>& body);
    /// Ends the game, if one has been started, and starts it on the same data `secondsLater`.
    void Launch(Ending ending = Ending::Quit, double secondsLater = 0);

    Random random{static_cast<uint64_t>(GetParam())};
    /// The popups that have been on top.
    std::set<PopupType> met;
    /// Those that have brought coins, gems or boosters.
    std::set<PopupType> paid;

private:
    void Remember(LogLevel level, std::string_view line);
    void WatchPopups();
    void Report(std::string_view fault);

    LogSink testSink;
    std::deque<std::string> lastLines;
    bool isReported = false;
};

} // namespace plum
