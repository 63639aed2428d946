#pragma once

#include <string>

namespace plum {

/// The folder in which this user's copy of the game keeps its files, without a separator at its end.
std::string UserDataFolder(const std::string& productName);
int SystemMemoryMegabytes();
std::string OperatingSystemName();
/// Shows a web or mail address in the application that the user has chosen for it.
void OpenInBrowser(const std::string& url);
/// From now on the heap returns a large buffer to the system when it is freed. The C library would keep those
/// for decoded pictures, which is more than the game itself needs.
void KeepNoLargeBuffers();
/// Hands the heap's free pages back to the system.
void ReleaseUnusedMemory();

} // namespace plum
