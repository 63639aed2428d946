#pragma once

#include <fmt/format.h>

#include <exception>
#include <functional>
#include <string_view>

namespace plum {

/// `Error` means the game or its data is faulty, and fails a test that does not expect it.
/// Trouble that any player may meet (no connection, no ad, no sound card) is a `Warning`.
enum class LogLevel {
    Info,
    Warning,
    Error
};

using LogSink = std::function<void(LogLevel, std::string_view)>;

/// Sends every line to `sink` in place of standard error; returns the sink it replaces.
LogSink SetLogSink(LogSink sink);
void WriteLog(LogLevel level, fmt::string_view format, fmt::format_args arguments);

template <class... Args>
void LogInfo(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Info, format, fmt::make_format_args(args...));
}

template <class... Args>
void LogWarning(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Warning, format, fmt::make_format_args(args...));
}

template <class... Args>
void LogError(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Error, format, fmt::make_format_args(args...));
}

void LogException(std::string_view where, const std::exception& error);

/// Runs `call`; an exception is logged and ends only that call.
template <class Call>
void Guarded(std::string_view where, Call&& call) {
    try {
        call();
    } catch (const std::exception& error) {
        LogException(where, error);
    }
}

} // namespace plum
