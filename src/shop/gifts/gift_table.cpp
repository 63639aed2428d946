#include "shop/gifts/gift_table.h"

#include "engine/data/resources.h"

namespace plum {

const GiftTable& GiftTable::Instance() {
    return Asset<GiftTable>();
}

} // namespace plum
