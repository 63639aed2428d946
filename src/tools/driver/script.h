#pragma once

#include "tools/driver/driver.h"

#include <string>
#include <string_view>
#include <vector>

/// Adds a command to scripts. Stands in a source file, inside `namespace plum`:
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
    /// Adds a line to the answer.
    void Print(std::string_view line);

    Driver driver;
    /// All that follows the command's name, whole and word by word.
    std::string_view rest;
    std::vector<std::string_view> words;
    std::string answer;
};

using ScriptCommand = void (*)(ScriptCall&);
bool RegisterScriptCommand(std::string_view name, ScriptCommand command);

/// Carries out one line in the running game and gives its answer. Empty lines and `#` lines do nothing.
std::string RunScriptLine(std::string_view line);

/// Carries out a file, or standard input for "-", until it ends or the game quits. Answers go to standard
/// output, each ended by the line "ok". Gives the program's exit code: 1 once a command has failed.
int RunScript(const std::string& path);

} // namespace plum
