#pragma once

#include "core/text/date_time.h"
#include "engine/base/math.h"

#include <string>

namespace plum {

namespace Utils {

/// "1,234,567"
std::string GetCurrencyNumberString(double number);
/// "01:15", "01:01:01" or "1d:01:01:01", whichever is the shortest to hold it.
std::string GetTimeFormat(int seconds);

// Seconds since 1970, in UTC.
int64_t ConvertToTimestamp(DateTime date);
double ConvertToTimestampDouble(DateTime date);
DateTime UnixTimeStampToDateTime(double seconds);

} // namespace Utils

/// The same conversions, under the names that the dormant server code uses.
namespace ConvertFormat {

inline constexpr auto& ConvertNumberToCurrency = Utils::GetCurrencyNumberString;
inline constexpr auto& ConvertTimToMS = DateTimeUtility::ToMinuteSecond;
inline constexpr auto& ConvertTimeToHMS = DateTimeUtility::ToHourMinuteSecond;
using Utils::ConvertToTimestamp;

/// Returns local time.
DateTime UnixTimeStampToDateTime(double seconds);
/// The time from now (UTC) to `end`. Zero unless both texts are valid times.
TimeSpan GetRemainTime(std::string_view start, std::string_view end);
/// From channels of 0 to 255.
Color ConvertColor(int r, int g, int b, int a = 255);

} // namespace ConvertFormat

} // namespace plum
