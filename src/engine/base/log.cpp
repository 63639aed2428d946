#include "engine/base/log.h"

#include "engine/base/console.h"

#include <utility>

namespace plum {
namespace {

LogSink& CurrentSink() {
    static LogSink sink;
    return sink;
}

} // namespace

LogSink SetLogSink(LogSink sink) {
    return std::exchange(CurrentSink(), std::move(sink));
}

void WriteLog(LogLevel level, fmt::string_view format, fmt::format_args arguments) {
    const std::string line = fmt::vformat(format, arguments);
    if (CurrentSink()) {
        CurrentSink()(level, line);
    } else {
        WriteToConsole(level, line);
    }
}

void LogException(std::string_view where, const std::exception& error) {
    LogError("{}: {}", where, error.what());
}

} // namespace plum
