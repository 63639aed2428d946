#pragma once

namespace plum {

class Board;

/// The two cells of a swap that fires a combination. Each still holds its own piece when the ability starts.
struct SwappedPair {
    /// The cell of the pair that is not `cell`.
    Board* OtherThan(const Board* cell) const { return cell == touched ? target : touched; }

    /// Where the player's finger went down.
    Board* touched = nullptr;
    /// Where it was dragged to. Combinations have their centre here.
    Board* target = nullptr;
};

} // namespace plum
