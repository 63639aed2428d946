/*
 * Gives access to the price table, which is requested from the assets by its type.
 */
#include "core/tables/prices.h"

#include "engine/data/resources.h"

namespace plum {

const Prices& Prices::Instance() {
    return Asset<Prices>();
}

} // namespace plum
