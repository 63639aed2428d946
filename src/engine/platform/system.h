#pragma once

#include <string>

namespace plum {

/// The folder in which this user's copy of the game keeps its files, without a separator at its end.
std::string UserDataFolder(const std::string& productName);
int SystemMemoryMegabytes();
std::string OperatingSystemName();
/// Shows a web or mail address in the application that the user has chosen for it.
void OpenInBrowser(const std::string& url);
/// Hands the heap's free pages back to the system.
void ReleaseUnusedMemory();

} // namespace plum
