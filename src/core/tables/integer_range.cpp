/*
 * Draws from the rules' generator; a range of 2 to 4 asks for 2 up to, but not including, 5.
 */
#include "core/tables/integer_range.h"

#include "engine/base/random.h"

namespace plum {

int IntegerRange::GetRandom() const {
    return RulesRandom().Range(min, max + 1);
}

} // namespace plum
