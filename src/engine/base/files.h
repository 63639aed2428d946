#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace plum::files {

bool Exists(const std::string& path);
/// The whole file; nothing when it is absent or cannot be read.
std::optional<std::string> Read(const std::string& path);
/// Replaces the file in one step, making its folder if need be: after a crash it holds the old content or
/// the new, never a part. A failure is logged and leaves the old file as it was.
bool Replace(const std::string& path, std::string_view content);
/// Adds to the end of a journal, without the guarantees of `Replace`.
bool Append(const std::string& path, std::string_view content);
/// Removes a file, or a folder with all it holds.
void Remove(const std::string& path);
/// The names of the files in a folder, sorted.
std::vector<std::string> List(const std::string& folder);
/// The folder that holds the running program.
std::string ProgramFolder();
/// A new, empty folder for scratch files; the caller removes it.
std::string MakeTemporaryFolder();

} // namespace plum::files
