#pragma once

namespace plum {

/// Provides the stand-ins "admob", "max" and "consent".
void ProvideLocalAdKits();

} // namespace plum
