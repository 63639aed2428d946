#include "older/helpers/convert_format.h"

#include <fmt/format.h>

#include <cmath>

namespace plum {

namespace {

DateTime Epoch() {
    return DateTime::Of(1970, 1, 1);
}

} // namespace

namespace Utils {

std::string GetCurrencyNumberString(double number) {
    const int64_t whole = std::llround(number);
    return fmt::format("{}{}", whole < 0 ? "-" : "", fmt::group_digits(std::abs(whole)));
}

std::string GetTimeFormat(int seconds) {
    if (seconds < kSecondsPerHour) {
        return DateTimeUtility::ToMinuteSecond(seconds);
    }

    const std::string timeOfDay = DateTimeUtility::ToHourMinuteSecond(seconds % kSecondsPerDay);
    return seconds < kSecondsPerDay ? timeOfDay : fmt::format("{}d:{}", seconds / kSecondsPerDay, timeOfDay);
}

int64_t ConvertToTimestamp(DateTime date) {
    return (date - Epoch()).WholeSeconds();
}

double ConvertToTimestampDouble(DateTime date) {
    return (date - Epoch()).TotalSeconds();
}

DateTime UnixTimeStampToDateTime(double seconds) {
    return Epoch().AddSeconds(seconds);
}

} // namespace Utils

namespace ConvertFormat {

DateTime UnixTimeStampToDateTime(double seconds) {
    const TimeSpan zone = DateTimeUtility::GetNow() - DateTimeUtility::GetUtcNow();
    return Utils::UnixTimeStampToDateTime(seconds + std::round(zone.TotalSeconds()));
}

TimeSpan GetRemainTime(std::string_view start, std::string_view end) {
    const std::optional<DateTime> endTime = DateTime::Parse(end);
    return DateTime::Parse(start) && endTime ? *endTime - DateTimeUtility::GetUtcNow() : TimeSpan{};
}

Color ConvertColor(int r, int g, int b, int a) {
    const auto share = [](int channel) { return static_cast<float>(channel) / 255; };
    return {share(r), share(g), share(b), share(a)};
}

} // namespace ConvertFormat

} // namespace plum
