#pragma once

#include "engine/base/log.h"

#include <string_view>

/// The running commentary of the outside services, which remote configuration can switch off. Its "errors"
/// mostly report that all went well, so they are information too; real trouble is a `Warning`.
namespace plum::Logger {

/// On at first.
bool& EnableLog();

void Error(std::string_view message);
void Info(std::string_view message);
void Warning(std::string_view message);

template <class... Args>
void ErrorFormat(fmt::format_string<Args...> format, Args&&... args) {
    Error(fmt::format(format, std::forward<Args>(args)...));
}

} // namespace plum::Logger
