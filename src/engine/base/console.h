#pragma once

#include "engine/base/log.h"

namespace plum {

/// Writes a line of the log to standard error, marked with its level: where lines go while no sink is set.
void WriteToConsole(LogLevel level, std::string_view line);

/// From now on standard error gets only warnings and errors.
void KeepConsoleQuiet();

} // namespace plum
