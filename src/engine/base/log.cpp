#include "engine/base/log.h"

#include <cstdio>
#include <utility>

namespace plum {
namespace {

LogSink& CurrentSink() {
    static LogSink sink;
    return sink;
}

std::string_view PrefixOf(LogLevel level) {
    switch (level) {
    case LogLevel::Warning: return "warning: ";
    case LogLevel::Error: return "error: ";
    default: return "";
    }
}

} // namespace

LogSink SetLogSink(LogSink sink) {
    return std::exchange(CurrentSink(), std::move(sink));
}

void WriteLog(LogLevel level, fmt::string_view format, fmt::format_args arguments) {
    const std::string line = fmt::vformat(format, arguments);
    if (CurrentSink()) {
        CurrentSink()(level, line);
        return;
    }

    std::fputs(fmt::format("{}{}\n", PrefixOf(level), line).c_str(), stderr);
}

void LogException(std::string_view where, const std::exception& error) {
    LogError("{}: {}", where, error.what());
}

} // namespace plum
