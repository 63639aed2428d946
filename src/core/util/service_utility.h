#pragma once

#include <string>

namespace plum::ServiceUtility {

/// There is a network, and the probe has verified that it leads to the internet.
bool InternetAvailable();
/// Whether the player must go online before the next level. If a check is due and the player is online, the
/// count of levels since the last check restarts.
bool RequiredInternet();
/// Shows a page in the system's browser.
void OpenUrl(const std::string& url);

} // namespace plum::ServiceUtility
