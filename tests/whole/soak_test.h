#pragma once

#include "harness/whole_game_test.h"
#include "ui/popup/popup_type.h"

#include <deque>
#include <map>
#include <set>

namespace plum {

/// Whether `./test --soak` is running, which wants the long form of each test.
bool IsLongSoak();
/// The seeds given to `./test --soak`, or else 1 to `count`.
std::vector<int> SoakSeeds(int count);

/// A long test of the real game, with ads on. All random numbers come from the test's parameter, so its seed
/// reproduces a failure. The report shows the screen and the last log lines.
class SoakTest : public WholeGameTest, public testing::WithParamInterface<int> {
public:
    static std::string NameOf(const testing::TestParamInfo<int>& seed);

protected:
    SoakTest();
    ~SoakTest() override;

    /// Runs the test's body, and prints a report if it gets stuck or logs an error.
    void Play(const std::function<void()>& body);
    /// Ends the game, if one has been started, and starts it on the same data `secondsLater`.
    void Launch(Ending ending = Ending::Quit, double secondsLater = 0);

    Random random{static_cast<uint64_t>(GetParam())};
    /// The popups that have been on top.
    std::set<PopupType> met;
    /// The popups that have paid coins, gems or boosters.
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
