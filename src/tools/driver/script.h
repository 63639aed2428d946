#pragma once

#include "tools/driver/driver.h"

#include <string>
#include <string_view>
#include <vector>

/// Adds a command to scripts. Put it in a source file, inside `namespace plum`:
///
///     REGISTER_SCRIPT_COMMAND("board", PrintBoard);    // void PrintBoard(ScriptCall& call)
#define REGISTER_SCRIPT_COMMAND(name, Function)                                                              \
    static const bool kRegistered##Function = ::plum::RegisterScriptCommand(name, &Function)

namespace plum {

/// One line of a script, as its command sees it. A command that cannot be carried out throws `DriverError`.
struct ScriptCall {
    /// The word at this place after the command's name, as a number.
    double Number(size_t index) const;
    /// Two words as a place on the screen. Scripts count pixels as pictures do, from the upper left corner.
    Vec2 Point(size_t index) const;
    /// Adds a line to the command's output.
    void Print(std::string_view line);

    Driver driver;
    /// All that follows the command's name, whole and word by word.
    std::string_view rest;
    std::vector<std::string_view> words;
    std::string answer;
};

using ScriptCommand = void (*)(ScriptCall&);
bool RegisterScriptCommand(std::string_view name, ScriptCommand command);

/// Runs one line in the running game and returns its output. Empty lines and `#` lines do nothing.
std::string RunScriptLine(std::string_view line);

/// Runs a script file, or standard input for "-", until it ends or the game quits. Each command's output goes
/// to standard output, followed by the line "ok". Returns the exit code: 1 if a command has failed.
int RunScript(const std::string& path);

} // namespace plum
