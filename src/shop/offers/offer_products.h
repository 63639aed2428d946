#pragma once

// What follows from a paid product alone, without the popup that sold it.

#include "core/records/reward.h"

#include <optional>
#include <string>

namespace plum {

inline constexpr auto kNoAdsProduct = "no_ads";
inline constexpr auto kSeasonPassProduct = "season_pass_bundle_1";

/// Nothing for a product whose goods the player chooses, such as a booster pack.
std::optional<Rewards> GoodsOfProduct(const std::string& productId);

/// Notes the purchase in the player's record: a pack is off offer, the piggy bank smashed, the ads gone.
void EndOfferOfProduct(const std::string& productId);

} // namespace plum
