#pragma once

#include <string>

namespace plum {

namespace ServiceUtility {

/// There is a network, and the probe has verified that it leads to the internet.
bool InternetAvailable();
/// The player must go online before the next level. Being online when a check is due restarts the count.
bool RequiredInternet();
/// Shows a page in the system's browser.
void OpenUrl(const std::string& url);

} // namespace ServiceUtility

/// The cruder checks, which trust any network.
namespace ConnectionUtility {

bool InternetAvailable();
bool RequiredInternet();

} // namespace ConnectionUtility

} // namespace plum
