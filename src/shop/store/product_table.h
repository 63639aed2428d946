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
    /// For analytics, and the price shown while the store names none.
    float priceInUSD = 0;
    /// What the payment sheet calls it, as a text key.
    std::string nameKey;
    /// Of a bundle that always holds the same, headline first. Offers with rules of their own have none here.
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
