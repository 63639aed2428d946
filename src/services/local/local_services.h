#pragma once

namespace plum {

/// Provides the stand-ins for remote configuration, analytics, crash reports, attribution, connectivity,
/// the device, notifications and app review.
void ProvideLocalServices();

} // namespace plum
