#pragma once

#include "engine/base/log.h"

namespace plum {

/// Writes a log line, with its level, to standard error. Used while no log sink is set.
void WriteToConsole(LogLevel level, std::string_view line);

/// From now on standard error gets only warnings and errors.
void KeepConsoleQuiet();

} // namespace plum
