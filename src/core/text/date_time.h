#pragma once

#include "engine/time/clock.h"

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace plum {

inline constexpr int kSecondsPerMinute = 60;
inline constexpr int kSecondsPerHour = 3600;
inline constexpr int kSecondsPerDay = 86400;

/// The distance between two points in time.
struct TimeSpan {
    WallTicks ticks = 0;

    double TotalSeconds() const { return static_cast<double>(ticks) / kWallTicksPerSecond; }

    /// Rounded towards zero. 64 bits, because the seconds from year 1 to today do not fit into 32.
    int64_t WholeSeconds() const { return ticks / kWallTicksPerSecond; }

    int WholeDays() const { return static_cast<int>(WholeSeconds() / kSecondsPerDay); }

    /// Whole seconds, clamped for a countdown: 0 once it is over.
    int SecondsLeft() const;

    auto operator<=>(const TimeSpan&) const = default;
};

/// A point in time. It does not know whether it is local or UTC. The default is the earliest possible time,
/// the start of year 1.
struct DateTime {
    WallTicks ticks = 0;

    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static std::optional<DateTime> Parse(std::string_view text);
    /// The format of all stored times, whatever the device's language: "2027-03-01 10:00:00".
    std::string ToString() const;

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    /// From 1.
    int DayOfYear() const;
    /// Sunday is 0.
    int DayOfWeek() const;
    /// The same day at 00:00.
    DateTime Date() const;

    DateTime AddSeconds(double seconds) const;

    DateTime AddMinutes(double minutes) const { return AddSeconds(minutes * kSecondsPerMinute); }

    DateTime AddHours(double hours) const { return AddSeconds(hours * kSecondsPerHour); }

    DateTime AddDays(double days) const { return AddSeconds(days * kSecondsPerDay); }

    /// If the new month is too short for the day, the result is its last day.
    DateTime AddMonths(int months) const;

    TimeSpan operator-(DateTime earlier) const { return {ticks - earlier.ticks}; }

    auto operator<=>(const DateTime&) const = default;
};

namespace DateTimeUtility {

/// Reads a stored time; an empty or unreadable text is the earliest time.
DateTime Get(std::string_view text);
DateTime GetNow();
DateTime GetUtcNow();

/// Seconds left of a wait that was to last `longest` seconds and ends at the stored time. An end that is
/// further away was stored while the clock was ahead, and counts as passed.
double SecondsOfWait(DateTime now, const std::string& end, double longest);

/// "01:15"
std::string ToMinuteSecond(int seconds);
/// "01:02:05"
std::string ToHourMinuteSecond(int seconds);
/// "1d:01h", and "00d:02h" below a day.
std::string ToDayHour(float seconds);

/// Despite its name, the start of the week of `date`: Monday at 00:00, whatever the device's language.
DateTime LastOfWeek(DateTime date);

} // namespace DateTimeUtility

} // namespace plum
