#pragma once

#include "engine/graphics/sprite.h"
#include "map3/board/blocks/block_interface.h"

#include <vector>

namespace plum {

struct BlastOrigin;
enum class SpawnStringGamePlayingType;

/// Earth on a digging board. It loses one level in each board event that hits it, and the last one gives up
/// what its kind holds: a goal piece, a blast or five moves.
class Dig : public BlockInterface {
public:
    Dig() : BlockInterface({.hammer = true, .nearCrush = true}) {}

    void BlockCrush(int fromCrushId, int subId) override;

    /// Hits left.
    int level = 1;

private:
    void PlayCrushSound() const;
    Routine DigOut();
    Routine Collect(SpawnStringGamePlayingType piece, CollectBlockType goal);
    void GiveMoves() const;
    Routine BlastAround(BlastOrigin origin);
    Routine BlastColumn(BlastOrigin origin);

    /// By level, from 1.
    std::vector<Sprite> levelSprites;

    FIELDS_EXTENDING(Dig, BlockInterface, level, levelSprites);
};

} // namespace plum
