#pragma once

#include "map3/board/cells/solution.h"

#include <optional>

namespace plum {

/// One possible swap, from the left or lower cell of the pair.
struct MapMove {
    int fromX = 0;
    int fromY = 0;
    int toX = 0;
    int toY = 0;
    /// The sum of the potentials of the matches on both cells.
    int potencial = 0;
    /// The better of those matches. Empty when the swap combines two special chips.
    std::optional<Solution> solution = std::nullopt;
};

} // namespace plum
