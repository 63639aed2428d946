#include "shop/store/product_table.h"

#include "engine/base/lists.h"
#include "engine/data/resources.h"

namespace plum {

const ProductDefinition* GetProductDefinition(std::string_view id) {
    const std::vector<ProductDefinition>& products = Asset<ProductTable>().products;
    return FindBy(products, id, &ProductDefinition::id);
}

float GetPriceInUSD(std::string_view iapId) {
    const ProductDefinition* row = GetProductDefinition(iapId);
    return row ? row->priceInUSD : 0.01f;
}

std::string PriceNumberText(float price) {
    // A float has seven digits; more would show 9.98 as 9.9799995.
    return fmt::format("{:.7g}", price);
}

} // namespace plum
