#pragma once

#include "core/records/reward.h"
#include "engine/data/fields.h"
#include "services/app_store.h"

#include <string>
#include <string_view>
#include <vector>

namespace plum {

struct ProductDefinition {
    std::string id;
    ProductKind type = ProductKind::Consumable;
    /// For analytics. Also shown while the store gives no price.
    float priceInUSD = 0;
    /// The text key of its name on the payment card.
    std::string nameKey;
    /// The goods of a fixed bundle, the main one first. Empty for offers that have their own rules.
    Rewards goods;

    FIELDS(ProductDefinition, id, type, priceInUSD, nameKey, goods);
};

/// Everything that the game sells through the app store.
struct ProductTable {
    static constexpr auto kResource = "data/shop/products";

    std::vector<ProductDefinition> products;

    FIELDS(ProductTable, products);
};

/// Null for an id that is not in the table.
const ProductDefinition* GetProductDefinition(std::string_view id);
/// 0.01 for an id that is not in the table.
float GetPriceInUSD(std::string_view iapId);
/// "4.99", "5"; never rounded to cents.
std::string PriceNumberText(float price);

} // namespace plum
