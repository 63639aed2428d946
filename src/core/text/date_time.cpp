/*
 * Converts between ticks counted from the start of year 1, calendar dates and text. A time is
 * split into a whole day, which the date library turns into year, month and weekday, and a rest
 * that is the time of day. Stored text that cannot be read becomes the earliest time, which a wait
 * treats as long past.
 */
#include "core/text/date_time.h"

#include "engine/base/text.h"

#include <date/date.h>
#include <fmt/format.h>

#include <cmath>
#include <limits>

namespace plum {

namespace {

constexpr WallTicks kTicksPerDay = kSecondsPerDay * kWallTicksPerSecond;
constexpr date::sys_days kFirstDay = date::year(1) / 1 / 1;

date::sys_days DayOf(DateTime time) {
    return kFirstDay + date::days(time.ticks / kTicksPerDay);
}

DateTime MidnightOf(date::sys_days day) {
    return {(day - kFirstDay).count() * kTicksPerDay};
}

int SecondOfDay(DateTime time) {
    return static_cast<int>((time - time.Date()).WholeSeconds());
}

} // namespace

int TimeSpan::SecondsLeft() const {
    // The clamp comes before the cast, so a span too long for an int gives the largest int and not
    // a wrapped number; 1.9 seconds left give 1.
    return static_cast<int>(std::clamp<int64_t>(WholeSeconds(), 0, std::numeric_limits<int>::max()));
}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    const int seconds = hour * kSecondsPerHour + minute * kSecondsPerMinute + second;
    return MidnightOf(date::year(year) / month / day).AddSeconds(seconds);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    // The parser is given a "T" in place of the stored space: "2027-03-01 10:00:00" is passed on
    // as "2027-03-01T10:00:00".
    const std::optional<WallTicks> parsed = ParseWallTime(ReplaceAll(Trim(text), " ", "T"));
    return parsed ? std::optional(DateTime{*parsed}) : std::nullopt;
}

std::string DateTime::ToString() const {
    const std::string timeOfDay = DateTimeUtility::ToHourMinuteSecond(SecondOfDay(*this));
    return fmt::format("{:04}-{:02}-{:02} {}", Year(), Month(), Day(), timeOfDay);
}

int DateTime::Year() const {
    return static_cast<int>(date::year_month_day(DayOf(*this)).year());
}

int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(date::year_month_day(DayOf(*this)).month()));
}

int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(date::year_month_day(DayOf(*this)).day()));
}

int DateTime::Hour() const {
    return SecondOfDay(*this) / kSecondsPerHour;
}

int DateTime::DayOfYear() const {
    return (*this - Of(Year(), 1, 1)).WholeDays() + 1;
}

int DateTime::DayOfWeek() const {
    return static_cast<int>(date::weekday(DayOf(*this)).c_encoding());
}

DateTime DateTime::Date() const {
    return MidnightOf(DayOf(*this));
}

DateTime DateTime::AddSeconds(double seconds) const {
    // The fraction is added separately: a double is not precise enough for 2000 years in ticks.
    double whole = 0;
    // Both parts have the sign of the input: -1.5 becomes -1 and -0.5, so adding them works
    // backwards too.
    const double fraction = std::modf(seconds, &whole);
    return {ticks + static_cast<WallTicks>(whole) * kWallTicksPerSecond +
            std::llround(fraction * kWallTicksPerSecond)};
}

DateTime DateTime::AddMonths(int months) const {
    date::year_month_day day = date::year_month_day(DayOf(*this)) + date::months(months);
    // Adding months keeps the day number, so 31 January plus one month is at first 31 February,
    // which is not ok and becomes 28 or 29 February.
    if (!day.ok()) {
        day = day.year() / day.month() / date::last;
    }
    return {MidnightOf(day).ticks + (*this - Date()).ticks};
}

namespace DateTimeUtility {

DateTime Get(std::string_view text) {
    return DateTime::Parse(text).value_or(DateTime{});
}

DateTime GetNow() {
    return {GameClock().LocalNow()};
}

DateTime GetUtcNow() {
    return {GameClock().UniversalNow()};
}

double SecondsOfWait(DateTime now, const std::string& end, double longest) {
    const double left = (Get(end) - now).TotalSeconds();
    // With `longest` 60, an end 45 seconds ahead gives 45, and one that is 90 seconds ahead or
    // already past gives 0.
    return left > 0 && left <= longest ? left : 0;
}

std::string ToMinuteSecond(int seconds) {
    return fmt::format("{:02}:{:02}", seconds / kSecondsPerMinute, seconds % kSecondsPerMinute);
}

std::string ToHourMinuteSecond(int seconds) {
    return fmt::format("{:02}:{}", seconds / kSecondsPerHour, ToMinuteSecond(seconds % kSecondsPerHour));
}

std::string ToDayHour(float seconds) {
    const auto whole = static_cast<int64_t>(seconds);
    const int64_t days = whole / kSecondsPerDay;
    const int64_t hours = whole % kSecondsPerDay / kSecondsPerHour;
    return fmt::format("{}d:{:02}h", days == 0 ? "00" : std::to_string(days), hours);
}

DateTime LastOfWeek(DateTime day) {
    // Weekdays subtract modulo 7, giving 0 to 6 days: from a Sunday this goes back 6 days, not
    // forward 1.
    return MidnightOf(DayOf(day) - (date::weekday(DayOf(day)) - date::Monday));
}

} // namespace DateTimeUtility

} // namespace plum
