#pragma once

#include "map3/board/blocks/block_interface.h"

namespace plum {

struct BlastOrigin;
enum class SpawnStringGamePlayingType;

/// Earth on a digging board. Its last level releases what it hides: a goal piece, a blast or five moves.
class Dig : public LayeredBlock {
public:
    void BlockCrush(int fromCrushId, int subId) override;

private:
    void PlayCrushSound() const;
    Routine DigOut();
    Routine Collect(SpawnStringGamePlayingType piece, CollectBlockType goal);
    void GiveMoves() const;
    Routine BlastAround(BlastOrigin origin);
    Routine BlastColumn(BlastOrigin origin);
};

} // namespace plum
