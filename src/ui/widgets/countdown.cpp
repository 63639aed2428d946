#include "ui/widgets/countdown.h"

#include "core/text/date_time.h"
#include "engine/graphics/label.h"

#include <cmath>
#include <limits>

namespace plum {

REGISTER_COMPONENT(Countdown);

std::string FormatCountdown(int seconds, CountdownFormat format) {
    if (format == CountdownFormat::MinuteSecond) {
        return DateTimeUtility::ToMinuteSecond(seconds);
    }
    if (format == CountdownFormat::DayHour ||
        (format == CountdownFormat::Shortest && seconds > kSecondsPerDay)) {
        return DateTimeUtility::ToDayHour(static_cast<float>(seconds));
    }
    return DateTimeUtility::ToHourMinuteSecond(seconds);
}

void Countdown::Start(std::function<double()> secondsLeft, std::function<void()> onFinished) {
    source = std::move(secondsLeft);
    finished = std::move(onFinished);
    Restart();
}

void Countdown::Stop() {
    source = nullptr;
    finished = nullptr;
}

void Countdown::Restart() {
    if (source) {
        const double seconds = std::clamp<double>(source(), 0, std::numeric_limits<int>::max());
        end = GameClock().UniversalNow() + std::llround(seconds * kWallTicksPerSecond);
        Write(static_cast<int>(seconds));
    }
}

void Countdown::OnLoaded() {
    if (!label) {
        label = Owner()->GetComponentInChildren<Label>();
    }
}

void Countdown::OnUpdate() {
    if (!source) {
        return;
    }

    // Rounded up, so that it shows zero only when it is over. The first value just stays longer.
    const WallTicks left = std::max<WallTicks>(end - GameClock().UniversalNow(), 0);
    const WallTicks seconds = (left + kWallTicksPerSecond - 1) / kWallTicksPerSecond;
    if (seconds < shownSeconds) {
        Write(static_cast<int>(seconds));
        ticked.Raise(shownSeconds);
    }

    if (source && end <= GameClock().UniversalNow()) {
        source = nullptr;
        Invoke(std::exchange(finished, nullptr));
    }
}

void Countdown::Write(int seconds) {
    shownSeconds = seconds;
    if (label) {
        label->SetText(FormatCountdown(seconds, format));
    }
}

} // namespace plum
