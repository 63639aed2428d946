#pragma once

#include "engine/base/log.h"

#include <string_view>

/// The debug log of the outside services; remote configuration can switch it off. Most callers of `Error`
/// only report progress, so it is logged as information. Use `Warning` for real problems.
namespace plum::Logger {

/// On by default.
bool& EnableLog();

void Error(std::string_view message);
void Info(std::string_view message);
void Warning(std::string_view message);

template <class... Args>
void ErrorFormat(fmt::format_string<Args...> format, Args&&... args) {
    Error(fmt::format(format, std::forward<Args>(args)...));
}

} // namespace plum::Logger
