#pragma once

/// Simpler checks than `ServiceUtility`, which assume that any network leads to the internet.
namespace plum::ConnectionUtility {

bool InternetAvailable();
bool RequiredInternet();

} // namespace plum::ConnectionUtility
