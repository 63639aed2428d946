#pragma once

#include "engine/base/event.h"
#include "engine/scene/binding.h"

#include <functional>
#include <string>

namespace plum {

class Label;

/// "01:02:05", "62:05" and "1d:01h". `Shortest` shows days and hours until one day is left, then the clock.
NAMED_ENUM(CountdownFormat, HourMinuteSecond, MinuteSecond, DayHour, Shortest);

/// Shows the remaining time in a label, and reports when it is over.
///
/// It calls `secondsLeft` once at each start, and then follows the wall clock. It restarts whenever it is
/// shown again, and when the game's focus or pause state changes.
class Countdown : public Component {
public:
    /// Replaces the running countdown, and shows the time at once. `onFinished` is called once, from the
    /// frame loop, when the time is up; it may start another countdown.
    void Start(std::function<double()> secondsLeft, std::function<void()> onFinished = {});
    void Stop();
    /// Calls `secondsLeft` again.
    void Restart();

    bool IsRunning() const { return static_cast<bool>(source); }

    /// As shown.
    int SecondsLeft() const { return shownSeconds; }

    /// The shown second has changed.
    Event<int> ticked;

    CountdownFormat format = CountdownFormat::HourMinuteSecond;
    /// By default the one on this object or the first below it.
    Ref<Label> label;

    FIELDS(Countdown, format, label);

private:
    void OnLoaded() override;
    void OnUpdate() override;

    void OnShow() override { Restart(); }

    void OnPause(bool) override { Restart(); }

    void OnFocus(bool) override { Restart(); }

    void Write(int seconds);

    std::function<double()> source;
    std::function<void()> finished;
    WallTicks end = 0;
    int shownSeconds = 0;
};

std::string FormatCountdown(int seconds, CountdownFormat format);

} // namespace plum
