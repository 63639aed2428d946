#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace plum::files {

bool Exists(const std::string& path);
/// The whole file; empty when it is absent or cannot be read.
std::optional<std::string> Read(const std::string& path);
/// Replaces the file in one step, making its folder if needed: after a crash it holds the old content or
/// the new, never a part. A failure is logged and leaves the old file as it was.
bool Replace(const std::string& path, std::string_view content);

// Flushing a file to a phone's flash takes several frames. These do it on another thread.

/// The new content is in the file when this returns, and survives a kill. But a power cut in the next moment
/// may damage the file, so it needs a second copy.
bool ReplaceAndFlushLater(const std::string& path, std::string_view content);
/// A `Replace` that runs on another thread, and that reading the file waits for. If it fails, that is logged
/// with the next write, and it is tried again with every later write, pause and end until it succeeds.
void ReplaceLater(const std::string& path, std::string content);
/// Waits until the two functions above have flushed this file. False, and logged, when that failed.
bool FinishWriting(const std::string& path);
/// The same for all files: before the game pauses or ends.
void FinishAllWriting();
/// How many flushes this thread has made or waited for.
int FlushesWaitedFor();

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
