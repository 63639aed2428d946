#pragma once

#include "ads/adapters/ad_adapter.h"

namespace plum {

// A new adapter for that network's SDK; null for a format that it does not serve.
std::unique_ptr<BaseAdAdapter> MakeAdmobAdapter(AdFormat format);
std::unique_ptr<BaseAdAdapter> MakeMaxAdapter(AdFormat format);

} // namespace plum
