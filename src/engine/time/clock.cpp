/*
 * Works out wall time on request and moves the frame clocks on. UTC is the base: the device's
 * time, or a set start plus the frames counted since, and in both cases `wallShift`. Local time
 * adds the offset that was set, or else the device's own for that moment, daylight saving
 * included.
 */
#include "engine/time/clock.h"

#include <date/date.h>

#include <chrono>
#include <cmath>
#include <ctime>
#include <sstream>

namespace plum {
namespace {

using WallDuration = std::chrono::duration<WallTicks, std::ratio<1, kWallTicksPerSecond>>;

/// The system counts from 1970, the game from year 1.
constexpr WallTicks kSystemEpoch = 62'135'596'800 * kWallTicksPerSecond;

WallTicks DeviceNow() {
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return kSystemEpoch + std::chrono::duration_cast<WallDuration>(sinceEpoch).count();
}

int DeviceUtcOffset(WallTicks universal) {
    const std::time_t seconds = (universal - kSystemEpoch) / kWallTicksPerSecond;
    std::tm local{};
    localtime_r(&seconds, &local);
    return static_cast<int>(local.tm_gmtoff);
}

} // namespace

WallTicks Clock::UniversalNow() const {
    if (!steppedStart) {
        return DeviceNow() + wallShift;
    }
    // Multiplied before dividing, so rounding does not pile up: one frame gives 166,666 ticks, but
    // 60 frames give exactly 10,000,000.
    return *steppedStart + wallFrames * kWallTicksPerSecond / kTicksPerSecond + wallShift;
}

WallTicks Clock::LocalNow() const {
    const WallTicks universal = UniversalNow();
    return universal + (utcOffset ? *utcOffset : DeviceUtcOffset(universal)) * kWallTicksPerSecond;
}

void Clock::SetLocalNow(WallTicks local) {
    // A repeatable run must not depend on the machine's time zone.
    utcOffset = utcOffset.value_or(0);
    // Kept as UTC: 10:00 with an offset of 3600 is stored as 09:00, and `LocalNow` adds the hour
    // again. Frames and shift restart at zero, so it returns exactly `local` at first.
    steppedStart = local - *utcOffset * kWallTicksPerSecond;
    wallFrames = 0;
    wallShift = 0;
}

void Clock::MoveWallClock(double seconds) {
    wallShift += std::llround(seconds * kWallTicksPerSecond);
}

void Clock::SetUtcOffset(int seconds) {
    utcOffset = seconds;
}

void Clock::Advance(bool held) {
    ++wallFrames;
    if (!held) {
        ++frame;
        // Added up frame by frame, so a new `timeScale` affects only later frames.
        time += static_cast<double>(timeScale) / kTicksPerSecond;
    }
}

std::optional<WallTicks> ParseWallTime(std::string_view text) {
    std::istringstream stream{std::string(text)};
    stream.imbue(std::locale::classic());
    date::sys_seconds point;
    if (!(stream >> date::parse("%FT%T", point))) {
        return std::nullopt;
    }
    return kSystemEpoch + point.time_since_epoch().count() * kWallTicksPerSecond;
}

} // namespace plum
