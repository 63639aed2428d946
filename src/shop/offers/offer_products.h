#pragma once

// What a paid product gives and changes, independent of the popup that sold it.

#include "core/records/reward.h"

#include <optional>
#include <string>

namespace plum {

inline constexpr auto kNoAdsProduct = "no_ads";
inline constexpr auto kSeasonPassProduct = "season_pass_bundle_1";

/// No value for a product whose goods the player chooses, such as a booster pack, or cannot use yet.
std::optional<Rewards> GoodsOfProduct(const std::string& productId);

/// For a product that is bought once: whether the player has it already.
bool IsOwned(const std::string& productId);

/// Updates the player data: marks a pack as bought, smashes the piggy bank, or removes the ads.
void EndOfferOfProduct(const std::string& productId);

} // namespace plum
