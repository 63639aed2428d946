#include "engine/base/console.h"

#include <cstdio>

namespace plum {
namespace {

std::string_view PrefixOf(LogLevel level) {
    switch (level) {
    case LogLevel::Warning: return "warning: ";
    case LogLevel::Error: return "error: ";
    default: return "";
    }
}

} // namespace

void WriteToConsole(LogLevel level, std::string_view line) {
    std::fputs(fmt::format("{}{}\n", PrefixOf(level), line).c_str(), stderr);
}

void KeepConsoleQuiet() {
    SetLogSink([](LogLevel level, std::string_view line) {
        if (level != LogLevel::Info) {
            WriteToConsole(level, line);
        }
    });
}

} // namespace plum
